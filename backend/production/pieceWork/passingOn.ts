// What is handed over goes to the order that goes on with it, as soon as there is one.
import { sumBy } from '@/domain/arithmetic'
import { stepTypes } from '@/domain/production/order'
import { tickets } from '../cutting/tickets'
import { orderLines } from '../orders/orderLines'
import { orders, type Order } from '../orders/orders'
import { successorsOf } from '../orders/successors'
import { handoverLines, handovers, linesTo, type HandoverLine } from './handovers'

/** The SKU of a bundle, or the one that was handed over itself. */
export const skuOfLine = ({ flowId, refId }: Pick<HandoverLine, 'flowId' | 'refId'>) =>
  handovers.get(flowId).to === stepTypes.workshop ? tickets.get(refId).skuId : refId

const ordered = (order: Order, skuId: number) =>
  orderLines.find((line) => line.orderId === order.id && line.skuId === skuId)?.quantity ?? 0

/** Several orders get as many pieces as each of them makes. What is beyond all orders goes with the last. */
export function orderFor(line: Pick<HandoverLine, 'flowId' | 'refId'>) {
  const { orderId, to } = handovers.get(line.flowId)
  const skuId = skuOfLine(line)
  const giver = orders.get(orderId)
  const next = successorsOf(giver, to, skuId)
  const hasRoom = (order: Order) => {
    const own = linesTo(order.id, to).filter((each) => skuOfLine(each) === skuId)
    return sumBy(own, 'number') < ordered(order, skuId)
  }
  const isAllPutOut = sumBy(next, (order) => ordered(order, skuId)) >= ordered(giver, skuId)
  return (next.find(hasRoom) ?? (isAllPutOut ? next.at(-1) : undefined))?.id ?? 0
}

/** Pieces of a SKU that were handed to an order by others than those. */
export function takenOver(orderId: number, skuId: number, others: number[] = [orderId]) {
  const lines = handoverLines.all(
    (line) =>
      line.orderId === orderId && !others.includes(handovers.get(line.flowId).orderId) && skuOfLine(line) === skuId,
  )
  return sumBy(lines, 'number')
}

/** An order takes over what waits for it. */
export const passOnWaiting = () =>
  handoverLines.inOrder(({ orderId }) => !orderId).forEach((line) => (line.orderId = orderFor(line)))
