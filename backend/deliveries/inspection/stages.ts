// Received goods go on: into finishing, where the company has tail steps to do itself, then into inspection.
import { deliveryStages } from '@/domain/deliveries/deliveryFlow'
import { signStatuses } from '@/domain/deliveries/receiving/receivingFlow'
import { factorySwitch } from '@/domain/partners/factory'
import { stepTypes } from '@/domain/production/order'
import { noStep } from '@/domain/production/pieceWork/feiStep'
import { nobody } from '../../approvals/next'
import { factories } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import { endWork, tellReached, tellWorker } from '../../production/orders/turns'
import { bringMore, removable } from '../../production/pieceWork/corrections'
import {
  progressOfFlow,
  shareOut,
  sharesOfFlow,
  withdrawShares,
  type DeliveredWork,
} from '../../production/pieceWork/deliveredWork'
import type { FeiStep } from '../../production/pieceWork/feiSteps'
import { asWorkbenchStep, follow, neighbours, sharesAt } from '../../production/pieceWork/shares'
import { Refusal } from '../../refusal'
import { now } from '../../time'
import { refuseFewer, tellDefects } from '../defects/defects'
import { forgetReceipt, refuseConfirmed } from '../defects/faults'
import { tellReceivers } from '../receiving/recounts'
import {
  booked,
  deliveries,
  inspectionOf,
  inspections,
  linesOf,
  orderOf,
  reopenInspection,
  stageOf,
  stepsAtHome,
  takenIn,
  type Delivery,
  type DeliveryLine,
} from '../deliveries'

/**
 * The goods of some factories are given to workers by themselves; others wait for that to be switched on. Nobody gets a
 * SKU of which nothing is good.
 */
function giveOut(delivery: Delivery, type: DeliveredWork) {
  const { factoryId } = orderOf(delivery)
  if (factories.find((each) => each.factoryId === factoryId)?.autoDistribut !== factorySwitch.on) return
  const waiting = linesOf(delivery.id)
    .filter(({ skuId }) => !sharesOfFlow(type, delivery.id, skuId).length)
    .map((line) => ({ skuId: line.skuId, quantity: takenIn(line, type) }))
  shareOut(
    type,
    delivery.orderId,
    delivery.id,
    waiting.filter(({ quantity }) => quantity > 0),
  )
  tellReached(waiting.flatMap(({ skuId }) => sharesOfFlow(type, delivery.id, skuId)))
}

/** What has waited for its workers gets them. */
export function giveOutWaiting(factoryId: number) {
  const stages: Record<number, DeliveredWork> = {
    [deliveryStages.finishing]: stepTypes.finishing,
    [deliveryStages.inspection]: stepTypes.inspection,
  }
  for (const delivery of booked((each) => orderOf(each).factoryId === factoryId)) {
    const type = stages[stageOf(delivery)]
    if (type) giveOut(delivery, type)
  }
}

/** More pieces have come to finishing or inspection than before: what was through goes on. */
export function goOn(flowId: number, type: DeliveredWork) {
  const inspection = inspectionOf(flowId)
  if (type === stepTypes.inspection && inspection) reopenInspection(inspection)
  giveOut(deliveries.get(flowId), type)
}

/** More pieces than had come are found at the work, or fewer. */
export function recount(line: DeliveryLine, type: DeliveredWork, difference: number) {
  if (!difference) return
  if (takenIn(line, type) + difference < 0) throw new Refusal('数量不能小于0')
  bringMore({ type, flowId: line.flowId, refId: line.skuId }, difference)
  line.recounted[type] += difference
  if (difference > 0) goOn(line.flowId, type)
}

/** Where nothing is good there is nothing to inspect. */
function beginInspection(delivery: Delivery) {
  const finished = linesOf(delivery.id).every((line) => takenIn(line, stepTypes.inspection) <= 0)
  inspections.add({ flowId: delivery.id, spotChecked: false, memo: '', finished })
  giveOut(delivery, stepTypes.inspection)
}

/** All of a delivery has been received. */
export function moveOn(delivery: Delivery) {
  delivery.qualityTime = now()
  delivery.finishing = stepsAtHome(delivery).length > 0
  const hasGood = linesOf(delivery.id).some(({ received }) => received?.quantity)
  if (delivery.finishing && hasGood) giveOut(delivery, stepTypes.finishing)
  else beginInspection(delivery)
}

/** What this share lets through goes on to inspection. */
const isFinished = (share: FeiStep) =>
  share.type === stepTypes.finishing && asWorkbenchStep(share).nextStepId === String(noStep)

follow({
  check(share, { quantity }) {
    const [first] = sharesOfFlow(stepTypes.inspection, share.flowId, share.refId)
    if (first && isFinished(share) && removable(first) < -quantity) throw new Refusal('质检已登记，请先修改质检数据')
  },
  finished(share) {
    const { type, flowId } = share
    endWork(share, nobody)
    if (type !== stepTypes.finishing || inspectionOf(flowId) || !progressOfFlow(stepTypes.finishing, flowId).isThrough)
      return
    beginInspection(deliveries.get(flowId))
  },
  registered(share, { quantity }) {
    const { type, flowId, refId } = share
    const { after } = neighbours(share)
    endWork(share, nobody)
    if (after) tellReached(sharesAt(after))
    if (!inspectionOf(flowId) || !quantity) return
    if (isFinished(share)) bringMore({ type: stepTypes.inspection, flowId, refId }, quantity)
    if (quantity > 0 && (type === stepTypes.inspection || isFinished(share))) goOn(flowId, stepTypes.inspection)
  },
})

/** What the receipt has found stays once somebody has confirmed it, or defects of it lie in stock. */
function refuseSettled(lines: DeliveryLine[]) {
  refuseConfirmed(lines)
  for (const { flowId, skuId, received } of lines) refuseFewer(flowId, skuId, received?.inferiorQuantity ?? 0)
}

/** Nobody works on it any more. */
function takeFromWorkers(type: DeliveredWork, { id }: Delivery, caller: Caller) {
  const shares = sharesOfFlow(type, id)
  withdrawShares(type, id)
  shares.forEach((share) => endWork(share, caller))
}

/** The goods lie at the receipt again, signed for and to be counted anew. */
function backToReceipt(delivery: Delivery, caller: Caller) {
  const lines = linesOf(delivery.id)
  lines.forEach(forgetReceipt)
  tellDefects(delivery.id, caller)
  lines.forEach((line) =>
    Object.assign(line, {
      signStatus: signStatuses.signed,
      confirmStatus: '',
      held: undefined,
      received: undefined,
      receivedBefore: line.received,
      recounted: { [stepTypes.finishing]: 0, [stepTypes.inspection]: 0 },
    }),
  )
  Object.assign(delivery, { qualityTime: '', finishing: false })
  tellReceivers(delivery, caller)
}

export function leaveFinishing(id: string | number, caller: Caller) {
  const delivery = deliveries.get(id)
  if (stageOf(delivery) !== deliveryStages.finishing) throw new Refusal('该交货单不在收尾中')
  refuseSettled(linesOf(delivery.id))
  takeFromWorkers(stepTypes.finishing, delivery, caller)
  backToReceipt(delivery, caller)
}

/** Back to where the goods came from. */
export function leaveInspection(id: string | number, caller: Caller) {
  const { flowId, finished } = inspections.get(id)
  if (finished) throw new Refusal('质检单已完成')
  const delivery = deliveries.get(flowId)
  if (!delivery.finishing) refuseSettled(linesOf(flowId))
  takeFromWorkers(stepTypes.inspection, delivery, caller)
  inspections.remove(id)
  if (!delivery.finishing) return backToReceipt(delivery, caller)
  for (const line of linesOf(flowId)) line.recounted[stepTypes.inspection] = 0
  for (const share of sharesOfFlow(stepTypes.finishing, flowId).filter(({ receiveQuantity }) => receiveQuantity)) {
    share.finished = false
    tellWorker(share, caller)
  }
}
