// Purchased materials against what came in, what shrank, and the garments that were cut of them.
import * as api from '@/api/production/productionOrderApi'
import { accAdd, accDiv, accSub, keepTwoDecimal, Mul, sumBy } from '@/domain/arithmetic'
import { ownStock } from '@/domain/partners/supplier'
import { yieldOf } from '@/domain/warehouse/purchases/boughtYield'
import type {
  CuttingDifference,
  CuttingDifferenceFilter,
  MetreDifference,
  ReceiptDifference,
} from '@/domain/warehouse/purchases/differences'
import {
  origins,
  purchaseKinds,
  type PurchaseLine,
  type PurchaseOrder,
} from '@/domain/warehouse/purchases/purchaseOrder'
import { boughtQuantity, dueQuantity } from '@/domain/warehouse/purchases/receipt'
import type { Strip } from '@/domain/warehouse/purchases/strip'
import { isKilograms } from '@/domain/warehouse/units'
import { cut } from '../../deliveries/figures'
import { supplierNamed } from '../../partners/suppliers'
import { members, nameOf } from '../../people/accounts'
import { pageOf, type Paging } from '../../records'
import { containing, isAmong, isInRange } from '../../search'
import { answer, type Sent } from '../../server'
import { isWithin, latestFirst } from '../../time'
import { hasComeIn, received, receivedOf } from '../receipts/receipts'
import { orderedStyle, purchaseLineOf, purchaseLines, purchaseOrders, recordsOf } from './purchases'
import { deliveredStrips } from './strips'

/**
 * Lines of this kind are told by their getType alone. They may still carry delivery records, so
 * sums over records go through boughtRecords, which leaves those out.
 */
const isFromStock = ({ getType }: PurchaseLine) => getType === origins.fromStock

/** Nothing comes in of what was taken from the own stock. */
const boughtRecords = (line: PurchaseLine) => (isFromStock(line) ? [] : recordsOf(line))
/**
 * Walks from the line to its deliveries and on to the strips of each. A line from the own stock
 * gives an empty list, so its stored strips count as 0.
 */
const stripsOf = (line: PurchaseLine) => boughtRecords(line).flatMap(({ id }) => deliveredStrips(id))

/**
 * No case is made here for a whole of 0, which occurs when nothing was delivered on a line or all
 * of it went back; what a report shows then is whatever accDiv returns.
 */
const share = (part: number, whole: number) => accDiv(part, whole)

/** What all reports tell of a line of fabric or trim. */
function reported(detailId: number) {
  // The other reports start from this row: receiptDifference and metreDifference take line and
  // material out of it and spread the rest into what they send, so a field added to the result
  // reaches both pages.
  const { line, order, material } = purchaseLineOf(detailId)
  const { unit, templateName, supplier } = material
  const records = boughtRecords(line)
  // Shared by both dueQuantity calls below, so that what was kept and what went back are converted
  // with the same unit and the same spaceDifference.
  const measured = { unit, spaceDifference: line.spaceDifference }
  // Closed deliveries count too, as recordsOf doesn't look at the closed flag. A line with
  // deliveries of 1200 and 50, of which 200 went back, has 1250 bought and 1050 left to come in.
  const bought = sumBy(records, 'quantity')
  const back = sumBy(records, 'backNumber')
  const backStrips = sumBy(records, 'backStrip')
  // Strips are reduced by the returned ones just as the quantity is, since dueQuantity gets both
  // figures and they have to speak of the same goods.
  const stripNum = sumBy(records, 'stripNum') - backStrips
  return {
    line,
    material,
    templateName,
    unit,
    stripNum,
    orderId: order.orderId,
    categoryNum: order.categoryNum,
    purchaseTime: order.createTime,
    part: line.part,
    supplierName: isFromStock(line) ? ownStock.name : supplierNamed(supplier),
    shouldEntryNumber: keepTwoDecimal(dueQuantity({ ...measured, quantity: accSub(bought, back), strips: stripNum })),
    storedStripNum: stripsOf(line).filter(receivedOf).length,
    number: sumBy(records, ({ id }) => received(id)),
    actualRefundNum: keepTwoDecimal(dueQuantity({ ...measured, quantity: back, strips: backStrips })),
  }
}

type Reported = ReturnType<typeof reported>

const orderOf = ({ purchaseOrderId }: PurchaseLine) => purchaseOrders.get(purchaseOrderId)

/**
 * Packaging lines have no templateId and are dropped first, because reported looks up a material
 * for each line. The order of the reports is set here, by the purchase orders and not by the
 * lines; the filters that follow keep it.
 */
const linesThat = (fits: (line: PurchaseLine) => boolean) =>
  purchaseLines
    .all((line) => !!line.templateId && fits(line))
    .sort((one, other) => latestFirst(orderOf(one), orderOf(other)))
    .map(({ id }) => reported(id))
const isBought = (line: PurchaseLine) => !isFromStock(line)

/**
 * Turns a row into the receipt report's form. With 100 due and 96 received, diffNumber is 4 and
 * diffPercent the share of 4 in 100. A negative difference means that more came in than was due.
 */
function receiptDifference({ line, material, ...told }: Reported): ReceiptDifference {
  const diffNumber = accSub(told.shouldEntryNumber, told.number)
  return {
    ...told,
    purchaseOrderId: line.purchaseOrderId,
    detailId: line.id,
    detailIdEx: line.id,
    majorType: material.type,
    majorColor: material.color,
    priceList: [line.price],
    diffNumber,
    diffPercent: share(diffNumber, told.shouldEntryNumber),
    diffAmount: keepTwoDecimal(Mul(boughtQuantity(diffNumber, told.unit), line.price)),
    entryStatus: line.entryReview,
    assignUserNames: purchaseLineOf(line.id).order.buyerName,
    diffMemo: line.diffMemo,
  }
}

answer(
  api.entryDiffStatisList,
  (sent) => {
    // Purchase orders keep the buyer's name and no id, so the ids sent, parted by commas, are
    // turned into names to compare with assignUserNames. An empty list lets every buyer through.
    const buyers = sent.assignUsers ? sent.assignUsers.split(',').map((id) => nameOf(members.get(id).id)) : []
    // Choosing the own stock as supplier switches the report to lines taken from it; otherwise
    // only bought lines are listed. For stock lines the supplier filter is passed over, because
    // their material still names its usual supplier.
    const ofStock = Number(sent.supplier) === ownStock.id
    // The filters on material stand before receiptDifference, which drops that field. Those on
    // differences stand after it, as the figures don't exist sooner.
    const found = linesThat(ofStock ? isFromStock : isBought)
      .filter(({ material }) => ofStock || isAmong(sent.supplier, material.supplier))
      .filter(({ material }) => isAmong(sent.majorType, material.type))
      .map(receiptDifference)
      .filter(containing(sent, 'orderId', 'templateName', 'part'))
      .filter(({ categoryNum, purchaseTime }) => {
        return categoryNum.includes(sent.num ?? '') && isWithin(purchaseTime, sent.startTime, sent.endTime)
      })
      .filter(({ assignUserNames }) => !buyers.length || buyers.includes(assignUserNames))
      .filter(({ entryStatus }) => isAmong(sent.examineStatus, entryStatus))
      .filter(({ diffNumber }) => isInRange(diffNumber, sent.diffNumberStart, sent.diffNumberEnd))
      .filter(({ diffPercent }) => isInRange(diffPercent, sent.diffPercentStart, sent.diffPercentEnd))
    return pageOf(found, sent)
  },
  'purchaseOrderMajorsEntryDiffStatisList',
)

answer(
  api.majorsStripListDiffStrip,
  ({ detailId, ...paging }) => {
    const { line, material } = purchaseLineOf(detailId)
    const { unit } = material
    // One row for each strip, hence strips: 1. What is due is the strip's quantity less its own
    // refundQuantity.
    const rows = stripsOf(line).map((strip) => {
      const refQuantity = receivedOf(strip)
      const quantity = accSub(strip.quantity, strip.refundQuantity)
      // A strip that came in but has nothing received any more has gone back whole. Its due figure
      // becomes 0, so the row shows no difference; without this it would look like a strip that
      // never arrived, whose full quantity is rightly still open.
      const hasGoneBack = hasComeIn(strip) && !refQuantity
      const shouldEntryNumber = hasGoneBack
        ? 0
        : dueQuantity({ unit, spaceDifference: line.spaceDifference, quantity, strips: 1 })
      const diffNumber = accSub(shouldEntryNumber, refQuantity)
      const diffPercent = share(diffNumber, shouldEntryNumber)
      return { num: strip.num, shouldEntryNumber, refQuantity, diffNumber, diffPercent }
    })
    return pageOf(rows, paging)
  },
  'purchaseOrderMajorsEntryDiffStatisList',
)

// The id is that of a purchase line, which the receipt report sends out as detailId. The note is
// written onto the line itself, where receiptDifference reads it again.
answer(
  api.updateFollowMemo,
  ({ id, diffMemo }) => void (purchaseLines.get(id).diffMemo = diffMemo),
  'purchaseOrderMajorsEntryDiffStatisList',
)

/**
 * Compares lengths twice: what was due against what came in, and what the shrunk strips measured
 * before against after. Both differences are positive when length is missing.
 */
function metreDifference({ line, material, ...told }: Reported): MetreDifference {
  // Only kilograms are converted, by the material's outNumber: 10 kg at an outNumber of 3 count as
  // 30 metres. Quantities in other units pass through unchanged.
  const metres = (quantity: number) => (isKilograms(told.unit) ? Mul(quantity, material.outNumber) : quantity)
  /** As the receiver has measured them. */
  const metresOf = ({ stockMeter, stockQuantity }: Strip, quantity = 0) =>
    stockMeter ? keepTwoDecimal(accDiv(Mul(quantity, stockMeter), stockQuantity)) : metres(quantity)
  const strips = stripsOf(line)
  // Compared with undefined rather than tested for truth, so that a strip with a noted length of 0
  // still counts as shrunk.
  const shrunk = strips.filter(({ shrunkMeter }) => shrunkMeter !== undefined)
  const shouldEntryMeter = metres(told.shouldEntryNumber)
  // With strips, each is converted by its own measure: 10 received of a strip with stockQuantity
  // 20 and stockMeter 62 give 10 × 62 / 20 = 31 metres. A strip without stockMeter falls back on
  // the material's outNumber, and a line without strips converts its total.
  const entryMeter = strips.length ? sumBy(strips, (strip) => metresOf(strip, receivedOf(strip))) : metres(told.number)
  const shrunkMeter = sumBy(shrunk, (strip) => strip.shrunkMeter)
  const diffPurchaseEntryNumber = accSub(shouldEntryMeter, entryMeter)
  // Sums only the strips that have a length after shrinking. Counting the others here would show
  // their whole length as shrinkage. A strip without stockQuantity adds 0 through the default of
  // metresOf.
  const measured = sumBy(shrunk, (strip) => metresOf(strip, strip.stockQuantity))
  // Strips that measured 62 metres and have 60 left give 2, and the percentage below is taken of
  // the 62.
  const diffEntryShrunkNumber = accSub(measured, shrunkMeter)
  return {
    ...told,
    shouldEntryMeter,
    entryMeter,
    actualRefundMeter: metres(told.actualRefundNum),
    shrunkStrip: shrunk.length,
    shrunkMeter,
    diffPurchaseEntryNumber,
    diffPurchaseEntryPercent: share(diffPurchaseEntryNumber, shouldEntryMeter),
    diffEntryShrunkNumber,
    diffEntryShrunkPercent: share(diffEntryShrunkNumber, measured),
  }
}

answer(
  api.fabricMeterDiffList,
  (sent) => {
    // The material is checked before metreDifference takes it off the row. At the end a row has to
    // lie within all four ranges; the ones ending in 2 are for the shrinkage.
    const found = linesThat(isBought)
      .filter(({ material }) => material.type === 1 && isAmong(sent.supplier, material.supplier))
      .map(metreDifference)
      .filter(containing(sent, 'orderId', 'templateName', 'part'))
      .filter(({ categoryNum }) => categoryNum.includes(sent.num ?? ''))
      .filter(({ purchaseTime }) => isWithin(purchaseTime, sent.purchaseTimeStart, sent.purchaseTimeEnd))
      .filter(
        (each) =>
          isInRange(each.diffPurchaseEntryNumber, sent.diffNumberStart, sent.diffNumberEnd) &&
          isInRange(each.diffPurchaseEntryPercent, sent.diffPercentStart, sent.diffPercentEnd) &&
          isInRange(each.diffEntryShrunkNumber, sent.diffNumberStart2, sent.diffNumberEnd2) &&
          isInRange(each.diffEntryShrunkPercent, sent.diffPercentStart2, sent.diffPercentEnd2),
      )
    return pageOf(found, sent)
  },
  'purchaseOrderMajorsFabricMeterDiffList',
)

/**
 * Compared with whole entries of a line's comma-separated part, so a line for several garment
 * parts counts as soon as one of them is this.
 */
const mainFabric = '主面料'

/** The garments that so much of a line's material makes. */
function garmentsOf(line: PurchaseLine, quantity: number, strips = 0) {
  // The material is looked up by the line's id, but spaceDifference and getType are read from the
  // argument. That lets cuttingDifference pass a copy of the line with another spaceDifference.
  const { material } = purchaseLineOf(line.id)
  const { unit, consumption, outNumber, paperTube, shrinkRate } = material
  const measured = { unit, consumption, outNumber, paperTube, shrinkRate, spaceDifference: line.spaceDifference }
  // The refund fields are 0 because callers pass either a quantity already reduced by the returns
  // or the returned quantity by itself.
  const bought = { actualNum: quantity, refundNumber: 0, stripNum: strips, refundStripNumber: 0 }
  return yieldOf({ ...measured, ...bought, getType: line.getType }).garments
}

const sumOf = (line: PurchaseLine, field: 'quantity' | 'stripNum' | 'backNumber' | 'backStrip') =>
  sumBy(boughtRecords(line), field)

/** The garments that a line's material makes, without what went back. */
export const makeableOf = (line: PurchaseLine) =>
  isFromStock(line)
    ? line.count
    : garmentsOf(
        line,
        sumOf(line, 'quantity') - sumOf(line, 'backNumber'),
        sumOf(line, 'stripNum') - sumOf(line, 'backStrip'),
      )

/**
 * Sets the garments that the main fabric makes against those cut, once by what was bought and once
 * by what came into stock. If bought fabric makes 240, stock 20 and returned fabric 10, with 230
 * cut, diffNumber1 is 240 + 20 - 10 - 230 = 20.
 */
function cuttingDifference({ id, orderId, categoryId, categoryNum, createTime }: PurchaseOrder): CuttingDifference {
  const fabrics = purchaseLines.all(
    ({ purchaseOrderId, part }) => purchaseOrderId === id && part.split(',').includes(mainFabric),
  )
  const bought = fabrics.filter(isBought)
  // Rounds down once, after adding up: lines that make 10.6 and 10.7 garments give 21, where
  // rounding each would give 20.
  const made = (lines: PurchaseLine[], count: (line: PurchaseLine) => number) => Math.floor(sumBy(lines, count))

  // Counts the deliveries in full. The returned share is worked out apart in mainRefundDoNumber
  // and comes off in kept, so taking it off here would deduct it twice.
  const mainPurchaseDoNumber = made(bought, (line) =>
    garmentsOf(line, sumOf(line, 'quantity'), sumOf(line, 'stripNum')),
  )
  const mainDoNumber = made(bought, (line) => {
    // Starts from the received figure of the reports, which boughtQuantity converts for
    // garmentsOf. The copied line replaces spaceDifference, so the line's own allowance doesn't
    // enter a quantity counted at receipt; the stored line stays as it is.
    const { number, unit } = reported(line.id)
    return garmentsOf({ ...line, spaceDifference: '' }, boughtQuantity(number, unit))
  })
  // Lines from the own stock are counted by the garments they are meant for, as in makeableOf,
  // since their deliveries are left out of the sums.
  const mainStorageDoNumber = sumBy(fabrics.filter(isFromStock), 'count')
  const mainRefundDoNumber = made(bought, (line) =>
    garmentsOf(line, sumOf(line, 'backNumber'), sumOf(line, 'backStrip')),
  )
  const feiNum = sumBy(cut({ purchaseOrderId: id }), 'quantity')
  const kept = accSub(accAdd(mainPurchaseDoNumber, mainStorageDoNumber), mainRefundDoNumber)
  const inStock = accAdd(mainDoNumber, mainStorageDoNumber) // what went back is off already
  // Below 0 when more garments were cut than the fabric makes by this reckoning. Each percentage
  // is taken of its own base, kept or inStock.
  const diffNumber1 = accSub(kept, feiNum)
  const diffNumber2 = accSub(inStock, feiNum)
  return {
    categoryImg: orderedStyle({ categoryId })?.img ?? '',
    categoryNum,
    orderId,
    purchaseTime: createTime,
    mainPurchaseDoNumber,
    mainDoNumber,
    mainStorageDoNumber,
    mainRefundDoNumber,
    feiNum,
    diffNumber1,
    diffPercent1: share(diffNumber1, kept),
    diffNumber2,
    diffPercent2: share(diffNumber2, inStock),
  }
}

answer(
  api.majorEntryDiffList,
  (sent: Sent<CuttingDifferenceFilter> & Paging) => {
    // Own productions with nothing but packaging, or with no lines yet, have no fabric to compare
    // and stay out of the list.
    const hasMaterial = ({ id }: PurchaseOrder) =>
      !!purchaseLines.find(({ purchaseOrderId, templateId }) => purchaseOrderId === id && !!templateId)
    // Text and dates are filtered on the orders, before any garments are worked out. The sent
    // range without a number in its name, diffPercentStart to diffPercentEnd, belongs to
    // diffPercent2.
    const found = purchaseOrders
      .all((order) => order.type === purchaseKinds.ownProduction && hasMaterial(order))
      .sort(latestFirst)
      .filter(containing(sent, 'orderId', 'categoryNum'))
      .filter(({ createTime }) => isWithin(createTime, sent.purchaseTimeStart, sent.purchaseTimeEnd))
      .map(cuttingDifference)
      .filter(({ diffPercent1 }) => isInRange(diffPercent1, sent.diffPercent1Start, sent.diffPercent1End))
      .filter(({ diffPercent2 }) => isInRange(diffPercent2, sent.diffPercentStart, sent.diffPercentEnd))
    return pageOf(found, sent)
  },
  'purchaseOrderMajorsMajorEntryDiffList',
)
