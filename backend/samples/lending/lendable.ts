// The pieces of a SKU as the warehouse lends them: what they are called, how many it can lend, and how they leave and
// come back.
import { getQty, getQtyBatch } from '@/api/approvals/applicationApi'
import { applicationStatus, applicationType } from '@/domain/approvals/application'
import { idsOf } from '@/domain/approvals/process'
import { sumBy } from '@/domain/arithmetic'
import type { AppliedSamples, HandedOut } from '@/domain/samples/lending/borrowing'
import { goodsFamilies } from '@/domain/warehouse/goods'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import { applications, type StoredApplication } from '../../approvals/applications'
import { acting } from '../../people/acting'
import { Refusal } from '../../refusal'
import { answer, toAll } from '../../server'
import { skus, styles } from '../../styles/styles'
import { book, freeStock, goodsOf, lying, portion, taken } from '../../warehouse/stock/stock'
import { lentLinesOf } from './pieces'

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

const isPromise = ({ type, status }: StoredApplication) =>
  type === applicationType.borrowing && status === applicationStatus.underReview

/** What lies ready of a SKU and isn't promised to somebody else. */
export function stockOf(skuId: number | string, own?: StoredApplication['fields']) {
  const { code } = skus.get(skuId)
  const promised = applications
    .all((each) => isPromise(each) && each.fields !== own)
    .flatMap(lentLinesOf)
    .filter(({ extSkuCode }) => extSkuCode === code)
  return Math.max(0, freeStock(goodsFamilies.garments, Number(skuId)) - sumBy(promised, 'extNumber'))
}

const stockIdOf = (skuCode: string) => goodsOf(goodsFamilies.garments, skuNamed(skuCode).id).id

/** The pieces of an approved loan leave the stock: nobody makes an out order for them. */
export function takeOut(lines: HandedOut[], opeDesc: string, by: number) {
  const lots = lines.flatMap(({ extSkuCode, extNumber }) =>
    portion(lying({ goodsStockId: stockIdOf(extSkuCode) }), extNumber),
  )
  book(ledgerCodes.packagingRequisition, taken(lots), acting(by), { opeDesc })
}

/** What has come back waits to be put away. */
export function takeIn(lines: { skuCode: string; quantity: number }[], opeDesc: string, by: number) {
  const changes = lines
    .filter(({ quantity }) => quantity)
    .map(({ skuCode, quantity }) => ({ goodsStockId: stockIdOf(skuCode), depotDetailId: 0, quantity }))
  book(ledgerCodes.otherReceipt, changes, acting(by), { opeDesc })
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
