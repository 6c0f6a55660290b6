// What is handed over goes to the order that goes on with it, as soon as there is one.
import { sumBy } from '@/domain/arithmetic'
import { stepTypes } from '@/domain/production/order'
import { orderedOf } from '../orders/orderLines'
import { orders, type Order } from '../orders/orders'
import { missingIn, predecessorsOf, successorsOf } from '../orders/successors'
import { outBatches } from '../puttingOut/outBatches'
import { handoverLines, handovers, skuOfLine, type StoredHandoverLine } from './handovers'

const isOver = ({ outBatchId }: Order) => outBatches.get(outBatchId).closed

/** The orders that can go on with a hand-over, and the pieces that each of them lacks. */
function lacking({ flowId, refId }: StoredHandoverLine) {
  const { orderId, to } = handovers.get(flowId)
  const skuId = skuOfLine({ flowId, refId })
  const ordered = (counted: Order[]) => sumBy([...new Set(counted)], (order) => orderedOf(order, skuId))
  const next = successorsOf(orders.get(orderId), to, skuId).filter((each) => each.id === orderId || !isOver(each))
  const rows = next.map((order) => ({ order, pieces: missingIn(order, to, skuId) }))
  const isAllPutOut = ordered(next) >= ordered(next.flatMap((order) => predecessorsOf(order, to, skuId)))
  return { rows, isAllPutOut }
}

/**
 * Gives a hand-over to the order that it fits, or that lacks most. What is beyond all orders goes with the last. Bundles stay
 * whole; of SKUs the rest is a hand-over of its own, for others that lack it or are still to be put out.
 */
export function passOn(line: StoredHandoverLine): StoredHandoverLine[] {
  const { rows, isAllPutOut } = lacking(line)
  const open = rows.filter(({ pieces }) => pieces > 0).sort((one, other) => other.pieces - one.pieces)
  const taker = rows.find(({ pieces }) => pieces >= line.number) ?? open[0] ?? (isAllPutOut ? rows.at(-1) : undefined)
  line.orderId = taker?.order.id ?? 0
  const { id: _id, ...handover } = handovers.get(line.flowId)
  const beyond = taker && handover.to === stepTypes.tail ? line.number - taker.pieces : 0
  if (beyond <= 0 || (isAllPutOut && open.length < 2)) return [line]
  line.number -= beyond
  const rest = { flowId: handovers.add(handover).id, refId: line.refId, orderId: 0, number: beyond, takeNumber: 0 }
  return [line, ...passOn(handoverLines.add(rest))]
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
  const isTheirs = ({ orderId, flowId, takeNumber }: StoredHandoverLine) =>
    !takeNumber && ids.includes(orderId) && !ids.includes(handovers.get(flowId).orderId)
  handoverLines.all(isTheirs).forEach((line) => (line.orderId = 0))
  passOnWaiting()
}

/** An order takes over what waits for it. */
export const passOnWaiting = () => handoverLines.inOrder(({ orderId }) => !orderId).flatMap(passOn)
