// A worker's finish record is cleared, as long as nothing builds on it: neither a later step nor a delivery.
import { carClearRegister, tailClearRegister } from '@/api/production/productionApi'
import { stepTypes, type LaterStage } from '@/domain/production/order'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { tickets } from '../cutting/tickets'
import { orderSteps } from '../orders/orderSteps'
import { throughStep } from '../orders/progress'
import { clearWork } from './corrections'
import type { FeiStep } from './feiSteps'
import { doneAt } from './registers'
import { missedBy, receivedBy, shareIn, sharesAt, stepsAfter, type Place } from './shares'
import { faultyLeft, goneOn } from './whereabouts'

/** Good pieces of a step that no later one has received, not even one that a new step came before. */
function stillHere(place: Place) {
  const through = doneAt(...sharesAt(place)).quantity + missedBy(place)
  return Math.min(...stepsAfter(place).map((step) => through - missedBy(step) - receivedBy(sharesAt(step))))
}

/** Bundles lose their names on the way: as many pieces of a SKU as have left stay registered. */
function hasLeft(share: FeiStep, stage: LaterStage, taken = doneAt(share).quantity) {
  const step = orderSteps.get(share.stepId)
  const skuId = stage === stepTypes.workshop ? tickets.get(share.refId).skuId : share.refId
  const registered = throughStep(step, skuId)
  const { inferiorQuantity, reworkQuantity } = doneAt(share)
  const faulty = faultyLeft(step.orderId, skuId)
  return (
    registered - taken < Math.min(registered, goneOn(step.orderId, skuId, stage)) ||
    inferiorQuantity + reworkQuantity > faulty.all
  )
}

function refusalFor(share: FeiStep) {
  if (share.type === stepTypes.workshop && hasLeft(share, stepTypes.workshop)) return '货已交出车间，不能清除完工记录'
  if (share.type !== stepTypes.tail) return
  const good = doneAt(share).quantity
  if (good && good > stillHere(share)) return '下一道工序已接收，请先清除它的完工记录和分配'
  if (hasLeft(share, stepTypes.tail)) return '货已预约交货，不能清除完工记录'
}

/** A worker in the workshop has done fewer pieces than he said. */
export function demandStillHere(share: FeiStep, fewer: number) {
  if (fewer > 0 && hasLeft(share, stepTypes.workshop, fewer)) throw new Refusal('货已交出车间，完工数不能再减少')
}

export function clearRecord(share: FeiStep) {
  const reason = refusalFor(share)
  if (reason) throw new Refusal(reason)
  clearWork(share)
}

answer(carClearRegister, ({ feiStepId }) => clearRecord(shareIn(stepTypes.workshop, feiStepId)), 'carClearRegister')
answer(tailClearRegister, ({ feiStepId }) => clearRecord(shareIn(stepTypes.tail, feiStepId)), 'tailClearRegister')
