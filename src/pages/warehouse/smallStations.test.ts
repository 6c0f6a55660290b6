/*
 * Tries the smaller stations one after the other: noting shrinkage, searching inspections and
 * checking garments for orders, plus the refusal of labels that don't belong. Codes are scanned or
 * fields filled in, then the message is checked and, where something is stored, the record in the
 * test backend too. The role given on opening the app decides what the user may do.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { assetCode, materialCode, positionCode } from '@/domain/codes/warehouseLabels'
import { purchaseCode } from '../../../backend/warehouse/purchases/purchaseCodes'
import { purchaseOrders } from '../../../backend/warehouse/purchases/purchases'
import { strips } from '../../../backend/warehouse/purchases/strips'
import { choose, loseAnswer, openApp, says, scanNext } from '../../../tests/app'

test('what a fabric measures after shrinking is noted for a whole order, or for one strip', async () => {
  await openApp('pages/warehouse/shrink', {}, 'keeper')
  await page.getByLabelText('采购单号').fill('CG1003')
  // The strips load after the order number is typed; confirming before they appear would test an
  // empty form.
  await expect.element(page.getByLabelText('1007缩水后幅宽')).toBeVisible()
  await choose('确认')
  await says('请输入缩水后幅宽')
  await page.getByLabelText('1007缩水后幅宽').fill('1.4')
  await choose('确认')
  await says('修改成功')
  // Only the strip that was filled in is changed; its neighbours stay without a value.
  expect([6, 7, 8].map((id) => strips.get(id).shrunkBreadth)).toEqual([undefined, 1.4, undefined])

  await page.getByLabelText('采购单号').fill('CG1003')
  await page.getByLabelText('批量添加幅宽').fill('1.45')
  await page.getByRole('button', { name: '全部填写' }).click()
  // A second dot makes it no number, and the message names the strip concerned.
  await page.getByLabelText('1007缩水后米数').fill('86.5.')
  await choose('确认')
  await says('1007缩水后米数只能输入数字')
  await page.getByLabelText('1007缩水后米数').fill('86.5')
  // The answer to this update is lost on its way, yet the user must see success and the values
  // must be stored.
  loseAnswer('updateShrunkBreadth')
  await choose('确认')
  await says('修改成功')
  expect([6, 7, 8].map((id) => strips.get(id).shrunkBreadth)).toEqual([1.45, 1.45, 1.45])
  expect(strips.get(7).shrunkMeter).toBe(86.5)
  expect(purchaseOrders.get(3).shrinkageNoted).toBe(true)

  await page.getByRole('tab', { name: '按条缩水' }).click()
  await scanNext(purchaseCode(5))
  // A code of the order without a strip is not enough on this tab.
  await says('请扫带条数信息的二维码')
  await scanNext(purchaseCode(5, strips.get(6)))
  // The width noted for the whole order above comes back for the single strip.
  await expect.element(page.getByLabelText('缩水后幅宽')).toHaveValue('1.45')
  await choose('确认')
  await says('请输入缩水后米数')
  await page.getByLabelText('缩水后米数').fill('90')
  await choose('确认')
  // Polled, because no message is awaited that would tell when the value is stored.
  await expect.poll(() => strips.get(6).shrunkMeter).toBe(90)
})

test.each([
  'shrink',
  'materiel',
  'materielEntryStock',
  'materielGrounding',
  'goodsMoveStock',
  'offShelf/majorOffShelf',
])('a label that has nothing to do with a station is refused: %s', async (station) => {
  await openApp(`pages/warehouse/${station}`, {}, 'administrator')
  await scanNext(assetCode('ZC0001'))
  await says('此标签与本页无关')
})

test('a scan answers at once, with a sound', async () => {
  // Browsers may refuse to play sound without a user's gesture, so playing is replaced by a call
  // that succeeds and can be counted.
  const sounds = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue()
  await openApp('pages/warehouse/majorInspectionSearch', {}, 'keeper')
  await scanNext(materialCode(2))
  await says('扫描有误，请重试！')
  // A refused scan stays silent.
  expect(sounds).not.toHaveBeenCalled()
  for (const strip of [strips.get(6), strips.get(7)]) {
    await scanNext(purchaseCode(5, strip))
    await says('已检验')
    await says(new RegExp(` · ${strip.num}$`))
  }
  await scanNext(purchaseCode(4))
  await says('未检验')
  // One sound for each accepted scan: two strips and one order.
  expect(sounds).toHaveBeenCalledTimes(3)

  await openApp('pages/warehouse/jstClothesUpload', {}, 'keeper')
  // Either text will do, since it depends on the device whether the camera or the choice of a
  // picture is offered.
  await expect
    .element(page.getByText('将二维码或条形码放入框内').or(page.getByText(/可以从相册选择图片/)))
    .toBeVisible()
  await scanNext(positionCode({ depotDetailId: 8, position: 'B-01-02' }))
  await expect.element(page.getByRole('alert')).toHaveTextContent('请扫描吊牌二维码')
  await scanNext('JY2044-Q卡其S')
  await says('有订单')
  await scanNext('JY2044-Q卡其M')
  await says('有多件订单')
  await scanNext('JY2044-Q卡其L')
  await says('无订单')
  sounds.mockRestore()
})

// The same code that gives the keeper an answer above gives this role only the refusal.
test('nobody without the right learns what the shop system knows', async () => {
  await openApp('pages/warehouse/jstClothesUpload', {}, 'cutter')
  await scanNext('JY2044-Q卡其S')
  await says('暂无权限')
})
