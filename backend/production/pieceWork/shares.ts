// Workers' shares of the steps: what has reached them, what they did with it, and what that means for the next step.
import { sumBy } from '@/domain/arithmetic'
import type { Counts } from '@/domain/deliveries/receiving/receipt'
import { stageNames, stepTypes, type LaterStage } from '@/domain/production/order'
import { noStep, workbenchRules, type WorkbenchStep, type WorkshopStep } from '@/domain/production/pieceWork/feiStep'
import { openOrDone } from '@/domain/states'
import { Refusal } from '../../refusal'
import { now } from '../../time'
import { orderSteps, orderStepsOf } from '../orders/orderSteps'
import { reworkBatches } from '../rework/reworkBatches'
import { feiSteps, type FeiStep } from './feiSteps'
import { handoverLines } from './handovers'
import { doneAt, registers, registersOf, settledRegisters, tellTakenBack, total, type Register } from './registers'

/** All shares of one step on the same goods. */
export type Place = Pick<FeiStep, 'type' | 'stepId' | 'flowId' | 'refId'>

/** Who looks after one stage changes nothing in another. */
export function shareIn(stage: LaterStage, id: string | number) {
  const share = feiSteps.get(id)
  if (share.type !== stage) throw new Refusal(`只能操作${stageNames[stage]}的工序`)
  return share
}

export const isRegistered = (share: FeiStep) => total(doneAt(share)) > 0

/** Takes shares back on which nothing stands registered. What was paid and cleared since is still to be taken off. */
export function removeShares(shares: FeiStep[]) {
  if (shares.some(isRegistered)) throw new Refusal('该工序已登记，不能删除')
  const settled = settledRegisters()
  if (shares.flatMap(registersOf).some(({ id }) => settled.has(id))) throw new Refusal('该工序已结算工资，不能删除')
  for (const share of shares) {
    registersOf(share).forEach(({ id }) => registers.remove(id))
    feiSteps.remove(share.id)
  }
}

/** The step that is worked on; rework names its own. */
export function stepOf({ type, stepId }: Pick<FeiStep, 'type' | 'stepId'>) {
  if (type !== stepTypes.rework) return orderSteps.get(stepId)
  const { id, orderId, stepName: name, price, memo: technical } = reworkBatches.get(stepId)
  return { id, orderId, name, price, technical, type }
}

export const sharesAt = ({ type, stepId, flowId, refId }: Place) =>
  feiSteps.inOrder(
    (each) => each.type === type && each.stepId === stepId && each.flowId === flowId && each.refId === refId,
  )

/** The steps that the goods pass in this stage, and where the share stands among them. */
export function neighbours(share: Place) {
  if (share.type === stepTypes.rework) return { before: undefined, after: undefined }
  const ids = orderStepsOf(stepOf(share).orderId, share.type).map(({ id }) => id)
  const at = (place: number): Place | undefined => (ids[place] ? { ...share, stepId: ids[place] } : undefined)
  const place = ids.indexOf(share.stepId)
  return { before: at(place - 1), after: at(place + 1) }
}

export const receivedBy = (shares: FeiStep[]) => sumBy(shares, 'receiveQuantity')

/** Finishing and inspection work on what a factory has delivered. */
export const isAfterDelivery = ({ type }: Pick<FeiStep, 'type'>) =>
  type === stepTypes.finishing || type === stepTypes.inspection

/** The step that has to let the pieces through, whoever does it. In the workshop none has. */
const stepBefore = (place: Place) => (place.type === stepTypes.workshop ? undefined : neighbours(place).before)

function stepsBefore(place: Place): Place[] {
  const before = stepBefore(place)
  return before ? [...stepsBefore(before), before] : []
}

export function stepsAfter(place: Place): Place[] {
  const { after } = neighbours(place)
  return after ? [after, ...stepsAfter(after)] : []
}

/** Pieces that the step was added too late for. */
export function missedBy({ stepId, flowId, refId }: Place) {
  const gone = orderSteps.get(stepId).gone?.find((each) => each.flowId === flowId && each.refId === refId)
  return gone ? gone.quantity + gone.faulty : 0
}

/** The pieces that came to the first step. */
const came = ({ flowId, refId }: Place) =>
  handoverLines.find((line) => line.flowId === flowId && line.refId === refId)?.takeNumber ?? 0

/** The pieces that have reached a step: what the one before it found good, or all that came. */
function reached(place: Place): number {
  if (place.type === stepTypes.rework) return reworkBatches.get(place.flowId).quantity
  const before = stepBefore(place)
  if (before) return doneAt(...sharesAt(before)).quantity + missedBy(before) - missedBy(place)
  if (isAfterDelivery(place)) return Math.max(0, ...sharesAt(place).map(({ distributQuantity }) => distributQuantity))
  return came(place) - missedBy(place)
}

/** No piece that came will ever reach the step: each was found faulty before it, or had passed it before it was added. */
function isNeedless(place: Place) {
  const { inferiorQuantity, reworkQuantity } = doneAt(...stepsBefore(place).flatMap(sharesAt))
  return !isAfterDelivery(place) && came(place) <= missedBy(place) + inferiorQuantity + reworkQuantity
}

/** Workers who share a step may each have been given all pieces, but every piece is received and paid once. */
export const freePieces = (place: Place) => reached(place) - receivedBy(sharesAt(place))

/** What workers hold of a bundle or SKU already: its receipt can't be corrected to less. */
export function piecesInWork(type: FeiStep['type'], flowId: number, refId: number) {
  const shares = feiSteps.all((each) => each.type === type && each.flowId === flowId && each.refId === refId)
  return Math.max(0, ...shares.map((share) => receivedBy(sharesAt(share))))
}

/** What a worker can still receive. */
export const receivable = (share: FeiStep) =>
  Math.max(0, Math.min(share.distributQuantity - share.receiveQuantity, freePieces(share)))

/** Finished, or left without pieces: others took them all, or the step before let none through. */
export function isThrough(share: FeiStep): boolean {
  if (share.finished) return true
  if (share.receiveQuantity || receivable(share)) return false
  const before = stepBefore(share)
  return !before || isStepThrough(before)
}

/** All work of a step on some goods is done. */
export function isStepThrough(place: Place) {
  const shares = sharesAt(place)
  return shares.length ? shares.every(isThrough) : isNeedless(place)
}

/** A share as the workshop's pages know it. */
export const asWorkshopStep = (share: FeiStep): WorkshopStep => ({
  distributQuantity: share.distributQuantity,
  receiveQuantity: share.receiveQuantity,
  ...doneAt(share),
  receiveStatus: share.receiveQuantity ? openOrDone.done : openOrDone.open,
  finishStatus: share.finished ? openOrDone.done : openOrDone.open,
})

/** The same as the lists of tail, finishing and inspection know it. */
export function asWorkbenchStep(share: FeiStep): WorkbenchStep {
  const { before, after } = neighbours(share)
  const done = doneAt(share)
  return {
    receivedQuantity: share.receiveQuantity,
    registrableQuantity: receivable(share),
    registerQuantity: done.quantity,
    registerInferiorQuantity: done.inferiorQuantity,
    registerReworkQuantity: done.reworkQuantity,
    receiveStatus: share.receiveQuantity ? openOrDone.done : openOrDone.open,
    previousStepId: before?.stepId ?? noStep,
    previousFinishStatus: !before || isStepThrough(before) ? openOrDone.done : openOrDone.open,
    nextStepId: String(after?.stepId ?? noStep),
    notSubmit: share.type === stepTypes.inspection && !after ? done.quantity - submitted(share) : 0,
  }
}

/** What a worker can go on with stands above what waits for another step. */
export function readyFirst<Task extends { feiStepId: number }>(tasks: Task[]) {
  const isReady = ({ feiStepId }: Task) => !!workbenchRules.next(asWorkbenchStep(feiSteps.get(feiStepId)))
  return [...tasks.filter(isReady), ...tasks.filter((task) => !isReady(task))]
}

/** Good pieces of a share that are on their way into stock, and those that are there. Deliveries know them. */
let submitted = (_share: FeiStep) => 0
export const submittedBy = (rule: typeof submitted) => void (submitted = rule)
let stocked = (share: FeiStep) => submitted(share)
export const stockedBy = (rule: typeof stocked) => void (stocked = rule)
export const stockedOf = (share: FeiStep) => stocked(share)

interface Follower {
  /** Throws a refusal where the counts can't be changed any more. */
  check?(share: FeiStep, change: Counts): void
  registered?(share: FeiStep, register: Register): void
  finished?(share: FeiStep): void
}

const followers: Follower[] = []

/** What happens elsewhere when work on delivered pieces is registered, or a share of it is finished. */
export const follow = (follower: Follower) => void followers.push(follower)

/** Registers work, or a correction of it. A later step that was finished goes on with what has come. */
export function addRegister(share: FeiStep, counts: Partial<Counts>) {
  const change = { quantity: 0, inferiorQuantity: 0, reworkQuantity: 0, ...counts }
  const told = isAfterDelivery(share) ? followers : []
  told.forEach(({ check }) => check?.(share, change))
  const register = registers.add({ feiStepId: share.id, createTime: now(), ...change })
  if (change.quantity < 0) tellTakenBack(share.userId)
  told.forEach(({ registered }) => registered?.(share, register))
  const { after } = neighbours(share)
  if (after && stepBefore(after) && change.quantity > 0) sharesAt(after).forEach((each) => (each.finished = false))
  return register
}

export function finishShare(share: FeiStep) {
  share.finished = true
  if (isAfterDelivery(share)) followers.forEach(({ finished }) => finished?.(share))
}
