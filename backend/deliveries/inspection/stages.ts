// Received goods go on: into finishing, where the company has tail steps to do itself, then into inspection.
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
  if (factories.find((each) => each.factoryId === factoryId)?.autoDistribut !== 2) return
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
  const stages: Record<number, DeliveredWork> = { 4: 10, 6: 3 }
  for (const delivery of booked((each) => orderOf(each).factoryId === factoryId)) {
    const type = stages[stageOf(delivery)]
    if (type && !sharesOfFlow(type, delivery.id).length) giveOut(delivery, type)
  }
}

function beginInspection(delivery: Delivery) {
  inspections.add({ flowId: delivery.id, spotChecked: false, memo: '', finished: false })
  giveOut(delivery, 3)
}

/** All of a delivery has been received. */
export function moveOn(delivery: Delivery) {
  delivery.qualityTime = now()
  const hasGood = linesOf(delivery.id).some(({ received }) => received?.quantity)
  delivery.finishing = hasGood && stepsAtHome(delivery).length > 0
  if (delivery.finishing) giveOut(delivery, 10)
  else beginInspection(delivery)
}

/** What this share lets through goes on to inspection. */
const isFinished = (share: FeiStep) => share.type === 10 && asWorkbenchStep(share).nextStepId === '-1'

follow({
  check(share, { quantity }) {
    const [first] = sharesOfFlow(3, share.flowId, share.refId)
    if (first && isFinished(share) && removable(first) < -quantity) throw new Refusal('质检已登记，请先修改质检数据')
  },
  finished({ type, flowId }) {
    if (type !== 10 || inspectionOf(flowId) || !progressOfFlow(10, flowId).isThrough) return
    beginInspection(deliveries.get(flowId))
  },
  registered(share, { quantity }) {
    const { type, flowId, refId } = share
    const inspection = inspectionOf(flowId)
    if (!inspection || !quantity) return
    // Pieces that turn out to be good later: what was through goes on.
    if (type === 3 && quantity > 0) inspection.finished = false
    if (isFinished(share)) bringMore({ type: 3, flowId, refId }, quantity)
  },
})

/** The goods lie at the receipt again, signed for and to be counted anew. */
function backToReceipt(delivery: Delivery) {
  const lines = linesOf(delivery.id)
  lines.forEach(forgetReceipt)
  lines.forEach((line) =>
    Object.assign(line, {
      signStatus: 1,
      confirmStatus: '',
      held: undefined,
      received: undefined,
      recounted: { 10: 0, 3: 0 },
    }),
  )
  Object.assign(delivery, { qualityTime: '', finishing: false })
}

export function leaveFinishing(id: string | number) {
  const delivery = deliveries.get(id)
  if (stageOf(delivery) !== 4) throw new Refusal('该交货单不在收尾中')
  refuseConfirmed(linesOf(delivery.id))
  withdrawShares(10, delivery.id)
  backToReceipt(delivery)
}

/** Back to where the goods came from. */
export function leaveInspection(id: string | number) {
  const { flowId, finished } = inspections.get(id)
  if (finished) throw new Refusal('质检单已完成')
  const delivery = deliveries.get(flowId)
  if (!delivery.finishing) refuseConfirmed(linesOf(flowId))
  withdrawShares(3, flowId)
  inspections.remove(id)
  if (!delivery.finishing) return backToReceipt(delivery)
  for (const share of sharesOfFlow(10, flowId)) if (share.receiveQuantity) share.finished = false
}
