// Material that a factory has to pay for is taken off its bill.
import { addProductionExtraFee } from '@/api/production/productionApi'
import { Mul, sumBy, toTwoDecimals } from '@/domain/arithmetic'
import type { OutLine } from '@/domain/warehouse/outOrders/outLine'
import { outTypes } from '@/domain/warehouse/outOrders/outOrder'
import { boughtQuantity } from '@/domain/warehouse/purchases/receipt'
import { charge, extraFees, isBilled, newFee, takeBack } from '../../production/orders/extraFees'
import { orders } from '../../production/orders/orders'
import type { Caller } from '../../people/sessions'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { purchaseLines } from '../purchases/purchases'
import { thingOf } from '../things'
import { isIssued, issuedLots, orderOf, outLines } from './outOrders'

/** A fee that came about through an out order. */
const source = 2

const feeOf = ({ id }: OutLine) => extraFees.find(({ outLineId }) => outLineId === id)

const isPaidFor = (line: OutLine) => orderOf(line).type === outTypes.paidReplenishment

function makerOf(line: OutLine) {
  const { purchaseOrderId, productionOrderId } = orderOf(line)
  return orders.find((each) =>
    productionOrderId ? each.id === productionOrderId : each.purchaseOrderId === purchaseOrderId,
  )
}

/** Once for each line, as soon as it has left. */
export function chargeFor(lines: OutLine[], caller: Caller) {
  for (const line of lines.filter(isPaidFor)) {
    const order = makerOf(line)
    if (!order || feeOf(line)) continue
    const { code, unit } = thingOf(line)
    const quantity = boughtQuantity(sumBy(issuedLots(line), 'quantity'), unit)
    const amount = -toTwoDecimals(Mul(purchaseLines.get(line.detailId!).price, quantity))
    const name = `补发物料 ${code}（${orderOf(line).num}）`
    const told = { orderId: order.id, source, name, amount, createUserId: caller.member!.id }
    if (amount) charge(newFee(told, { outLineId: line.id }), caller)
  }
}

/** Phones ask for it after the issue: by then it is there, unless nobody could be charged. */
answer(
  addProductionExtraFee,
  ({ ids }, caller) => {
    const lines = outLines.named(ids)
    if (!lines.every((line) => isIssued(line) && isPaidFor(line))) throw new Refusal('请选择已出库的数据')
    if (!lines.every(makerOf)) throw new Refusal('该采购单还没有外发')
    chargeFor(lines, caller)
  },
  'majorsOut',
)

/** What has come back to the warehouse is not charged. */
export function takeFeesBack(lines: OutLine[], caller: Caller) {
  const fees = lines.flatMap((line) => feeOf(line) ?? [])
  if (fees.some(({ paid }) => paid)) throw new Refusal('补发费用已支付，不能撤销')
  if (fees.some(isBilled)) throw new Refusal('补发费用已开财务单据，请先作废该单据')
  fees.forEach((fee) => takeBack(fee, caller))
}
