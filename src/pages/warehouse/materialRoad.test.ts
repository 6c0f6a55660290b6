/*
 * Takes material along its whole way: received by label, put onto a position, shown in the stock
 * list with its ledger, revoked, and freed from a lock. Labels are built from the backend's own
 * records, so a scan refers to goods that exist there. Quantities are checked on the screen and
 * again as sums over what lies in the backend's stock. Receipts first lie under depotDetailId 0,
 * and only from there can they be revoked.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { sumBy } from '@/domain/arithmetic'
import { positionCode } from '@/domain/codes/warehouseLabels'
import { financeBills } from '../../../backend/finance/bills'
import { positions } from '../../../backend/warehouse/positions'
import { purchaseCode } from '../../../backend/warehouse/purchases/purchaseCodes'
import { strips } from '../../../backend/warehouse/purchases/strips'
import { locked, lying, stockItemOf } from '../../../backend/warehouse/stock/stock'
import { cardOf, loseAnswer, openApp, press, says, scanNext } from '../../../tests/app'

/**
 * Looks the position up by name, scans its label, and waits until the form shows it, so that the
 * next press already sends it.
 */
async function scanPosition(name: string) {
  const { id, position } = positions.find((each) => each.position === name)!
  await scanNext(positionCode({ depotDetailId: id, position }))
  await expect.element(page.getByRole('combobox', { name: '仓位' })).toHaveTextContent(name)
}

/** The first delivery: three strips of cotton. */
const label = () => purchaseCode(1, strips.get(1))
/**
 * A function, so the stock item is looked up when a test asks for it and not when the module
 * loads.
 */
const cotton = () => ({ goodsStockId: stockItemOf(2, 1).id })

test('a delivery comes in by its strips, is put onto a position, and shows in the stock list with its ledger', async () => {
  await openApp('pages/warehouse/materiel')
  await scanNext(label())
  await expect.element(page.getByLabelText('商品编码')).toHaveValue('精梳棉汗布JM3201')
  await says('75公斤')
  // Strips are confirmed first; that gives them their numbers and fills in the total of 75 that is
  // then booked.
  await press('确认条数')
  await says('条数编号：1001')
  await expect.element(page.getByLabelText('确认数量')).toHaveValue('75')
  await press('确认入库')
  await press('确认')
  await says('入库成功')
  // Each of the three strips is a lot of its own, still in incoming stock.
  expect(lying(cotton()).map(({ depotDetailId }) => depotDetailId)).toEqual([0, 0, 0])

  await openApp('pages/warehouse/grounding')
  await scanNext(label())
  await page.getByRole('combobox', { name: '入库条数' }).click()
  await press('确定')
  await expect.element(page.getByLabelText('数量')).toHaveValue('75')
  const garments = positions.find(({ position }) => position === 'C-01-01')!
  // A position for garments is refused for fabric. It must not stay in the form, so a position for
  // materials is scanned next.
  await scanNext(positionCode({ depotDetailId: garments.id, position: garments.position }))
  await says('请扫描物料仓位二维码')
  await scanPosition('M-01-02')
  await press('确认上架')
  await press('确认')
  await says('上架成功')
  expect(sumBy(lying({ ...cotton(), depotDetailId: 2 }), 'quantity')).toBe(75)

  await openApp('pages/warehouse/matterStock/matter')
  const card = cardOf('精梳棉汗布JM3201')
  await card.getByRole('button', { name: '进货仓库存' }).click()
  const ledger = page.getByRole('dialog').getByRole('article')
  // The ledger keeps both steps: 75 come into incoming stock, then the same 75 leave it as three
  // strips and are added at the position.
  await expect.element(ledger.filter({ hasText: '采购入库' })).toHaveTextContent('进货仓增减数 +75')
  await expect.element(ledger.filter({ hasText: 'M-01-02' })).toHaveTextContent('进货仓增减数 -75 (-3条)仓位增减数 +75')
})

test('a receipt is revoked while it lies in incoming stock, and can be booked again; one put away stays', async () => {
  await openApp('pages/warehouse/matterStock/matter')
  await page
    .getByRole('article')
    .filter({ hasText: /斜纹牛仔布XW1086(?!旧)/ })
    .getByRole('button', { name: '进货仓库存' })
    .click()
  const receipts = page.getByRole('dialog').getByRole('article').filter({ hasText: '采购入库' })
  // The 180 have been put away, so this receipt is refused. The 95 below still lie in incoming
  // stock.
  await receipts.filter({ hasText: '+180' }).getByRole('button', { name: '撤销' }).click()
  await press('确认')
  await says('货物已上架、移仓或出库，不能撤销')
  const bill = financeBills.find(({ orderId }) => orderId === 'CG1003')!
  // The bill is voided and marked unpaid before the revocation, since a receipt on a valid bill
  // could not be taken back.
  Object.assign(bill, { isVoid: true, payStatus: 0 }) // what is on a bill stays
  await receipts.filter({ hasText: '+95' }).getByRole('button', { name: '撤销' }).click()
  await press('确认')
  await says('撤销成功')
  await expect.element(receipts.filter({ hasText: '+95' })).not.toBeInTheDocument()
  // With the 95 gone, 180 are left. Booking the same label again below brings the stock to 180 +
  // 95 = 275.
  expect(sumBy(lying({ goodsStockId: 1 }), 'quantity')).toBe(180)

  await openApp('pages/warehouse/materiel')
  await scanNext(purchaseCode(6, strips.get(8)))
  await expect.element(page.getByLabelText('确认数量')).toHaveValue('95')
  await press('确认入库')
  await press('确认')
  await says('入库成功')
  expect(sumBy(lying({ goodsStockId: 1 }), 'quantity')).toBe(275)
})

test('a lock is released', async () => {
  await openApp('pages/warehouse/matterStock/matter')
  const card = cardOf(/斜纹牛仔布XW1086(?!旧)/)
  await card.getByRole('button', { name: '锁定库存数' }).click()
  const dialog = page.getByRole('dialog')
  // Without a tick there is nothing to release, and the dialog stays open for the choice.
  await dialog.getByRole('button', { name: '取消锁单' }).click()
  await says('请选择数据')
  await dialog.getByRole('checkbox').click()
  await dialog.getByRole('button', { name: '取消锁单' }).click()
  // The answer to the release is lost, yet the page has to find out that it was done and report
  // success. After it the whole 275 are available and no lock is left in the backend.
  loseAnswer('cancelLock')
  await press('确认')
  await says('取消锁定成功')
  await expect.element(card).toHaveTextContent(/可用库存 ?275/)
  expect(locked({})).toEqual([])
})
