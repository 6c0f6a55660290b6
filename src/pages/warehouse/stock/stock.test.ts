/*
 * Drives the stock page as the keeper and compares what it shows with the backend's records, which
 * the tests read directly. One test follows a receipt through the ledger dialog until it is taken
 * back and no lot of the item is left. The other opens the ledger of sample defects and checks it
 * against the booking of type 40.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { sumBy } from '@/domain/arithmetic'
import { skus } from '../../../../backend/styles/styles'
import { bookings, lying, stockItemOf } from '../../../../backend/warehouse/stock/stock'
import { cardOf, openApp, press, says } from '../../../../tests/app'

const dialog = page.getByRole('dialog')

test('a receipt of garments is found in the ledger and taken back, and the stock shows it', async () => {
  const code = 'MS3007-A杏色L'
  const goodsStockId = stockItemOf(0, skus.find((sku) => sku.code === code)!.id).id
  expect(sumBy(lying({ goodsStockId }), 'quantity')).toBe(4)
  await openApp('pages/warehouse/stock/stock', {}, 'keeper')
  await cardOf(code).getByRole('button', { name: '进货仓库存' }).click()
  await dialog.getByPlaceholder('采购单号').fill('CG9999')
  await press('查询')
  await expect.element(dialog).toHaveTextContent('暂无数据')
  await press('X')

  // The next ledger begins with what was searched for.
  await cardOf(code).getByRole('button', { name: '进货仓库存' }).click()
  await expect.element(dialog.getByPlaceholder('采购单号')).toHaveValue('CG9999')
  // The unmatched number still stands in the search after the dialog was closed, so the receipt
  // stays hidden until the search is reset.
  await press('重置')
  await press('撤销')
  await press('确认')
  await says('撤销成功')
  expect(lying({ goodsStockId })).toEqual([])
  await press('X')
  await expect.element(cardOf(code)).not.toBeInTheDocument()
})

test('defects of both kinds lie side by side, each with its own movements', async () => {
  await openApp('pages/warehouse/stock/stock', {}, 'keeper')
  await page.getByText('次品库存', { exact: true }).click()
  const spoilt = bookings.find(({ type }) => type === 40)!
  // The pattern wants a count that starts with 1 to 9, so a button that shows 0 is not taken.
  await page.getByRole('button', { name: /样衣次品仓位库存 ?[1-9]/ }).click()
  await expect.element(dialog).toHaveTextContent('次品出入库明细列表')
  await expect.element(dialog.getByRole('article')).toHaveTextContent(/样衣次品上架.*\+2.*Y-01-01/)
  await expect.element(dialog.getByRole('article')).toHaveTextContent(spoilt.userName)
})
