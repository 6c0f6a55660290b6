/*
 * Hands out more of a material through the dialog, giving the wrong inputs first: no line chosen,
 * a reason without a quantity, then more than is in stock. Only the last input, 12.5, may create
 * an order.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { linesOf, outOrders } from '../../../backend/warehouse/outOrders/outOrders'
import { cardOf, openApp, press, says } from '../../../tests/app'

test('a factory gets more of a material that is in stock', async () => {
  await openApp('pages/warehouse/addoutbound', { type: 13 }, 'keeper')
  await cardOf('CG1003').first().click()
  await press('确认')
  await says('请选择明细')
  const denim = page.getByRole('dialog').getByRole('article').filter({ hasText: 'XW1086' })
  await denim.getByLabelText('补发原因').fill('裁坏')
  await press('确认')
  await says('请填写补发数量')
  await denim.getByLabelText('补发数量').fill('9999')
  await press('确认')
  await says('补发数量不能大于可用库存')
  await denim.getByLabelText('补发数量').fill('12.5')
  await press('确认')
  await says('新增成功')
  // The newest order comes first, so this is the one just made.
  const [order] = outOrders.all()
  expect(order).toMatchObject({ type: 13, status: 0 })
  expect(linesOf(order.id)).toMatchObject([{ asked: 12.5, memo: '裁坏' }])
})
