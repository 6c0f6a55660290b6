// Steps that are done again: ordered, given to workers, and counted like other work.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { isPositiveAmount } from '@/domain/numberRules'
import { stepTypes } from '@/domain/production/order'
import { faultInReworkSteps, type InternalRework, type ReworkStep } from '@/domain/production/rework'
import { endTurn, stations, tellNext, type Giver } from '../../approvals/next'
import { faultLines, foundBy, returnable, reworkConfirmations } from '../../deliveries/defects/faults'
import { linesOnNote, returnNotes } from '../../deliveries/defects/returns'
import { deliveries, inspections } from '../../deliveries/deliveries'
import { coded } from '../../formFields'
import { factoryOf } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import { numbered } from '../../records'
import { Refusal } from '../../refusal'
import { answer, answerPartners } from '../../server'
import { skus } from '../../styles/styles'
import { now } from '../../time'
import { tickets } from '../cutting/tickets'
import { turn } from '../pieceWork/corrections'
import { feiSteps, type FeiStep } from '../pieceWork/feiSteps'
import { holderOf } from '../pieceWork/handovers'
import { doneAt } from '../pieceWork/registers'
import { addRegister, stepOf } from '../pieceWork/shares'
import { reworkBatches, type StoredReworkBatch } from './reworkBatches'

/**
 * A rework share keeps the batch id in flowId. The type must be tested as well, since shares of
 * inspection and finishing hold a delivery's id there.
 */
export const sharesOf = ({ id }: StoredReworkBatch) =>
  feiSteps.inOrder(({ type, flowId }) => type === stepTypes.rework && flowId === id)

/**
 * Added up from the shares on each call and not stored on the batch, so it takes in corrections
 * and removed shares at once.
 */
export const reworked = (batch: StoredReworkBatch) => doneAt(...sharesOf(batch)).quantity

/**
 * Sets what each new batch starts with. As more is spread last, it can replace these values, which
 * internal rework does with qualityType.
 */
const newBatch = (
  told: Pick<
    StoredReworkBatch,
    'kind' | 'orderId' | 'skuId' | 'stepName' | 'quantity' | 'price' | 'memo' | 'createUserId'
  >,
  more: Partial<StoredReworkBatch> = {},
) => reworkBatches.add({ ...told, qualityType: '', createTime: now(), finished: false, ...more })

/** He hears of it until he has done some of it. */
export function giveTo(userId: number, batch: StoredReworkBatch, caller: Caller) {
  const { id, feiId, skuId, stepName, quantity } = batch
  // Each share is made out for the full quantity. A batch of 5 given to two people says 5 for
  // both; it is rework that keeps their sum within 5. The refId is the bundle if there is one,
  // otherwise the SKU.
  const share = feiSteps.add({
    type: stepTypes.rework,
    stepId: id,
    flowId: id,
    refId: feiId ?? skuId,
    userId,
    finished: false,
    createTime: now(),
    distributQuantity: quantity,
    receiveQuantity: 0,
  })
  // The notice hangs on the share's id, and endReworkTurns has to use the same id to end it.
  tellNext(stations.reworkGiven, share.id, `${numbered('FG', id)}，${stepName}${quantity}件`, caller, [userId])
}

export const endReworkTurns = (shares: FeiStep[], caller: Giver) =>
  shares.forEach(({ id }) => endTurn(stations.reworkGiven, id, caller))

/** The workshop sends a bundle back to some of its steps. */
export function orderWorkshopRework(feiId: string | number, lines: ReworkStep[], caller: Caller) {
  const fault = lines.length ? faultInReworkSteps(lines) : '请选择返工工序'
  if (fault) throw new Refusal(fault)
  const ticket = tickets.get(feiId)
  const { id, skuId, quantity: most } = ticket
  // The order is the one that holderOf gives for the ticket, not simply the orderId on the ticket.
  const orderId = holderOf(ticket)
  // The limit holds for each step by itself, as the same pieces can need several steps. With a
  // bundle of 20, two steps of 20 pass, but a single one of 21 refuses the whole order.
  if (lines.some(({ quantity }) => Number(quantity) > most)) throw new Refusal(`返工数不能大于该扎件数(${most})`)
  for (const { stepName, quantity, price, memo, registerUser } of lines) {
    const told = { stepName, quantity: Number(quantity), price: Number(price), memo, createUserId: caller.member!.id }
    // Each line becomes a batch of its own with one share, so steps are counted and finished
    // separately.
    giveTo(Number(registerUser), newBatch({ kind: 'workshop', orderId, skuId, ...told }, { feiId: id }), caller)
  }
}

answer(
  api.reworkBatchAdd,
  ({ feiId, step }, caller) => orderWorkshopRework(feiId, JSON.parse(step) as ReworkStep[], caller),
  ['reworkBatchCarAdd', 'feiAddRework'],
)

/** The share of finishing or inspection that has found the pieces. */
function finder({ qualityFlowId, skuId, registerUser, stepName }: InternalRework) {
  // The id sent may be that of an inspection or, if no inspection has it, of a delivery. Either
  // way the delivery's id comes out, which is what the shares hold in flowId.
  const flowId = inspections.find(({ id }) => id === Number(qualityFlowId))?.flowId ?? deliveries.get(qualityFlowId).id
  const isMeant = ({ type, flowId: flow, refId, userId }: FeiStep) =>
    (type === stepTypes.inspection || type === stepTypes.finishing) &&
    flow === flowId &&
    refId === Number(skuId) &&
    userId === Number(registerUser)
  // One person can have several steps on the same SKU, so the step's name decides between the
  // shares.
  const share = feiSteps.all(isMeant).find((each) => stepOf(each).name === stepName)
  if (!share) throw new Refusal(`工序:(${stepName})，没有分配人`)
  return share
}

/** The company does rework itself, which then doesn't go back to the factory. */
export function orderInternalRework(sent: InternalRework, caller: Caller) {
  const share = finder(sent)
  // Only pieces that this share found as rework and that can still be returned may be ordered.
  const most = sumBy(foundBy(share, 'rework'), returnable)
  const quantity = Number(sent.quantity)
  // Written as a negation so that a quantity that isn't a number is refused too: NaN > 0 is false.
  if (!(quantity > 0) || quantity > most) throw new Refusal(`${sent.stepName}可返工数为${most}`)
  const told = { stepName: sent.stepName, quantity, price: Number(sent.price) || 0, memo: sent.memo ?? '' }
  const { orderId } = deliveries.get(share.flowId)
  // foundBy ties the batch to the share that found the pieces; rework needs it to move them back
  // among the good ones.
  const batch = newBatch(
    { kind: 'internal', orderId, skuId: share.refId, createUserId: caller.member!.id, ...told },
    { foundBy: share.id, qualityType: Number(sent.qualityType) },
  )
  // The rework goes to the person who found the pieces.
  giveTo(share.userId, batch, caller)
  return batch
}

answer(
  api.qualityAdd,
  (sent, caller) => {
    // Two forms are accepted: a JSON list under rework, or the fields of a single order.
    const lines = 'rework' in sent ? (JSON.parse(sent.rework) as InternalRework[]) : [coded(sent)]
    lines.forEach((line) => orderInternalRework(line, caller))
  },
  'reworkBatchQualityAdd',
)

interface ReturnedStep {
  skuId: number
  stepName: string
  price: number | string
  memo?: string
}

/** What a return note holds of a SKU, by the orders that it was made for. */
function returnedOn(noteId: number, skuId: number) {
  // One note can hold the same SKU from several orders. Lines of 3 and 2 for order 7 and of 4 for
  // order 9 give [[7, 5], [9, 4]]; a SKU that isn't on the note gives an empty list.
  const pieces = new Map<number, number>()
  for (const { confirmationId, quantity } of linesOnNote(noteId)) {
    const line = faultLines.get(reworkConfirmations.get(confirmationId).lineId)
    const { orderId } = deliveries.get(line.flowId)
    if (line.skuId === skuId) pieces.set(orderId, (pieces.get(orderId) ?? 0) + quantity)
  }
  return [...pieces]
}

/** The factory has returned goods done again, step by step. */
export function orderReturnRework(noteIds: number[], steps: ReturnedStep[], caller: Caller) {
  const own = factoryOf(caller)
  if (noteIds.some((id) => returnNotes.get(id).factoryId !== own)) throw new Refusal('数据不存在')
  if (steps.some(({ price }) => !isPositiveAmount(price))) throw new Refusal('请输入最多保留两位小数的值')
  // A batch counts as ordered if it shares note, SKU and step name with the request. Batches
  // without a note have no returnFlowId and never match.
  const isOrdered = ({ returnFlowId, skuId, stepName }: StoredReworkBatch) =>
    noteIds.includes(returnFlowId!) && steps.some((step) => Number(step.skuId) === skuId && step.stepName === stepName)
  // Looked up before the first batch is made, so a single repeated step refuses the whole request.
  const ordered = reworkBatches.find(isOrdered)
  if (ordered) throw new Refusal(`${skus.get(ordered.skuId).code}的${ordered.stepName}已有返工单`)
  // Makes one batch for each note, step and order: two notes with three steps, each for a single
  // order, give six. A SKU missing from a note yields none for it.
  for (const noteId of noteIds)
    for (const { skuId, stepName, price, memo = '' } of steps)
      for (const [orderId, quantity] of returnedOn(noteId, Number(skuId)))
        newBatch(
          {
            kind: 'return',
            orderId,
            skuId: Number(skuId),
            stepName,
            quantity,
            memo,
            price: Number(price),
            createUserId: caller.member!.id,
          },
          { returnFlowId: noteId },
        )
}

answerPartners(
  api.reworkBatchReturnAdd,
  ({ flowIds, sku }, caller) =>
    orderReturnRework(flowIds.split(',').map(Number), JSON.parse(sku) as ReturnedStep[], caller),
  'reworkBatchReturnAdd',
)

/** So many more pieces of a batch are done, or fewer (below 0). What the inspection had found is good then. */
export function rework(share: FeiStep, pieces: number) {
  const batch = reworkBatches.get(share.flowId)
  // What is left counts the work of all shares, not just this one. Nothing here stops a share from
  // falling below zero; correct sees to that by taking only totals of 0 or more.
  const left = batch.quantity - reworked(batch)
  if (pieces > left) throw new Refusal(`输入数量不大于总数-已登记数${left}`)
  share.receiveQuantity += pieces
  // The register holds the change, not the new total, so a correction appears as a further entry,
  // possibly negative.
  addRegister(share, { quantity: pieces })
  // Workshop and return batches have no finder whose counts would have to move.
  if (!batch.foundBy || !pieces) return
  const finder = feiSteps.get(batch.foundBy)
  // Mending 2 pieces moves 2 from rework to good on the finder's share. Taking back 2 arrives as
  // -2, so the direction is swapped and the count made positive.
  if (pieces > 0) turn(finder, 'reworkQuantity', 'quantity', pieces)
  else turn(finder, 'quantity', 'reworkQuantity', -pieces)
}
