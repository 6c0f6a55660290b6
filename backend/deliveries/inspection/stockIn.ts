// Inspected pieces go into stock: a worker's good ones are submitted, the warehouse books them in.
import { pointReceiptDetail, productionEntry, submitStock } from '@/api/production/feiApi'
import * as api from '@/api/production/productionApi'
import * as depot from '@/api/warehouse/depotApi'
import { sumBy } from '@/domain/arithmetic'
import { deliveryStages } from '@/domain/deliveries/deliveryFlow'
import {
  finishedBill,
  stockInStatus,
  stockInStatuses,
  type StockInEntry,
  type StockInLine as ToldLine,
} from '@/domain/deliveries/inspection/stockIn'
import { withExcess } from '@/domain/deliveries/receiving/receipt'
import { isPositive } from '@/domain/numberRules'
import { isSameCode } from '@/domain/options'
import { stepTypes } from '@/domain/production/order'
import { workbenchRules } from '@/domain/production/pieceWork/feiStep'
import { goodsFamilies, ledgerCodes } from '@/domain/warehouse/stock'
import { factories } from '../../partners/factories'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { feiSteps, type FeiStep } from '../../production/pieceWork/feiSteps'
import { asWorkbenchStep, submittedBy } from '../../production/pieceWork/shares'
import { numbered, pageOf, Records } from '../../records'
import { Refusal } from '../../refusal'
import { containing } from '../../search'
import { answer } from '../../server'
import { skus, styles } from '../../styles/styles'
import { isWithin, now } from '../../time'
import { settingOf } from '../../warehouse/businessSettings'
import { depotConfig, depots } from '../../warehouse/positions'
import { book, bookings, goodsOf as stockOf } from '../../warehouse/stock/stock'
import { deliveries, inspectionOf, orderOf, stageOf } from '../deliveries'
import { goodsOf, missingOf } from '../lists'

/** What a worker has submitted of one SKU of a delivery. A later submission raises it. */
export interface StockInLine {
  id: number
  feiStepId: number
  submitNumber: number
  userId: number
  createTime: string
}

export const stockInLines = new Records<StockInLine>()

const lineOfShare = ({ id }: FeiStep) => stockInLines.find(({ feiStepId }) => feiStepId === id)

export const submittedOfShare = (share: FeiStep) => lineOfShare(share)?.submitNumber ?? 0

submittedBy(submittedOfShare)

/** Pieces that were lost after they had been submitted don't come: the warehouse waits for the others only. */
export function submitNoMoreThan(share: FeiStep, good: number) {
  const line = lineOfShare(share)
  if (!line || line.submitNumber <= good) return
  const stocked = stockedOfShare(share)
  if (good < stocked) throw new Refusal(`已入库${stocked}件，合格数不能少于该数`)
  line.submitNumber = good
}

const linesOfFlow = (flowId: number) => stockInLines.all(({ feiStepId }) => feiSteps.get(feiStepId).flowId === flowId)

export const submittedOf = (flowId: number) => sumBy(linesOfFlow(flowId), 'submitNumber')

/** Pieces of a delivery that have come into stock, whichever way they were booked. */
export function stockedOf(flowId: number, skuId?: number, registerUser?: number) {
  const receipts = bookings
    .all(({ type, ...each }) => type === ledgerCodes.productionReceipt && each.flowId === flowId)
    .filter((each) => !registerUser || each.registerUser === registerUser)
  const goodsStockId = skuId && stockOf(goodsFamilies.garments, skuId).id
  const changes = receipts
    .flatMap((each) => each.changes)
    .filter((each) => !goodsStockId || each.goodsStockId === goodsStockId)
  return sumBy(changes, 'quantity')
}

export const stockedOfShare = ({ flowId, refId, userId }: FeiStep) => stockedOf(flowId, refId, userId)

/** The last step's good pieces, once the step before it is through. */
function awaiting(share: FeiStep) {
  const step = asWorkbenchStep(share)
  return share.type === stepTypes.inspection && !workbenchRules.bookStock(step) ? Number(step.notSubmit) : 0
}

answer(api.needEntryList, ({ orderId = '', outBatchNum = '', categoryNum = '', registerUser, ...paging }) => {
  const rows = feiSteps
    .all((share) => awaiting(share) > 0 && (!registerUser || share.userId === Number(registerUser)))
    .map((share) => {
      const { img, batchNum, ...goods } = goodsOf(orderOf(deliveries.get(share.flowId)))
      return {
        id: share.id,
        img,
        qualityNum: numbered('ZJ', inspectionOf(share.flowId)!.id),
        outBatchNum: batchNum,
        orderId: goods.orderId,
        categoryNum: goods.categoryNum,
        code: skus.get(share.refId).code,
        registerUserName: nameOf(share.userId),
        qualifiedQuantity: awaiting(share),
      }
    })
    .filter((row) => row.orderId.includes(orderId) && row.outBatchNum.includes(outBatchNum))
    .filter((row) => row.categoryNum.includes(categoryNum))
  return pageOf(rows, paging)
})

export function submit(feiStepId: string | number, { member }: Caller) {
  const share = feiSteps.get(feiStepId)
  const fault = workbenchRules.bookStock(asWorkbenchStep(share))
  if (fault) throw new Refusal(fault)
  const line =
    lineOfShare(share) ??
    stockInLines.add({ feiStepId: share.id, submitNumber: 0, userId: member!.id, createTime: now() })
  line.submitNumber += awaiting(share)
  return line
}

answer(
  api.qualitySubmitStock,
  ({ ids }, caller) => {
    submit(ids, caller)
  },
  'productionQualitySubmitStock',
)

answer(
  submitStock,
  ({ feiStepId }, caller) => {
    submit(feiStepId, caller)
  },
  'productionSubmitStock',
)

answer(
  api.productionCancelEntry,
  ({ feiStepId }) => {
    const share = feiSteps.get(feiStepId)
    const line = lineOfShare(share)
    if (!line) throw new Refusal('该工序没有预约入库')
    if (stockedOfShare(share)) throw new Refusal('已入库，不能撤回')
    stockInLines.remove(line.id)
  },
  'qualityDataDataManageUpdate',
)

/** A delivery has one stock-entry bill. It is done with the inspection, when all that was submitted has come in. */
function isBillDone(flowId: number) {
  return stageOf(deliveries.get(flowId)) === deliveryStages.through && stockedOf(flowId) >= submittedOf(flowId)
}

function asStockInLine({ id, feiStepId, submitNumber, userId, createTime }: StockInLine): ToldLine {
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

answer(depot.productionEntryList, (sent) => {
  const { billStatus, status, startTime, endTime, userId, flowId, skuId, productionOrderId } = sent
  const rows = stockInLines
    .all((line) => isWithin(line.createTime, startTime, endTime) && (!userId || line.userId === Number(userId)))
    .filter(({ feiStepId }) => {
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
    rows.filter((row) => !status || row.status === status),
    sent,
  )
})

answer(pointReceiptDetail, ({ flowId }) =>
  linesOfFlow(Number(flowId))
    .reverse()
    .map((line) => {
      const { refId } = feiSteps.get(line.feiStepId)
      const { color, size, categoryId } = skus.get(refId)
      return {
        ...asStockInLine(line),
        registerUser: line.userId,
        billStatus: isBillDone(Number(flowId)) ? finishedBill : 1,
        color,
        size,
        classId: styles.get(categoryId).classes.at(-1) ?? ('' as const),
      }
    }),
)

answer(productionEntry, () => settingOf('productionEntry'))

/** Books pieces of submitted lines into incoming stock, a little more than was submitted where the company allows it. */
export function stockIn(entries: Pick<StockInEntry, 'id' | 'addNumber'>[], caller: Caller) {
  if (new Set(entries.map(({ id }) => id)).size < entries.length) throw new Refusal('数据重复')
  const checked = entries.map(({ id, addNumber }) => {
    const line = asStockInLine(stockInLines.get(id))
    if (!isPositive(addNumber)) throw new Refusal('只能输入正整数和正小数，且不为0，不为空格')
    if (line.status === stockInStatuses.finished) throw new Refusal('入库单已完成')
    if (Number(addNumber) + line.number > withExcess(line.submitNumber, settingOf('productionEntry')))
      throw new Refusal(`${line.code},当前入库的数量已经超过了提交人完工的数量`)
    return { line, quantity: Number(addNumber) }
  })
  for (const { line, quantity } of checked)
    book(
      ledgerCodes.productionReceipt,
      [{ goodsStockId: stockOf(goodsFamilies.garments, line.skuId).id, depotDetailId: 0, quantity }],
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
}

const stockInEntries = ({ entryDetail }: { entryDetail: string }, caller: Caller) =>
  stockIn(JSON.parse(entryDetail), caller)

/** By order or by piece: each page has a right of its own. */
answer(depot.productAdd, stockInEntries, ['productionPointReceipt', 'productionEntryBillDetailAdd'])
answer(depot.productSelfAdd, stockInEntries, 'stockProductSelfAdd')

/** The shop system is linked (0): the warehouse looks first whether it knows the goods. */
answer(depot.jstBusiness, () => 0)

answer(depot.jstInfo, ({ ids }) =>
  ids.split(',').map((id) => {
    const line = stockInLines.get(id)
    const { num, lineGoodsNum } = asStockInLine(line)
    const { factoryId } = orderOf(deliveries.get(feiSteps.get(line.feiStepId).flowId))
    return { num, lineGoodsNum, jstCode: factories.find((each) => each.factoryId === factoryId)?.jstCode ?? '' }
  }),
)

// It has the same quantities as the company.
answer(depot.findOrderDetail, () => [])
answer(depot.findByOrderSku, () => [])
