// The company's desk for rework that goes back to the factories, and what these see of it.
import * as api from '@/api/production/productionApi'
import { reworkRransferList, reworkTransfer } from '@/api/production/productionTaskApi'
import { sumBy } from '@/domain/arithmetic'
import type {
  ConfirmedPieces,
  ConfirmedReworkQuery,
  FoundReworkQuery,
  ReturnedPieces,
  ReturnLine as ToldLine,
  ReturnNoteQuery,
  ReworkConfirmation as ToldConfirmation,
  ReworkLine,
  SkuPieces,
} from '@/domain/deliveries/defects/returnNote'
import { isPositiveWhole, isWhole } from '@/domain/numberRules'
import { isSameCode } from '@/domain/options'
import { openOrDone } from '@/domain/states'
import { figureIn } from '../../figures'
import { factories, factoryOf } from '../../partners/factories'
import { nameOf } from '../../people/accounts'
import { reworkBatches } from '../../production/rework/reworkBatches'
import { numbered, pageOf } from '../../records'
import { Refusal } from '../../refusal'
import { answer, answerPartners, type Sent } from '../../server'
import { skus, styles } from '../../styles/styles'
import { isWithin } from '../../time'
import { deliveries, lineOf, orderOf } from '../deliveries'
import { goodsOf } from '../lists'
import {
  faultLines,
  returnable,
  reworkConfirmationOf,
  reworkConfirmations,
  finderOf,
  type FaultLine,
  type ReworkConfirmation,
} from './faults'
import {
  confirmRework,
  linesOnNote,
  openOf,
  recountRework,
  returnedOf,
  returnGoods,
  returnLines,
  returnNotes,
  signReturns,
  type ReturnLine,
} from './returns'

/**
 * A fault line knows only its delivery. The factory, order and category number come from the order
 * behind that delivery.
 */
const goodsOfLine = ({ flowId }: FaultLine) => goodsOf(orderOf(deliveries.get(flowId)))

/**
 * `quantity` is what can still go back, not what was found: 10 pieces with 4 confirmed and none in
 * rework at home give 6. Callers that need another figure overwrite it after spreading the row.
 * The delivery must still have a line for the SKU, since its id is read without a check.
 */
function asRework(line: FaultLine): ReworkLine {
  const { id, flowId, skuId, createTime } = line
  return {
    reworkInferiorId: id,
    deliveryId: lineOf(flowId, skuId)!.id,
    flowId,
    deliveryNum: numbered('SH', flowId),
    orderId: goodsOfLine(line).orderId,
    skuId,
    quantity: returnable(line),
    createTime,
  }
}

/**
 * One shape for the queries on found and on confirmed rework, so that `fits` serves both. A field
 * that is missing or empty doesn't narrow the result.
 */
type Query = Partial<Sent<FoundReworkQuery & ConfirmedReworkQuery>>

/** Codes come as texts, and as numbers inside a JSON text. */
const isAsked = (asked: string | undefined, code: number) => !asked || Number(asked) === code

/**
 * Takes the query first and returns the test for a line, ready for `filter`. Ids must be equal,
 * while the order id, category number and delivery number match on any part: "12" finds an order
 * "A123". Their default is the empty text, which every text includes.
 */
const fits =
  ({ factoryId, skuId, deliveryFlowId, orderId = '', categoryNum = '', deliveryNum = '' }: Query) =>
  (line: FaultLine) => {
    const goods = goodsOfLine(line)
    return (
      isAsked(factoryId, goods.factoryId) &&
      isAsked(skuId, line.skuId) &&
      isAsked(deliveryFlowId, line.flowId) &&
      goods.orderId.includes(orderId) &&
      goods.categoryNum.includes(categoryNum) &&
      numbered('SH', line.flowId).includes(deliveryNum)
    )
  }

/** Rework that nobody has confirmed yet. */
const unconfirmed = (query: Query) =>
  faultLines
    .all((line) => line.kind === 'rework' && returnable(line) > 0)
    .filter((line) => !query.transferStatus || isSameCode(query.transferStatus, openOrDone.done) === !!line.transferred)
    .filter((line) => isAsked(query.createUser, finderOf(line)))
    .filter(fits(query))

/**
 * Adds up the rows of each SKU, in the order in which the SKUs first appear: 3 of SKU 7, 2 of SKU
 * 9 and 4 of SKU 7 become 7 of SKU 7 and 2 of SKU 9.
 */
function bySku(rows: { skuId: number; quantity: number }[]): SkuPieces[] {
  return [...new Set(rows.map(({ skuId }) => skuId))].map((skuId) => ({
    skuId,
    code: skus.get(skuId).code,
    quantity: sumBy(
      rows.filter((row) => row.skuId === skuId),
      'quantity',
    ),
  }))
}

answer(api.reworkNotConfirmList, (sent) => {
  const lines = unconfirmed(sent)
  // One entry for each finder, with that person's lines summed by SKU. The lines pass through
  // `asRework` first, so the sums hold what can go back rather than what was found.
  const people = [...new Set(lines.map(finderOf))].map((userId) => ({
    userId,
    username: nameOf(userId),
    factoryId: Number(sent.factoryId),
    skuList: bySku(lines.filter((line) => finderOf(line) === userId).map(asRework)),
  }))
  return pageOf(people, sent)
})

answer(api.reworkNotConfirmDetail, (sent) => unconfirmed(sent).map(asRework))

answer(api.reworkNotConfirmFactory, (sent) => {
  const ids = new Set(unconfirmed(sent).map((line) => goodsOfLine(line).factoryId))
  return factories
    .all(({ factoryId }) => ids.has(factoryId))
    .map(({ factoryId, name }) => ({ factoryId, factoryName: name }))
})

/**
 * `JSON.parse` throws on an empty text, so a field that was left empty is read as an empty list.
 */
const listed = <Row>(json: string) => JSON.parse(json || '[]') as Row[]

answer(
  api.deliveryReturnSave,
  ({ returnStr, skuStr }) => {
    const typed = listed<ConfirmedPieces>(returnStr).map(({ reworkInferiorId, returnQuantity }) => {
      if (!isWhole(returnQuantity || 0)) throw new Refusal('请输入确认数量(正整数)')
      return { line: faultLines.get(reworkInferiorId), quantity: Number(returnQuantity) }
    })
    // The queries in `skuStr` may overlap, and the set keeps each line once. Lines with a typed
    // count are taken out next, so that the typed figure wins over the full quantity.
    const chosen = new Set(listed<Query>(skuStr).flatMap(unconfirmed))
    typed.forEach(({ line }) => chosen.delete(line))
    const asFound = [...chosen].map((line) => ({ line, quantity: returnable(line) }))
    // A typed count of 0 still counts as an entry here. Only a request that names no line and
    // whose queries match none is refused.
    if (!typed.length && !asFound.length) throw new Refusal('没有可确认的数据')
    confirmRework([...typed, ...asFound])
  },
  'deliveryReturnSave',
)

/**
 * The order of the fields matters: `quantity` follows the spread, so the confirmed count replaces
 * what is still returnable. `createTime` stays that of the found line, and the time of the
 * confirmation goes into `returnConfirmTime`.
 */
function asConfirmation(confirmation: ReworkConfirmation): ToldConfirmation {
  const { id, lineId, quantity, createTime } = confirmation
  return {
    ...asRework(faultLines.get(lineId)),
    returnId: id,
    quantity,
    returnedQuantity: returnedOf(confirmation),
    returnConfirmTime: createTime,
  }
}

/**
 * `every` is true for an empty list, so the length is checked too; otherwise a confirmation of
 * which nothing has gone back would pass as signed. Only pieces already on a note matter here,
 * even if others are still open.
 */
const isSigned = ({ id }: ReworkConfirmation) => {
  const own = returnLines.all(({ confirmationId }) => confirmationId === id)
  return own.length > 0 && own.every(({ signed }) => signed)
}

/**
 * The period is that of the confirmation, not of the finding. A confirmation counts as returned
 * once `openOf` gives 0, and as signed by `isSigned`; the two filters are independent. SKU,
 * factory and order are read from the fault line it belongs to.
 */
const confirmed = (query: Query) =>
  reworkConfirmations
    .all(({ createTime }) => isWithin(createTime, query.confirmTimeStart, query.confirmTimeEnd))
    .filter((each) => !query.returnStatus || isSameCode(query.returnStatus, openOrDone.done) === !openOf(each))
    .filter((each) => !query.signStatus || isSameCode(query.signStatus, openOrDone.done) === isSigned(each))
    .filter(({ lineId }) => isAsked(query.categoryId, skus.get(faultLines.get(lineId).skuId).categoryId))
    .filter(({ lineId }) => fits(query)(faultLines.get(lineId)))

answer(api.reworkConfirmedList, (sent) => {
  // The quantity is what is still open of each confirmation. One that has gone back completely
  // stays in the list with 0, unless `returnStatus` filters it out.
  const rows = confirmed(sent).map((each) => {
    const { skuId } = faultLines.get(each.lineId)
    return { skuId, quantity: openOf(each), categoryId: skus.get(skuId).categoryId }
  })
  const found = [...new Set(rows.map(({ categoryId }) => categoryId))].map((categoryId) => ({
    categoryId,
    categoryName: styles.get(categoryId).name,
    skuList: bySku(rows.filter((row) => row.categoryId === categoryId)),
  }))
  return pageOf(found, sent)
})

answer(api.reworkConfirmedDetail, (sent) => confirmed(sent).map(asConfirmation))

answer(
  api.updateReturnQuantity,
  ({ returnId, returnQuantity }) => {
    if (!isPositiveWhole(returnQuantity)) throw new Refusal('请输入确认数量(正整数)')
    recountRework(reworkConfirmations.get(returnId), Number(returnQuantity))
  },
  'modifyTheNumberOfConfirmations',
)

/**
 * Clients name a confirmation by the id of its fault line, so this looks it up from there.
 * Withdrawing and returning both need one and are refused without it.
 */
const confirmationAt = (lineId: string | number) => {
  const confirmation = reworkConfirmationOf(faultLines.get(lineId))
  if (!confirmation) throw new Refusal('数据不存在')
  return confirmation
}

answer(
  api.cancelConfirmRework,
  ({ reworkInferiorId }) => {
    const confirmation = confirmationAt(reworkInferiorId)
    // Return lines point to the confirmation by id, so it has to stay once pieces have gone back.
    // Removing it otherwise makes the whole line unconfirmed again, because `confirmedOf` then
    // finds nothing and gives 0.
    if (returnedOf(confirmation)) throw new Refusal('已退货的数据不能撤回')
    reworkConfirmations.remove(confirmation.id)
  },
  'cancelConfirmRework',
)

answer(
  api.deliveryReturnAdd,
  ({ factoryId, returnFlow, skuStr }) => {
    // Unlike a confirmation, a return takes no count of 0: `isPositiveWhole` is the rule for each
    // typed figure.
    const typed = listed<ReturnedPieces>(returnFlow).map(({ reworkInferiorId, returnQuantity }) => ({
      confirmation: confirmationAt(reworkInferiorId),
      quantity: figureIn(returnQuantity, '请输入退货数量(正整数)', isPositiveWhole),
    }))
    // Without the last filter, confirmations with nothing left open would be put on the note with
    // 0 pieces. Those with a typed count leave the set below, and the rest go back with all that
    // is open.
    const chosen = new Set(listed<Query>(skuStr).flatMap(confirmed).filter(openOf))
    typed.forEach(({ confirmation }) => chosen.delete(confirmation))
    const whole = [...chosen].map((confirmation) => ({ confirmation, quantity: openOf(confirmation) }))
    returnGoods(Number(factoryId), [...typed, ...whole])
  },
  'deliveryReworkReturn',
)

/**
 * Follows the return line to its confirmation and on to the fault line. `registerTime` keeps the
 * time of the finding, while `createTime` is overwritten with that of the return. The pieces on
 * the note are in `returnQuantity`; the `quantity` from the spread is still what is returnable of
 * the fault line.
 */
function asReturnLine({ id, confirmationId, quantity, createTime, signed }: ReturnLine): ToldLine {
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

function foundNotes(query: Partial<Sent<ReturnNoteQuery>>) {
  const { factoryId, status, timeStart, timeEnd } = query
  return returnNotes
    .all((note) => isAsked(factoryId, note.factoryId) && isWithin(note.createTime, timeStart, timeEnd))
    .filter(({ id }) => {
      // A note fits if at least one of its lines does, but it counts as signed only when all of
      // them are. A note with one signed and one unsigned line is therefore found as open.
      const lines = linesOnNote(id)
      // Its own number, or that of a delivery on it.
      const isNamed = numbered('TH', id).includes(query.deliveryNum ?? '')
      // When the text matches the note's own number, it is dropped from the test of the lines,
      // whose delivery numbers needn't contain it. The other conditions still apply.
      const fitsLine = fits(isNamed ? { ...query, deliveryNum: '' } : query)
      return (
        (!status || isSameCode(status, openOrDone.done) === lines.every(({ signed }) => signed)) &&
        lines.some(({ confirmationId }) => fitsLine(faultLines.get(reworkConfirmations.get(confirmationId).lineId)))
      )
    })
}

answer(api.mobileReturnList, (sent) =>
  pageOf(
    foundNotes(sent).map(({ id, createTime }) => ({
      returnFlowId: id,
      returnNum: numbered('TH', id),
      returnQuantity: sumBy(linesOnNote(id), 'quantity'),
      createTime,
    })),
    sent,
  ),
)

/** First a note is asked for its SKUs, then "note-sku" for the lines of one. */
answer(api.mobileReturnDetail, ({ returnFlowId }) => {
  // "12-7" gives note 12 and SKU 7. A plain "12" leaves `skuId` undefined, and the answer is the
  // list of SKUs, whose `returnFlowId` is the text to send for the next step.
  const [noteId, skuId] = returnFlowId.split('-').map(Number)
  const lines = linesOnNote(returnNotes.get(noteId).id).map(asReturnLine)
  if (skuId) return lines.filter((line) => line.skuId === skuId)
  // `bySku` sums `quantity`, so the returned pieces are put there first; otherwise it would add up
  // what is still returnable.
  return bySku(lines.map((line) => ({ ...line, quantity: line.returnQuantity }))).map(({ quantity, ...sku }) => ({
    returnFlowId: `${noteId}-${sku.skuId}`,
    code: sku.code,
    returnQuantity: quantity,
  }))
})

/** The factory has ordered steps on what a note holds of a SKU. */
const isDoneAgain = (noteId: number, skuId: number) =>
  !!reworkBatches.find((batch) => batch.returnFlowId === noteId && batch.skuId === skuId)

answer(
  api.cancelReturn,
  ({ returnDetailId }) => {
    const { id, noteId, confirmationId, signed } = returnLines.get(returnDetailId)
    if (signed) throw new Refusal('工厂已签收，不能撤回')
    const { skuId } = faultLines.get(reworkConfirmations.get(confirmationId).lineId)
    // Rework batches refer to the note and the SKU, not to a single return line. One batch
    // therefore blocks every line of that SKU on the note.
    if (isDoneAgain(noteId, skuId)) throw new Refusal('工厂已新增返工单，不能撤回')
    returnLines.remove(id)
    // This has to follow the removal, so that the line just withdrawn no longer counts. The note
    // goes with its last line.
    if (!linesOnNote(noteId).length) returnNotes.remove(noteId)
  },
  'deliveryReturnCancel',
)

// The factory comes from the caller and not from the request, so a partner gets the notes of its
// own factory whatever it sends.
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

answerPartners(api.factorySign, ({ ids }, caller) => signReturns(ids.split(','), caller), 'returnFactorySign')

/**
 * Confirmed pieces leave this sum, since `returnable` subtracts them; they are counted by
 * `toReturn` as long as they are open. That is why the list of factories can add both figures
 * without counting a piece twice.
 */
const toConfirm = (factoryId: number) => sumBy(unconfirmed({ factoryId: String(factoryId) }), returnable)
const toReturn = (factoryId: number) => sumBy(confirmed({ factoryId: String(factoryId) }), openOf)

answer(api.factoryReworkList, () =>
  factories.all().map(({ factoryId, name }) => ({
    factoryId,
    factoryName: name,
    quantity: toConfirm(factoryId) + toReturn(factoryId),
  })),
)

answer(api.reworkCount, ({ factoryId }) => ({
  notConfirm: toConfirm(Number(factoryId)),
  confirmed: toReturn(Number(factoryId)),
}))

/** Grouped by factory, or by delivery (`type` 1). */
answer(reworkRransferList, ({ type, transferStatus, ...paging }) => {
  // Only the transfer status narrows these rows, so they span all factories. Without a status,
  // lines come whether or not they have been transferred.
  const rows = unconfirmed({ transferStatus }).map((line) => ({
    ...asRework(line),
    factoryName: goodsOfLine(line).factoryName,
    code: skus.get(line.skuId).code,
  }))
  const group = Number(type) === 1 ? 'deliveryNum' : 'factoryName'
  const groups = [...new Set(rows.map((row) => row[group]))].map((name) => {
    const detail = rows.filter((row) => row[group] === name)
    // Grouped by factory, a group can hold several deliveries; its `deliveryNum` is then that of
    // the first row, and each row in `detail` has its own.
    return { factoryName: detail[0].factoryName, deliveryNum: detail[0].deliveryNum, detail }
  })
  return pageOf(groups, paging)
})

answer(
  reworkTransfer,
  ({ ids }) => {
    const lines = faultLines.named(ids)
    // One line that is already transferred, or isn't rework, refuses the whole request before
    // anything is marked.
    if (lines.some((line) => line.kind !== 'rework' || line.transferred)) throw new Refusal('数据已移交，请刷新')
    lines.forEach((line) => (line.transferred = true))
  },
  'moveRework',
)
