// Rework goes back to the factory that made it: the company confirms what was found, returns it on a note, and the
// factory signs for it.
import { sumBy } from '@/domain/arithmetic'
import { isPositiveWhole } from '@/domain/numberRules'
import { endTurn, holdersOf, renameTurn, stations, tellNext } from '../../approvals/next'
import { factoryOf } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import { numbered, Records } from '../../records'
import { Refusal } from '../../refusal'
import { now } from '../../time'
import { deliveries, orderOf, type DeliveryLine } from '../deliveries'
import {
  faultLines,
  returnable,
  reworkConfirmations,
  splitOff,
  type FaultLine,
  type StoredReworkConfirmation,
} from './faults'

export const returnNotes = new Records<{ id: number; factoryId: number; createTime: string }>()

export interface StoredReturnLine {
  id: number
  noteId: number
  confirmationId: number
  quantity: number
  createTime: string
  signed: boolean
}

export const returnLines = new Records<StoredReturnLine>()

export const returnedOf = ({ id }: StoredReworkConfirmation) =>
  sumBy(
    returnLines.all(({ confirmationId }) => confirmationId === id),
    'quantity',
  )

/** What goes back of a delivery's SKU: all that is on return notes, or what the factory has signed for. */
export function returnedFrom({ flowId, skuId }: DeliveryLine, onlySigned = false) {
  const isMeant = ({ confirmationId, signed }: StoredReturnLine) => {
    const line = faultLines.get(reworkConfirmations.get(confirmationId).lineId)
    return line.flowId === flowId && line.skuId === skuId && (signed || !onlySigned)
  }
  return sumBy(returnLines.all(isMeant), 'quantity')
}

/** Pieces that are with their factory again. */
export const backAtFactory = (line: DeliveryLine) => returnedFrom(line, true)

/** What of a confirmation can still go back. */
export const openOf = (confirmation: StoredReworkConfirmation) => confirmation.quantity - returnedOf(confirmation)

const tooMany = (most: number) => new Refusal(`确认数量不能大于返工数(${most})`)

/** One confirmation for each line. What wasn't counted of it stays open. */
export function confirmRework(counted: { line: FaultLine; quantity: number }[]) {
  if (counted.some(({ line }) => line.kind !== 'rework' || !returnable(line))) throw new Refusal('返工已确认，请刷新')
  if (new Set(counted.map(({ line }) => line)).size < counted.length) throw new Refusal('数据重复')
  for (const { line, quantity } of counted) if (quantity > returnable(line)) throw tooMany(returnable(line))
  for (const { line, quantity } of counted) {
    if (!quantity) continue
    splitOff(line, line.quantity - quantity)
    reworkConfirmations.add({ lineId: line.id, quantity, createTime: now() })
  }
}

/** Fewer pieces go back than were counted: the others are open again. */
export function recountRework(confirmation: StoredReworkConfirmation, quantity: number) {
  const returned = returnedOf(confirmation)
  if (quantity < returned) throw new Refusal(`已退货${returned}件，确认数量不能少于该数`)
  if (quantity > confirmation.quantity) throw tooMany(confirmation.quantity)
  splitOff(faultLines.get(confirmation.lineId), confirmation.quantity - quantity)
  confirmation.quantity = quantity
}

const orderWith = ({ lineId }: StoredReworkConfirmation) => orderOf(deliveries.get(faultLines.get(lineId).flowId))

/** All that goes back at once is on one note, for which the factory is to sign. */
export function returnGoods(
  factoryId: number,
  returned: { confirmation: StoredReworkConfirmation; quantity: number }[],
  caller: Caller,
) {
  if (!returned.length) throw new Refusal('没有可退数据')
  if (new Set(returned.map(({ confirmation }) => confirmation)).size < returned.length) throw new Refusal('数据重复')
  for (const { confirmation, quantity } of returned) {
    if (!isPositiveWhole(quantity)) throw new Refusal('请输入退货数量(正整数)')
    if (quantity > openOf(confirmation)) throw new Refusal('退货数要小于确认数-已退货数')
    if (orderWith(confirmation).factoryId !== factoryId) throw new Refusal('数据不存在')
  }
  const note = returnNotes.add({ factoryId, createTime: now() })
  for (const { confirmation, quantity } of returned) {
    returnLines.add({ noteId: note.id, confirmationId: confirmation.id, quantity, createTime: now(), signed: false })
    orderWith(confirmation).deliveryFinished = false // its pieces come again
  }
  tellNext(stations.goodsBack, note.id, summaryOf(note.id), caller, holdersOf('returnFactorySign', factoryId))
  return note
}

export const linesOnNote = (noteId: number) => returnLines.inOrder((line) => line.noteId === noteId)

const summaryOf = (noteId: number) => `${numbered('TH', noteId)}，返工${sumBy(linesOnNote(noteId), 'quantity')}件`

/** Nothing on the note waits for its factory any more. */
function endWhereSigned(noteId: number, caller: Caller) {
  if (linesOnNote(noteId).every(({ signed }) => signed)) endTurn(stations.goodsBack, noteId, caller)
}

/** Some of the pieces stay here after all. */
export function withdrawReturn({ id, noteId }: StoredReturnLine, caller: Caller) {
  const before = summaryOf(noteId)
  returnLines.remove(id)
  endWhereSigned(noteId, caller)
  renameTurn(stations.goodsBack, noteId, before, summaryOf(noteId))
  if (!linesOnNote(noteId).length) returnNotes.remove(noteId)
}

/** Answers the orders whose pieces are to be delivered again. */
export function signReturns(ids: (string | number)[], caller: Caller) {
  const lines = ids.map((id) => returnLines.get(id))
  if (lines.some(({ noteId }) => returnNotes.get(noteId).factoryId !== factoryOf(caller)))
    throw new Refusal('数据不存在')
  lines.forEach((line) => (line.signed = true))
  new Set(lines.map(({ noteId }) => noteId)).forEach((noteId) => endWhereSigned(noteId, caller))
  return new Set(lines.map(({ confirmationId }) => orderWith(reworkConfirmations.get(confirmationId))))
}
