// Pieces that the workers of an inspection are to do again, against pay.
import { sumBy } from '../../arithmetic'
import type { Id } from '../../id'
import { isPositiveWhole, isSignedAmount, isTyped } from '../../numberRules'
import type { Choice } from '../../options'
import type { InternalRework, ReworkBatch } from '../../production/rework'
import type { InspectedGoods, InspectedStep, InspectingWorker } from '../inspection/qualityFlow'

export interface SkuRework extends InternalRework {
  /** The SKU's code. */
  num: string
  color: string
  size: string
  /** Who can be asked to do it. */
  workers: readonly InspectingWorker[]
}

/** A SKU's rework at a step, for the first of the workers until another one is chosen. */
export const skuRework = (
  qualityFlowId: Id,
  { id: skuId, deliveryId, num, color, size }: InspectedGoods,
  { name: stepName }: Pick<InspectedStep, 'name'>,
  workers: readonly InspectingWorker[],
): SkuRework => ({
  qualityFlowId,
  deliveryId,
  skuId,
  registerUser: workers[0].registerUser,
  stepName,
  quantity: Number(workers[0].reworkQuantity),
  price: 0,
  memo: '',
  num,
  color,
  size,
  workers,
})

export const hasRework = ({ workers }: SkuRework) => sumBy(workers, 'reworkQuantity') !== 0

export function faultInSkuRework(lines: readonly SkuRework[], qualityType: Choice) {
  if (!isTyped(qualityType)) return '请选择返工类型'
  for (const { quantity, price } of lines) {
    if (!isPositiveWhole(quantity)) return '请填写SKU数量'
    if (!isSignedAmount(price)) return '只能输入正整数和正小数，不为空格'
  }
  if (!lines.length) return '请为工序分配人员'
}

/** Ordered rework as it was sent: some of these lines of a delivery. */
export const asSentRework =
  (lines: readonly SkuRework[], deliveryNum: string) =>
  <Batch extends Pick<ReworkBatch, 'color' | 'size' | 'deliveryNum'>>(batch: Batch) => {
    const isSku = ({ color, size }: SkuRework) => color === batch.color && size === batch.size
    const line = batch.deliveryNum === deliveryNum ? lines.find(isSku) : undefined
    return { ...batch, qualityFlowId: line?.qualityFlowId, deliveryId: line?.deliveryId, skuId: line?.skuId }
  }

/** Prices may be typed as 1,234.50. */
export function sentRework({ num: _num, color: _color, size: _size, workers: _workers, ...line }: SkuRework) {
  return { ...line, price: String(line.price).replace(/,/g, '') } satisfies InternalRework
}
