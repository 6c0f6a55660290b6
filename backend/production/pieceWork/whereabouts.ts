// Where the pieces of a SKU are that an order makes. Whoever hands over, delivers, gives out steps or takes work back asks here.
import { sumBy } from '@/domain/arithmetic'
import { stepTypes, type LaterStage } from '@/domain/production/order'
import { backAtFactory } from '../../deliveries/defects/returns'
import { booked, deliveredOf, lineOf, receivedOf, type DeliveryLine } from '../../deliveries/deliveries'
import { company } from '../../partners/factories'
import { orders, type Order } from '../orders/orders'
import { orderStepsOf } from '../orders/orderSteps'
import { covers, predecessorsOf, successorsOf } from '../orders/successors'
import { feiSteps } from './feiSteps'
import { arrived, handedTo } from './handovers'
import { doneAt } from './registers'

/** What the tail's workers found defective, or in need of rework. */
export function foundInTail(orderId: number, skuId: number) {
  const steps = orderStepsOf(orderId, stepTypes.tail).map(({ id }) => id)
  return doneAt(...feiSteps.all(({ stepId, refId }) => refId === skuId && steps.includes(stepId)))
}

const notesOf = (orderId: number, skuId: number) =>
  booked((each) => each.orderId === orderId && !each.returned).flatMap(({ id }) => lineOf(id, skuId) ?? [])

/** As they were counted at the receipt, before that as the factory declares them. */
export const piecesOf = (line: DeliveryLine) => (line.received ? receivedOf([line]) : deliveredOf([line]))

/** Pieces of a SKU that have left the factory. */
export const deliveredBefore = (orderId: number, skuId: number) =>
  sumBy(notesOf(orderId, skuId), (line) => piecesOf(line) - backAtFactory(line))

/** Faulty pieces that are still at the factory. */
export function faultyLeft(orderId: number, skuId: number) {
  const { inferiorQuantity, reworkQuantity } = foundInTail(orderId, skuId)
  const lines = notesOf(orderId, skuId)
  const rework = reworkQuantity - sumBy(lines, 'rework')
  const all = inferiorQuantity + reworkQuantity
  const delivered = Math.min(sumBy(lines, 'inferior'), all)
  return { rework, delivered, all: all - delivered }
}

export const goodDelivered = (orderId: number, skuId: number) =>
  deliveredBefore(orderId, skuId) - faultyLeft(orderId, skuId).delivered

/** Good pieces that have left a stage: to the tail, or to the company. */
export function goneOn(orderId: number, skuId: number, stage: LaterStage) {
  const delivered = () => Math.max(goodDelivered(orderId, skuId), 0)
  if (stage === stepTypes.tail) return delivered()
  const toTail = handedTo(stepTypes.tail, orderId, skuId)
  return covers(orders.get(orderId), stepTypes.tail) ? toTail : toTail + delivered()
}

/** Those that the workshop has received and still holds. */
export const withWorkshop = (orderId: number, skuId: number) =>
  arrived(orderId, stepTypes.workshop, skuId) - goneOn(orderId, skuId, stepTypes.workshop)

/**
 * The most that an order can have got from others. Where several go on with a SKU, nobody tells who got which bundle before
 * he receives it, or delivers its pieces.
 */
export function mayHave(order: Order, stage: LaterStage, skuId: number) {
  const givers = predecessorsOf(order, stage, skuId)
  if (!givers.length) return Infinity
  const next = new Set(givers.flatMap((giver) => successorsOf(giver, stage, skuId)))
  next.delete(order)
  const held = ({ id, factoryId }: Order) =>
    factoryId === company ? arrived(id, stage, skuId) : deliveredBefore(id, skuId)
  return sumBy(givers, ({ id }) => handedTo(stage, id, skuId)) - sumBy([...next], held)
}
