// The warehouse books submitted pieces into stock.
import { pointReceiptDetail, productionEntry } from '@/api/production/feiApi'
import * as depot from '@/api/warehouse/depotApi'
import { deliveryStages } from '@/domain/deliveries/deliveryFlow'
import {
  finishedBill,
  stockInStatus,
  stockInStatuses,
  type StockInEntry,
  type StockInLine,
} from '@/domain/deliveries/inspection/stockIn'
import { withExcess } from '@/domain/deliveries/receiving/receipt'
import { isPositive } from '@/domain/numberRules'
import { isSameCode } from '@/domain/options'
import { goodsFamilies } from '@/domain/warehouse/goods'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import { factories } from '../../partners/factories'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { feiSteps } from '../../production/pieceWork/feiSteps'
import { numbered, pageOf } from '../../records'
import { Refusal } from '../../refusal'
import { containing } from '../../search'
import { answer } from '../../server'
import { skus, styles } from '../../styles/styles'
import { isWithin } from '../../time'
import { settingOf } from '../../warehouse/businessSettings'
import { depotConfig, depots } from '../../warehouse/positions'
import { book, stockItemOf } from '../../warehouse/stock/stock'
import { deliveries, orderOf, stageOf } from '../deliveries'
import { goodsOf, missingOf } from '../lists'
import {
  type StoredStockInLine,
  stockInLines,
  submittedOf,
  stockedOf,
  stockedOfShare,
  linesOfFlow,
  tellWarehouse,
} from './submitting'

/** A delivery has one stock-entry bill. It is done with the inspection, when all that was submitted has come in. */
export function isBillDone(flowId: number) {
  // At least as much, not exactly as much, because stockIn may let in more than was submitted: 50
  // booked against 48 still closes the bill. While the inspection is open the bill stays open even
  // if all has come, since a later submission can raise the sum. Where nothing was submitted, the
  // stage alone decides.
  return stageOf(deliveries.get(flowId)) === deliveryStages.through && stockedOf(flowId) >= submittedOf(flowId)
}

/**
 * Only the share, the amount, the submitter and the time are stored; the rest is looked up from
 * share to delivery to order on every call, so a row is as fresh as the bookings. Its userId goes
 * out as a name, while registerUser is the worker of the share. stockIn copies that registerUser
 * into the booking and stockedOfShare searches by it, so the two must stay the same person.
 */
function asStockInLine({ id, feiStepId, submitNumber, userId, createTime }: StoredStockInLine): StockInLine {
  const share = feiSteps.get(feiStepId)
  const { flowId, refId: skuId } = share
  const { orderId, purchaseOrderId, categoryNum, batchNum, img } = goodsOf(orderOf(deliveries.get(flowId)))
  const { code } = skus.get(skuId)
  const number = stockedOfShare(share)
  return {
    id,
    num: numbered('TJ', id),
    billId: flowId,
    enreyNum: numbered('SR', flowId),
    flowId,
    deliveryNum: numbered('SH', flowId),
    batchNum,
    purchaseOrderId,
    orderId,
    categoryNum,
    img,
    skuId,
    code,
    lineGoodsNum: code,
    username: nameOf(userId),
    registerUser: share.userId,
    createTime,
    depotName: depots.get(depotConfig.purchaseProduct).name,
    osQty: missingOf(purchaseOrderId, skuId),
    submitNumber,
    number,
    status: stockInStatus(submitNumber, number, isBillDone(flowId)),
  }
}

answer(
  depot.productionEntryList,
  (sent) => {
    const { billStatus, status, startTime, endTime, userId, flowId, skuId, productionOrderId } = sent
    // Filters run from stored fields, through those of the share, to those that exist only on a
    // finished row. The status comes last because it depends on the pieces booked so far.
    const rows = stockInLines
      .all((line) => isWithin(line.createTime, startTime, endTime) && (!userId || line.userId === Number(userId)))
      .filter(({ feiStepId }) => {
        // The line itself knows neither delivery nor SKU, so these are compared on its share. For
        // the bill both sides are yes or no: the finished code keeps bills that are done, any
        // other code keeps those that aren't.
        const share = feiSteps.get(feiStepId)
        return (
          (!flowId || share.flowId === Number(flowId)) &&
          (!skuId || share.refId === Number(skuId)) &&
          (!productionOrderId || deliveries.get(share.flowId).orderId === Number(productionOrderId)) &&
          (!billStatus || isSameCode(billStatus, finishedBill) === isBillDone(share.flowId))
        )
      })
      .map(asStockInLine)
      .filter(containing(sent, 'deliveryNum', 'enreyNum', 'orderId', 'categoryNum', 'code'))
    return pageOf(
      rows.filter((row) => !status || isSameCode(row.status, status)),
      sent,
    )
  },
  'productionReceiptByOrder',
)

answer(
  pointReceiptDetail,
  ({ flowId }) =>
    linesOfFlow(Number(flowId))
      .reverse()
      .map((line) => {
        const { refId } = feiSteps.get(line.feiStepId)
        // A style may lie in several classes; the row carries the last of them, or an empty text
        // where there is none.
        const { color, size, categoryId } = skus.get(refId)
        // The spread has to come first: registerUser is then replaced by the submitter, for
        // display only. Bookings are made from asStockInLine itself and keep the worker of the
        // share.
        return {
          ...asStockInLine(line),
          registerUser: line.userId,
          billStatus: isBillDone(Number(flowId)) ? finishedBill : 1,
          color,
          size,
          classId: styles.get(categoryId).classes.at(-1) ?? ('' as const),
        }
      }),
  'productionPointReceipt',
)

// The page reads the same setting that stockIn hands to withExcess, so the limit shown and the
// limit enforced have one source.
answer(productionEntry, () => settingOf('productionEntry'), ['productionReceiptByOrder', 'productionPointReceipt'])

/** Books pieces of submitted lines into incoming stock, a little more than was submitted where the company allows it. */
export function stockIn(entries: Pick<StockInEntry, 'id' | 'addNumber'>[], caller: Caller) {
  // Each entry is checked against the stock as it was before this call. The same line sent twice
  // with 6 pieces, of 10 submitted, would pass both times and bring in 12.
  if (new Set(entries.map(({ id }) => id)).size < entries.length) throw new Refusal('数据重复')
  // Everything is checked before anything is booked, so a refusal at the last entry leaves no
  // earlier one in stock.
  const checked = entries.map(({ id, addNumber }) => {
    const line = asStockInLine(stockInLines.get(id))
    // This has to come before the sum below: a text that is no number would become NaN there, and
    // NaN is never greater than the limit.
    if (!isPositive(addNumber)) throw new Refusal('只能输入正整数和正小数，且不为0，不为空格')
    if (line.status === stockInStatuses.finished) throw new Refusal('入库单已完成')
    // The limit holds for the total of the line, not for one booking. With 20 submitted and 15
    // already in, 5 more make 20, and that is compared with 20 plus whatever excess the setting
    // grants.
    if (Number(addNumber) + line.number > withExcess(line.submitNumber, settingOf('productionEntry')))
      throw new Refusal(`${line.code},当前入库的数量已经超过了提交人完工的数量`)
    return { line, quantity: Number(addNumber) }
  })
  // The delivery and the worker noted with the booking are what stockedOf reads back. Without
  // flowId the pieces would count for no bill; without registerUser they would be missing from the
  // line, which could then be filled a second time.
  for (const { line, quantity } of checked)
    book(
      ledgerCodes.productionReceipt,
      [{ goodsStockId: stockItemOf(goodsFamilies.garments, line.skuId).id, depotDetailId: 0, quantity }],
      caller,
      {
        orderId: line.orderId,
        categoryNum: line.categoryNum,
        entryBillNum: line.enreyNum,
        flowId: line.flowId,
        deliveryNum: line.deliveryNum,
        stockInLineId: line.id,
        registerUser: line.registerUser,
      },
    )
  // Once for each delivery and after all bookings, so that the count of pieces still to come
  // already contains every entry of this call.
  new Set(checked.map(({ line }) => line.flowId)).forEach((flowId) => tellWarehouse(flowId, caller))
}

/**
 * The entries arrive as JSON text in a single field. Both endpoints below go through here, and so
 * through the same checks.
 */
const stockInEntries = ({ entryDetail }: { entryDetail: string }, caller: Caller) =>
  stockIn(JSON.parse(entryDetail), caller)

/** By order or by piece: each page has a right of its own. */
answer(depot.productAdd, stockInEntries, ['productionPointReceipt', 'productionEntryBillDetailAdd'])
answer(depot.productSelfAdd, stockInEntries, 'stockProductSelfAdd')

/** The shop system is linked (0): the warehouse looks first whether it knows the goods. */
answer(depot.jstBusiness, () => 0, ['productionReceiptByOrder', 'productionPointReceipt'])

answer(
  depot.jstInfo,
  ({ ids }) =>
    ids.split(',').map((id) => {
      // The answers keep the order of the ids sent. The code belongs to the factory, which is
      // reached from the line by way of share, delivery and order; it is empty where the factory
      // isn't found or has none.
      const line = stockInLines.get(id)
      const { num, lineGoodsNum } = asStockInLine(line)
      const { factoryId } = orderOf(deliveries.get(feiSteps.get(line.feiStepId).flowId))
      return { num, lineGoodsNum, jstCode: factories.find((each) => each.factoryId === factoryId)?.jstCode ?? '' }
    }),
  ['productionReceiptByOrder', 'productionPointReceipt'],
)

// It has the same quantities as the company.
answer(depot.findOrderDetail, () => [], ['purchaseProductEntry', 'productionReceiptByOrder', 'productionPointReceipt'])
answer(depot.findByOrderSku, () => [], ['purchaseProductEntry', 'productionReceiptByOrder', 'productionPointReceipt'])
