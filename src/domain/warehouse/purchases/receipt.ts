// Purchased fabrics and trims on their way into stock.
import { accAdd, accDiv, accSub, exact, toTwoDecimals, type Quantity } from '../../arithmetic'
import { asId, type Id } from '../../id'
import { isTyped } from '../../numberRules'
import type { CodeOf } from '../../options'
import { receiveWays } from '../../styles/materials/material'
import { isCounted, isKilograms, isLength, metresPerYard, units } from '../units'
import type { BoughtPackaging } from './boughtLine'
import { entryTypes, type PurchaseLine, type PurchaseRecord } from './purchaseOrder'
import { stripStatuses, type ConfirmedStrip, type PendingStrip } from './strip'

/** An order's line as the receipt of its goods needs it. */
export interface PurchaseDetail {
  detailId: number
  /** The order's number. */
  orderId: string
  /** The order's, one of `purchaseKinds`. */
  type: number
  templateId: number
  templateName: string
  /** 1: the material has been deleted. */
  templateStatus: 0 | 1
  part: string
  color: string
  unit: number
  receiveWay: CodeOf<typeof receiveWays>
  spaceDifference: number | ''
  commonMemo: string
  /** The bill that its receipts are booked on. */
  entryBillId?: number
  addReturnNumber?: number
}

/** A purchase record as the warehouse sees it. */
export interface ReceiptRecord extends Pick<
  PurchaseRecord,
  'id' | 'quantity' | 'backNumber' | 'stripNum' | 'backStrip'
> {
  /** In stock already. */
  number: number
  /** Strips that are confirmed and not yet in stock. */
  notInStrip: number
  /** One of `stockInStatuses`; once it is finished, no more comes in. */
  entryStatus: number
  isEntry: PurchaseLine['getType']
  purchaseStripList: PendingStrip[]
  stripList: ConfirmedStrip[]
}

/** A receipt as it is booked into stock. */
export interface EntryLine {
  purchaseOrder: number
  type: number
  purchaseDetailId: number | string
  detailIds: number
  detailId: number
  addNumber: number
  addReturnNumber: number
  billId?: number
  refId: number
  unit: number
  needEntryNumber: number
  purchaseRecordId: number
  stripNum?: number
  /** Ids joined by ",". */
  majorStripIds?: string
}

interface Bought {
  quantity: Quantity
  spaceDifference: Quantity
  strips: Quantity
  unit: number
}

/** What should come in of a purchase, in the unit of the stock. */
export function dueQuantity({ quantity, spaceDifference, strips, unit }: Bought) {
  const bought = exact(quantity)
  if (isKilograms(unit)) return bought.minus(exact(strips).times(exact(spaceDifference))).toNumber()
  if (!isLength(unit)) return bought.toNumber()
  const length = bought.times(exact(Number(spaceDifference) || 1))
  return length.times(unit === units.yards ? metresPerYard : 1).toNumber()
}

/** What the labels of a purchase tell, for a quantity in the unit of the stock. */
export const boughtQuantity = (quantity: Quantity, unit: number) =>
  unit === units.yards ? toTwoDecimals(accDiv(quantity, metresPerYard)) : exact(quantity).toNumber()

/** A purchase record with what went back taken off, with what should come in, and what can be booked now. */
export function openReceipt(
  detail: Pick<PurchaseDetail, 'unit' | 'spaceDifference' | 'receiveWay'>,
  record: ReceiptRecord,
) {
  const quantity = accSub(record.quantity, record.backNumber)
  const stripNum = accSub(record.stripNum, record.backStrip)
  const counted = detail.receiveWay === receiveWays.quantity && isCounted(detail.unit)
  const confirmed = record.stripList.reduce(
    (total, { confirmQuantity, refQuantity }) =>
      accAdd(total, isTyped(confirmQuantity) ? confirmQuantity : refQuantity),
    0,
  )
  return {
    ...record,
    quantity,
    stripNum,
    mustNumber: dueQuantity({ ...detail, quantity, strips: stripNum }),
    open: Math.max(0, accSub(counted ? quantity : confirmed, record.number)),
  }
}

export type OpenReceipt = ReturnType<typeof openReceipt>

/** What a receipt sends. `label` is the code that named the goods. */
export function entryLine(
  { purchaseOrderId, detailId }: { purchaseOrderId?: Id; detailId?: Id },
  detail: PurchaseDetail,
  record: OpenReceipt,
  quantity: Quantity,
): EntryLine {
  const inNeed = record.stripList.filter(({ refEntryStatus }) => refEntryStatus !== stripStatuses.inStock)
  return {
    purchaseOrder: asId(purchaseOrderId),
    type: entryTypes.materials,
    purchaseDetailId: detailId!,
    detailIds: detail.detailId,
    detailId: detail.detailId,
    addNumber: Number(quantity) || 0,
    addReturnNumber: Number(detail.addReturnNumber) || 0,
    billId: detail.entryBillId,
    refId: detail.templateId,
    unit: detail.unit,
    needEntryNumber: Number(record.mustNumber) || 0,
    purchaseRecordId: record.id,
    stripNum: record.notInStrip,
    majorStripIds: inNeed.flatMap(({ id }) => id || []).join(),
  }
}

/** The same of packaging. */
export function packagingEntryLine(
  purchaseOrderId: Id,
  line: BoughtPackaging,
  record: ReceiptRecord,
  quantity: Quantity,
): EntryLine {
  return {
    purchaseOrder: asId(purchaseOrderId),
    type: entryTypes.packaging,
    purchaseDetailId: line.id,
    detailIds: line.id,
    detailId: line.id,
    addNumber: Number(quantity) || 0,
    addReturnNumber: Number(line.addReturnNumber) || 0,
    billId: line.id,
    refId: line.materialId,
    unit: line.unit,
    needEntryNumber: Number(record.quantity) || 0,
    purchaseRecordId: record.id,
  }
}

/** What should come in of an announced strip. */
export const dueOfStrip = (
  { unit, spaceDifference }: Pick<PurchaseDetail, 'unit' | 'spaceDifference'>,
  strip: PendingStrip,
) => {
  const bought = isKilograms(unit) ? strip.weight : isLength(unit) ? strip.meter : 1
  return dueQuantity({ quantity: accSub(bought, strip.refundedNumber), strips: 1, spaceDifference, unit })
}

interface Receipt {
  /** What should come in altogether. */
  due: Quantity
  received: Quantity
  adding: Quantity
}

/** Why that much may not come in; nothing when it may. `percent` is the excess that is let through; -1: any. */
export function excessRefusal({ due, received, adding }: Receipt, percent: Quantity) {
  if (Number(percent) === -1) return
  const excess = exact(percent).gt(0) ? exact(percent) : undefined
  const limit = exact(due)
    .times(exact(100).plus(excess ?? 0))
    .times(0.01)
  if (limit.gte(exact(received).plus(exact(adding)))) return
  const told = excess
    ? `已经超过应入库数，目前超过的部分不能大于应入库数的【${excess}%】，目前最大数量为【${limit}】`
    : '不能超过应入库数'
  return `（当前入库数量+已入库数量）${told}`
}

/** The server's code for goods that are in stock already: the page shows its message and starts afresh. */
export const settledCode = 10007
