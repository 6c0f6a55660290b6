// Work that is registered for a SKU at a step, whoever has it: by those who keep the books of a hand-over or delivery.
import { cancelReg } from '@/api/production/feiApi'
import { endSelfList, qualitySelfList, tailSelfList } from '@/api/production/productionTaskApi'
import { sumBy } from '@/domain/arithmetic'
import { stepTypes } from '@/domain/production/order'
import type { WorkType } from '@/domain/production/pieceWork/feiStep'
import type { PlacedRegister, PlacedWork, StepWork } from '@/domain/production/pieceWork/workerTasks'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { finishesGoods } from '../../readers'
import { Refusal } from '../../refusal'
import { answer, demand, type Sent } from '../../server'
import { stepFor } from '../../styles/rights'
import { skus } from '../../styles/styles'
import { now } from '../../time'
import { orderSteps, orderStepsOf } from '../orders/orderSteps'
import { clearRecord } from './clearing'
import { sharesOfFlow, type DeliveredWork } from './deliveredWork'
import { feiSteps, type FeiStep } from './feiSteps'
import { handoverLines, handovers } from './handovers'
import { doneAt, total } from './registers'
import { addRegister, freePieces, isRegistered, receivable, sharesAt } from './shares'

type Place = Pick<FeiStep, 'type' | 'stepId' | 'flowId' | 'refId'>

/**
 * The sent names differ from what they carry here: productionOrderId is the hand-over or delivery,
 * feiId the bundle or SKU. Number() matters, since sharesAt compares with ===.
 */
const placeOf = ({ feiId, productionStepId, productionOrderId, type }: Sent<PlacedWork>): Place => ({
  type: Number(type) as WorkType,
  stepId: Number(productionStepId),
  flowId: Number(productionOrderId),
  refId: Number(feiId),
})

/**
 * Sums up all shares of the place, though only the first one's worker is named. With no share yet
 * the counts are 0 and the user is empty, but the row still shows what can be registered.
 */
function asRow(place: Place): StepWork['detail'][number] {
  const shares = sharesAt(place)
  const [first] = shares
  const done = doneAt(...shares)
  return {
    id: place.refId,
    num: skus.get(place.refId).code,
    registerUser: first?.userId ?? '',
    registerUserName: nameOf(first?.userId),
    isRegister: total(done) ? 1 : 0,
    registrableQuantity: Math.max(freePieces(place), 0),
    receiveQuantity: sumBy(shares, (share) => share.receiveQuantity),
    ...done,
  }
}

/**
 * The rows are not checked against the step, so callers pass only places that have this stepId.
 */
const asStep = (caller: Caller, stepId: number, places: Place[]): StepWork => {
  const { id, name, price, technical } = stepFor(caller, orderSteps.get(stepId))
  return { id, name, price, technical, detail: places.map(asRow) }
}

answer(
  tailSelfList,
  ({ flowId }, caller) => {
    const { to } = handovers.get(flowId)
    const lines = handoverLines.inOrder((line) => line.flowId === Number(flowId) && line.takeNumber > 0)
    // The steps are taken from the order of a received line, so without one there is nothing to
    // look up.
    if (!lines.length) return []
    return orderStepsOf(lines[0].orderId, to).map((step) =>
      asStep(
        caller,
        step.id,
        lines.map(({ refId }) => ({ type: to, stepId: step.id, flowId: Number(flowId), refId })),
      ),
    )
  },
  finishesGoods,
)

/**
 * Here the steps come from the shares themselves, so a step that nobody has been given on this
 * delivery is not listed.
 */
function onDelivery(type: DeliveredWork, flowId: string, caller: Caller) {
  const shares = sharesOfFlow(type, Number(flowId))
  const steps = [...new Set(shares.map(({ stepId }) => stepId))]
  return steps.map((stepId) =>
    asStep(
      caller,
      stepId,
      shares.filter((share) => share.stepId === stepId),
    ),
  )
}

answer(endSelfList, ({ flowId }, caller) => onDelivery(stepTypes.finishing, flowId, caller), finishesGoods)
answer(qualitySelfList, ({ flowId }, caller) => onDelivery(stepTypes.inspection, flowId, caller), finishesGoods)

/** Workers write their own pieces; who keeps the books of tail or inspection, everybody's. */
const writableAt = (place: Place, { member, may }: Caller) =>
  sharesAt(place).filter(
    ({ userId }) => userId === member?.id || may('tailClearRegister') || may('qualityFlowClearAll'),
  )

/** Where nobody has the step yet, whoever registers gets it. */
function shareAt(place: Place, caller: Caller) {
  // An empty result has two meanings: nobody has the step, which lets the caller in, or others
  // have it, which is refused.
  const own = writableAt(place, caller)
  if (!own.length && sharesAt(place).length) throw new Refusal('该工序不是分配给您的')
  // A new share is given all pieces that are free at this moment, so this has to be read before
  // registerAt raises receiveQuantity.
  const [userId, distributQuantity] = [caller.member!.id, freePieces(place)]
  // Takes the first share that can still receive pieces or holds some that aren't registered. When
  // all are used up, a further share is added instead of overfilling one.
  return (
    own.find((share) => receivable(share) || share.receiveQuantity > total(doneAt(share))) ??
    feiSteps.add({ ...place, userId, distributQuantity, receiveQuantity: 0, finished: false, createTime: now() })
  )
}

/**
 * Receives and registers in one go. All counts are checked before shareAt, because that may
 * already add a share, which a later refusal would leave behind.
 */
export function registerAt(sent: Sent<PlacedRegister>, caller: Caller) {
  demand(caller, 'tailFeiStepRegister')
  const work = {
    quantity: Number(sent.quantity) || 0,
    inferiorQuantity: Number(sent.inferiorQuantity) || 0,
    reworkQuantity: Number(sent.reworkQuantity) || 0,
  }
  const place = placeOf(sent)
  // With 30 pieces that have reached the step and 12 received by its shares, 18 are open: 15 good
  // and 3 faulty pass, one more is refused. Pieces received but not yet registered count as taken.
  const open = Math.max(freePieces(place), 0)
  const pieces = total(work)
  // Fields left empty became 0 above, so this refuses fractions, negative counts and a form
  // without any pieces.
  if (!Object.values(work).every((count) => Number.isInteger(count) && count >= 0) || !pieces)
    throw new Refusal('合格数,次品数,返工数必须填一项')
  if (pieces > open) throw new Refusal(`合格数量+次品数+返工数不能大于可接收数量(${open})`)
  const share = shareAt(place, caller)
  // Raising it by the same pieces keeps received at or above registered, and takes them out of
  // freePieces for everybody who shares the step.
  share.receiveQuantity += pieces
  addRegister(share, work)
}

/** The pieces can be received again. */
answer(
  cancelReg,
  (sent, caller) => {
    // Shares without registered work are left out, so a worker who has only received pieces gets
    // the refusal below.
    const shares = writableAt(placeOf(sent), caller).filter(isRegistered)
    if (!shares.length) throw new Refusal('没有完工记录')
    for (const share of shares) {
      // Read before clearRecord, as the total is added up from the registers. Of 20 received and
      // 12 registered pieces, 12 become free again and 8 stay with the worker.
      const registered = total(doneAt(share))
      clearRecord(share)
      share.receiveQuantity -= registered
    }
  },
  'tailFeiStepRegister',
)
