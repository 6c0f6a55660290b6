// What was counted of a delivery is put right afterwards.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import type {
  CountCorrections,
  SkuClearing,
  SkuCorrection,
  WorkCorrection,
} from '@/domain/deliveries/inspection/qualityFlow'
import { isPositiveWhole, isWhole } from '@/domain/numberRules'
import { stepTypes } from '@/domain/production/order'
import { workbenchRules } from '@/domain/production/pieceWork/feiStep'
import { openOrDone } from '@/domain/states'
import { figureIn } from '../../figures'
import type { Caller } from '../../people/sessions'
import { sharesOfFlow, type DeliveredWork } from '../../production/pieceWork/deliveredWork'
import { feiSteps, type FeiStep } from '../../production/pieceWork/feiSteps'
import { doneAt, registersOf, total, type Counts } from '../../production/pieceWork/registers'
import {
  addRegister,
  asWorkbenchStep,
  bringMore,
  clearWork,
  finishShare,
  freePieces,
  isDelivered,
  isStepThrough,
  sharesAt,
  stepOf,
  turn,
  unregister,
} from '../../production/pieceWork/shares'
import { together } from '../../records'
import { Refusal } from '../../refusal'
import { answer, byRecord, demand, type Sent } from '../../server'
import { skus } from '../../styles/styles'
import { isWithin } from '../../time'
import { confirmedBy, forgetReceipt, foundAtReceipt, refuseConfirmed } from '../defects/faults'
import { booked, deliveries, deliveryLines, inspections, lineOf, takenIn, type DeliveryLine } from '../deliveries'
import { stockedOf, submitNoMoreThan, submittedOfShare } from './stockIn'

/**
 * For corrections that name a number of pieces to move: zero, blanks and fractions are refused.
 * Counts that replace an old figure go through count instead, where zero is allowed.
 */
function pieces(typed: string | number) {
  if (!isPositiveWhole(typed)) throw new Refusal('只能输入正整数')
  return Number(typed)
}

/** The line of a SKU in an inspection, and its shares: all, or those at some steps. */
function skuAt({ qualityFlowFlowId, skuId }: { qualityFlowFlowId: string; skuId: string }, steps?: string) {
  // The request names the inspection, but lines and shares hang on the delivery, so its flowId is
  // looked up first.
  const { flowId } = inspections.get(qualityFlowFlowId)
  const shares = sharesOfFlow(stepTypes.inspection, flowId, Number(skuId))
  // Steps come as a comma-separated list of ids. Undefined means all steps; an empty string would
  // not, since it becomes the single id 0 and matches no ordinary step.
  const asked = steps?.split(',').map(Number)
  return { line: lineOf(flowId, skuId)!, shares: shares.filter(({ stepId }) => !asked || asked.includes(stepId)) }
}

/** Pieces that the workers of a step have counted one way count another way. */
function turnAt(shares: FeiStep[], from: keyof Counts, to: keyof Counts, quantity: number) {
  // The limit is what all given shares have together, and it is checked before the first one is
  // touched.
  const most = sumBy(shares, (share) => doneAt(share)[from])
  if (quantity > most) throw new Refusal(`数量不能大于${most}`)
  // Shares are used up in their order. To turn 7 pieces where two workers have 4 and 6, the first
  // gives 4 and the second 3; any further share gets 0 and is skipped.
  let open = quantity
  for (const share of shares) {
    const turned = Math.min(open, doneAt(share)[from])
    if (turned) turn(share, from, to, turned)
    open -= turned
  }
}

/**
 * Builds the handler for one direction of turning. Without a step, skuAt would return the shares
 * of all steps and the pieces would be turned at each of them in turn, so a missing step is
 * refused.
 */
const turnSku = (from: keyof Counts, to: keyof Counts) => (sent: Sent<SkuCorrection>) => {
  if (!sent.productionStepId) throw new Refusal('请选中工序')
  turnAt(skuAt(sent, sent.productionStepId).shares, from, to, pieces(sent.quantity))
}

// These six differ just in the two kinds: adding a fault takes from the good pieces, subtracting
// one gives back to them, and the last two exchange one fault for the other without touching the
// good count.
answer(api.addRework, turnSku('quantity', 'reworkQuantity'), 'qualityFlowAddRework')
answer(api.subtractRework, turnSku('reworkQuantity', 'quantity'), 'qualityFlowSubtractRework')
answer(api.addInferior, turnSku('quantity', 'inferiorQuantity'), 'qualityFlowAddInferior')
answer(api.subtractInferior, turnSku('inferiorQuantity', 'quantity'), 'qualityFlowSubtractInferior')
answer(api.inferiorToRework, turnSku('inferiorQuantity', 'reworkQuantity'), 'qualityFlowInferiorToRework')
answer(api.reworkToInferior, turnSku('reworkQuantity', 'inferiorQuantity'), 'qualityReworkToInferior')

/** More pieces than had come are found at the work, or fewer. */
function recount(line: DeliveryLine, type: DeliveredWork, difference: number) {
  if (!difference) return
  // Going down to exactly 0 is allowed. With 20 taken in, a difference of -9 leaves 11, and -21 is
  // refused before anything is written.
  if (takenIn(line, type) + difference < 0) throw new Refusal('数量不能小于0')
  bringMore({ type, flowId: line.flowId, refId: line.skuId }, difference)
  // The difference is also kept on the line, separately for each type of work, and adds up over
  // several corrections.
  line.recounted[type] += difference
}

/**
 * The number typed must be positive in both directions; the sign comes from the request that was
 * used.
 */
const recountSku = (sign: 1 | -1) => (sent: Sent<SkuCorrection>) =>
  recount(skuAt(sent).line, stepTypes.inspection, sign * pieces(sent.quantity))

answer(api.addTotal, recountSku(1), 'qualityFlowAddTotal')
answer(api.subtractTotal, recountSku(-1), 'qualityFlowSubtractTotal')

/** The last step goes first: no step holds pieces that the one before it hasn't let through. */
function clear(shares: FeiStep[]) {
  // All shares are checked for confirmed faults and for submitted pieces before the first is
  // cleared, so a refusal here leaves no step half cleared.
  for (const { inferiorConfirmCount, reworkConfirmCount } of shares.map(confirmedBy))
    if (inferiorConfirmCount || reworkConfirmCount) throw new Refusal('次品或返工已确认，不能清除')
  if (shares.some(submittedOfShare)) throw new Refusal('已预约入库，请先撤回')
  // Relies on the shares arriving in the order of the steps. reverse changes the array itself,
  // which does no harm as the caller hands over a freshly filtered one.
  shares.reverse().forEach(clearWork)
}

/**
 * Builds the handler for clearing; isMeant narrows the shares further, for example to some
 * workers. Empty steps are turned into undefined so that skuAt takes all of them.
 */
const clearSku = (isMeant: (sent: Sent<SkuClearing>, share: FeiStep) => boolean) => (sent: Sent<SkuClearing>) => {
  const { line, shares } = skuAt(sent, sent.steps || undefined)
  // Looks at the whole SKU: once any piece of it is in stock, not even a single step or worker can
  // be cleared.
  if (stockedOf(line.flowId, line.skuId)) throw new Refusal('当前SKU已经有入库数，不能进行此操作！')
  clear(shares.filter((share) => isMeant(sent, share)))
}

const everybody = () => true

// Both requests are handled alike; how much is cleared depends on the steps that are sent along.
answer(api.clearAll, clearSku(everybody), 'qualityFlowClearAll')
answer(api.clearStepFs, clearSku(everybody), 'qualityFlowClearAll')
// The user ids arrive as one comma-separated text, so each share's own id is compared as text too.
answer(
  api.clearUserFs,
  clearSku(({ userIds }, { userId }) => userIds.split(',').includes(String(userId))),
  'qualityFlowClearAll',
)

/** A correction is paid with the work that it corrects, not in another month. */
function dateLast(share: FeiStep, time: string) {
  // Takes the first register as the latest, so this depends on registersOf giving the newest
  // first. Without a register or a time, the date stays as it is.
  const [last] = registersOf(share)
  if (last && time) last.createTime = time
}

interface TurnedWork {
  feiStepId: string
  quantity: string
  registerTime: string
}

/**
 * Builds the handler that turns good pieces of one worker's share into a fault. The type is
 * compared because share ids of finishing and inspection are looked up in the same collection.
 */
const turnWork = (type: DeliveredWork, to: keyof Counts) => (sent: TurnedWork) => {
  const share = feiSteps.get(sent.feiStepId)
  if (share.type !== type) throw new Refusal('数据不存在')
  turn(share, 'quantity', to, pieces(sent.quantity))
  // Has to follow the turning, so that the date goes to whichever register is the latest by then.
  dateLast(share, sent.registerTime)
}

answer(api.endQualifiedTurnRework, turnWork(stepTypes.finishing, 'reworkQuantity'), 'endQualifiedTurnRework')
answer(api.endQualifiedTurnInferior, turnWork(stepTypes.finishing, 'inferiorQuantity'), 'endQualifiedTurnInferior')
answer(api.qualityQualifiedTurnRework, turnWork(stepTypes.inspection, 'reworkQuantity'), 'qualityQualifiedTurnRework')
answer(
  api.qualityQualifiedTurnInferior,
  turnWork(stepTypes.inspection, 'inferiorQuantity'),
  'qualityQualifiedTurnInferior',
)

/**
 * A field left blank counts as 0.
 */
const count = (typed: string | number) => figureIn(typed || 0, '数量不能小于0', isWhole)

/**
 * An empty string means no rows; parsed directly, it would throw.
 */
const listed = <Row>(json: string) => JSON.parse(json || '[]') as Row[]

/** Work on pieces that have not come would be paid all the same: whoever registered it corrects that first. */
function checkRegistered({ flowId, skuId }: DeliveryLine, type: DeliveredWork, pieces: number) {
  // The first step is enough: later steps can't hold more than it let through. All workers at that
  // step are added up, good and faulty pieces alike, and without any share the sum is 0.
  const [first] = sharesOfFlow(type, flowId, skuId)
  const registered = first ? total(doneAt(...sharesAt(first))) : 0
  if (pieces < registered) throw new Refusal(`${skus.get(skuId).code}已登记${registered}件，不能少于该数`)
}

/** The receipt is counted again; what is good more or less goes on, or doesn't. */
function correctReceipt(line: DeliveryLine, received: Counts) {
  // A line that was never received counts as received with zeros, so its whole new count is the
  // difference.
  const { quantity = 0, inferiorQuantity = 0, reworkQuantity = 0 } = line.received ?? {}
  const isSameFault = inferiorQuantity === received.inferiorQuantity && reworkQuantity === received.reworkQuantity
  // Confirmed faults block a change of the faulty counts, but not a change that concerns good
  // pieces alone.
  if (!isSameFault) refuseConfirmed([line])
  const type = deliveries.get(line.flowId).finishing ? stepTypes.finishing : stepTypes.inspection
  // Just the good pieces go on to work. Five pieces received as defective and now counted good
  // give a difference of 5, though the total is the same.
  const difference = received.quantity - quantity
  if (difference) checkRegistered(line, type, takenIn(line, type) + difference)
  bringMore({ type, flowId: line.flowId, refId: line.skuId }, difference)
  line.received = received
  if (isSameFault) return
  // The faults recorded at the receipt are dropped and recorded again. Both calls get nothing but
  // the line, so the new counts must already stand on it.
  forgetReceipt(line)
  foundAtReceipt(line)
}

/**
 * The order matters in correctWork: good pieces are the first to be turned into something else,
 * and the first to be filled up.
 */
const names = ['quantity', 'inferiorQuantity', 'reworkQuantity'] as const

/** A worker's counts as they should be. What is fewer of one kind and more of another has turned into it. */
function correctWork(sent: WorkCorrection) {
  const share = feiSteps.get(sent.feiStepId)
  const wanted = {
    quantity: count(sent.quantity),
    inferiorQuantity: count(sent.inferiorQuantity),
    reworkQuantity: count(sent.reworkQuantity),
  }
  const received = count(sent.receiveQuantity)
  // Good, defective and rework pieces together can't exceed what the worker received, here the
  // received number as corrected, not the old one.
  if (total(wanted) > received) throw new Refusal(`完工数量不能大于已接收数(${received})`)
  // Concerns a raised number alone; lowering it gives a negative difference.
  if (received - share.receiveQuantity > freePieces(share)) throw new Refusal(`该工序只剩${freePieces(share)}件可接收`)
  submitNoMoreThan(share, wanted.quantity)
  // Positive where pieces are lacking, negative where there are too many. It reads the registers
  // at every call, so each turn below is already taken into account by the next.
  const missing = (name: keyof Counts) => wanted[name] - doneAt(share)[name]
  for (const from of names)
    for (const to of names) {
      // From 17, 2, 1 to 8, 12, 0 the differences are -9, +10 and -1: nine pieces turn from good
      // to defective, then one from rework to defective, and nothing is left over. Where from and
      // to are the same, the minimum is never above 0.
      const turned = Math.min(-missing(from), missing(to))
      if (turned > 0) turn(share, from, to, turned)
    }
  // After the turning, what remains is all too many or all too few. From 17, 2, 1 to 12, 2, 1 no
  // kind gains, so five good pieces are simply taken back.
  const fewer = Object.fromEntries(names.map((name) => [name, Math.max(-missing(name), 0)])) as unknown as Counts
  if (total(fewer)) unregister(share, fewer)
  // Set between the two steps on purpose: surplus work is taken back before the received number
  // can sink, and new work is added after it has risen.
  share.receiveQuantity = received
  const more = Object.fromEntries(names.map((name) => [name, missing(name)])) as unknown as Counts
  if (total(more)) addRegister(share, more)
  dateLast(share, sent.createTime)
  setFinished(share, sent)
}

/** The state of the whole step, where it was changed, goes before the worker's own. */
function setFinished(share: FeiStep, { finishStatus, stepFinishStatus }: WorkCorrection) {
  const step = isStepThrough(share) ? openOrDone.done : openOrDone.open
  // A step state equal to the present one was not changed, so the worker's own state counts. If
  // the step is open and is sent as done, the share becomes finished whatever the worker's state
  // says.
  const isFinished = Number(Number(stepFinishStatus) === step ? finishStatus : stepFinishStatus) === openOrDone.done
  // finishShare runs just on the change from open to done; the assignment below also covers
  // reopening.
  if (isFinished && !share.finished) finishShare(share)
  share.finished = isFinished
}

/**
 * Two forms of the same row: a line id with needEndQuantity, or productionQualityFlowDetailId with
 * quantity. Both ids are looked up among the delivery lines, and the first form wins if both are
 * present.
 */
interface PendingCorrection {
  deliveryId?: number
  productionQualityFlowDetailId?: number
  needEndQuantity?: string
  quantity?: string
}

/**
 * Figures that are written straight to the line, without moving any pieces at the work.
 */
interface DeliveryCorrection {
  deliveryId: number
  deliveryQualifiedQuantity: string
  deliveryInferiorQuantity: string
}

interface ReceiptCorrection {
  deliveryId: number
  qualityQualifiedQuantity: string
  qualityInferiorQuantity: string
  qualityReworkQuantity: string
}

/** What has come more is there before the work on it is corrected; what has come less goes after that. */
function correctCounts(type: DeliveredWork, { needStr, deliveryStr, qualityStr, feiStepStr }: Sent<CountCorrections>) {
  for (const sent of listed<DeliveryCorrection>(deliveryStr)) {
    const line = deliveryLines.get(sent.deliveryId)
    const inferior = count(sent.deliveryInferiorQuantity)
    // Rework is a part of the defective pieces here and is cut to fit: with 3 for rework and the
    // defects corrected to 2, it becomes 2.
    const rework = Math.min(line.rework, inferior)
    Object.assign(line, { qualified: count(sent.deliveryQualifiedQuantity), inferior, rework })
  }
  // Receipts and totals are read completely before either is applied, as both are gone through
  // twice below.
  const receipts = listed<ReceiptCorrection>(qualityStr).map((sent) => ({
    line: deliveryLines.get(sent.deliveryId),
    counts: {
      quantity: count(sent.qualityQualifiedQuantity),
      inferiorQuantity: count(sent.qualityInferiorQuantity),
      reworkQuantity: count(sent.qualityReworkQuantity),
    },
  }))
  const pending = listed<PendingCorrection>(needStr).map((sent) => ({
    line: deliveryLines.get((sent.deliveryId ?? sent.productionQualityFlowDetailId)!),
    pieces: count((sent.needEndQuantity ?? sent.quantity)!),
  }))
  // First pass: receipts with more good pieces, then raised totals, so that the workers'
  // corrections find the pieces they need.
  for (const { line, counts } of receipts)
    if (counts.quantity > (line.received?.quantity ?? 0)) correctReceipt(line, counts)
  for (const { line, pieces } of pending)
    if (pieces > takenIn(line, type)) recount(line, type, pieces - takenIn(line, type))
  listed<WorkCorrection>(feiStepStr).forEach(correctWork)
  // Second pass over all receipts. One that was corrected above now shows no difference and the
  // same faults, so it changes nothing more.
  receipts.forEach(({ line, counts }) => correctReceipt(line, counts))
  // The number sent is the total that should result, not a change. It is compared with what is
  // taken in at this moment, after receipts and work have been corrected.
  for (const { line, pieces } of pending) {
    checkRegistered(line, type, pieces)
    recount(line, type, pieces - takenIn(line, type))
  }
}

answer(
  api.tailUpdateQuantity,
  (sent) => together(() => correctCounts(stepTypes.finishing, sent)),
  'endDataDataManageUpdate',
)

/** Counts of which pieces are on their way into stock need a right of their own. */
answer(
  api.checkUpdateQuantity,
  (sent, caller: Caller) => {
    // Decided before anything is changed, since the correction itself can alter what is submitted.
    // One submitted share among the rows is enough to ask for the other right.
    const works = listed<WorkCorrection>(sent.feiStepStr)
    const isStocked = works.some(({ feiStepId }) => submittedOfShare(feiSteps.get(feiStepId)))
    demand(caller, isStocked ? 'qualityStockedUpdateQuantity' : 'qualityDataDataManageUpdate')
    return together(() => correctCounts(stepTypes.inspection, sent))
  },
  byRecord,
)

/** Whoever has registered all that reached him is through, whether he said so or not. */
answer(
  api.correctStepStatus,
  ({ startTime, endTime, stepName }) => {
    // Picks deliveries by the time of their quality check; those without one are left out.
    const flowIds = booked(({ qualityTime }) => !!qualityTime && isWithin(qualityTime, startTime, endTime)).map(
      ({ id }) => id,
    )
    const shares = feiSteps.inOrder((share) => isDelivered(share) && flowIds.includes(share.flowId))
    // A result from the rule is an objection, so a share is finished when the rule returns
    // nothing. Shares already finished are not finished a second time.
    for (const share of shares.filter((each) => stepOf(each).name === stepName && !each.finished))
      if (!workbenchRules.finish(asWorkbenchStep(share))) finishShare(share)
  },
  'deliveryQualityWorkbench',
)
