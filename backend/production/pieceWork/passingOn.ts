// What is handed over goes to the order that goes on with it, as soon as there is one.
import { sumBy } from '@/domain/arithmetic'
import { stepTypes, type LaterStage } from '@/domain/production/order'
import { orderedOf } from '../orders/orderLines'
import { orders, type Order } from '../orders/orders'
import { predecessorsOf, successorsOf } from '../orders/successors'
import { outBatches } from '../puttingOut/outBatches'
import { handoverLines, handovers, linesTo, skuOfLine, type HandoverLine } from './handovers'

const isOver = ({ outBatchId }: Order) => outBatches.get(outBatchId).closed

const isAllPutOut = (next: Order[], stage: LaterStage, skuId: number) => {
  const givers = next.flatMap((order) => predecessorsOf(order, stage, skuId))
  const ordered = (counted: Order[]) => sumBy([...new Set(counted)], (order) => orderedOf(order, skuId))
  return next.length > 0 && ordered(next) >= ordered(givers)
}

/**
 * Gives a hand-over to the order that it fits. What is beyond all orders goes with the last. Bundles stay whole, SKUs are
 * counted apart: the rest is a hand-over of its own.
 */
export function passOn(line: HandoverLine): HandoverLine[] {
  const { id: _id, ...handover } = handovers.get(line.flowId)
  const { orderId, to } = handover
  const skuId = skuOfLine(line)
  const next = successorsOf(orders.get(orderId), to, skuId).filter((each) => each.id === orderId || !isOver(each))
  const rooms = next.map((order) => {
    const got = linesTo(order.id, to).filter((each) => skuOfLine(each) === skuId)
    return { order, room: orderedOf(order, skuId) - sumBy(got, 'number') }
  })
  const open = rooms.filter(({ room }) => room > 0).sort((one, other) => other.room - one.room)
  const isLast = isAllPutOut(next, to, skuId)
  const taker = rooms.find(({ room }) => room >= line.number) ?? open[0] ?? (isLast ? rooms.at(-1) : undefined)
  line.orderId = taker?.order.id ?? 0
  if (to === stepTypes.workshop || !taker || taker.room >= line.number || (isLast && open.length < 2)) return [line]
  const rest = { refId: line.refId, number: line.number - taker.room, takeNumber: 0, orderId: 0 }
  line.number = taker.room
  return [line, ...passOn(handoverLines.add({ ...rest, flowId: handovers.add(handover).id }))]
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
export const passOnWaiting = () => handoverLines.inOrder(({ orderId }) => !orderId).flatMap(passOn)
