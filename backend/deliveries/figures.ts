// The figures of the goods, from the purchase to the stock, for all lists, desks and reports. Each is a function that answers
// its events; whoever tells a figure names the events that he means, and adds them up:
//   sumBy(received({ factoryId: 2 }), 'quantity')
// A putting-out has each SKU put out and cut once, however many of its orders carry it. What another putting-out goes on
// with counts there. So a purchase, a factory, or a range of days tells the same pieces wherever it is asked for.
import { Mul, sumBy } from '@/domain/arithmetic'
import { cutOf } from '../production/cutting/cutPieces'
import { orderLines, piecesOf } from '../production/orders/orderLines'
import { ordersOfBatch, type Order } from '../production/orders/orders'
import { continuedBy, lastOrderOf } from '../production/orders/successors'
import { outBatches } from '../production/puttingOut/outBatches'
import { recordedPrices } from '../production/puttingOut/recordedPrices'
import { skus } from '../styles/styles'
import { purchaseOrders, purchaseSkus } from '../warehouse/purchases/purchases'
import { isMeant, type Meant, type PieceEvent } from './deliveredFigures'

export * from './deliveredFigures'
export { lastOrderOf }

export const ordered = (meant: Meant = {}): PieceEvent[] =>
  purchaseSkus
    .inOrder()
    .map(({ purchaseOrderId, skuId, quantity }) => {
      const { createTime } = purchaseOrders.get(purchaseOrderId)
      return { purchaseOrderId, outBatchId: 0, factoryId: 0, skuId, quantity, createTime }
    })
    .filter(isMeant(meant))

export function skusOfBatch(outBatchId: number) {
  const ids = ordersOfBatch(outBatchId).map(({ id }) => id)
  const lines = orderLines.inOrder(({ orderId }) => ids.includes(orderId))
  return [...new Set(lines.map(({ skuId }) => skuId))]
}

/** Pieces that are counted by putting-out and SKU. */
const byBatch =
  (count: (outBatchId: number, skuId: number) => number) =>
  (meant: Meant = {}): PieceEvent[] => {
    /** Without those that a later putting-out has. */
    function left(outBatchId: number, skuId: number) {
      const next = continuedBy(outBatchId, skuId)
      const isBefore = ({ id }: { id: number }) =>
        id < outBatchId && continuedBy(id, skuId).some((each) => next.includes(each))
      const earlier = next.length ? outBatches.all(isBefore) : []
      const goneOn = sumBy(next, (id) => count(id, skuId)) - sumBy(earlier, ({ id }) => count(id, skuId))
      return count(outBatchId, skuId) - Math.min(Math.max(goneOn, 0), count(outBatchId, skuId))
    }
    return outBatches
      .inOrder(({ id: outBatchId, purchaseOrderId }) => isMeant(meant)({ outBatchId, purchaseOrderId }))
      .flatMap(({ id: outBatchId, purchaseOrderId, createTime }) =>
        skusOfBatch(outBatchId)
          .map((skuId) => ({ purchaseOrderId, outBatchId, skuId, factoryId: lastOrderOf(outBatchId, skuId).factoryId }))
          .filter(isMeant(meant))
          .map((whose) => ({ ...whose, quantity: left(outBatchId, whose.skuId), createTime })),
      )
  }

export const putOut = byBatch(piecesOf)
export const cut = byBatch(cutOf)

/** What a factory gets for pieces of an order: at the price that was put down for their colour. */
export function amountOf({ id }: Pick<Order, 'id'>, skuId: number, pieces: number) {
  const { color } = skus.get(skuId)
  return Mul(recordedPrices.find((each) => each.orderId === id && each.color === color)?.price, pieces)
}
