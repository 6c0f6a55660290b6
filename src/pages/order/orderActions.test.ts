import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { defectOrders } from '../../../backend/production/defectOrders'
import { openApp } from '../../../tests/app'

const press = (name: string) => page.getByRole('button', { name, exact: true }).click()
const says = (text: string) => expect.element(page.getByText(text)).toBeVisible()
const card = (num: string) => page.getByRole('article').filter({ hasText: num })

async function pick(num: string, action: string) {
  await card(num).getByRole('button', { name: '更多', exact: true }).click()
  await page.getByRole('menuitem', { name: action }).click()
}

test('the quantities of an order open by SKU, and spoilt pieces are noted', async () => {
  await openApp('pages/order/index')
  await card('SC1001-1').getByRole('button', { name: '下单总数' }).click()
  await says('下单数详细')
  await expect.element(page.getByText(/^下单总数 480/)).toBeVisible()
  await press('X')

  await pick('SC1001-1', '新增次品')
  await press('确认')
  await says('请选择sku')
  await page.getByRole('combobox', { name: 'sku编码' }).click()
  await page.getByRole('option').first().click()
  await page.getByRole('checkbox', { name: '上领' }).click()
  await page.getByLabelText('数量:').fill('3')
  await page.getByRole('combobox', { name: '负责人' }).click()
  await page.getByRole('checkbox', { name: '李秀英' }).click()
  await page.getByRole('button', { name: '确认' }).first().click()
  await press('确认')
  await says('新增成功')
  expect(defectOrders.all()[0]).toMatchObject({ quantity: 3 })
})
