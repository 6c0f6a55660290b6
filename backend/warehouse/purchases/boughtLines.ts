// The lines of purchase orders as the buyers search and follow them.
import * as api from '@/api/warehouse/materialPurchaseApi'
import { accSub, Mul, sumBy } from '@/domain/arithmetic'
import { stockInStatuses } from '@/domain/deliveries/inspection/stockIn'
import { billReview } from '@/domain/finance/bill'
import { arrivalStatuses, type BoughtLine, type BoughtLineFilter } from '@/domain/warehouse/purchases/boughtLine'
import { yieldOf } from '@/domain/warehouse/purchases/boughtYield'
import {
  examineStatuses,
  purchaseKinds,
  type PurchaseLine,
  type PurchaseOrder,
} from '@/domain/warehouse/purchases/purchaseOrder'
import { billed, billedLinesOf, financeBills, paidQuantity } from '../../finance/bills'
import { picturesIn } from '../../formFields'
import { suppliers } from '../../partners/suppliers'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { pageOf, type Paging } from '../../records'
import { carrying, isAmong } from '../../search'
import { answer, type Sent } from '../../server'
import { materialPriceOf, materials } from '../../styles/materials/materials'
import { skus } from '../../styles/styles'
import { isWithin, latestFirst } from '../../time'
import { isOpen } from '../receipts/garmentReceipts'
import { hasCome } from '../receipts/receipts'
import { orderedStyle, purchaseLines, purchaseOrders, purchaseSkus, recordsOf } from './purchases'

/** The warehouse tells five states where buyers know four. */
function entryStatus(states: number[]): BoughtLine['entryStatus'] {
  // The length is asked because every is true for an empty list: without it, a line with no
  // deliveries would count as finished. As it is, such a line falls through to "nothing" below.
  if (states.length && states.every((status) => status === stockInStatuses.finished)) return arrivalStatuses.finished
  if (states.every((status) => status === stockInStatuses.nothing)) return arrivalStatuses.nothing
  // Mixed states end here. One open delivery is enough for "part"; with none open, all has come.
  return states.some(isOpen) ? arrivalStatuses.part : arrivalStatuses.all
}

/**
 * Joins a line with its order, material, supplier and deliveries into the row buyers see. All sums
 * are worked out anew from the deliveries at each call, so nothing has to be kept in step.
 */
function boughtLine(line: PurchaseLine): BoughtLine {
  // What is named here stays out of told and so out of the spread below. Price and getType are
  // used further down; the names with an underscore are taken out only to be left out. A new field
  // of PurchaseLine is told to buyers unless it is added here.
  const {
    price,
    getType,
    materialId: _none,
    testFree: _office,
    shrinkRateTest: _label,
    entryReview: _review,
    diffMemo: _memo,
    ...told
  } = line
  const { id, purchaseOrderId, templateId, color } = told
  const { orderId, categoryId, categoryNum, createTime } = purchaseOrders.get(purchaseOrderId)
  const material = materials.get(templateId)
  // This is the price kept with the material, not the one on this line.
  const { price: suggestPrice, priceImg } = materialPriceOf(templateId)
  // Only the first picture is told; without any, priceList is undefined and the row gets an empty
  // text.
  const [priceList] = picturesIn(priceImg)
  const supplier = suppliers.find((each) => each.id === material.supplier)
  const records = recordsOf(line)
  const actualNum = sumBy(records, 'quantity')
  const stripNum = sumBy(records, (record) => record.stripNum)
  const refundNumber = sumBy(records, 'backNumber')
  const refundStripNumber = sumBy(records, (record) => record.backStrip)
  // What went back is not paid for: 1200 delivered, 200 returned and a price of 2 give 2000.
  const amount = Mul(accSub(actualNum, refundNumber), price)
  // The line's own fields come first, so those named after them win. A line with a getType other
  // than 0 comes from the warehouse's own stock: its supplier is -1, whatever supplier the
  // material has. Sizes are those SKUs of the order that have the colour of the line.
  const bought: BoughtLine = {
    ...told,
    orderId,
    categoryNum,
    createTime,
    suggestPrice,
    priceImg: priceList?.url ?? '',
    detailId: id,
    refId: id,
    categoryImg: orderedStyle({ categoryId })?.img ?? '',
    templateName: material.templateName,
    majorType: material.type,
    majorColor: material.color,
    sizeList: purchaseSkus
      .inOrder((each) => each.purchaseOrderId === purchaseOrderId && skus.get(each.skuId).color === color)
      .map(({ skuId, quantity }) => ({ size: skus.get(skuId).size, skuNum: quantity })),
    img: material.img,
    getType,
    supplier: getType ? -1 : material.supplier,
    supplierName: getType ? '仓库存货' : (supplier?.name ?? ''),
    settlementType: supplier?.settlementType ?? '',
    unit: material.unit,
    consumption: material.consumption,
    outNumber: material.outNumber,
    paperTube: material.paperTube,
    shrinkRate: material.shrinkRate,
    suggestNum: actualNum,
    actualNum,
    stripNum,
    refundNumber,
    refundStripNumber,
    actualRefundNum: refundNumber,
    actualRefundStrip: refundStripNumber,
    originalPriceTotal: amount,
    totalPrice: amount,
    entryStatus: entryStatus(records.map(hasCome)),
  }
  // The yield is worked out from the finished row, so it can only be added afterwards. Lines
  // without a colour get no doNumbers.
  return color ? { ...bought, doNumbers: [{ color, doNumber: yieldOf(bought).garments }] } : bought
}

/** What the office's bills say of a line: "1", "0", or "2" for all. */
function isBilled(sent: Sent<BoughtLineFilter>) {
  // Gives back a test for one row, which linesOf uses as its last filter.
  const { recordEffctStartTime: first, recordEffctEndTime: next } = sent
  return ({ id }: BoughtLine) => {
    const bills = billedLinesOf(billed.material, id).map(({ billId }) => financeBills.get(billId))
    // One bill past waiting is enough, even if others of the line still wait.
    const isReviewed = bills.some(({ examineStatus }) => examineStatus !== billReview.waiting)
    // Nothing asked, or "2", lets every row pass. "1" wants a yes and anything else a no: a line
    // without bills passes recordEffctStatus "0" and fails "1".
    const agrees = (asked: string | undefined, is: boolean) => !asked || asked === '2' || (asked === '1') === is
    // Both isCommit and recordPayStatus are compared with isReviewed. The period counts only if
    // one of its ends is sent, and then a line without bills drops out.
    return (
      agrees(sent.recordEffctStatus, bills.length > 0) &&
      agrees(sent.isCommit, isReviewed) &&
      agrees(sent.recordPayStatus, isReviewed) &&
      agrees(
        sent.uploadStatus,
        bills.some(({ img }) => !!img),
      ) &&
      (!(first || next) || bills.some(({ createTime }) => isWithin(createTime, first, next)))
    )
  }
}

/**
 * Called once for each kind of purchase; the function it returns answers the requests.
 */
const linesOf =
  (type: number) =>
  (sent: Sent<BoughtLineFilter> & Paging, { member, may }: Caller) => {
    // Whoever may see all can still narrow the list to their own orders with watchType "1".
    // Without the right, watchType changes nothing.
    const seesAll = may('purchaserOrderListAll') && sent.watchType !== '1'
    // Orders carry the buyer's name and no account id, so the comparison is by name.
    const isHis = ({ buyerName }: PurchaseOrder) => seesAll || buyerName === nameOf(member!.id)
    // An empty text is included in every text, so a search field that is not sent filters nothing.
    const { orderId = '', categoryNum = '', templateName = '', supplierClass, part } = sent
    const classOf = (supplier: number) => suppliers.find(({ id }) => id === supplier)?.supplierClass ?? ''
    // Finished orders show only when examineStatusFinish is "2". The others show unless
    // examineStatus is "1", which leaves just the examined ones.
    const isExamined = ({ examineStatus }: PurchaseOrder) =>
      examineStatus === examineStatuses.finished
        ? sent.examineStatusFinish === '2'
        : sent.examineStatus !== '1' || examineStatus === examineStatuses.examined
    const isAsked = (order: PurchaseOrder) => order.type === type && isHis(order) && isExamined(order)
    // Lines without a templateId are dropped before boughtLine, which looks up the material by it.
    // Sorting before the filters is fine, as filter keeps the order.
    const rows = purchaseLines
      .all((line) => !!line.templateId && isAsked(purchaseOrders.get(line.purchaseOrderId)))
      .map(boughtLine)
      .sort(latestFirst)
      .filter((line) => line.orderId.includes(orderId) && line.categoryNum.includes(categoryNum))
      .filter((line) => isAmong(sent.brand, orderedStyle(purchaseOrders.get(line.purchaseOrderId))?.brandId ?? ''))
      .filter((line) => line.templateName.includes(templateName) && isAmong(supplierClass, classOf(line.supplier)))
      .filter((line) => !part || line.part.split(',').some((each) => isAmong(part, each)))
      .filter(carrying(sent, 'supplier', 'majorType', 'settlementType', 'detailStatus'))
      .filter((line) => isAmong(sent.detailEntryStatus, line.entryStatus) && isAmong(sent.onlyPurchase, line.getType))
      .filter(isBilled(sent))
    // Cut into pages last, so that pages hold matching rows only.
    return pageOf(rows, sent)
  }

/**
 * Either right will do for the answers that serve both lists.
 */
const rights = ['purchaseOrderSemiProductDetailList', 'purchaseOrderMajorDetailList'] as const

answer(api.purchaserSemiProductDetailList, linesOf(purchaseKinds.ownProduction), 'purchaseOrderSemiProductDetailList')
answer(api.purchaserMajorDetailList, linesOf(purchaseKinds.spareMaterials), 'purchaseOrderMajorDetailList')

answer(
  api.getPurchasedMajorPriceBySemiProduct,
  ({ templateIds }) =>
    [...new Set(templateIds.split(',').map(Number))].flatMap((templateId) => {
      // Lines without a price yet are left out, or the lowest price would be 0.
      const prices = purchaseLines
        .all((line) => line.templateId === templateId && line.price > 0)
        .map(({ price }) => price)
      // Prices of 12, 9 and 10 give a minimum of 9 and a last price of 12. The last price is
      // simply the first found, so it depends on the order in which all() gives the lines.
      // Materials without a priced line drop out of the answer.
      return prices.length ? { templateId, minPrice: Math.min(...prices), lastPurchasedPrice: prices[0] } : []
    }),
  rights,
)

/** What the company has paid for, as the accountant's bills tell. */
answer(
  api.boughtNumStatistic,
  ({ jsonStr }) =>
    (JSON.parse(jsonStr) as { detailId: number }[]).map(({ detailId }) => ({
      detailId,
      mainFinanceBill: paidQuantity(billed.material, Number(detailId)),
    })),
  rights,
)

answer(
  api.purchaseList,
  (paging) => purchaseOrders.page(paging).map(({ id, type, orderId }) => ({ id, type, orderId })),
  'store',
)
