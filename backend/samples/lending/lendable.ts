// The pieces of a SKU as the warehouse lends them: what they are called, and how many it can lend.
import { getQty, getQtyBatch } from '@/api/approvals/applicationApi'
import { applicationType, stands } from '@/domain/approvals/application'
import { idsOf } from '@/domain/approvals/process'
import { sumBy } from '@/domain/arithmetic'
import type { AppliedSamples, HandedOut } from '@/domain/samples/lending/borrowing'
import { applications, type StoredApplication } from '../../approvals/applications'
import { Refusal } from '../../refusal'
import { answer, toAll } from '../../server'
import { skus, styles } from '../../styles/styles'
import { freeStock } from '../../warehouse/stock/stock'
import { cameBack, lentLinesOf } from './pieces'

export const skuNamed = (skuCode: string) => {
  const sku = skus.find(({ code }) => code === skuCode)
  if (!sku) throw new Refusal('请选择sku编码')
  return { ...sku, categoryNum: styles.get(sku.categoryId).categoryNum }
}

/** Pieces as to-dos name them. */
export function worded(skuCode: string, quantity: number) {
  const { categoryNum, color, size } = skuNamed(skuCode)
  return `${categoryNum} ${color} ${size} ${quantity}件`
}

/** What a loan or a return is about. */
export const summary = ({ applyReason, applyDetailList }: StoredApplication['fields']): string[] => [
  applyReason,
  ...(applyDetailList as AppliedSamples[]).map((line) => worded(line.applySkuCode, line.applyNumber)),
]

/** Lending moves no stock: pieces that are out, or promised, lower what lies ready of a SKU until they are back. */
export function stockOf(skuId: number | string, own?: StoredApplication['fields']) {
  const { code } = skus.get(skuId)
  const lent = applications
    .all((each) => each.type === applicationType.borrowing && stands(each) && each.fields !== own)
    .flatMap(lentLinesOf)
    .filter(({ extSkuCode }) => extSkuCode === code)
  return Math.max(0, freeStock(0, Number(skuId)) - sumBy(lent, (line) => line.extNumber - cameBack(line)))
}

answer(getQty, ({ skuId }) => stockOf(skuId), toAll)
answer(
  getQtyBatch,
  ({ skuIds }) => idsOf(skuIds).map((skuId) => ({ skuId: Number(skuId), qty: stockOf(skuId) })),
  toAll,
)

/** Nobody hands out what somebody else has, or gets. */
export function refuseTwice(lent: HandedOut[], own: StoredApplication['fields']) {
  for (const { extSkuCode, extNumber } of lent) {
    const left = stockOf(skuNamed(extSkuCode).id, own)
    if (extNumber > left) throw new Refusal(`${extSkuCode}可出库的只有${left}件`)
  }
}
