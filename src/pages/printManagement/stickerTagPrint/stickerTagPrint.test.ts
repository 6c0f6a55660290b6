/*
 * Prints garment tags by two routes, from a style that was searched or scanned and from a tag that
 * already hangs on a garment. The printed code is read back with `handleCode`, so the test checks
 * what a later scan would yield.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { handleCode } from '@/api/scannedCodes'
import { tagCode } from '@/domain/codes/garmentCodes'
import { front, openApp, press, says, scanNext } from '../../../../tests/app'
import { printed } from '../../../../tests/printer'

/**
 * Expects the print dialog to be open with nothing ticked, and closes it again for the next step.
 */
async function printTag() {
  await front.getByRole('checkbox').click()
  const [code] = await printed(() => press('打印'))
  await press('关闭')
  return handleCode(code)
}

test('tags are printed for a style, and once more from what hangs on a garment', async () => {
  await openApp('pages/printManagement/stickerTagPrint/index')
  await press('查询')
  await says('请填写款式编码')
  await scanNext(tagCode({ stickerType: 1, flowId: 2001, skuId: 9, orderId: 'CG1004', lineGoodsNum: 'JY2044-Q卡其S' }))
  await says('CG1004')
  await scanNext('JY2058-Q牛仔蓝M') // names no order
  // The order is found although the code holds only style, colour and size.
  await says('CG1003')
  await page.getByPlaceholder('请输入款式编码').fill('JY2058-Q')
  await press('查询')
  const card = page.getByRole('article').first()
  await card.getByRole('button', { name: '打印（简易版）' }).click()
  await press('打印')
  await says('请选中要打印的码')
  expect((await printTag()).skuCode).toContain('JY2058-Q')

  await page.getByRole('tab', { name: '扫码复印打印吊牌/贴纸' }).click()
  await scanNext('=2001=9=9&=CG1004=======#JY2044-Q卡其S')
  await says('JY2044-Q卡其S')
  await press('打印')
  // The parts come back as strings: 2001 went in as a number and is read as '2001'.
  expect(await printTag()).toMatchObject({ flowId: '2001', skuId: '9', orderId: 'CG1004' })
})
