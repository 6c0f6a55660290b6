// What is on a bill stays in stock: its receipt is taken back only after the bill.
import { sumBy } from '@/domain/arithmetic'
import { payType } from '@/domain/finance/bill'
import { deliveries } from '../deliveries/deliveries'
import { stocked } from '../deliveries/figures'
import { Refusal } from '../refusal'
import { purchaseRecords, purchaseSkus } from '../warehouse/purchases/purchases'
import { receivedGarments } from '../warehouse/receipts/garmentReceipts'
import { received } from '../warehouse/receipts/receipts'
import { goods, type Booking } from '../warehouse/stock/stock'
import { billed, billedLinesOf, financeBills, type BilledLine } from './bills'

/** Deposits are paid before anything comes. */
const isForReceived = ({ billId }: BilledLine) => financeBills.get(billId).payType === payType.ordinary

function demandBill(lines: BilledLine[], left: number) {
  const due = lines.filter(isForReceived)
  if (sumBy(due, 'quantity') <= left) return
  const { num } = financeBills.get(due.at(-1)!.billId)
  throw new Refusal(`该货物已开财务单据${num}，请先由财务作废该单据`)
}

/** Refuses when less is left than bills pay for, once the booking has been taken back. */
export function demandUnbilled({ purchaseRecordId, purchaseSkuId, flowId, changes }: Booking) {
  if (purchaseRecordId) {
    const { detailId } = purchaseRecords.get(purchaseRecordId)
    const records = purchaseRecords.all((each) => each.detailId === detailId)
    const left = sumBy(records, ({ id }) => received(id))
    demandBill(billedLinesOf(billed.material, detailId), left)
  }
  if (purchaseSkuId)
    demandBill(billedLinesOf(billed.garments, purchaseSkuId), receivedGarments(purchaseSkus.get(purchaseSkuId)))
  if (!flowId) return
  const { orderId } = deliveries.get(flowId)
  const ofOrder = billedLinesOf(billed.order, orderId)
  for (const skuId of new Set(changes.map(({ goodsStockId }) => goods.get(goodsStockId).refId))) {
    const left = sumBy(stocked({ orderId, skuId }), 'quantity')
    demandBill(
      ofOrder.filter((line) => line.skuId === skuId),
      left,
    )
  }
}
