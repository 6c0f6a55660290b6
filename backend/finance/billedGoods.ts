// What is on a bill stays in stock: its receipt is taken back only after the bill.
import { sumBy } from '@/domain/arithmetic'
import { billReview, payStatus, payType } from '@/domain/finance/bill'
import { goodsFamilies } from '@/domain/warehouse/goods'
import type { OutLine } from '@/domain/warehouse/outOrders/outLine'
import { withUnit } from '@/domain/warehouse/units'
import { holdersOf, stations, tellNext } from '../approvals/next'
import { deliveries } from '../deliveries/deliveries'
import { stocked } from '../deliveries/figures'
import type { Caller } from '../people/sessions'
import { Refusal } from '../refusal'
import { purchaseLines, purchaseRecords, purchaseSkus } from '../warehouse/purchases/purchases'
import { receivedGarments } from '../warehouse/receipts/garmentReceipts'
import { receivedMaterial } from '../warehouse/receipts/receipts'
import { goods, type Booking } from '../warehouse/stock/stock'
import { thingOf } from '../warehouse/things'
import { billed, billedLinesOf, financeBills, type BilledLine } from './bills'

/** Deposits are paid before anything comes. */
const isForReceived = ({ billId }: BilledLine) => financeBills.get(billId).payType === payType.ordinary

/** A bill pays for what has come by then: whatever comes later was paid ahead, and can be counted again. */
function demandBill(lines: BilledLine[], left: number, came: string) {
  const due = lines.filter(isForReceived)
  if (sumBy(due, 'quantity') <= left) return
  const { num, createTime } = financeBills.get(due.at(-1)!.billId)
  if (createTime >= came) throw new Refusal(`该货物已开财务单据${num}，请先由财务作废该单据`)
}

/** It has gone back to its supplier: an unpaid bill is reviewed again, what a paid one has cost is to be claimed. */
export function tellOfReturn(line: OutLine, quantity: number, caller: Caller) {
  const { id, depotType, detailId } = line
  const kind = depotType === goodsFamilies.garments ? billed.garments : billed.material
  const last = billedLinesOf(kind, detailId!).filter(isForReceived).at(-1)
  if (!last) return
  const bill = financeBills.get(last.billId)
  if (bill.payStatus !== payStatus.paid) bill.examineStatus = billReview.waiting
  const { code, unit } = thingOf(line)
  const told = `${bill.num}，${code}，退回${withUnit({ number: quantity, unit })}`
  tellNext(stations.billedGoodsBack, id, told, caller, holdersOf('financeBillConfirmPay'))
}

/** Refuses when less is left than bills pay for, once the booking has been taken back. */
export function demandUnbilled({ purchaseRecordId, purchaseSkuId, flowId, changes, createTime }: Booking) {
  if (purchaseRecordId) {
    const line = purchaseLines.get(purchaseRecords.get(purchaseRecordId).detailId)
    demandBill(billedLinesOf(billed.material, line.id), receivedMaterial(line), createTime)
  }
  if (purchaseSkuId) {
    const line = purchaseSkus.get(purchaseSkuId)
    demandBill(billedLinesOf(billed.garments, line.id), receivedGarments(line), createTime)
  }
  if (!flowId) return
  const { orderId } = deliveries.get(flowId)
  const ofOrder = billedLinesOf(billed.order, orderId)
  for (const skuId of new Set(changes.map(({ goodsStockId }) => goods.get(goodsStockId).refId))) {
    const ofSku = ofOrder.filter((line) => line.skuId === skuId)
    demandBill(ofSku, sumBy(stocked({ orderId, skuId }), 'quantity'), createTime)
  }
}
