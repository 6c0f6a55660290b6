// What may be booked, and what may be received of a delivery.
import { accAdd, accDiv, accSub, Mul, type Quantity } from '../../arithmetic'
import type { BusinessSetting } from '../../businessSetting'
import { isSameCode } from '../../options'
import { withTail } from '../../production/order'
import { enabling } from '../../states'
import type { DeliverableSku } from './deliveryNote'
import { rechecks, signStatuses, type DeliverySku, type Recheck } from './receivingFlow'

type Limit = Pick<BusinessSetting, 'value1'> & { status: number | string }

/** The most that a quantity may grow to, with what the company allows on top in percent; none while that is off. */
export const withExcess = (quantity: Quantity, limit?: Limit | null) =>
  limit && isSameCode(limit.status, enabling.on) ? accAdd(quantity, Mul(quantity, accDiv(limit.value1, 100))) : Infinity

/** What the factory has finished and not delivered yet. Where the company has no tail section, the workshop's pieces count. */
export function openQuantity(sku: DeliverableSku, productionTail: number | string) {
  const finished = Number(productionTail) === withTail ? sku.tailFinishQuantity : sku.carFinishQuantity
  return Math.max(accSub(finished, sku.deliveryTotalQuantity), 0)
}

/** Good pieces, defects, and pieces that need rework. */
export interface Counts {
  quantity: number
  inferiorQuantity: number
  reworkQuantity: number
}

const names = ['quantity', 'inferiorQuantity', 'reworkQuantity'] as const

export const areSame = (one: Counts, other?: Counts) => names.every((name) => one[name] === other?.[name])

/** The factory says that the receiver's counts are right. */
export const isAgreed = (recheck: Recheck) => isSameCode(recheck, rechecks.agreed)
export const notAgreed = '工厂复核状态为同意时,才可以收货'

type Declared = Pick<DeliverySku, 'signStatus' | 'confirmStatus' | 'deliveryQualified' | 'deliveryInferior'> &
  Partial<Pick<DeliverySku, 'qualityRework'>>

/** Its counts are held, and its factory has not agreed to them, or signed that the company's hold. */
export const awaitsFactory = (
  { signStatus, confirmStatus }: Pick<Declared, 'signStatus' | 'confirmStatus'>,
  isAgreement: 0 | 1,
) => signStatus === signStatuses.held && !isAgreed(confirmStatus) && !isAgreement

/** Why a SKU can't be received as it was counted. That nothing came of it has to be held first. */
export function countFault(sku: Pick<Declared, 'signStatus' | 'confirmStatus'>, counts: Counts, isAgreement: 0 | 1) {
  if (sku.signStatus === signStatuses.received) return '已收货的数据,不能继续收货'
  if (sku.signStatus !== signStatuses.held) return names.some((name) => counts[name]) ? undefined : '确认时,请输入数据'
  if (awaitsFactory(sku, isAgreement)) return notAgreed
}

/**
 * The same, and whether the counts are the factory's. Others are held first, and it has to agree to them; unless it has
 * signed that the company's counts hold.
 */
export function receiptFault(sku: Declared, held: Counts | undefined, counts: Counts, isAgreement: 0 | 1) {
  const fault = countFault(sku, counts, isAgreement)
  if (fault || isAgreement) return fault
  const { deliveryQualified: quantity, deliveryInferior: inferiorQuantity, qualityRework } = sku
  const declared = { quantity, inferiorQuantity, reworkQuantity: Number(qualityRework) || 0 }
  if (!areSame(counts, held ?? declared)) return '收货数量与交货数量不一致，请先差异挂起'
}
