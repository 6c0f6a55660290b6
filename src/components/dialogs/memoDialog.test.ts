/*
 * Follows a remark on an outgoing order through reopening the app, a colleague's change and a lost
 * answer.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { outOrders } from '../../../backend/warehouse/outOrders/outOrders'
import { cardOf, choose, loseAnswer, openApp, press, says } from '../../../tests/app'

const desk = 'pages/warehouse/productCheckout'

test('a remark waits for its writer after a new login, and replaces that of a colleague only when he agrees', async () => {
  await openApp(desk, {}, 'keeper')
  await choose('线下销售')
  await says('添加成功')
  const [order] = outOrders.all()
  const memo = page.getByPlaceholder('请输入备注')
  async function open() {
    await openApp(desk, {}, 'keeper')
    await cardOf(order.num).getByRole('button', { name: /^备注/ }).click()
  }
  await open()
  await memo.fill('周五发')
  await open()
  await expect.element(memo).toHaveValue('周五发')

  // Changed behind the open dialog, so confirming has to ask first and leave 周六发 in place.
  order.memo = '周六发'
  await press('确认')
  await says('同事 周六发，您 周五发')
  expect(order.memo).toBe('周六发')
  // The answer to the overwriting request gets lost, yet the user must still read that the remark
  // was changed.
  loseAnswer('outOrderAddMemo')
  await press('以我的为准')
  await says('备注已修改')
  expect(order.memo).toBe('周五发')
})
