// What is on a bill stays in stock: its receipt is taken back only after the bill.
import { sumBy } from '@/domain/arithmetic'
import { payType } from '@/domain/finance/bill'
import { deliveries } from '../deliveries/deliveries'
import { stocked } from '../deliveries/figures'
import { Refusal } from '../refusal'
import { purchaseLines, purchaseRecords, purchaseSkus } from '../warehouse/purchases/purchases'
import { receivedGarments } from '../warehouse/receipts/garmentReceipts'
import { receivedMaterial } from '../warehouse/receipts/receipts'
import { goods, type Booking } from '../warehouse/stock/stock'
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
