// Pieces that the workers of an inspection are to do again, against pay.
import { sumBy } from '../../arithmetic'
import type { Id } from '../../id'
import { isPositiveWhole, isSignedAmount, isTyped } from '../../numberRules'
import type { Choice } from '../../options'
import type { InternalRework, ReworkBatch } from '../../production/rework'
import type { InspectedGoods, InspectedStep, InspectingWorker } from '../inspection/qualityFlow'

export const reworkTypes = [
  { value: 0, label: '帮工厂返工' },
  { value: 2, label: '自己问题返工' },
]

export interface ReworkLine extends InternalRework {
  /** The SKU's code. */
  num: string
  color: string
  size: string
  /** Who can be asked to do it. */
  workers: readonly InspectingWorker[]
}

/** A SKU's rework at a step, for the first of the workers until another one is chosen. */
export const reworkLine = (
  qualityFlowId: Id,
  { id: skuId, deliveryId, num, color, size }: InspectedGoods,
  { name: stepName }: Pick<InspectedStep, 'name'>,
  workers: readonly InspectingWorker[],
): ReworkLine => ({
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

export const hasRework = ({ workers }: ReworkLine) => sumBy(workers, 'reworkQuantity') !== 0

export function faultInRework(lines: readonly ReworkLine[], qualityType: Choice) {
  if (!isTyped(qualityType)) return '请选择返工类型'
  for (const { quantity, price } of lines) {
    if (!isPositiveWhole(quantity)) return '请填写SKU数量'
    if (!isSignedAmount(price)) return '只能输入正整数和正小数，不为空格'
  }
  if (!lines.length) return '请为工序分配人员'
}

/** Ordered rework as it was sent: some of these lines of a delivery. */
export const asSentRework =
  (lines: readonly ReworkLine[], deliveryNum: string) =>
  <Batch extends Pick<ReworkBatch, 'color' | 'size' | 'deliveryNum'>>(batch: Batch) => {
    const isSku = ({ color, size }: ReworkLine) => color === batch.color && size === batch.size
    const line = batch.deliveryNum === deliveryNum ? lines.find(isSku) : undefined
    return { ...batch, qualityFlowId: line?.qualityFlowId, deliveryId: line?.deliveryId, skuId: line?.skuId }
  }

/** Prices may be typed as 1,234.50. */
export function sentRework({ num: _num, color: _color, size: _size, workers: _workers, ...line }: ReworkLine) {
  return { ...line, price: String(line.price).replace(/,/g, '') } satisfies InternalRework
}
