// All that was counted of a delivery is put right afterwards: by the factory, at the receipt, and by the workers.
import * as api from '@/api/production/productionApi'
import type { CountCorrections, WorkCorrection } from '@/domain/deliveries/inspection/qualityFlow'
import type { Counts } from '@/domain/deliveries/receiving/receipt'
import { isPositiveWhole, isWhole } from '@/domain/numberRules'
import { stepTypes } from '@/domain/production/order'
import { workbenchRules } from '@/domain/production/pieceWork/feiStep'
import { openOrDone } from '@/domain/states'
import { nobody } from '../../approvals/next'
import { figureIn, listed } from '../../formFields'
import type { Caller } from '../../people/sessions'
import { bringMore, turn, unregister } from '../../production/pieceWork/corrections'
import { sharesOfFlow, type DeliveredWork } from '../../production/pieceWork/deliveredWork'
import { feiSteps, type FeiStep } from '../../production/pieceWork/feiSteps'
import { doneAt, registersOf, total } from '../../production/pieceWork/registers'
import {
  addRegister,
  asWorkbenchStep,
  finishShare,
  freePieces,
  isAfterDelivery,
  isStepThrough,
  sharesAt,
  stepOf,
} from '../../production/pieceWork/shares'
import { Refusal } from '../../refusal'
import { answer, byRecord, demand, type Sent } from '../../server'
import { skus } from '../../styles/styles'
import { isWithin } from '../../time'
import { refuseFewer, tellDefects } from '../defects/defects'
import { forgetReceipt, foundAtReceipt, refuseConfirmed } from '../defects/faults'
import { booked, deliveries, deliveryLines, orderOf, receivedOf, takenIn, type DeliveryLine } from '../deliveries'
import { checkExcess } from '../receiving/excess'
import { goOn, recount } from './stages'
import { stockedOfShare, submittedOfShare } from './submitting'

/** A correction is paid with the work that it corrects, not in another month. */
function dateLast(share: FeiStep, time: string) {
  // The register that comes first is treated as the most recent one. A blank time keeps the date
  // that is there, which lets a caller correct counts without redating them.
  const [last] = registersOf(share)
  if (last && time) last.createTime = time
}

interface TurnedWork {
  feiStepId: string
  quantity: string
  registerTime: string
}

/**
 * Makes one handler for each pair of work type and fault. A share id that belongs to the other
 * type is answered as if it did not exist.
 */
const turnWork = (type: DeliveredWork, to: keyof Counts) => (sent: TurnedWork) => {
  const share = feiSteps.get(sent.feiStepId)
  if (share.type !== type) throw new Refusal('数据不存在')
  // Zero is no valid number here, since at least one good piece has to turn.
  turn(share, 'quantity', to, figureIn(sent.quantity, isWhole.message, isPositiveWhole))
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
 * Zero is valid and a blank field means zero, because these figures replace a count instead of
 * changing it by some pieces.
 */
const count = (typed: string | number) => figureIn(typed || 0, '数量不能小于0', isWhole)

/** Work on pieces that have not come would be paid all the same: whoever registered it corrects that first. */
function checkRegistered({ flowId, skuId }: DeliveryLine, type: DeliveredWork, pieces: number) {
  const [first] = sharesOfFlow(type, flowId, skuId)
  // Sums up every worker at the first step, whatever the kind of piece. If 17, 2 and 1 are
  // registered, 20 is the lowest total that passes.
  const registered = first ? total(doneAt(...sharesAt(first))) : 0
  if (pieces < registered) throw new Refusal(`${skus.get(skuId).code}已登记${registered}件，不能少于该数`)
}

/** The receipt is counted again; what is good more or less goes on, or doesn't. */
function correctReceipt(line: DeliveryLine, received: Counts) {
  // Without an earlier receipt all three old counts are 0.
  const { quantity = 0, inferiorQuantity = 0, reworkQuantity = 0 } = line.received ?? {}
  const isSameFault = inferiorQuantity === received.inferiorQuantity && reworkQuantity === received.reworkQuantity
  if (!isSameFault) refuseConfirmed([line])
  // Positive if the new receipt has fewer defects than the old: going from 5 to 2 passes 3. With
  // more defects the number is negative.
  refuseFewer(line.flowId, line.skuId, inferiorQuantity - received.inferiorQuantity)
  const delivery = deliveries.get(line.flowId)
  const type = delivery.finishing ? stepTypes.finishing : stepTypes.inspection
  const difference = received.quantity - quantity
  // Compares all pieces received, not just the good ones. From 17, 2, 1 to 18, 2, 2 the surplus is
  // 22 - 20 = 2, whereas the difference for the work is 1.
  checkExcess(orderOf(delivery).purchaseOrderId, total(received) - receivedOf([line]))
  // Checked before the pieces are moved, against what would be taken in afterwards.
  if (difference) checkRegistered(line, type, takenIn(line, type) + difference)
  bringMore({ type, flowId: line.flowId, refId: line.skuId }, difference)
  line.received = received
  // Just additional good pieces move the delivery on; fewer of them, or a mere change between the
  // faults, do not.
  if (difference > 0) goOn(line.flowId, type)
  if (isSameFault) return
  // Forgetting comes before recording, or the old faults would be dropped together with the new.
  // Defects are reported last, when the records match the new receipt.
  forgetReceipt(line)
  foundAtReceipt(line)
  tellDefects(line.flowId, nobody)
}

/**
 * Both loops in correctWork follow this order, so surplus good pieces are turned before surplus
 * faults.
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
  // Holds the new counts against the new received number, so both can be raised in one correction.
  if (total(wanted) > received) throw new Refusal(`完工数量不能大于已接收数(${received})`)
  if (received - share.receiveQuantity > freePieces(share)) throw new Refusal(`该工序只剩${freePieces(share)}件可接收`)
  // The good count can't sink below what is in stock: with 17 done and 16 stocked, 15 is refused
  // and 16 passes. The minimum keeps a share that already has fewer good pieces than stock
  // correctable, as long as its good count doesn't sink further.
  const stocked = stockedOfShare(share)
  if (wanted.quantity < Math.min(doneAt(share).quantity, stocked))
    throw new Refusal(`已入库${stocked}件，合格数不能少于该数`)
  // Computed anew from the registers at each call, so it shrinks as pieces are turned or taken
  // back below.
  const missing = (name: keyof Counts) => wanted[name] - doneAt(share)[name]
  for (const from of names)
    for (const to of names) {
      // Moves as many pieces as one kind has too many and the other too few. From 17, 2, 1 to 14,
      // 4, 1 two good pieces turn into defects; the third has no counterpart and is left for the
      // next step.
      const turned = Math.min(-missing(from), missing(to))
      if (turned > 0) turn(share, from, to, turned)
    }
  // What is still too many is taken back altogether. In the example that is one good piece, with 0
  // for both faults.
  const fewer = Object.fromEntries(names.map((name) => [name, Math.max(-missing(name), 0)])) as unknown as Counts
  if (total(fewer)) unregister(share, fewer)
  // Lies between taking back and adding, so the registered pieces fit the received number at
  // either side of the change.
  share.receiveQuantity = received
  const more = Object.fromEntries(names.map((name) => [name, missing(name)])) as unknown as Counts
  if (total(more)) addRegister(share, more)
  dateLast(share, sent.createTime)
  setFinished(share, sent)
}

/** The state of the whole step, where it was changed, goes before the worker's own. */
function setFinished(share: FeiStep, { finishStatus, stepFinishStatus }: WorkCorrection) {
  // The step's present state is the measure of whether the sent one was changed by the user.
  const step = isStepThrough(share) ? openOrDone.done : openOrDone.open
  const isFinished = Number(Number(stepFinishStatus) === step ? finishStatus : stepFinishStatus) === openOrDone.done
  // Work that is newly finished goes through finishShare; a share that was finished before and
  // still is needs nothing more.
  if (isFinished && !share.finished) finishShare(share)
  share.finished = isFinished
}

/**
 * A row uses one of two pairs of fields, and correctCounts falls back to the second where the
 * first is absent.
 */
interface PendingCorrection {
  deliveryId?: number
  productionQualityFlowDetailId?: number
  needEndQuantity?: string
  quantity?: string
}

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
    // The defects of a delivery include those for rework, so fewer defects than rework pieces
    // lower the rework with them: 4 for rework and 3 defects leave 3.
    const rework = Math.min(line.rework, inferior)
    Object.assign(line, { qualified: count(sent.deliveryQualifiedQuantity), inferior, rework })
  }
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
  // Only growing receipts go first, and raised totals after them; both bring pieces that the
  // workers' corrections may already count on.
  for (const { line, counts } of receipts)
    if (counts.quantity > (line.received?.quantity ?? 0)) correctReceipt(line, counts)
  for (const { line, pieces } of pending)
    if (pieces > takenIn(line, type)) recount(line, type, pieces - takenIn(line, type))
  listed<WorkCorrection>(feiStepStr).forEach(correctWork)
  // Now the receipts with fewer or equally many good pieces follow. For those done above, the
  // difference is 0 and the faults agree.
  receipts.forEach(({ line, counts }) => correctReceipt(line, counts))
  for (const { line, pieces } of pending) {
    // Runs after the workers' corrections, so a total may be lowered in the same request that
    // lowers the registered work.
    checkRegistered(line, type, pieces)
    recount(line, type, pieces - takenIn(line, type))
  }
}

answer(api.tailUpdateQuantity, (sent) => correctCounts(stepTypes.finishing, sent), 'endDataDataManageUpdate')

/** Counts of which pieces are on their way into stock need a right of their own. */
answer(
  api.checkUpdateQuantity,
  (sent, caller: Caller) => {
    // The shares are looked at before correctCounts runs, because the right depends on what is
    // submitted at the time of the request.
    const works = listed<WorkCorrection>(sent.feiStepStr)
    const isStocked = works.some(({ feiStepId }) => submittedOfShare(feiSteps.get(feiStepId)))
    demand(caller, isStocked ? 'qualityStockedUpdateQuantity' : 'qualityDataDataManageUpdate')
    correctCounts(stepTypes.inspection, sent)
  },
  byRecord,
)

/** Whoever has registered all that reached him is through, whether he said so or not. */
answer(
  api.correctStepStatus,
  ({ startTime, endTime, stepName }) => {
    const flowIds = booked(({ qualityTime }) => !!qualityTime && isWithin(qualityTime, startTime, endTime)).map(
      ({ id }) => id,
    )
    const shares = feiSteps.inOrder((share) => isAfterDelivery(share) && flowIds.includes(share.flowId))
    // The step is matched by its name, so one request can cover shares from many deliveries. Where
    // the rule raises an objection, the share is passed over without an error.
    for (const share of shares.filter((each) => stepOf(each).name === stepName && !each.finished))
      if (!workbenchRules.finish(asWorkbenchStep(share))) finishShare(share)
  },
  'deliveryQualityWorkbench',
)
