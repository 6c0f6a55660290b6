// Where the pieces of a SKU are that an order makes. Whoever hands over, delivers, gives out steps or takes work back asks here.
import { sumBy } from '@/domain/arithmetic'
import { stepTypes, type LaterStage } from '@/domain/production/order'
import { deliveredBefore, goodDelivered } from '../../deliveries/receiving/deliverable'
import { company } from '../../partners/factories'
import { orders, type Order } from '../orders/orders'
import { covers, predecessorsOf, successorsOf } from '../orders/successors'
import { arrived, handedTo } from './handovers'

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
