/*
 * Scans labels on the page that puts goods away, and checks which goods, position and quantity the
 * form then holds. Goods wait under depotDetailId 0 until a position is given; putting them away
 * moves the quantity to that position and leaves the rest waiting. The tests follow how one scan
 * affects what earlier scans left in the form.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { sumBy } from '@/domain/arithmetic'
import { materialCode, positionCode } from '@/domain/codes/warehouseLabels'
import { purchaseCode } from '../../../backend/warehouse/purchases/purchaseCodes'
import { strips } from '../../../backend/warehouse/purchases/strips'
import { lying } from '../../../backend/warehouse/stock/stock'
import { openApp, press, says, scanNext } from '../../../tests/app'

/**
 * These locators are shared by the tests and look the fields up at each use, so they may be made
 * before a page is open.
 */
const found = page.getByLabelText('商品编码')
const quantity = page.getByLabelText('数量')

test('a part of what waits in incoming stock is put away, and no more than that', async () => {
  await openApp('pages/warehouse/grounding')
  await scanNext(purchaseCode(4))
  await expect.element(quantity).toHaveValue('400')
  await press('确认上架')
  await says('请选择仓位')
  await scanNext(positionCode({ depotDetailId: 3, position: 'M-02-01' }))
  // Half a unit more than the 400 that wait is refused. Of the same 400, 150 then go to position 3
  // and 250 stay under 0.
  await quantity.fill('400.5')
  await press('确认上架')
  await says('上架数量不能大于暂存位库存')
  await quantity.fill('150')
  await press('确认上架')
  // The first press opens a question; the goods are moved when it is answered.
  await press('确认')
  await says('上架成功')
  expect(sumBy(lying({ goodsStockId: 2, depotDetailId: 3 }), 'quantity')).toBe(150)
  expect(sumBy(lying({ goodsStockId: 2, depotDetailId: 0 }), 'quantity')).toBe(250)
})

test('only labels of received goods count, and each starts a choice of its own', async () => {
  await openApp('pages/warehouse/grounding')
  await scanNext(purchaseCode(6, strips.get(8)))
  await expect.element(found).toHaveValue('斜纹牛仔布XW1086')
  // Goods held in strips get their quantity from the strips chosen here: the one strip gives 95.
  await page.getByRole('combobox', { name: '入库条数' }).click()
  await press('确定')
  await expect.element(quantity).toHaveValue('95')

  // Neither refused label may disturb the choice already made, so the quantity still reads 95
  // after both.
  await scanNext(materialCode(2))
  await says('不支持这种类型的二维码')
  await scanNext(purchaseCode(1, strips.get(1)))
  await says('请扫描已入库的物料')
  await expect.element(quantity).toHaveValue('95')

  // Other goods clear the strips chosen before. Without that the 95 of the former goods could be
  // put away under the new ones.
  await scanNext(purchaseCode(5, strips.get(6)))
  await expect.element(quantity).toHaveValue('')
  await press('确认上架')
  await says('请填写入库条数')
})

test('a scanned position stays for the next goods, one that the former goods brought along does not', async () => {
  const position = page.getByRole('combobox', { name: '仓位' })
  await openApp('pages/warehouse/grounding')
  await scanNext(purchaseCode(5, strips.get(6)))
  await expect.element(position).toHaveTextContent('M-01-01')
  await scanNext(purchaseCode(4))
  // Waiting for the new quantity proves that the second scan has been taken in before the absence
  // of the old position is checked.
  await expect.element(quantity).toHaveValue('400')
  await expect.element(position).not.toHaveTextContent('M-01-01')

  await scanNext(positionCode({ depotDetailId: 4, position: 'M-09-01' }))
  await expect.element(position).toHaveTextContent('M-09-01')
  await scanNext(purchaseCode(5, strips.get(6)))
  // The position reads M-09-01 already before this scan, so the goods have to be seen first;
  // otherwise the last check could pass too early. These goods brought M-01-01 along above, but
  // the scanned position wins.
  await expect.element(found).toHaveValue('斜纹牛仔布XW1086')
  await expect.element(position).toHaveTextContent('M-09-01')
})
