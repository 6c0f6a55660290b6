// What is handed over goes to the order that goes on with it, as soon as there is one.
import { sumBy } from '@/domain/arithmetic'
import { orderedOf } from '../orders/orderLines'
import { orders, type Order } from '../orders/orders'
import { successorsOf } from '../orders/successors'
import { outBatches } from '../puttingOut/outBatches'
import { handoverLines, handovers, linesTo, skuOfLine, type HandoverLine } from './handovers'

const isOver = ({ outBatchId }: Order) => outBatches.get(outBatchId).closed

/** Several orders get as many pieces as each of them makes. What is beyond all orders goes with the last. */
export function orderFor(line: Pick<HandoverLine, 'flowId' | 'refId'>) {
  const { orderId, to } = handovers.get(line.flowId)
  const skuId = skuOfLine(line)
  const giver = orders.get(orderId)
  const next = successorsOf(giver, to, skuId).filter((each) => each === giver || !isOver(each))
  const hasRoom = (order: Order) => {
    const own = linesTo(order.id, to).filter((each) => skuOfLine(each) === skuId)
    return sumBy(own, 'number') < orderedOf(order, skuId)
  }
  const isAllPutOut = sumBy(next, (order) => orderedOf(order, skuId)) >= orderedOf(giver, skuId)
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

/** What orders have got from others, and not begun with, waits for somebody else. */
export function giveBack(own: Order[]) {
  const ids = own.map(({ id }) => id)
  const isTheirs = ({ orderId, flowId, takeNumber }: HandoverLine) =>
    !takeNumber && ids.includes(orderId) && !ids.includes(handovers.get(flowId).orderId)
  handoverLines.all(isTheirs).forEach((line) => (line.orderId = 0))
  passOnWaiting()
}

/** An order takes over what waits for it. */
export const passOnWaiting = () =>
  handoverLines.inOrder(({ orderId }) => !orderId).forEach((line) => (line.orderId = orderFor(line)))
