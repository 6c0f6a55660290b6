/*
 * Follows one charge from the problem it was registered for to the payment of the bill it stands
 * on. The fee made on screen is looked up in the backend, put on a bill there, and paid on the
 * finance page. The fee list and the problem must then both show it as paid, so the order of the
 * steps matters.
 */
import { expect, test } from 'vitest'
import { problemDelete } from '@/api/office/problemApi'
import { financeExamine } from '@/api/production/productionApi'
import { billReview, purchaseBill } from '@/domain/finance/bill'
import { addBill, billed, billedLines } from '../../../backend/finance/bills'
import { extraFees } from '../../../backend/production/orders/extraFees'
import { orders } from '../../../backend/production/orders/orders'
import { now } from '../../../backend/time'
import { cardOf, fill, openApp, press, reply, says, tab } from '../../../tests/app'

const register = 'pages/problemManagement/index'
const problem = cardOf('线头没有剪干净')

async function charge(name: string) {
  await problem.getByRole('button', { name: '登记工厂费用' }).click()
  await fill('费用名称', name)
  await fill('扣款金额', '30')
  await press('确定')
}

test('a factory is charged once for a problem; when its bill is paid, the fee and the problem say so', async () => {
  await openApp(register, {}, 'merchandiser')
  await tab('我跟进的')
  await charge('剪线头返工')
  await expect.element(problem).toHaveTextContent(/剪线头返工 -30.*未支付/)

  await openApp(register, {}, 'administrator')
  await press('重置')
  await charge('线头扣款')
  await reply('该生产单已登记问题扣款：剪线头返工 -30，您确定还要登记吗？', '取消')
  // Both names contain 线头, so a second charge would turn up in `others`. That it is empty shows
  // that 取消 stored nothing.
  const [fee, ...others] = extraFees.all(({ name }) => name.includes('线头'))
  expect(others).toEqual([])
  // The administrator is signed in at this point, and even so the problem stays as long as the fee
  // exists.
  await expect(problemDelete({ id: fee.problemId! })).rejects.toBe('已登记工厂费用“剪线头返工”，请先删除该费用')

  await financeExamine({ extraFeeId: fee.id })
  const order = orders.get(fee.orderId)
  // The amount is the order's 330 less the 30 charged.
  const bill = addBill({
    num: 'CW-WT',
    businessType: purchaseBill.making,
    factoryId: order.factoryId,
    amount: 300,
    examineStatus: billReview.reviewed,
    createTime: now(),
  })
  const line = { billId: bill.id, quantity: 1 }
  billedLines.add({ ...line, kind: billed.order, refId: order.id, amount: 330 })
  // `refId` points to an order or to a fee, depending on `kind`. This line is what ties the
  // payment of the bill to the fee.
  billedLines.add({ ...line, kind: billed.fee, refId: fee.id, amount: fee.amount })
  await openApp('pages/finance/finance', {}, 'accountant')
  await cardOf(bill.num).getByRole('button', { name: '确认支付' }).click()
  await press('确定')
  await says('确认支付成功')

  await openApp('pages/orderSubPackage/extraFeeFollow/index', {}, 'merchandiser')
  await press('高级搜索')
  await press('已支付')
  await expect.element(cardOf('剪线头返工')).toHaveTextContent('已支付')
  await openApp(register, {}, 'merchandiser')
  await tab('我跟进的')
  // The same pattern as after charging, with 未支付 now turned into 已支付.
  await expect.element(problem).toHaveTextContent(/剪线头返工 -30.*已支付/)
})
