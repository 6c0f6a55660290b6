// What a receiver finds in the fields of a SKU, and what he makes of them.
import { accAdd } from '../../arithmetic'
import type { Id } from '../../id'
import type { Counts } from './receipt'
import { signStatuses, type DeliverySku } from './receivingFlow'

/** Good, defective and rework pieces as they are typed: none is an empty field. */
export interface TypedCounts {
  qualifiedQuantity: Id
  inferiorQuantity: Id
  reworkQuantity: Id
}

const firstSet = (...counts: Id[]) => counts.find((count) => (count ?? '') !== '') ?? ''

const asTyped = (qualifiedQuantity: Id, inferiorQuantity: Id, reworkQuantity: Id): TypedCounts => ({
  qualifiedQuantity: Number(qualifiedQuantity) ? qualifiedQuantity : '',
  inferiorQuantity: Number(inferiorQuantity) ? inferiorQuantity : '',
  reworkQuantity: Number(reworkQuantity) ? reworkQuantity : '',
})

/** What was received; before that what was held, or else what the factory declares. */
export function countsOf(sku: DeliverySku, flowType = 0) {
  const { signQualifiedQuantity, signInferiorQuantity, signReworkQuantity, qualityRework } = sku
  if (sku.signStatus === signStatuses.received)
    return asTyped(sku.qualifiedQuantity, sku.inferiorQuantity, qualityRework)
  const isFromStall = flowType === 2 || flowType === 4 // all pieces count as good
  const qualified = isFromStall ? sku.quantity : firstSet(signQualifiedQuantity, sku.deliveryQualified)
  if (sku.signStatus === signStatuses.held) return asTyped(qualified, signInferiorQuantity, signReworkQuantity)
  return asTyped(
    qualified,
    firstSet(signInferiorQuantity, sku.deliveryInferior),
    firstSet(signReworkQuantity, qualityRework),
  )
}

export const totalOf = ({ qualifiedQuantity, inferiorQuantity, reworkQuantity }: TypedCounts) =>
  accAdd(accAdd(qualifiedQuantity, inferiorQuantity), reworkQuantity)

export const asCounts = (typed: TypedCounts): Counts => ({
  quantity: Number(typed.qualifiedQuantity),
  inferiorQuantity: Number(typed.inferiorQuantity),
  reworkQuantity: Number(typed.reworkQuantity),
})

/** "合格8件 次品1件" */
export function countsText({ qualifiedQuantity, inferiorQuantity, reworkQuantity }: TypedCounts) {
  const counts = { 合格: qualifiedQuantity, 次品: inferiorQuantity, 返工: reworkQuantity }
  const found = Object.entries(counts).filter(([, count]) => Number(count))
  return found.map(([kind, count]) => `${kind}${count}件`).join(' ') || '0件'
}

/** A typed 0 says more than an empty field. */
const isSameCount = (one: Id, other: Id) => (one === '') === (other === '') && Number(one) === Number(other)

export const isSameCounts = (one: TypedCounts, other: TypedCounts) =>
  isSameCount(one.qualifiedQuantity, other.qualifiedQuantity) &&
  isSameCount(one.inferiorQuantity, other.inferiorQuantity) &&
  isSameCount(one.reworkQuantity, other.reworkQuantity)
