// Purchased materials come in: their strips are confirmed, then all is booked into incoming stock.
import * as depot from '@/api/warehouse/depotApi'
import * as stock from '@/api/warehouse/stockApi'
import { accSub, keepTwoDecimal, sumBy } from '@/domain/arithmetic'
import { settingIn } from '@/domain/businessSetting'
import { isSequenceCode } from '@/domain/codes/garmentCodes'
import { stockInStatuses } from '@/domain/deliveries/inspection/stockIn'
import type { PurchaseRecord, Strip } from '@/domain/warehouse/purchases/purchaseOrder'
import {
  boughtQuantity,
  dueQuantity,
  excessRefusal,
  mostOfStrip,
  settledCode,
  stripStatuses,
  type EntryLine,
  type PurchaseDetail,
  type ReceiptRecord,
  type StripEntry,
} from '@/domain/warehouse/purchases/receipt'
import { goodsFamilies, ledgerCodes } from '@/domain/warehouse/stock'
import { isKilograms, isLength } from '@/domain/warehouse/units'
import { figureIn } from '../../figures'
import type { Caller } from '../../people/sessions'
import { Refusal } from '../../refusal'
import { answer, byRecord, demand } from '../../server'
import { businessSettings } from '../businessSettings'
import {
  addStrip,
  boughtThing,
  purchaseLineOf,
  purchaseLines,
  purchaseOf,
  purchaseOrders,
  purchaseRecords,
  strips,
} from '../purchases/purchases'
import { book, bookings, goodsOf } from '../stock/stock'

const receipts = (recordId: number) => bookings.all((each) => each.purchaseRecordId === recordId)

/** What has come in of a purchase record, without what went back. */
export const received = (recordId: number) =>
  sumBy(
    receipts(recordId).flatMap(({ changes }) => changes),
    'quantity',
  )

/** Once in stock, a strip never comes in again, wherever it has gone. */
export const hasComeIn = ({ id }: Strip) =>
  !!bookings.find(({ changes }) => changes.some((each) => each.stripId === id))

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
  if (record.closed) return stockInStatuses.finished
  const number = received(record.id)
  const due = keepTwoDecimal(dueOf(record))
  if (!number) return stockInStatuses.nothing
  return number < due ? stockInStatuses.part : number > due ? stockInStatuses.more : stockInStatuses.all
}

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

answer(depot.storageMajors, purchaseDetail)
answer(depot.storageMajorsForMajor, purchaseDetail)

answer(depot.purchaseRecordStorageList, ({ detailId }) =>
  purchaseRecords.all((each) => each.detailId === Number(detailId)).map(receiptRecord),
)

function receiptRecord(record: PurchaseRecord): ReceiptRecord {
  const line = purchaseLines.get(record.detailId)
  const { unit } = boughtThing(line)
  const own = strips.inOrder((each) => each.purchaseRecordId === record.id && !each.sourceStripNum)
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

/** A strip that can still be changed: what is in stock stays as it was received. */
function openStrip(id: string | number) {
  const strip = strips.get(id)
  if (hasComeIn(strip)) throw new Refusal('该条已入库，不能修改')
  return strip
}

function confirm(
  strip: Strip,
  { width, quantity, stockMeter, outMeter }: Omit<StripEntry, 'id' | 'purchaseRecordId' | 'majorsId'>,
) {
  const wrong = `一条布的数量要大于0且不超过${mostOfStrip}`
  const stockQuantity = figureIn(quantity, wrong)
  if (stockQuantity > mostOfStrip) throw new Refusal(wrong)
  const metres = { stockMeter: Number(stockMeter) || ('' as const), outMeter: Number(outMeter) || ('' as const) }
  Object.assign(strip, { stockWidth: width, stockQuantity, ...metres })
}

/** The label of a strip that came unannounced reads like its neighbours': in the unit of the purchase. */
function unannouncedStrip({ purchaseRecordId, quantity, width }: StripEntry) {
  const { record, material } = purchaseOf(purchaseRecordId)
  return addStrip(material.id, boughtQuantity(quantity, material.unit), { purchaseRecordId: record.id, width })
}

answer(
  depot.majorsStripRefStorageAdd,
  (sent) => {
    for (const entry of JSON.parse(sent.strips) as StripEntry[]) {
      const strip = entry.id ? openStrip(entry.id) : unannouncedStrip(entry)
      confirm(strip, entry)
      strip.aveOutMeter = Number(entry.aveOutMeter) || ''
    }
  },
  'majorsStripRefStorageUpdate',
)

answer(
  depot.majorsStripRefStorageUpdate,
  ({ id, ...entry }) => confirm(openStrip(id), entry),
  'majorsStripRefStorageUpdate',
)

answer(
  depot.storageUpdateAveOutMeter,
  ({ ids, aveOutMeter }) => {
    for (const id of ids.split(',')) strips.get(id).aveOutMeter = Number(aveOutMeter)
  },
  'majorsStripRefStorageUpdate',
)

answer(depot.storageDelete, ({ id }) => strips.remove(openStrip(id).id), 'majorsStripStorageDelete')

const bindSequence = ({ num, refId }: { num: string; refId: string }) => {
  if (!isSequenceCode(num)) throw new Refusal('请扫正确的序列号二维码')
  const holder = strips.find((each) => each.sequenceNum === num)
  if (holder && holder.id !== Number(refId)) throw new Refusal(`该序列号已绑定条数 ${holder.num}`)
  strips.get(refId).sequenceNum = num
}
answer(depot.bindingSequence, bindSequence, ['majorsEntry', 'majorsStock'])
answer(stock.bindingSequence, bindSequence, ['majorsEntry', 'majorsStock'])

answer(
  depot.stockEntryBillDetailAdd,
  ({ entryDetail }, caller) => {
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
  demand(caller, depotType === goodsFamilies.packaging ? 'materialEntryBillDetailAdd' : 'majorsEntryBillDetailAdd')
  if (line.getType) throw new Refusal('该单无需入库')
  if (record.closed) throw new Refusal('该单已完成入库', settledCode)
  const place = { goodsStockId: goodsOf(depotType, refId).id, depotDetailId: 0 }
  const changes = receiveWay
    ? [{ ...place, quantity: figureIn(addNumber) }]
    : stripsToReceive(majorStripIds).map((strip) => ({ ...place, stripId: strip.id, quantity: strip.stockQuantity! }))
  const adding = sumBy(changes, 'quantity')
  if (!(adding > 0)) throw new Refusal('填写的数量要大于0')
  const excess = excessRefusal(
    { due: dueOf(record), received: received(record.id), adding },
    settingIn(businessSettings.all(), '0804')?.value1 ?? -1,
  )
  if (excess) throw new Refusal(excess)
  const { entryBillNum, orderId, categoryNum } = order
  book(ledgerCodes.purchaseReceipt, changes, caller, {
    purchaseRecordId: record.id,
    entryBillNum,
    orderId,
    categoryNum,
  })
}

function stripsToReceive(ids = '') {
  const named = ids
    .split(',')
    .filter(Boolean)
    .map((id) => strips.get(id))
  if (named.some(hasComeIn)) throw new Refusal('条数已入库，请勿重复入库', settledCode)
  return named.filter(({ stockQuantity }) => stockQuantity)
}
