// Received goods go on: into finishing, where the company has tail steps to do itself, then into inspection.
import { deliveryStages, signStatuses } from '@/domain/deliveries/deliveryFlow'
import { factorySwitch } from '@/domain/partners/factory'
import { stepTypes } from '@/domain/production/order'
import { noStep } from '@/domain/production/pieceWork/feiStep'
import { factories } from '../../partners/factories'
import {
  progressOfFlow,
  shareOut,
  sharesOfFlow,
  withdrawShares,
  type DeliveredWork,
} from '../../production/pieceWork/deliveredWork'
import type { FeiStep } from '../../production/pieceWork/feiSteps'
import { asWorkbenchStep, bringMore, follow, removable } from '../../production/pieceWork/shares'
import { Refusal } from '../../refusal'
import { now } from '../../time'
import { forgetReceipt, refuseConfirmed } from '../defects/faults'
import {
  booked,
  deliveries,
  inspectionOf,
  inspections,
  linesOf,
  orderOf,
  stageOf,
  stepsAtHome,
  takenIn,
  type Delivery,
} from '../deliveries'

/** The goods of some factories are given to workers by themselves; others wait for that to be switched on. */
function giveOut(delivery: Delivery, type: DeliveredWork) {
  const { factoryId } = orderOf(delivery)
  if (factories.find((each) => each.factoryId === factoryId)?.autoDistribut !== factorySwitch.on) return
  const goods = linesOf(delivery.id).map((line) => ({ skuId: line.skuId, quantity: takenIn(line, type) }))
  shareOut(
    type,
    delivery.orderId,
    delivery.id,
    goods.filter(({ quantity }) => quantity > 0),
  )
}

/** What has waited for its workers gets them. */
export function giveOutWaiting(factoryId: number) {
  const stages: Record<number, DeliveredWork> = {
    [deliveryStages.finishing]: stepTypes.finishing,
    [deliveryStages.inspection]: stepTypes.inspection,
  }
  for (const delivery of booked((each) => orderOf(each).factoryId === factoryId)) {
    const type = stages[stageOf(delivery)]
    if (type && !sharesOfFlow(type, delivery.id).length) giveOut(delivery, type)
  }
}

function beginInspection(delivery: Delivery) {
  inspections.add({ flowId: delivery.id, spotChecked: false, memo: '', finished: false })
  giveOut(delivery, stepTypes.inspection)
}

/** All of a delivery has been received. */
export function moveOn(delivery: Delivery) {
  delivery.qualityTime = now()
  const hasGood = linesOf(delivery.id).some(({ received }) => received?.quantity)
  delivery.finishing = hasGood && stepsAtHome(delivery).length > 0
  if (delivery.finishing) giveOut(delivery, stepTypes.finishing)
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
  finished({ type, flowId }) {
    if (type !== stepTypes.finishing || inspectionOf(flowId) || !progressOfFlow(stepTypes.finishing, flowId).isThrough)
      return
    beginInspection(deliveries.get(flowId))
  },
  registered(share, { quantity }) {
    const { type, flowId, refId } = share
    const inspection = inspectionOf(flowId)
    if (!inspection || !quantity) return
    // Pieces that turn out to be good later: what was through goes on.
    if (type === stepTypes.inspection && quantity > 0) inspection.finished = false
    if (isFinished(share)) bringMore({ type: stepTypes.inspection, flowId, refId }, quantity)
  },
})

/** The goods lie at the receipt again, signed for and to be counted anew. */
function backToReceipt(delivery: Delivery) {
  const lines = linesOf(delivery.id)
  lines.forEach(forgetReceipt)
  lines.forEach((line) =>
    Object.assign(line, {
      signStatus: signStatuses.signed,
      confirmStatus: '',
      held: undefined,
      received: undefined,
      recounted: { [stepTypes.finishing]: 0, [stepTypes.inspection]: 0 },
    }),
  )
  Object.assign(delivery, { qualityTime: '', finishing: false })
}

export function leaveFinishing(id: string | number) {
  const delivery = deliveries.get(id)
  if (stageOf(delivery) !== deliveryStages.finishing) throw new Refusal('该交货单不在收尾中')
  refuseConfirmed(linesOf(delivery.id))
  withdrawShares(stepTypes.finishing, delivery.id)
  backToReceipt(delivery)
}

/** Back to where the goods came from. */
export function leaveInspection(id: string | number) {
  const { flowId, finished } = inspections.get(id)
  if (finished) throw new Refusal('质检单已完成')
  const delivery = deliveries.get(flowId)
  if (!delivery.finishing) refuseConfirmed(linesOf(flowId))
  withdrawShares(stepTypes.inspection, flowId)
  inspections.remove(id)
  if (!delivery.finishing) return backToReceipt(delivery)
  for (const share of sharesOfFlow(stepTypes.finishing, flowId)) if (share.receiveQuantity) share.finished = false
}
