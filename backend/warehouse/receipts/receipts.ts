// Purchased materials and packaging are booked into incoming stock.
import * as depot from '@/api/warehouse/depotApi'
import { accSub, keepTwoDecimal, sumBy } from '@/domain/arithmetic'
import { settingIn } from '@/domain/businessSetting'
import { stockInStatuses } from '@/domain/deliveries/inspection/stockIn'
import { goodsFamilies } from '@/domain/warehouse/goods'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import type { PurchaseLine, PurchaseRecord } from '@/domain/warehouse/purchases/purchaseOrder'
import {
  boughtQuantity,
  dueQuantity,
  excessRefusal,
  settledCode,
  type EntryLine,
  type PurchaseDetail,
  type ReceiptRecord,
} from '@/domain/warehouse/purchases/receipt'
import { stripStatuses, type Strip } from '@/domain/warehouse/purchases/strip'
import { isKilograms, isLength } from '@/domain/warehouse/units'
import { figureIn } from '../../formFields'
import type { Caller } from '../../people/sessions'
import { Refusal } from '../../refusal'
import { answer, byRecord, demand } from '../../server'
import { businessSettings } from '../businessSettings'
import {
  boughtThing,
  purchaseLineOf,
  purchaseLines,
  purchaseOrders,
  purchaseRecords,
  recordsOf,
} from '../purchases/purchases'
import { deliveredStrips, strips } from '../purchases/strips'
import { book, bookings, type Lot, stockItemOf } from '../stock/stock'

/**
 * Put-aways are booked without a `purchaseRecordId`, so moving goods onto a position does not
 * count as receiving them again.
 */
const changesOf = (recordId: number) =>
  bookings.all((each) => each.purchaseRecordId === recordId).flatMap(({ changes }) => changes)

/** A strip that was counted to be longer since goes back as it came. */
function asReceived({ stripId, quantity }: Lot) {
  // A strip that came as 95 and was later counted as 97 leaves with -97. The larger of -97 and -95
  // is taken, so the sum is 0 and not -2. Quantities above zero pass unchanged, as do lots without
  // a strip.
  const came = stripId && strips.get(stripId).stockQuantity
  return came ? Math.max(quantity, -came) : quantity
}

/** What has come in of a purchase record, without what went back. */
export const received = (recordId: number) => sumBy(changesOf(recordId), asReceived)

/** The same of one strip. */
export const receivedOf = ({ id, purchaseRecordId }: Strip) =>
  sumBy(
    changesOf(purchaseRecordId!).filter(({ stripId }) => stripId === id),
    asReceived,
  )

/** Of a whole purchase line, in the unit in which it was bought. */
export const receivedMaterial = (line: PurchaseLine) =>
  boughtQuantity(
    sumBy(recordsOf(line), ({ id }) => received(id)),
    boughtThing(line).unit,
  )

/** Once in stock, a strip never comes in again, wherever it has gone. */
export const hasComeIn = ({ id }: Strip) =>
  !!bookings.find(({ changes }) => changes.some((each) => each.stripId === id))

/**
 * What is due of a delivery, less what went back of it: of 100 in 4 strips, with 20 in 1 strip
 * returned, 80 in 3 strips go into `dueQuantity`. `receive` and `hasCome` both use this, so that
 * the limit and the shown state agree.
 */
function dueOf(record: PurchaseRecord) {
  const line = purchaseLines.get(record.detailId)
  return dueQuantity({
    quantity: accSub(record.quantity, record.backNumber),
    strips: record.stripNum - record.backStrip,
    spaceDifference: line.spaceDifference,
    unit: boughtThing(line).unit,
  })
}

/** One of `stockInStatuses`. */
export function hasCome(record: PurchaseRecord) {
  // A closed record is finished whatever the quantities say, so this has to come before they are
  // compared.
  if (record.closed) return stockInStatuses.finished
  const number = received(record.id)
  // Rounded, so that a tiny remainder from the calculation does not make a complete delivery look
  // like a part.
  const due = keepTwoDecimal(dueOf(record))
  // A delivery that went back whole has nothing received and nothing due. It must not count as
  // still to come, so it falls through to the comparison and ends as `all`.
  if (!number && due > 0) return stockInStatuses.nothing
  // With 80 due, 50 is a part, 80 is all and 81 is more.
  return number < due ? stockInStatuses.part : number > due ? stockInStatuses.more : stockInStatuses.all
}

/**
 * Material that has been deleted is still shown, marked by `templateStatus` 1, so a purchase of it
 * can still be opened.
 */
const purchaseDetail = ({ detailId }: { detailId: string }): PurchaseDetail => {
  const { line, order, material } = purchaseLineOf(detailId)
  const { templateName, part, color, unit, receiveWay } = material
  const { spaceDifference, commonMemo } = line
  return {
    detailId: line.id,
    orderId: order.orderId,
    type: order.type,
    entryBillId: order.id,
    templateId: material.id,
    templateStatus: material.deleted ? 1 : 0,
    templateName,
    part,
    color,
    unit,
    receiveWay,
    spaceDifference,
    commonMemo,
  }
}

answer(depot.storageMajors, purchaseDetail, ['majorsEntry', 'majorsShrunk'])
answer(depot.storageMajorsForMajor, purchaseDetail, ['majorsEntry', 'majorsShrunk'])

answer(
  depot.purchaseRecordStorageList,
  ({ detailId }) => purchaseRecords.all((each) => each.detailId === Number(detailId)).map(receiptRecord),
  ['majorsEntry', 'materialEntry'],
)

function receiptRecord(record: PurchaseRecord): ReceiptRecord {
  const line = purchaseLines.get(record.detailId)
  // The unit decides whether a strip's quantity is shown as weight or as length; the field that
  // does not apply stays empty.
  const { unit } = boughtThing(line)
  // A strip is confirmed once it has a `stockQuantity`. The strips are split by this: unconfirmed
  // ones go into `purchaseStripList` with the figures of the purchase, confirmed ones into
  // `stripList` with those of the stock, so none stands in both.
  const own = deliveredStrips(record.id)
  const confirmed = own.filter((strip) => strip.stockQuantity)
  return {
    ...record,
    number: received(record.id),
    notInStrip: confirmed.filter((strip) => !hasComeIn(strip)).length,
    entryStatus: hasCome(record),
    isEntry: line.getType,
    purchaseStripList: own
      .filter((strip) => !strip.stockQuantity)
      .map(({ id, width, quantity, refundQuantity, stockMeter }) => ({
        id,
        width,
        quantity,
        stockMeter,
        weight: isKilograms(unit) ? quantity : '',
        meter: isLength(unit) ? quantity : '',
        refundedNumber: refundQuantity,
      })),
    stripList: confirmed.map((strip) => ({
      ...strip,
      refId: strip.id,
      refQuantity: strip.stockQuantity!,
      confirmQuantity: strip.stockQuantity!,
      refEntryStatus: hasComeIn(strip) ? stripStatuses.inStock : stripStatuses.waiting,
    })),
  }
}

answer(
  depot.stockEntryBillDetailAdd,
  ({ entryDetail }, caller) => {
    // Entries are booked one after the other, so a second entry for the same record is measured
    // against a total that holds the first.
    for (const entry of JSON.parse(entryDetail) as EntryLine[]) receive(entry, caller)
  },
  byRecord,
)

/** Books a receipt of materials or packaging into incoming stock. */
export function receive(
  { purchaseRecordId, addNumber, majorStripIds }: Pick<EntryLine, 'purchaseRecordId' | 'addNumber' | 'majorStripIds'>,
  caller: Caller,
) {
  const record = purchaseRecords.get(purchaseRecordId)
  const line = purchaseLines.get(record.detailId)
  const order = purchaseOrders.get(line.purchaseOrderId)
  const { depotType, refId, receiveWay } = boughtThing(line)
  // Which right is needed depends on the family of goods, so it can be checked only after the
  // purchase line has been looked up.
  demand(caller, depotType === goodsFamilies.packaging ? 'materialEntryBillDetailAdd' : 'majorsEntryBillDetailAdd')
  if (line.getType) throw new Refusal('该单无需入库')
  if (record.closed) throw new Refusal('该单已完成入库', settledCode)
  // Whatever is received goes to position 0 first; the put-aways take it from there.
  const place = { goodsStockId: stockItemOf(depotType, refId).id, depotDetailId: 0 }
  // Where `receiveWay` is set, the entered number counts. Otherwise the strips count with their
  // `stockQuantity`, and `addNumber` is not looked at.
  const changes = receiveWay
    ? [{ ...place, quantity: figureIn(addNumber) }]
    : stripsToReceive(majorStripIds).map((strip) => ({ ...place, stripId: strip.id, quantity: strip.stockQuantity! }))
  const adding = sumBy(changes, 'quantity')
  // Written as a negation so that NaN is refused too, as is a receipt for which no confirmed strip
  // is left.
  if (!(adding > 0)) throw new Refusal('填写的数量要大于0')
  // A setting without a value gives 0 and a missing setting gives -1, so `excessRefusal` can tell
  // the two apart.
  const allowed = settingIn(businessSettings.all(), '0804')
  const excess = excessRefusal(
    { due: dueOf(record), received: received(record.id), adding },
    allowed ? allowed.value1 || 0 : -1,
  )
  if (excess) throw new Refusal(excess)
  const { entryBillNum, orderId, categoryNum } = order
  // `purchaseRecordId` ties the booking to its delivery. Without it `changesOf` would not find the
  // receipt, and the same goods would stay due.
  book(ledgerCodes.purchaseReceipt, changes, caller, {
    purchaseRecordId: record.id,
    entryBillNum,
    orderId,
    categoryNum,
  })
}

function stripsToReceive(ids = '') {
  // The ids come as one text such as "1,2,3". An empty text splits into one empty piece, which is
  // dropped before strips are looked up.
  const named = ids
    .split(',')
    .filter(Boolean)
    .map((id) => strips.get(id))
  // One strip that has been in stock before refuses the whole receipt, even if that strip has left
  // again since.
  if (named.some(hasComeIn)) throw new Refusal('条数已入库，请勿重复入库', settledCode)
  // Strips without a `stockQuantity` are left out without a message; there is no quantity to book
  // for them.
  return named.filter(({ stockQuantity }) => stockQuantity)
}
