/*
 * Works through the scanning pages for goods and their positions: putting a delivered SKU down,
 * finding and clearing it, setting up a zone with a printed label, and renaming a zone. Codes are
 * built with the same functions that the app uses, or taken from the printer, and fed in as scans.
 * Positions, lines and zones are the backend's own records, so the last check of each test reads
 * them directly.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { tagCode } from '@/domain/codes/garmentCodes'
import { zoneCode } from '@/domain/codes/linkCodes'
import { materialCode, positionCode } from '@/domain/codes/warehouseLabels'
import { commonCodes } from '../../../../backend/commonCodes'
import { deliveries, linesOf, orderOf } from '../../../../backend/deliveries/deliveries'
import { skus } from '../../../../backend/styles/styles'
import { depotConfig, positions } from '../../../../backend/warehouse/positions'
import { purchaseOrders } from '../../../../backend/warehouse/purchases/purchases'
import { cardOf, choose, fill, openApp, press, reply, says, scanNext } from '../../../../tests/app'
import { printed } from '../../../../tests/printer'

test('delivered goods are put down, found again and taken off by scanning', async () => {
  // Signed for but not yet examined for quality.
  const delivery = deliveries.find(({ signTime, qualityTime }) => !!signTime && !qualityTime)!
  const [line, ...others] = linesOf(delivery.id)
  const { code } = skus.get(line.skuId)
  const { orderId } = purchaseOrders.get(orderOf(delivery).purchaseOrderId)
  // A position outside the default depot of the tail, needed as a label that must be refused.
  const [shelf] = positions.all(({ depotId }) => depotId !== depotConfig.tailReceive)
  // Lies in the default depot but is not where the line is already, so that the check on
  // `depotDetailId` proves a move.
  const area = positions.all(({ id, depotId }) => depotId === depotConfig.tailReceive && id !== line.depotDetailId)[0]
  const labelOf = ({ id, position }: typeof area) => positionCode({ depotDetailId: id, position })

  await openApp('pages/orderSubPackage/goodsLocation/index', {}, 'inspector')
  await scanNext(tagCode({ stickerType: 1, flowId: delivery.id, skuId: line.skuId, orderId, lineGoodsNum: code }))
  await expect.element(page.getByRole('button', { name: code, pressed: true })).toBeVisible()
  // A position in the wrong depot and a label that is no position at all must get the same answer.
  for (const wrong of [labelOf(shelf), materialCode(5)]) {
    await scanNext(wrong)
    await says('只支持扫尾部收货设置的默认仓库的仓位二维码')
  }
  await scanNext(labelOf(area))
  await says(area.position)
  await choose('确定')
  await press('确认')
  await says('确认成功')
  expect(line.depotDetailId).toBe(area.id)
  // Only the scanned SKU moves; the other lines of the delivery stay where they are.
  expect(others.every(({ depotDetailId }) => depotDetailId !== area.id)).toBe(true)

  await page.getByRole('tab', { name: '位置查询货物' }).click()
  await scanNext(labelOf(area))
  // The position is now asked for its goods, which shows that the line put down above can be found
  // from the other side.
  await expect.element(page.getByRole('heading', { name: code })).toBeVisible()
  await choose('清除位置上的货物')
  await press('确认')
  await expect.element(page.getByRole('heading', { name: code })).not.toBeInTheDocument()
  expect(line.depotDetailId).toBeUndefined()
})

test('a new zone gets its label, which gives a position to it', async () => {
  const [area] = positions.all(({ depotId }) => depotId === depotConfig.tailReceive)
  await openApp('pages/orderSubPackage/goodsLocation/index', {}, 'inspector')
  await page.getByRole('tab', { name: '设置位置区域' }).click()
  // A well-formed zone code whose zone doesn't exist.
  await scanNext(zoneCode(999))
  await says('暂无当前二维码区域,请重新扫码')
  await choose('区域管理')
  await expect.element(page.getByRole('heading', { name: '1. A区' })).toBeVisible()
  await choose('新增')
  await page.getByLabelText('区域名称').fill('C区')
  await press('确定')
  const zone = cardOf('C区')
  await zone.getByRole('checkbox').click()
  // Runs the print inside `printed` to get hold of the code on the label. That very code is
  // scanned after the page has been opened anew.
  const [code] = await printed(() => choose('打印区域二维码'))

  await openApp('pages/orderSubPackage/goodsLocation/index', {}, 'inspector')
  await page.getByRole('tab', { name: '设置位置区域' }).click()
  await scanNext(code!)
  await says('C区')
  await scanNext(positionCode({ depotDetailId: area.id, position: area.position }))
  await says(area.position)
  await choose('确定')
  await press('确认')
  await says('操作成功')
  // The id of the new zone is known only to the backend, so the zone noted at the position is
  // turned into a code and compared with the label.
  expect(zoneCode(area.zone!)).toBe(code)
})

test('whoever renames a zone sees first that a colleague has just done so', async () => {
  await openApp('pages/orderSubPackage/goodsLocation/zone', {}, 'inspector')
  await cardOf('B区').getByRole('button', { name: '编辑' }).click()
  await fill('区域名称', 'B1区')
  const zone = commonCodes.find(({ value }) => value === 'B区')!
  // Comes after the form was opened and before it is saved, so the form still starts from the
  // older name. Choosing the colleague's version drops the typed name and leaves the stored one
  // alone.
  zone.value = '二楼B区'
  await press('确定')
  await reply(/同事刚才也修改过/, '看同事改的')
  await expect.element(page.getByLabelText('区域名称')).toHaveValue('二楼B区')
  expect(zone.value).toBe('二楼B区')
})
