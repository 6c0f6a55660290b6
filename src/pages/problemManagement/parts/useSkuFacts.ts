// What the listed SKUs are. The list is there before that is known.
import { reactive } from 'vue'
import { getImgNum } from '@/api/office/problemApi'
import type { ListedProblem, ProblemGoods, SkuFacts } from '@/domain/office/problems/problem'
import { filled } from '@/utils/records'

const known = reactive(new Map<string, Partial<SkuFacts>>())

export async function learnSkus(problems: ListedProblem[] | null) {
  const codes = (problems ?? []).flatMap(({ problemCategory }) => (problemCategory || []).map(({ skuCode }) => skuCode))
  const asked = [...new Set(codes)].filter(Boolean)
  if (!asked.length) return
  const facts = await getImgNum({ code: asked.join() }).catch(() => null)
  facts?.forEach((each) => known.set(each.skuCode, each))
}

/** What the problem itself says of its goods counts first. */
export const withFacts = (goods: ProblemGoods): ProblemGoods =>
  ({ ...known.get(goods.skuCode), ...filled(goods) }) as ProblemGoods
