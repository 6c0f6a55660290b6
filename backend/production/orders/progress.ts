// The pieces of an order that have left cutting, workshop and tail.
import { sumBy } from '@/domain/arithmetic'
import { stepTypes, type LaterStage, type Stage } from '@/domain/production/order'
import { kept } from '../../deliveries/deliveredFigures'
import { company } from '../../partners/factories'
import { cutFor } from '../cutting/cutPieces'
import { orderTickets, tickets } from '../cutting/tickets'
import { feiSteps } from '../pieceWork/feiSteps'
import { arrived, handedTo } from '../pieceWork/handovers'
import { doneAt } from '../pieceWork/registers'
import { foundInTail, goneOn } from '../pieceWork/whereabouts'
import { orderLinesOf, type OrderLine } from './orderLines'
import type { Order } from './orders'
import { orderStepsOf, type StoredStep } from './orderSteps'
import { covers, isPassedOn } from './successors'

/** Good pieces of a SKU that have left the workshop's last step, or all if it has none. */
function throughWorkshop(orderId: number, skuId: number) {
  const last = orderStepsOf(orderId, stepTypes.workshop).at(-1)
  return last ? throughStep(last, skuId) : arrived(orderId, stepTypes.workshop, skuId)
}

/** Good pieces of a SKU that have left each step of the tail: one may have been added when others were done. */
function throughTail(orderId: number, skuId: number) {
  const steps = orderStepsOf(orderId, stepTypes.tail)
  const { inferiorQuantity, reworkQuantity } = foundInTail(orderId, skuId)
  const good = arrived(orderId, stepTypes.tail, skuId) - inferiorQuantity - reworkQuantity
  return Math.min(good, ...steps.map((step) => throughStep(step, skuId)))
}

/** Those that had left before the step was added are through it, too. */
export function throughStep({ id, type, gone = [] }: StoredStep, skuId: number) {
  const isOfSku = ({ refId }: { refId: number }) =>
    (type === stepTypes.workshop ? tickets.get(refId).skuId : refId) === skuId
  const shares = feiSteps.all((share) => share.type === type && share.stepId === id && isOfSku(share))
  return doneAt(...shares).quantity + sumBy(gone.filter(isOfSku), 'quantity')
}

/** What the workshop has handed on was finished there, whether its last step is registered or not. */
export const finishedIn = (stage: LaterStage, { orderId, skuId }: OrderLine) =>
  stage === stepTypes.tail
    ? throughTail(orderId, skuId)
    : Math.max(throughWorkshop(orderId, skuId), goneOn(orderId, skuId, stepTypes.workshop))

/** What was delivered has passed all stages. */
export function throughStages(order: Order): Record<Stage, number> {
  const lines = orderLinesOf(order.id)
  const through = (stage: LaterStage) =>
    Math.max(
      sumBy(lines, (line) => finishedIn(stage, line)),
      kept({ orderId: order.id }),
    )
  return {
    [stepTypes.cutting]: sumBy(lines, ({ skuId }) => cutFor(order, skuId)),
    [stepTypes.workshop]: through(stepTypes.workshop),
    [stepTypes.tail]: through(stepTypes.tail),
  }
}

/** Pieces of a SKU that an order has passed on to another. Where nobody tells how many, that is all that was cut. */
export function givenOn(order: Order, skuId: number) {
  if (!isPassedOn(order, skuId)) return 0
  if (order.factoryId !== company && !orderTickets(order.id).length) return cutFor(order, skuId)
  const next = covers(order, stepTypes.workshop) ? stepTypes.tail : stepTypes.workshop
  return handedTo(next, order.id, skuId)
}
