// The lines of out orders are filled, issued, and taken back.
import * as api from '@/api/production/productionApi'
import * as depot from '@/api/warehouse/depotApi'
import type { Id } from '@/domain/id'
import { isSameCode } from '@/domain/options'
import { goodsFamilies, goodsKinds } from '@/domain/warehouse/goods'
import { returnStatuses, type OutLine } from '@/domain/warehouse/outOrders/outLine'
import { auditStatuses, outTypes } from '@/domain/warehouse/outOrders/outOrder'
import { picksIn } from '@/domain/warehouse/outOrders/outPlaces'
import { outRules } from '@/domain/warehouse/outOrders/outRules'
import { endTurn, stations, type Giver } from '../../approvals/next'
import type { Caller } from '../../people/sessions'
import { orders, ordersOfBatch } from '../../production/orders/orders'
import { endNotices } from '../../production/puttingOut/notices'
import { Refusal } from '../../refusal'
import { followApproved } from '../../samples/lending/issuing'
import { answer, byRecord } from '../../server'
import { portion } from '../stock/stock'
import { auditAnew, lineFor, orderFor } from './desks'
import { issueAll, revokeIssues, type ChosenStock } from './issuing'
import { tellOfMaterials } from './materialTurns'
import { addOutLine, countOf, isIssued, linesOf, lotsFor, orderOf, outLines, outOrders, wanted } from './outOrders'
import { chargeFor, takeFeesBack } from './replenishmentFees'

/**
 * Each save below parses its JSON text to this shape. Nearly all fields are optional because fill
 * reads undefined as "leave it alone", while an empty text or a zero is a value and does
 * overwrite.
 */
interface SentLine {
  id?: Id
  outOrderId: Id
  refId?: Id
  goodsId?: Id
  materialId?: Id
  quantity?: Id
  outSourceNumber?: Id
  addQuantity?: Id
  memo?: string
  numberStr?: string | []
  status?: Id
}

/** Fields that are not sent stay as they are. Another quantity than the audited one is audited again. */
function fill(line: OutLine, { quantity, addQuantity, memo, numberStr }: SentLine) {
  // Issued lines are passed over without a refusal, so a save that sends them along with open ones
  // still fills the open ones.
  if (isIssued(line)) return
  // Has to be read before the assignments, which change the line in place; the comparison further
  // down needs the old value.
  const before = wanted(line)
  if (numberStr !== undefined) line.picks = picksIn(numberStr)
  if (quantity !== undefined) line.quantity = countOf(line, quantity)
  if (addQuantity !== undefined) line.asked = countOf(line, addQuantity)
  if (memo !== undefined) line.memo = memo
  const order = orderOf(line)
  // All three must hold. A save that leaves wanted(line) as it was, such as one with only a new
  // memo, keeps the audit the order has.
  if (wanted(line) !== before && order.status === auditStatuses.audited && outRules[order.type].needsAudit)
    auditAnew(order)
}

/**
 * The cast checks nothing at run time, so numbers can still arrive as text; countOf and Number
 * deal with them later.
 */
const sentLines = (json: string) => JSON.parse(json) as SentLine[]

answer(
  api.returnGoodsUpdate,
  ({ jsonStr }, caller) => {
    // Entries without an id are skipped here and add nothing, unlike in saveOrAdd.
    for (const sent of sentLines(jsonStr)) {
      if (sent.id) fill(lineFor(caller, sent.id, 'save'), sent)
    }
  },
  byRecord,
)

/** Of a putting-out: how much of the materials or the packaging goes out, and from where. */
const savePutOut = ({ jsonStr }: { jsonStr: string }, caller: Caller) => {
  for (const { outSourceNumber, ...sent } of sentLines(jsonStr)) {
    const line = lineFor(caller, sent.id!, 'save')
    // On a putting-out the sent outSourceNumber takes the place of quantity: with quantity 5 and
    // outSourceNumber 8, fill gets 8. On other types it gets 5 and the 8 is dropped. A putting-out
    // sent without outSourceNumber passes undefined, which leaves the stored quantity alone.
    fill(line, orderOf(line).type === outTypes.putOut ? { ...sent, quantity: outSourceNumber } : sent)
  }
}

answer(api.outMajorsUpdate, savePutOut, byRecord)
answer(api.outMaterialUpdate, savePutOut, byRecord)

/**
 * Only lines that saveOrAdd creates take these values; a line found by its id keeps its own
 * depotType and kind.
 */
const packaging = { depotType: goodsFamilies.packaging, kind: goodsKinds.sound } as const

/** Known lines are filled, the others are new. */
function saveOrAdd(sent: SentLine, thing: Pick<OutLine, 'depotType' | 'kind'>, caller: Caller) {
  // The first of the three that is neither empty nor zero counts. With none of them Number gives
  // NaN, which is as falsy as 0.
  const refId = Number(sent.goodsId || sent.materialId || sent.refId)
  // A known line may be saved without naming its goods again; a new one may not.
  if (!refId && !sent.id) throw new Refusal('请选择品名/编码')
  const line = sent.id
    ? lineFor(caller, sent.id, 'save')
    : addOutLine(orderFor(caller, sent.outOrderId, 'save').id, { ...thing, refId })
  const isOther = !isIssued(line) && refId && refId !== line.refId
  // Counts, picks and strips belonged to the former goods. They are cleared before fill, so that
  // sent values land on an empty line: a line of 20 that changes from goods 7 to 9 with
  // addQuantity 5 ends with quantity 0 and asked taken from the 5.
  if (isOther) Object.assign(line, { refId, asked: 0, quantity: 0, picks: [], strips: [] })
  fill(line, sent)
  return line
}

answer(
  api.returnGoodsAddMajor,
  ({ details }, caller) => {
    for (const sent of sentLines(details))
      saveOrAdd(sent, { depotType: goodsFamilies.materials, kind: goodsKinds.sound }, caller)
  },
  byRecord,
)

/**
 * An issued line is refused here, not skipped, so whoever wants to pass over issued lines must
 * filter them out first.
 */
function remove(line: OutLine) {
  if (isIssued(line)) throw new Refusal('已出库的数据不能删除')
  outLines.remove(line.id)
}

const linesFor = (caller: Caller, ids: string, act: 'save' | 'issue' | 'revoke') =>
  ids.split(',').map((id) => lineFor(caller, id, act))

answer(api.returnGoodsDelete, ({ ids }, caller) => linesFor(caller, ids, 'save').forEach(remove), byRecord)

/** Sends all lines: an open one that is missing was deleted. */
answer(
  api.outCommonDetailMaterialSave,
  ({ details }, caller) => {
    // Everything is saved before anything is deleted, so lines added just now are among the kept
    // ones. The comparison below is by object, not by id.
    const kept = sentLines(details).map((each) => saveOrAdd(each, packaging, caller))
    // The order is known only from the first kept line, so an empty list deletes nothing.
    const gone = kept.length ? linesOf(kept[0].outOrderId).filter((line) => !kept.includes(line)) : []
    gone.filter((line) => !isIssued(line)).forEach(remove)
  },
  'materialCommonDetailSave',
)

answer(
  api.outMaterialAdd,
  ({ jsonStr }, caller) => {
    // The sent refId is set aside because saveOrAdd would take it for the goods; here these come
    // from goodsId or materialId alone. The sent outSourceNumber becomes what is asked, not the
    // quantity.
    for (const { outSourceNumber, refId: _line, ...sent } of sentLines(jsonStr)) {
      // A deleted entry without an id was not stored yet, so there is nothing to remove.
      if (!isSameCode(String(sent.status), returnStatuses.deleted))
        saveOrAdd({ ...sent, addQuantity: outSourceNumber }, packaging, caller)
      else if (sent.id) remove(lineFor(caller, sent.id, 'save'))
    }
  },
  'materialCommonDetailSave',
)

const kindOf = (outOrderId: Id) => outRules[outOrders.get(outOrderId).type].defects ?? goodsKinds.sound

answer(
  depot.outProductSave,
  ({ details }, caller) => {
    const lines = sentLines(details).map((sent) =>
      saveOrAdd(sent, { depotType: goodsFamilies.garments, kind: kindOf(sent.outOrderId) }, caller),
    )
    followApproved(lines, caller)
  },
  'outDetailProductSave',
)

// Issuing and taking back.

interface SentIssue {
  /**
   * Either id or ids names the line; despite its plural, ids is used as one line's id.
   */
  id?: Id
  ids?: Id
  stripIds?: string
  numberStr?: string | []
}

function issue({ jsonStr }: { jsonStr: string }, caller: Caller) {
  // All lines are looked up before issueAll starts on any of them. Strip ids "12,15" become [12,
  // 15]; the filter keeps an empty text from turning into strip 0.
  const lines = (JSON.parse(jsonStr) as SentIssue[]).map(
    ({ id, ids, stripIds = '', numberStr }): [OutLine, ChosenStock] => [
      lineFor(caller, (id ?? ids)!, 'issue'),
      { picks: picksIn(numberStr), stripIds: stripIds.split(',').filter(Boolean).map(Number) },
    ],
  )
  // Goes first: the fees are counted from the issued lots, and the notices end only for lines that
  // isIssued confirms.
  issueAll(lines, caller)
  const issued = lines.map(([line]) => line)
  chargeFor(issued, caller)
  followApproved(issued, caller)
  endNoticesOf(issued, caller)
  tellNextOf(issued, caller)
}

function tellNextOf(lines: OutLine[], caller: Giver) {
  // The set tells each production order once, however many of its lines moved; out orders without
  // a production order drop out.
  const made = new Set(lines.flatMap((line) => orderOf(line).productionOrderId ?? []))
  made.forEach((id) => tellOfMaterials(orders.get(id), caller))
}

/** Whoever follows a putting-out hears no more of it once all its material is out. */
function endNoticesOf(issued: OutLine[], caller: Caller) {
  for (const { productionOrderId } of new Set(issued.map(orderOf))) {
    if (!productionOrderId) continue
    const { outBatchId } = orders.get(productionOrderId)
    const own = ordersOfBatch(outBatchId).map(({ id }) => id)
    // Looks at the putting-outs of all production orders in the batch, not just those issued now:
    // one open line on a sister order keeps the notices going.
    const papers = outOrders.all(
      ({ type, status, productionOrderId: id }) =>
        type === outTypes.putOut && status !== auditStatuses.deleted && own.includes(id!),
    )
    if (papers.flatMap(({ id }) => linesOf(id)).every(isIssued)) endNotices(outBatchId, caller)
  }
}

answer(api.outMajorsConfirm, issue, byRecord)
answer(api.returnGoodsReturnConfirm, issue, byRecord)
answer(api.returnGoodsApplyUseOut, issue, byRecord)
answer(api.outMaterialsConfirm, issue, byRecord)
answer(api.returnGoodsMaterialOutConfirm, issue, byRecord)
answer(api.outCommonDetailMaterialConfirmOutNew, issue, byRecord)

const issueProducts = ({ details }: { details: string }, caller: Caller) => issue({ jsonStr: details }, caller)

answer(depot.outProductConfirmOut, issueProducts, byRecord)
answer(depot.inferiorSampleConfirmOut, issueProducts, byRecord)
answer(depot.inferiorWeibuConfirmOut, issueProducts, byRecord)

/** Garments that go back to their supplier are taken wherever they lie. */
answer(
  depot.productOutConfirm,
  ({ ids }, caller) =>
    issueAll(
      linesFor(caller, ids, 'issue').map((line) => {
        // Nobody sends picks here; they are worked out from the lots of the line. This answer
        // calls issueAll directly, so the fees, notices and messages of issue do not take part.
        const picks = portion(lotsFor(line), line.quantity).map(({ depotDetailId, quantity }) => ({
          depotDetailId,
          quantity,
        }))
        return [line, { picks, stripIds: [] }]
      }),
      caller,
    ),
  byRecord,
)

function revoke({ ids }: { ids: string }, caller: Caller) {
  const lines = linesFor(caller, ids, 'revoke')
  // Comes before the stock is touched, because it refuses when a fee is already paid or billed.
  takeFeesBack(lines, caller)
  revokeIssues(lines)
  lines.forEach(({ id }) => endTurn(stations.billedGoodsBack, id, caller))
  followApproved(lines, caller)
  tellNextOf(lines, caller)
}

answer(api.outOrderRevoke, revoke, byRecord)
answer(api.outOrderRevokeMaterial, revoke, byRecord)
answer(depot.outOrderRevoke, revoke, byRecord)
answer(depot.outOrderRevokeProduct, revoke, byRecord)
