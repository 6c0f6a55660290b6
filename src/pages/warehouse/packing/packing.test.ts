/*
 * Puts packaging from the incoming stock onto a position and prints its label, both through the
 * page. The first test compares the page with the backend's stock, the second reads only what the
 * page shows.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { sumBy } from '@/domain/arithmetic'
import { packagings } from '../../../../backend/styles/materials/packaging'
import { lying, stockItemOf } from '../../../../backend/warehouse/stock/stock'
import { cardOf, choose, front, openApp, press, says } from '../../../../tests/app'

const bags = cardOf('自封袋30*40')

test('packaging that came in is put onto a position', async () => {
  await openApp('pages/warehouse/packing/packing', {}, 'keeper')
  await expect.element(bags).toHaveTextContent(/进货仓库存 ?500/)
  await bags.getByRole('button', { name: '上架' }).click()
  await front.getByRole('combobox', { name: '仓位' }).click()
  await page.getByRole('option', { name: 'B-01-01' }).click()
  // The tries share one open form, so the refused ones must leave it open and book nothing: 012
  // has a leading zero, 501 is one more than the 500 there, and 12 leaves 488.
  for (const [quantity, message] of [
    ['012', '请输入入库数(正整数)'],
    ['501', '上架数量不能大于暂存位库存'],
    ['12', '上架成功'],
  ]) {
    await front.getByLabelText('数量').fill(quantity)
    await press('确认')
    await says(message)
  }
  await expect.element(bags).toHaveTextContent(/进货仓库存 ?488/)
  const { id } = packagings.find(({ name }) => name === '自封袋30*40')!
  // Goods without a position lie under `depotDetailId` 0; this confirms that the page's 488 is
  // really stored.
  expect(sumBy(lying({ goodsStockId: stockItemOf(4, id).id, depotDetailId: 0 }), 'quantity')).toBe(488)

  await bags.getByRole('button', { name: '仓位库存' }).click()
  await expect.element(front.getByRole('article').first()).toHaveTextContent(/上架.*\+12.*B-01-01/)
})

test('the label of packaging names the packaging, not its stock', async () => {
  await openApp('pages/warehouse/packing/packing', {}, 'keeper')
  await choose('打印贴标')
  await says('请选择数据')
  await bags.getByRole('checkbox').click()
  await choose('打印贴标')
  await says('用途:包装包材')
  await says('单位:个')
})
