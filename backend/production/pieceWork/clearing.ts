// A worker's finish record is cleared, as long as nothing builds on it: neither a later step nor a delivery.
import { carClearRegister, tailClearRegister } from '@/api/production/productionApi'
import { stepTypes } from '@/domain/production/order'
import { leftInTail } from '../../deliveries/receiving/deliverable'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { tickets } from '../cutting/tickets'
import { orderSteps } from '../orders/orderSteps'
import { throughStep } from '../orders/progress'
import { clearWork } from './corrections'
import type { FeiStep } from './feiSteps'
import { goneOn } from './gone'
import { doneAt, total } from './registers'
import { goneFrom, neighbours, receivedBy, shareIn, sharesAt, stepOf, type Place } from './shares'

function stepsAfter(place: Place): Place[] {
  const { after } = neighbours(place)
  return after ? [after, ...stepsAfter(after)] : []
}

/** Good pieces of a step that no later one has received, not even one that a new step came before. */
function stillHere(place: Place) {
  const through = doneAt(...sharesAt(place)).quantity + goneFrom(place)
  return Math.min(...stepsAfter(place).map((step) => through - goneFrom(step) - receivedBy(sharesAt(step))))
}

/** The workshop hands SKUs on, not bundles: as many pieces as have left stay registered. */
function hasLeftWorkshop(share: FeiStep) {
  const step = orderSteps.get(share.stepId)
  const { skuId } = tickets.get(share.refId)
  const registered = throughStep(step, skuId)
  return registered - doneAt(share).quantity < Math.min(registered, goneOn(step.orderId, skuId, stepTypes.workshop))
}

function hasLeftTail(share: FeiStep) {
  const done = doneAt(share)
  const leaving = neighbours(share).after ? total(done) - done.quantity : total(done)
  return leaving > leftInTail(stepOf(share).orderId, share.refId)
}

function refusalFor(share: FeiStep) {
  if (share.type === stepTypes.workshop && hasLeftWorkshop(share))
    return '货已交出车间，不能清除完工记录，可由工人修改完工数'
  if (share.type !== stepTypes.tail) return
  const good = doneAt(share).quantity
  if (good && good > stillHere(share)) return '下一道工序已接收，请先清除它的完工记录和分配'
  if (hasLeftTail(share)) return '货已预约交货，不能清除完工记录'
}

export function clearRecord(share: FeiStep) {
  const reason = refusalFor(share)
  if (reason) throw new Refusal(reason)
  clearWork(share)
}

answer(carClearRegister, ({ feiStepId }) => clearRecord(shareIn(stepTypes.workshop, feiStepId)), 'carClearRegister')
answer(tailClearRegister, ({ feiStepId }) => clearRecord(shareIn(stepTypes.tail, feiStepId)), 'tailClearRegister')
