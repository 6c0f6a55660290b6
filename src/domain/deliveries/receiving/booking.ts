// What a factory fills in to book a delivery.
import { accAdd, accSub } from '../../arithmetic'
import type { Id } from '../../id'
import { isWhole } from '../../numberRules'
import { isSameCode } from '../../options'
import { deliveryTypes, type DeliveryType } from '../deliveryFlow'
import type { BookingLine, DeliverableOrder, DeliverableSku, DeliveryNote, SkuOfOrder } from './deliveryNote'
import { openQuantity } from './receipt'

const spoiltPieces = 3

export const bookingKinds = [
  { value: deliveryTypes.ordered, label: '正常交货' },
  { value: deliveryTypes.rework, label: '返工交货' },
  { value: spoiltPieces, label: '次品交货' },
]

export const isOfDefects = (kind: Id) => isSameCode(kind, spoiltPieces)

/** The server tells spoilt pieces by their count, not by the type. */
export const deliveryTypeOf = (kind: Id): DeliveryType =>
  isSameCode(kind, deliveryTypes.rework) ? deliveryTypes.rework : deliveryTypes.ordered

/** By SKU: defects in a delivery of defects, else good pieces. */
export type Pieces = Record<number, Id>

/** One of the orders that come in one pack. */
export interface PackedOrder extends DeliverableOrder {
  /** Its rework is another row. */
  key: string
  deliveryType: Id
  pieces: Pieces
}

/** All that has not been delivered yet; what had gone back comes by itself, as rework. */
export function proposedPieces(skus: readonly DeliverableSku[], kind: Id, productionTail: Id): Pieces {
  const isRework = isSameCode(kind, deliveryTypes.rework)
  function open(sku: DeliverableSku) {
    if (isOfDefects(kind)) return sku.inferiorQuantity
    const all = openQuantity(sku, productionTail)
    if (sku.returnQuantity === undefined) return all
    const returned = Math.min(sku.returnQuantity, all)
    return isRework ? returned : accSub(all, returned)
  }
  return Object.fromEntries(skus.map((sku) => [sku.skuId, open(sku) || '']))
}

export const packedOrder = (order: DeliverableOrder, deliveryType: Id, productionTail: Id): PackedOrder => {
  const detail = order.detail ?? []
  const key = `${order.batchNum} ${deliveryType}`
  return { ...order, key, detail, deliveryType, pieces: proposedPieces(detail, deliveryType, productionTail) }
}

export const totalOf = (pieces: Pieces) =>
  Object.values(pieces).reduce<number>((sum, count) => accAdd(sum, isWhole(count) ? count : 0), 0)

export const bookingLines = (skus: readonly SkuOfOrder[], pieces: Pieces, kind: Id): BookingLine[] =>
  skus.map(({ skuId, productionOrderId }) => {
    const quantity = Number(pieces[skuId] || 0)
    const [qualifiedQuantity, inferiorQuantity] = isOfDefects(kind) ? [0, quantity] : [quantity, 0]
    return { skuId, quantity, qualifiedQuantity, inferiorQuantity, productionOrderId }
  })

const isBookedAs =
  (before: DeliveryNote['deliveryList'][number]) =>
  (line: BookingLine): boolean =>
    line.skuId === before.skuId &&
    line.qualifiedQuantity === Number(before.qualifiedQuantity) &&
    line.inferiorQuantity === Number(before.inferiorQuantity)

/** A note in the words in which it was booked; for when, it doesn't tell. */
export const asBooked = ({ createTime, deliveryType, deliveryList }: DeliveryNote) => ({
  createTime,
  deliveryType,
  delivery: deliveryList,
})

/** One of the SKUs has been booked with the same pieces before. */
export const isRepeated = (lines: readonly BookingLine[], notes: readonly DeliveryNote[]) =>
  notes.flatMap(({ deliveryList }) => deliveryList).some((before) => lines.some(isBookedAs(before)))
