// The figures of the goods, from the purchase to the stock, for all lists, desks and reports. Each is a function that answers
// its events; whoever tells a figure names the events that he means, and adds them up:
//   sumBy(received({ factoryId: 2 }), 'quantity')
// A putting-out has each SKU put out and cut once, however many of its orders carry it. What another putting-out goes on
// with counts there. So a purchase, a factory, or a range of days tells the same pieces wherever it is asked for.
import { Mul, sumBy } from '@/domain/arithmetic'
import { stepTypes, stages } from '@/domain/production/order'
import { ledgerCodes } from '@/domain/warehouse/stock'
import { orderLines, piecesOf } from '../production/orders/orderLines'
import { cutOf } from '../production/orders/orderLists'
import { ordersOfBatch, type Order } from '../production/orders/orders'
import { continuedBy, covers } from '../production/orders/successors'
import { sharesOfFlow } from '../production/pieceWork/deliveredWork'
import { registersOf } from '../production/pieceWork/registers'
import { outBatches } from '../production/puttingOut/outBatches'
import { recordedPrices } from '../production/puttingOut/recordedPrices'
import { skus } from '../styles/styles'
import { purchaseOrders, purchaseSkus } from '../warehouse/purchases/purchases'
import { bookings, goods } from '../warehouse/stock/stock'
import { faultLines, reworkConfirmations, type FaultKind } from './defects/faults'
import { returnLines } from './defects/returns'
import { booked, deliveries, linesOf, orderOf, receivedOf, type Delivery } from './deliveries'

interface Whose {
  purchaseOrderId: number
  /** The putting-out, and the factory that delivers it; 0 for what was ordered. */
  outBatchId: number
  factoryId: number
  skuId: number
}

export interface PieceEvent extends Whose {
  quantity: number
  createTime: string
}

type Meant = Partial<Whose>

const isMeant =
  (meant: Meant) =>
  (each: Partial<Whose>): boolean =>
    (Object.keys(meant) as (keyof Whose)[]).every((name) => !(name in each) || each[name] === meant[name])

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

const lastStage = (order: Order) => stages.findLast((stage) => covers(order, stage)) ?? -1

/** Of several factories that a SKU passes, the last one. */
function makerOf(outBatchId: number, skuId: number) {
  const isOwn = ({ id }: Order) => !!orderLines.find((line) => line.orderId === id && line.skuId === skuId)
  const [last] = ordersOfBatch(outBatchId)
    .filter(isOwn)
    .sort((one, other) => lastStage(other) - lastStage(one))
  return last.factoryId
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
          .map((skuId) => ({ purchaseOrderId, outBatchId, skuId, factoryId: makerOf(outBatchId, skuId) }))
          .filter(isMeant(meant))
          .map((whose) => ({ ...whose, quantity: left(outBatchId, whose.skuId), createTime })),
      )
  }

export const putOut = byBatch(piecesOf)
export const cut = byBatch(cutOf)

/** Whose pieces a delivery holds. */
function whoseIn(delivery: Delivery) {
  const { purchaseOrderId, outBatchId, factoryId } = orderOf(delivery)
  return { purchaseOrderId, outBatchId, factoryId }
}

const deliveriesOf = (meant: Meant) => booked((each) => !each.returned && isMeant(meant)(whoseIn(each))).reverse()

export const received = (meant: Meant = {}): PieceEvent[] =>
  deliveriesOf(meant).flatMap((delivery) =>
    linesOf(delivery.id)
      .filter((line) => line.received)
      .map((line) => ({
        ...whoseIn(delivery),
        skuId: line.skuId,
        quantity: receivedOf([line]),
        createTime: delivery.signTime,
      }))
      .filter(isMeant(meant)),
  )

/** Good at the last step of the inspection. */
export const good = (meant: Meant = {}): PieceEvent[] =>
  deliveriesOf(meant).flatMap((delivery) => {
    const shares = sharesOfFlow(stepTypes.inspection, delivery.id)
    return shares
      .filter(({ stepId }) => stepId === shares.at(-1)!.stepId)
      .map((share) => ({ share, whose: { ...whoseIn(delivery), skuId: share.refId } }))
      .filter(({ whose }) => isMeant(meant)(whose))
      .flatMap(({ share, whose }) =>
        registersOf(share).map(({ quantity, createTime }) => ({ ...whose, quantity, createTime })),
      )
  })

/** What the warehouse has booked in. */
export const stocked = (meant: Meant = {}): PieceEvent[] =>
  bookings
    .inOrder(({ type, flowId }) => type === ledgerCodes.productionReceipt && !!flowId)
    .flatMap(({ flowId, changes, createTime }) => {
      const whose = whoseIn(deliveries.get(flowId!))
      return changes.map(({ goodsStockId, quantity }) => {
        return { ...whose, skuId: goods.get(goodsStockId).refId, quantity, createTime }
      })
    })
    .filter(isMeant(meant))

const faults =
  (kind: FaultKind) =>
  (meant: Meant = {}): PieceEvent[] =>
    faultLines
      .inOrder((line) => line.kind === kind && line.quantity > 0)
      .map(({ flowId, skuId, quantity, createTime }) => {
        return { ...whoseIn(deliveries.get(flowId)), skuId, quantity, createTime }
      })
      .filter(isMeant(meant))

/** Found by the receipt, by finishing or by inspection. */
export const defects = faults('defect')
export const rework = faults('rework')

/** On return notes to the factory. */
export const sentBack = (meant: Meant = {}): PieceEvent[] =>
  returnLines
    .inOrder()
    .map(({ confirmationId, quantity, createTime }) => {
      const { flowId, skuId } = faultLines.get(reworkConfirmations.get(confirmationId).lineId)
      return { ...whoseIn(deliveries.get(flowId)), skuId, quantity, createTime }
    })
    .filter(isMeant(meant))

/** What a factory gets for pieces of an order: at the price that was put down for their colour. */
export function amountOf({ id }: Pick<Order, 'id'>, skuId: number, pieces: number) {
  const { color } = skus.get(skuId)
  return Mul(recordedPrices.find((each) => each.orderId === id && each.color === color)?.price, pieces)
}
