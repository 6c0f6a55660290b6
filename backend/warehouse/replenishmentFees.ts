// Material that a factory has to pay for is taken off its bill.
import { addProductionExtraFee } from '@/api/productionApi'
import { Mul } from '@/domain/arithmetic'
import { orders } from '../production/floor'
import { extraFees, newFee } from '../production/extraFees'
import { Refusal } from '../refusal'
import { answer } from '../server'
import { isIssued, issuedLots, orderOf, outLines } from './outOrders'
import { purchaseLines } from './purchases'
import { sum } from './stock'
import { thingOf } from './things'

/** A fee that came about through an out order. */
const source = 2

answer(addProductionExtraFee, ({ ids }, { member }) => {
  const lines = ids.split(',').map((id) => outLines.get(id))
  // All lines are checked before the first fee is added: a single one that has not been issued, or
  // is of an out order of another type, refuses the request.
  if (!lines.every((line) => isIssued(line) && orderOf(line).type === '12')) throw new Refusal('请选择已出库的数据')
  for (const line of lines) {
    const { num, purchaseOrderId } = orderOf(line)
    const order = orders.find((each) => each.purchaseOrderId === purchaseOrderId)
    if (!order) throw new Refusal('该采购单还没有外发')
    const name = `补发物料 ${thingOf(line).code}（${num}）`
    // The name holds the item's code and the out order's number and serves as the key, so asking
    // twice adds no second fee.
    if (extraFees.find((fee) => fee.name === name)) continue
    // Negative because it lowers the bill, and rounded to a whole number: 12 at 3.2 is 38.4 and
    // gives -38.
    const amount = -Math.round(Mul(purchaseLines.get(line.detailId!).price, sum(issuedLots(line))))
    extraFees.add(newFee({ orderId: order.id, source, name, amount, createUserId: member!.id }))
  }
  return null
})
