// Purchased fabrics and trims on their way into stock.
import { accAdd, accDiv, accSub, exact, keepTwoDecimal, type Quantity } from '../arithmetic'
import type { Id } from '../codes/scannedCode'
import { isKilograms, isLength, metresPerYard } from './units'

export interface PurchaseOrder {
  id: number
  /** The number that people read. */
  orderId: string
  /** The bill that its receipts are booked on. */
  entryBillNum: string
  /** A code of `purchaseType`. */
  type: string
  /** Empty when it buys materials for no style. */
  categoryNum: string
  buyerName: string
  memo: string
  /** Who sells the garments or the packaging; each fabric and trim has a supplier of its own. */
  supplierId?: number
  /** The warehouse has measured how its fabrics shrink. */
  shrinkageNoted?: boolean
  createTime: string
}

/** One SKU of an order. */
export interface PurchaseSku {
  id: number
  purchaseOrderId: number
  skuId: number
  quantity: number
  price: number
  payType: string
  /** The warehouse takes no more of it in. */
  closed: boolean
}

/** One material of an order: a fabric or trim, or packaging. */
export interface PurchaseLine {
  id: number
  purchaseOrderId: number
  /** The fabric or trim; 0 for packaging. */
  templateId: number
  /** The packaging; 0 for fabrics and trims. */
  materialId: number
  /** The garment part. */
  part: string
  /** The garment colour that it was bought for. */
  color: string
  price: number
  /** The garments that it is for. */
  count: number
  /** 0 bought, 1 taken from the warehouse: nothing comes in. */
  getType: 0 | 1
  /** What the receipt may lack: kilograms off each strip, or a factor on metres and yards. */
  spaceDifference: number | ''
  payType: string
  testFree: 0 | 1
  shrinkRateTest: 0 | 1
  memo: string
  commonMemo: string
  /** 1: inspected. */
  checkStatus: 0 | 1
  /** 1: the fabric for the bulk order is cut. */
  massProductionStatus: 0 | 1
  /** A code of `detailStatus`: how far the office is with it. */
  detailStatus: 0 | 1 | 2 | 3
}

/** What a supplier has delivered of a line at once. Its id stands on the labels. */
export interface PurchaseRecord {
  id: number
  detailId: number
  /** In the unit of the purchase, like what went back of it. */
  quantity: number
  backNumber: number
  stripNum: number
  backStrip: number
  /** 0 not signed for, 1 under way, 2 signed for. */
  signStatus: 0 | 1 | 2
  /** The office takes no more of it in. */
  closed: boolean
  createTime: string
}

/** A roll or piece of material. It has its number before its receipt, for its label is printed first. */
export interface Strip {
  id: number
  num: string
  templateId: number
  /** Missing when it was not bought on an order. */
  purchaseRecordId?: number
  /** As bought, which the label tells: a material bought in yards is stocked in metres. */
  quantity: number
  refundQuantity: number
  width: string
  /** As counted at the receipt, in the unit of the stock; missing until the receipt is confirmed. */
  stockQuantity?: number
  stockWidth: string
  /** Metres of a strip that is stocked in kilograms, and metres for each of these. */
  stockMeter: number | ''
  outMeter: number | ''
  aveOutMeter: number | ''
  /** The pre-printed code that was stuck on it. */
  sequenceNum: string
  sourceStripNum: string
  shrunkBreadth?: number
  shrunkMeter?: number
  createTime: string
}

/** A SKU line of garments that are bought ready, with what has come in of it. */
export interface ReceivedSku extends Pick<
  PurchaseSku,
  'id' | 'purchaseOrderId' | 'skuId' | 'quantity' | 'price' | 'payType'
> {
  detailId: number
  billId: number
  code: string
  color: string
  size: string
  categoryId: number
  categoryImg: string
  number: number
  returnNumber: number
  /** Still to come. */
  remainderNumber: number
  /** A code of `entryStatusFun`. */
  entryStatus: string
  /** Missing while nothing has come. */
  entryDetailId?: number
  supplierName: string
  totalPrice: number
  stockUnit: number
  depotName: string
  /** The names of its classes, the widest first. */
  classNameAll: string
  /** What will not come any more. */
  osQty: number
  addReturnNumber?: number
}

/** How the deposit of a purchase line stands. */
export interface Settlement {
  /** The line. */
  refId: number
  purchaseOrderId: number
  payType: string
  quantity: number
  /** 0 open, 1 or 2 settled. */
  clearingStatus: 0 | 1 | 2
}

/** Pieces of such a line that come into stock. */
export const garmentEntry = (
  { id, categoryId, skuId, quantity, purchaseOrderId, addReturnNumber }: ReceivedSku,
  billId: Id,
  addNumber: Quantity,
) => ({
  purchaseOrder: purchaseOrderId,
  type: 0,
  unit: 6,
  purchaseDetailId: id,
  detailIds: id,
  addNumber: Number(addNumber) || 0,
  addReturnNumber: Number(addReturnNumber) || 0,
  billId,
  categoryId,
  refId: skuId,
  needEntryNumber: quantity,
})

/** The paper on which the goods of one purchase order come in. */
export interface EntryBill {
  id: number
  num: string
  img: string
  /** A code of `purchaseType`. */
  pchType: string
  orderId: string
  purchaseOrderId: number
  categoryNum: string
  /** Ordered pieces. */
  skuNum: number
  createTime: string
  /** 1 open, 4 done. */
  status: 1 | 4
}

/** A purchase order from which something can go back to its supplier. */
export interface ReturnableOrder extends Pick<
  PurchaseOrder,
  'id' | 'orderId' | 'type' | 'categoryNum' | 'buyerName' | 'memo'
> {
  purchaseTime: string
  /** The style's picture, under both names. */
  img: string
  image: string
  /** 0 to examine, 1 examined, 2 done. */
  examineStatus: 0 | 1 | 2
  /** Ordered pieces. */
  skuNum: number
  /** 0 nothing in, 1 part, 2 all. */
  storageStatus: 0 | 1 | 2
}

/** A bought line with what came in of it and what went back. */
export interface ReturnableLine {
  id: number
  unit: number
  supplierName: string
  number: number
  refundNumber: number
}

export interface ReturnableMaterial extends ReturnableLine {
  detailId: number
  templateId: number
  templateName: string
  part: string
  color: string
  majorColor: string
  receiveWay: 0 | 1
  img: string
}

export interface ReturnablePackaging extends ReturnableLine {
  materialId: number
  materialName: string
  type: number
  addNumber: number | ''
}

export interface ReturnableSku extends ReturnableLine {
  skuId: number
  categoryNum: string
  skuCode: string
}

/** A style in work at a factory, which may need more material. */
export interface FactoryStyle {
  purchaseOrderId: number
  orderId: string
  categoryNum: string
  img: string
  cutNum: number
  factoryName: string
  outBatchNum: string
  /** The production order's number. */
  batchNum: string
}

export interface FactoryMaterial {
  id: number
  part: string
  templateId: number
  templateName: string
  color: string
  unit: number
  /** All that is in stock. */
  number: number
  quantity: number | ''
  memo: string
}

/** A purchase line as it is looked up. */
export interface BoughtMaterial {
  id: number
  detailId: number
  templateId: number
  templateName: string
  receiveWay: 0 | 1
  unit: number
}

export interface BoughtPackaging {
  /** The purchase line. */
  id: number
  materialId: number
  name: string
  type: number
  unit: number
  orderId: string
  supplierName: string
  addReturnNumber?: number
}

/** What buyers search their purchase lines by. Lists are joined by ","; empty fields let everything through. */
export interface BoughtLineFilter {
  orderId: string
  categoryNum?: string
  templateName: string
  supplier: Id
  supplierClass: Id
  settlementType: string
  majorType: Id
  part: string
  detailStatus: string
  /** Codes of `entryStatusFun2`. */
  detailEntryStatus: string
  /** Bought outside or taken from the warehouse. */
  onlyPurchase?: Id
}

/** A purchase line as buyers read it, in the unit of the purchase. */
export interface BoughtLine extends Pick<
  PurchaseLine,
  'id' | 'purchaseOrderId' | 'templateId' | 'part' | 'color' | 'count' | 'payType' | 'memo' | 'commonMemo'
> {
  detailId: number
  refId: number
  orderId: string
  createTime: string
  categoryNum: string
  categoryImg: string
  templateName: string
  majorType: 1 | 2
  majorColor: string
  sizeList: { size: string; skuNum: number }[]
  img: string
  priceImg: string
  getType: string
  supplier: number
  supplierName: string
  settlementType: string
  unit: number
  consumption: number | ''
  outNumber: number | ''
  paperTube: number | ''
  spaceDifference: number | ''
  shrinkRate: number | ''
  suggestPrice: number | ''
  suggestNum: number
  actualNum: number
  stripNum: number
  /** What went back, under both names. */
  refundNumber: number
  refundStripNumber: number
  actualRefundNum: number
  actualRefundStrip: number
  originalPriceTotal: number
  totalPrice: number
  /** A code of `entryStatusFun2`. */
  entryStatus: string
  detailStatus: number
  checkStatus: number
  massProductionStatus: number
}

/** A strip in stock with what it measures after shrinking. */
export interface ShrinkingStrip {
  id: number
  num: string
  templateName: string
  color: string
  unit: number
  purchaseOrderId: number
  stockQuantity: number
  shrunkBreadth: number | null
  shrunkMeter: number | null
}

/** The strip that a sequence code is stuck on. */
export interface SequencedStrip {
  id: number
  num: string
  orderId: string
  categoryNum: string
  supplierName: string
  part: string
  templateName: string
  color: string
  stockQuantity: number | ''
  stockWidth: string
}

/** A SKU whose defects are counted by their tags. */
export interface CountedDefect {
  skuId: number
  code: string
  img: string
  color: string
  size: string
  classId: number | ''
  /** The purchase order that it was made for, if one was named. */
  purchaseOrder?: number
}

/** An order's line as the receipt of its goods needs it. */
export interface PurchaseDetail {
  detailId: number
  /** The order's number. */
  orderId: string
  /** The order's purchase type. */
  type: string
  templateId: number
  templateName: string
  /** 1: the material has been deleted. */
  templateStatus: 0 | 1
  part: string
  color: string
  unit: number
  receiveWay: 0 | 1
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
  /** A code of `entryStatusFun`; 3: no more comes in. */
  entryStatus: string
  /** 1: nothing has to come in. */
  isEntry: 0 | 1
  purchaseStripList: PendingStrip[]
  stripList: ConfirmedStrip[]
}

/** Announced by the supplier. */
export interface PendingStrip {
  id: number
  width: string
  /** The declared quantity, once more by its unit: kilograms, or metres and yards. */
  quantity: number
  weight: number | ''
  meter: number | ''
  refundedNumber: number
  stockMeter: number | ''
}

export interface ConfirmedStrip {
  id: number
  /** The strip that the confirmation belongs to. */
  refId: number
  num: string
  stockWidth: string
  refQuantity: number
  confirmQuantity: number | ''
  /** 2: in stock. */
  refEntryStatus: 0 | 2
  sequenceNum: string
  stockMeter: number | ''
  outMeter: number | ''
}

/** What the receiver confirms of a strip. */
export interface StripEntry {
  /** Empty for a strip that nobody had announced. */
  id: number | ''
  purchaseRecordId: number | ''
  majorsId: number
  width: string
  quantity: number | string
  weight?: number | string
  meter?: number | string
  stockMeter?: number | string
  outMeter?: number | string
  aveOutMeter?: number | string
}

/** A confirmed strip, measured again. */
export interface StripCorrection extends Pick<
  StripEntry,
  'width' | 'quantity' | 'weight' | 'meter' | 'stockMeter' | 'outMeter'
> {
  id: number
  refId: number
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
  return length.times(unit === 2 ? metresPerYard : 1).toNumber()
}

/** What the labels of a purchase tell, for a quantity in the unit of the stock. */
export const boughtQuantity = (quantity: Quantity, unit: number) =>
  unit === 2 ? keepTwoDecimal(accDiv(quantity, metresPerYard)) : exact(quantity).toNumber()

/** A purchase record with what went back taken off, with what should come in, and what can be booked now. */
export function openReceipt(
  detail: Pick<PurchaseDetail, 'unit' | 'spaceDifference' | 'receiveWay'>,
  record: ReceiptRecord,
) {
  const quantity = accSub(record.quantity, record.backNumber)
  const stripNum = accSub(record.stripNum, record.backStrip)
  const counted = detail.receiveWay === 1 && detail.unit > 3
  const confirmed = record.stripList.reduce(
    (total, { confirmQuantity, refQuantity }) => accAdd(total, confirmQuantity === '' ? refQuantity : confirmQuantity),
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
  const inNeed = record.stripList.filter(({ refEntryStatus }) => refEntryStatus !== 2)
  return {
    purchaseOrder: Number(purchaseOrderId),
    type: 1,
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
    purchaseOrder: Number(purchaseOrderId),
    type: 3,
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

/** A strip as the receiver measures it. */
export interface MeasuredStrip {
  width: string
  quantity: number | string
  stockMeter: number | string
}

/** What one kilogram of a strip yields. */
export const metresOfKilogram = ({ stockMeter, quantity }: MeasuredStrip) =>
  keepTwoDecimal(accDiv(stockMeter, quantity))

/** Of the strips that have been measured: the others say nothing. */
export function averageMetres(strips: MeasuredStrip[]) {
  const known = strips.map(metresOfKilogram).filter(Boolean)
  return keepTwoDecimal(accDiv(known.reduce(accAdd, 0), known.length))
}

/** The most that one strip can hold. */
export const mostOfStrip = 500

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
