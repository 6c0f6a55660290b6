// Garments that are bought ready come in by the SKU lines of their purchase order. Each order is one bill.
import * as depot from '@/api/warehouse/depotApi'
import * as stock from '@/api/warehouse/stockApi'
import { accAdd, accSub, sumBy } from '@/domain/arithmetic'
import { purchaseDetailCode } from '@/domain/codes/garmentCodes'
import { stockInStatuses } from '@/domain/deliveries/inspection/stockIn'
import type { Id } from '@/domain/id'
import { goodsFamilies } from '@/domain/warehouse/goods'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import { billStatuses, type EntryBill, type ReceivedSku } from '@/domain/warehouse/purchases/garmentReceipt'
import {
  entryTypes,
  purchaseKinds,
  type PurchaseOrder,
  type PurchaseSku,
} from '@/domain/warehouse/purchases/purchaseOrder'
import { units } from '@/domain/warehouse/units'
import { billed, paidQuantity } from '../../finance/bills'
import { figureIn } from '../../formFields'
import { supplierNamed } from '../../partners/suppliers'
import type { Caller } from '../../people/sessions'
import { pageOf, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { offerCodes } from '../../scannable'
import { answer } from '../../server'
import { styleClasses } from '../../styles/styleClasses'
import { skus, styles } from '../../styles/styles'
import { depotConfig, depots } from '../positions'
import { orderedStyle, purchaseLines, purchaseOrders, purchaseRecords, purchaseSkus } from '../purchases/purchases'
import { book, bookings, stockItemOf } from '../stock/stock'
import { hasCome } from './receipts'

/**
 * A booking belongs to a line through the purchaseSkuId in its notes. Receipts and returns both
 * count, the latter with negative quantities.
 */
const bookingsOf = ({ id }: PurchaseSku) => bookings.all(({ purchaseSkuId }) => purchaseSkuId === id)

/** What went back to the supplier. */
export const returnedGarments = (line: PurchaseSku) =>
  -sumBy(
    bookingsOf(line)
      .filter(({ type }) => type === ledgerCodes.purchaseReturn)
      .flatMap(({ changes }) => changes),
    'quantity',
  )

/** What has come in, without what went back. */
export const receivedGarments = (line: PurchaseSku) =>
  sumBy(
    bookingsOf(line).flatMap(({ changes }) => changes),
    'quantity',
  )

/** With what went back: that is not sent once more. */
const deliveredGarments = (line: PurchaseSku) => accAdd(receivedGarments(line), returnedGarments(line))

/**
 * Closing a line outranks any count. Otherwise, with 100 ordered, 0 delivered is nothing, 60 is
 * part, 100 is all and 120 is more. Returns do not reopen a line: after 100 in and 10 back,
 * received is 90 and returned 10, so 100 still count as delivered.
 */
function statusOf(line: PurchaseSku) {
  const [number, due] = [deliveredGarments(line), line.quantity]
  if (line.closed) return stockInStatuses.finished
  if (!number) return stockInStatuses.nothing
  return number < due ? stockInStatuses.part : number > due ? stockInStatuses.more : stockInStatuses.all
}

const linesOf = (purchaseOrderId: number) => purchaseSkus.inOrder((each) => each.purchaseOrderId === purchaseOrderId)

function receivedSku(line: PurchaseSku): ReceivedSku {
  const { id, skuId, quantity, price, payType, purchaseOrderId } = line
  const { code, color, size, categoryId } = skus.get(skuId)
  const { img, classes } = styles.get(categoryId)
  const number = deliveredGarments(line)
  // More can be delivered than was ordered: 120 of 100 would leave -20, which is shown as 0.
  const open = Math.max(accSub(quantity, number), 0)
  // The shortfall appears in one of two fields. With 60 of 100 delivered, an open line has
  // remainderNumber 40 and osQty 0; once closed it has remainderNumber 0 and osQty 40, as the rest
  // is no longer expected.
  return {
    id,
    detailId: id,
    purchaseOrderId,
    billId: purchaseOrderId,
    skuId,
    code,
    color,
    size,
    categoryId,
    categoryImg: img,
    quantity,
    number,
    returnNumber: returnedGarments(line),
    remainderNumber: line.closed ? 0 : open,
    entryStatus: statusOf(line),
    entryDetailId: number ? id : undefined,
    supplierName: supplierNamed(purchaseOrders.get(purchaseOrderId).supplierId ?? ''),
    price,
    totalPrice: price * quantity,
    stockUnit: units.pieces,
    payType,
    depotName: depots.get(depotConfig.purchaseProduct).name,
    classNameAll: classes.map((id) => styleClasses.get(id).name).join('/'),
    osQty: line.closed ? open : 0,
  }
}

answer(
  stock.listStorageProduct,
  ({ purchaseOrderId }) => linesOf(Number(purchaseOrderId)).map(receivedSku),
  'purchaseOrderEntry',
)

answer(
  stock.remainingPaymentQuery,
  ({ jsonStr }) =>
    (JSON.parse(jsonStr) as { refId: Id }[]).map(({ refId }) => {
      const { id, purchaseOrderId, payType, quantity } = purchaseSkus.get(refId)
      // Any paid quantity above zero counts, even if it is less than the line's quantity.
      const isSettled = paidQuantity(billed.garments, id) > 0
      return { refId: id, purchaseOrderId, payType, quantity, clearingStatus: isSettled ? (1 as const) : (0 as const) }
    }),
  'purchaseOrderEntry',
)

answer(
  depot.purchaseProductDetailList,
  ({ orderId, skuId, ...paging }) => {
    const order = purchaseOrders.find((each) => each.orderId === orderId)
    // An order number that matches no order gives an empty page, and without a skuId all lines of
    // the order are kept.
    const lines = order ? linesOf(order.id).filter((each) => !skuId || each.skuId === Number(skuId)) : []
    return pageOf(lines.map(receivedSku), paging)
  },
  'purchaseProductEntry',
)

/**
 * These kinds get scannable codes and are listed by stockEntryBill; majorList has its own two
 * kinds.
 */
export const boughtReady: number[] = [
  purchaseKinds.stallGarments,
  purchaseKinds.relabelledGarments,
  purchaseKinds.buyerShow,
]

// The list is handed over as a function, so each call builds it from the purchase lines that exist
// at that moment.
offerCodes(() =>
  purchaseSkus
    .all(({ purchaseOrderId }) => boughtReady.includes(purchaseOrders.get(purchaseOrderId).type))
    .map(({ id, skuId }) => ({ title: `采购成品 ${skus.get(skuId).code}`, text: purchaseDetailCode(id) })),
)

answer(
  depot.purchaseOrderProductGetScanInfo,
  ({ id }) => {
    const { skuId, purchaseOrderId } = purchaseSkus.get(id)
    return {
      skuId,
      purchaseOrderId,
      skuCode: skus.get(skuId).code,
      orderId: purchaseOrders.get(purchaseOrderId).orderId,
    }
  },
  ['purchaseProductOnShelf', 'purchaseProductEntry'],
)

interface Entry {
  purchaseDetailId?: Id
  /** The same where pieces are counted by their tags. No more of these come in than were ordered. */
  detailId?: Id
  /**
   * Compared as a number; if it is absent the comparison fails, and the limit on tagged garments
   * does not apply.
   */
  type?: Id
  addNumber: Id
}

/** All of them, or none. */
export function receiveGarments({ entryDetail }: { entryDetail: string }, caller: Caller) {
  // Pieces per line summed over this request, because one line can be named by several entries.
  // With 100 ordered and 70 delivered, two entries of 20 pass one by one, but together they make
  // 40 against the 30 still open.
  const coming = new Map<number, number>()
  const checked = (JSON.parse(entryDetail) as Entry[]).map(({ purchaseDetailId, detailId, type, addNumber }) => {
    const line = purchaseSkus.get((purchaseDetailId ?? detailId)!)
    if (line.closed) throw new Refusal('该单已完成入库')
    const quantity = figureIn(addNumber)
    coming.set(line.id, accAdd(coming.get(line.id), quantity))
    // Only tagged garments are limited to what is still open. Other entries may exceed the order,
    // and statusOf then reports the line as more.
    if (
      Number(type) === entryTypes.taggedGarments &&
      coming.get(line.id)! > accSub(line.quantity, deliveredGarments(line))
    )
      throw new Refusal('当前入库的数量已经超过了采购单购买的数量')
    return { line, quantity }
  })
  // Booking waits until every entry has passed. Booked in the first loop, earlier entries would
  // stay in stock when a later one is refused, and they would count twice against the limit: in
  // the running sum and in deliveredGarments.
  for (const { line, quantity } of checked) {
    const { orderId, categoryNum, entryBillNum } = purchaseOrders.get(line.purchaseOrderId)
    // Position 0 is incoming stock; the pieces are put onto a real position later.
    const change = { goodsStockId: stockItemOf(goodsFamilies.garments, line.skuId).id, depotDetailId: 0, quantity }
    // The purchaseSkuId ties the booking to its line. Without it bookingsOf would not find the
    // receipt, and the line would still look undelivered.
    book(ledgerCodes.purchaseReceipt, [change], caller, { purchaseSkuId: line.id, orderId, categoryNum, entryBillNum })
  }
}

answer(stock.productStock, receiveGarments, ['purchaseOrderEntry', 'purchaseProductEntry'])

answer(
  stock.productStockConfirm,
  ({ ids }) => {
    // A closed line counts as finished however much has come, and receiveGarments refuses further
    // entries for it.
    for (const id of ids.split(',')) purchaseSkus.get(id).closed = true
  },
  'purchaseOrderEntry',
)

/** How far each delivery or SKU line of an order has come in, by `stockInStatuses`. */
export function arrivals({ id }: PurchaseOrder) {
  // An order with purchase lines of its own is judged by their delivery records, and otherwise by
  // its SKU lines. Lines with a getType are left out. If there are lines but no delivery yet, the
  // result is empty.
  const bought = purchaseLines.all((line) => line.purchaseOrderId === id && !line.getType).map((line) => line.id)
  const deliveries = purchaseRecords.all(({ detailId }) => bought.includes(detailId))
  return bought.length ? deliveries.map(hasCome) : linesOf(id).map(statusOf)
}

/** More can come in. */
export const isOpen = (status: number) => status === stockInStatuses.nothing || status === stockInStatuses.part

/**
 * The length has to be checked because some() is false for an empty list, which would make an
 * order without any delivery complete. Lines that are finished, fully delivered or over-delivered
 * all count as complete.
 */
export const isComplete = (states: number[]) => states.length > 0 && !states.some(isOpen)

/**
 * The bill is derived from the order each time, so both ids are the same and the status follows
 * the bookings. skuNum adds up ordered pieces and not lines: two lines of 30 and 50 give 80.
 */
function bill(order: PurchaseOrder): EntryBill {
  const { id, entryBillNum: num, type: pchType, orderId, categoryNum, createTime } = order
  return {
    id,
    num,
    pchType,
    orderId,
    purchaseOrderId: id,
    categoryNum,
    createTime,
    img: orderedStyle(order)?.img ?? '',
    skuNum: sumBy(linesOf(id), 'quantity'),
    status: isComplete(arrivals(order)) ? billStatuses.finished : billStatuses.open,
  }
}

/**
 * The kinds are fixed when the handler is registered, the status comes with each request. As the
 * status is computed by bill, it can be filtered only after the mapping, and it must be filtered
 * before paging so that pages are full and the total fits.
 */
const bills =
  (...types: number[]) =>
  ({ status, ...paging }: { status: string } & Paging) =>
    pageOf(
      purchaseOrders
        .all(({ type }) => types.includes(type))
        .map(bill)
        .filter((each) => !status || each.status === Number(status)),
      paging,
    )

answer(depot.stockEntryBill, bills(...boughtReady), 'purchaseOrderEntry')
answer(stock.majorList, bills(purchaseKinds.ownProduction, purchaseKinds.spareMaterials), 'purchaseOrderEntry')
