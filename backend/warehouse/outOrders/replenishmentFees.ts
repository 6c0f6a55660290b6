// Material that a factory has to pay for is taken off its bill.
import { addProductionExtraFee } from '@/api/production/productionApi'
import { Mul, sumBy } from '@/domain/arithmetic'
import type { OutLine } from '@/domain/warehouse/outOrders/outLine'
import { outTypes } from '@/domain/warehouse/outOrders/outOrder'
import { boughtQuantity } from '@/domain/warehouse/purchases/receipt'
import { extraFees, isBilled, newFee } from '../../production/orders/extraFees'
import { orders } from '../../production/orders/orders'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { purchaseLines } from '../purchases/purchases'
import { thingOf } from '../things'
import { isIssued, issuedLots, orderOf, outLines } from './outOrders'

/** A fee that came about through an out order. */
const source = 2

const feeOf = ({ id }: OutLine) => extraFees.find(({ outLineId }) => outLineId === id)

answer(
  addProductionExtraFee,
  ({ ids }, { member }) => {
    const lines = outLines.named(ids)
    if (!lines.every((line) => isIssued(line) && orderOf(line).type === outTypes.paidReplenishment))
      throw new Refusal('请选择已出库的数据')
    for (const line of lines) {
      const { num, purchaseOrderId, productionOrderId } = orderOf(line)
      const order = orders.find((each) =>
        productionOrderId ? each.id === productionOrderId : each.purchaseOrderId === purchaseOrderId,
      )
      if (!order) throw new Refusal('该采购单还没有外发')
      if (feeOf(line)) continue
      const { code, unit } = thingOf(line)
      const name = `补发物料 ${code}（${num}）`
      const { price } = purchaseLines.get(line.detailId!)
      const amount = -Math.round(Mul(price, boughtQuantity(sumBy(issuedLots(line), 'quantity'), unit)))
      const told = { orderId: order.id, source, name, amount, createUserId: member!.id }
      extraFees.add(newFee(told, { outLineId: line.id }))
    }
  },
  'majorsOut',
)

/** What has come back to the warehouse is not charged. */
export function takeFeesBack(lines: OutLine[]) {
  const fees = lines.flatMap((line) => feeOf(line) ?? [])
  if (fees.some(({ paid }) => paid)) throw new Refusal('补发费用已支付，不能撤销')
  if (fees.some(isBilled)) throw new Refusal('补发费用已开财务单据，请先作废该单据')
  fees.forEach(({ id }) => extraFees.remove(id))
}
