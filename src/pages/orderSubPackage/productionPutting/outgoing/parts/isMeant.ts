/*
 * Puts up to four questions to the user before a putting-out is sent, and gives true only if none
 * is declined. Repeated crafts are asked about first. Zero prices, crafts without a quantity and
 * factories above their amount follow, once the unsettled amounts have been read.
 */
import { factoryUnsettledAmount, listRepeatedStep } from '@/api/production/productionApi'
import type { Share } from '@/domain/production/puttingOut/division'
import { aboveLimit, isUnpriced } from '@/domain/production/puttingOut/inHousePutOut'
import { tickedCrafts, type CraftRow } from '@/domain/production/puttingOut/putOutCrafts'
import type { PurchaseToPutOut } from '@/domain/production/puttingOut/puttingOut'
import type { SkuRow } from '@/domain/production/puttingOut/puttingOutForm'
import { ask } from '@/utils/messages'

/** Crafts that were put out for the order before. */
async function repeatedCrafts(order: PurchaseToPutOut, crafts: CraftRow[]) {
  const names = new Set(tickedCrafts(crafts).map(({ name }) => name))
  // With no craft ticked there is nothing to look up, and the request is spared.
  if (!names.size) return []
  const before = await listRepeatedStep({ purchaseOrderId: order.id, stepNames: [...names].join() })
  return [...new Set(before.map(({ name }) => name))]
}

/**
 * The two brackets come as one string: `marked(['甲', '甲', '乙'], '【】')` gives `【甲】,【乙】`.
 */
const marked = (names: (string | undefined)[], [open, close]: string) =>
  [...new Set(names)].map((name) => open + name + close).join()

/** What may be so, but seldom is meant, is asked about before the order goes out. */
export async function isMeant(
  order: PurchaseToPutOut,
  { shares, crafts, skus }: { shares: Share[]; crafts: CraftRow[]; skus: SkuRow[] },
  colours: string[],
  nameOf: (factoryId: number | '') => string | undefined,
) {
  const again = await repeatedCrafts(order, crafts)
  if (again.length && !(await ask(`工艺【${again.join('、')}】已经外发过，确定继续外发吗？`))) return false

  const known = await factoryUnsettledAmount({ factoryIds: shares.map(({ factoryId }) => factoryId).join() })
  const unpriced = shares.filter((share) => isUnpriced(share, colours)).map(({ factoryId }) => nameOf(factoryId))
  // Empty, zero and anything that is not a number all count as not filled in.
  const uncounted = tickedCrafts(crafts).filter(({ quantity }) => !Number(quantity))
  const above = aboveLimit(shares, skus, known)
  // An entry is either a question or the 0 of an empty list, which the loop below passes over.
  const questions = [
    unpriced.length && `目前分配${marked(unpriced, '【】')}的工价为0，您确定要继续外发吗?`,
    uncounted.length && `工艺【${uncounted.map(({ name }) => name).join('、')}】的外发数量没有填写，确定继续外发吗？`,
    above.length &&
      `加工厂${marked(above, '[]')}近2个月的外发订单未结算金额之和+当前订单外小发的金额已经大于加工厂可合作总金额，您确定还要继续外发吗?`,
  ]
  // One at a time and in this order; the first no ends it, and later questions are not shown.
  for (const question of questions) if (question && !(await ask(question))) return false
  return true
}
