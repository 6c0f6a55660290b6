// The pieces of a SKU as the warehouse lends them: what they are called, and how many it can lend.
import { getQty, getQtyBatch } from '@/api/approvals/applicationApi'
import { applicationStatus, applicationType, type ApplicationType } from '@/domain/approvals/application'
import { idsOf } from '@/domain/approvals/process'
import { sumBy } from '@/domain/arithmetic'
import { sampleSources } from '@/domain/samples/garment'
import type { AppliedSamples, HandedOut } from '@/domain/samples/lending/borrowing'
import type { Style } from '@/domain/styles/style'
import { goodsFamilies } from '@/domain/warehouse/goods'
import { applications, type StoredApplication } from '../../approvals/applications'
import { openWork } from '../../approvals/approvedWork'
import { Refusal } from '../../refusal'
import { answer, toAll } from '../../server'
import { skus, styles } from '../../styles/styles'
import { freeStock } from '../../warehouse/stock/stock'
import { makeGarment, person } from '../garments'
import { garmentsOf, isToIssue, issuedLinesOf, lentLinesOf, stillOut } from './pieces'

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

const lendingTypes: ApplicationType[] = [applicationType.borrowing, applicationType.returning]

/** Pieces of it are asked for, lent, or on their way back. */
export function isInLending({ id }: Pick<Style, 'id'>) {
  const isUnderWay = (each: StoredApplication) =>
    each.status === applicationStatus.underReview || openWork(each).length > 0 || issuedLinesOf(each).some(stillOut)
  return !!applications.find(
    (each) =>
      lendingTypes.includes(each.type) &&
      (each.fields.applyDetailList as AppliedSamples[]).some((line) => line.applyCategoryId === id) &&
      isUnderWay(each),
  )
}

/** What lies ready of a SKU and isn't promised to somebody else. */
export function stockOf(skuId: number | string, own?: StoredApplication['fields']) {
  const { code } = skus.get(skuId)
  const promised = applications
    .all(({ type, fields }) => type === applicationType.borrowing && fields !== own)
    .filter((loan) => loan.status === applicationStatus.underReview || isToIssue(loan))
    .flatMap(lentLinesOf)
    .filter(({ extSkuCode }) => extSkuCode === code)
  const missing = sumBy(promised, 'extNumber')
  return Math.max(0, freeStock(goodsFamilies.garments, Number(skuId)) - missing)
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

/** Makes a garment for each piece that has none, in the hands of whoever borrows it. */
export function makeMissing(application: StoredApplication) {
  for (const line of lentLinesOf(application)) {
    const { color, size, categoryId } = skuNamed(line.extSkuCode)
    const lent = { categoryId, color, size, source: sampleSources.lent, lentLineId: line.id }
    for (let missing = line.extNumber - garmentsOf(line).length; missing > 0; missing--)
      makeGarment(lent, person(application.userId))
  }
}
