// Pieces that have left the workshop or the tail: no step is done on them any more.
import { type LaterStage } from '@/domain/production/order'
import { orderLinesOf } from '../orders/orderLines'
import { orderStepsOf, type GonePieces, type StoredStep } from '../orders/orderSteps'
import { linesTo, skuOfLine } from './handovers'
import { doneAt } from './registers'
import { sharesAt, stepsAfter, type Place } from './shares'
import { goneOn } from './whereabouts'

function faultyAt(places: Place[]) {
  const { inferiorQuantity, reworkQuantity } = doneAt(...places.flatMap(sharesAt))
  return inferiorQuantity + reworkQuantity
}

/** What a step that was just added comes too late for. What came first has left first. */
export function tooLateFor({ id: stepId, orderId }: StoredStep, type: LaterStage): GonePieces[] {
  return orderLinesOf(orderId).flatMap(({ skuId }) => {
    let left = goneOn(orderId, skuId, type)
    return linesTo(orderId, type)
      .filter((line) => skuOfLine(line) === skuId)
      .flatMap(({ flowId, refId, takeNumber }) => {
        const places = orderStepsOf(orderId, type).map(({ id }) => ({ type, stepId: id, flowId, refId }))
        const faulty = faultyAt(stepsAfter({ type, stepId, flowId, refId }))
        const quantity = Math.min(left, takeNumber - faultyAt(places))
        left -= quantity
        return quantity || faulty ? { flowId, refId, quantity, faulty } : []
      })
  })
}
