// Pieces that have left the workshop or the tail: no step is done on them any more.
import { stepTypes, type LaterStage } from '@/domain/production/order'
import { deliveredBefore } from '../../deliveries/receiving/deliverable'
import { orderLinesOf } from '../orders/orderLines'
import { orders } from '../orders/orders'
import type { GonePieces } from '../orders/orderSteps'
import { covers } from '../orders/successors'
import { handedTo, linesTo, skuOfLine } from './handovers'

/** To the tail, or to the company. */
export const goneOn = (orderId: number, skuId: number, stage: LaterStage) =>
  stage === stepTypes.workshop && covers(orders.get(orderId), stepTypes.tail)
    ? handedTo(stepTypes.tail, orderId, skuId)
    : Math.max(deliveredBefore(orderId, skuId), 0)

/** What a step that is added now comes too late for. What came first has left first. */
export function tooLateFor(orderId: number, stage: LaterStage): GonePieces[] {
  return orderLinesOf(orderId).flatMap(({ skuId }) => {
    let left = goneOn(orderId, skuId, stage)
    return linesTo(orderId, stage)
      .filter((line) => skuOfLine(line) === skuId)
      .flatMap(({ flowId, refId, takeNumber }) => {
        const quantity = Math.min(left, takeNumber)
        left -= quantity
        return quantity ? { flowId, refId, quantity } : []
      })
  })
}
