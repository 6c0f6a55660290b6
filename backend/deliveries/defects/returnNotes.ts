// The notes with which rework goes back, as the company and the factory see them.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import type { ReturnLine, ReturnNoteQuery } from '@/domain/deliveries/defects/returnNote'
import { isSameCode } from '@/domain/options'
import { openOrDone } from '@/domain/states'
import { factoryOf } from '../../partners/factories'
import { deliverMore } from '../../production/orders/turns'
import { reworkBatches } from '../../production/rework/reworkBatches'
import { numbered, pageOf } from '../../records'
import { Refusal } from '../../refusal'
import { answer, answerPartners, type Sent } from '../../server'
import { skus } from '../../styles/styles'
import { isWithin } from '../../time'
import { faultLines, reworkConfirmations } from './faults'
import { linesOnNote, returnLines, returnNotes, signReturns, withdrawReturn, type StoredReturnLine } from './returns'
import { asRework, bySku, fits, isAsked } from './reworkLists'

/**
 * Follows a return line through its confirmation to the fault line it began with. The fault line's
 * createTime would clash with that of the return, so it moves to registerTime. The quantity kept
 * from asRework is what the fault line still has returnable, while returnQuantity is what this
 * return line carries.
 */
function asReturnLine({ id, confirmationId, quantity, createTime, signed }: StoredReturnLine): ReturnLine {
  const told = asRework(faultLines.get(reworkConfirmations.get(confirmationId).lineId))
  const { code, categoryId } = skus.get(told.skuId)
  return {
    ...told,
    returnDetailId: id,
    code,
    returnQuantity: quantity,
    registerTime: told.createTime,
    createTime,
    status: signed ? openOrDone.done : openOrDone.open,
    factorySkuId: told.skuId,
    factoryCategoryId: categoryId,
  }
}

/**
 * Both the company's list and the factory's get their notes here. An empty query field excludes
 * nothing.
 */
function foundNotes(query: Partial<Sent<ReturnNoteQuery>>) {
  const { factoryId, status, timeStart, timeEnd } = query
  return returnNotes
    .all((note) => isAsked(factoryId, note.factoryId) && isWithin(note.createTime, timeStart, timeEnd))
    .filter(({ id }) => {
      const lines = linesOnNote(id)
      // Its own number, or that of a delivery on it.
      const isNamed = numbered('TH', id).includes(query.deliveryNum ?? '')
      // Once the text is found in the note's own number, it is blanked, or fits would still look
      // for it in the delivery numbers and drop the note. An empty text is part of any number and
      // so counts as named.
      const fitsLine = fits(isNamed ? { ...query, deliveryNum: '' } : query)
      // A note is done when all its lines are signed: with two of three signed it still counts as
      // open. One fitting line is enough to find the note, and a note without lines is not found.
      return (
        (!status || isSameCode(status, openOrDone.done) === lines.every(({ signed }) => signed)) &&
        lines.some(({ confirmationId }) => fitsLine(faultLines.get(reworkConfirmations.get(confirmationId).lineId)))
      )
    })
}

// The quantity sums the whole note, even if just one of its lines fitted the query.
answer(
  api.mobileReturnList,
  (sent) =>
    pageOf(
      foundNotes(sent).map(({ id, createTime }) => ({
        returnFlowId: id,
        returnNum: numbered('TH', id),
        returnQuantity: sumBy(linesOnNote(id), 'quantity'),
        createTime,
      })),
      sent,
    ),
  'deliveryRework',
)

/** First a note is asked for its SKUs, then "note-sku" for the lines of one. */
answer(
  api.mobileReturnDetail,
  ({ returnFlowId }) => {
    // "12-7" gives note 12 and SKU 7. A plain "12" leaves skuId undefined, which leads to the
    // totals by SKU below.
    const [noteId, skuId] = returnFlowId.split('-').map(Number)
    const lines = linesOnNote(returnNotes.get(noteId).id).map(asReturnLine)
    if (skuId) return lines.filter((line) => line.skuId === skuId)
    // bySku adds up the field quantity, so the returned quantity has to replace the one from
    // asRework first. Lines of 3 and 4 pieces of SKU 7 on note 12 become one row "12-7" with 7.
    return bySku(lines.map((line) => ({ ...line, quantity: line.returnQuantity }))).map(({ quantity, ...sku }) => ({
      returnFlowId: `${noteId}-${sku.skuId}`,
      code: sku.code,
      returnQuantity: quantity,
    }))
  },
  'deliveryRework',
)

/** The factory has ordered steps on what a note holds of a SKU. */
const isDoneAgain = (noteId: number, skuId: number) =>
  !!reworkBatches.find((batch) => batch.returnFlowId === noteId && batch.skuId === skuId)

answer(
  api.cancelReturn,
  ({ returnDetailId }, caller) => {
    const line = returnLines.get(returnDetailId)
    const { noteId, confirmationId, signed } = line
    if (signed) throw new Refusal('工厂已签收，不能撤回')
    // Rework batches know their note and SKU but not the return line, so one batch for the SKU
    // holds back every line of it on that note.
    const { skuId } = faultLines.get(reworkConfirmations.get(confirmationId).lineId)
    if (isDoneAgain(noteId, skuId)) throw new Refusal('工厂已新增返工单，不能撤回')
    // This also removes the note when its last line goes, and ends the factory's turn if no
    // unsigned line is left.
    withdrawReturn(line, caller)
  },
  'deliveryReturnCancel',
)

// The factory is taken from the caller; a factoryId in the request would end up in paging and not
// reach the search.
answerPartners(
  api.deliveryFactoryReworkList,
  ({ status, deliveryNum, ...paging }, caller) =>
    pageOf(
      foundNotes({ status, deliveryNum, factoryId: String(factoryOf(caller)) }).map(({ id }) => ({
        returnFlowId: id,
        returnNum: numbered('TH', id),
        detail: linesOnNote(id).map(asReturnLine),
      })),
      paging,
    ),
  'factoryReworkList',
)

// signReturns checks all lines before it signs the first, then answers a Set of orders, so two
// lines of one order lead to a single deliverMore.
answerPartners(
  api.factorySign,
  ({ ids }, caller) => signReturns(ids.split(','), caller).forEach((order) => deliverMore(order, caller)),
  'returnFactorySign',
)
