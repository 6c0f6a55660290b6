/*
 * Walks the packaging desk as the keeper does, from the list of out orders into one order and
 * back, and checks both what the pages say and what the backend then holds. The orders, lines and
 * bookings are read straight from the backend's own modules, so a page that merely claims success
 * fails here. Stock is compared as a difference around the step under test, with `there` read just
 * before it and again after. An order has to have lines, picked quantities and, where its type
 * asks for it, an audit before its goods can leave; the tests try the refusals first and then the
 * way through.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { nextTick } from 'vue'
import { sumBy } from '@/domain/arithmetic'
import { packagingCode } from '@/domain/codes/warehouseLabels'
import { addOutLine, linesOf, outOrders } from '../../../backend/warehouse/outOrders/outOrders'
import { bookings, lying, stockItemOf } from '../../../backend/warehouse/stock/stock'
import { cardOf, choose, front, loseAnswer, openApp, press, reply, says, scanNext, shows } from '../../../tests/app'
import { touch } from '../../../tests/thumb'

const desk = 'pages/warehouse/materielCheckout'

/**
 * A locator looks its card up anew at each use, so this one constant serves every page the tests
 * pass through.
 */
const bags = cardOf('自封袋30*40').last()
const tickBags = () => bags.getByRole('checkbox').click()
/**
 * The exact match matters: 领用数量 and 外发数量 contain 数量 as well and would be found too.
 */
const quantityAt = (place: string) =>
  front.getByRole('article').filter({ hasText: place }).getByLabelText('数量', { exact: true })
/**
 * Sums over all places, so it tells that goods left or came back, not from where.
 */
const there = () => sumBy(lying({ goodsStockId: stockItemOf(4, 1).id }), 'quantity')

test('packaging leaves from two places as the keeper has chosen, and comes back when that is revoked', async () => {
  await openApp(desk, {}, 'keeper')
  await cardOf('CK000003').getByRole('heading').click()
  await shows('pages/warehouse/materielinfo')
  await tickBags()
  await choose('确认出库')
  // No place has been picked for the line yet.
  await says('序号为1的数据外发数量不正确!')

  await bags.getByRole('button', { name: '外发数量' }).click()
  await quantityAt('B-01-01').fill('400')
  // 400 + 200 = 600 is more than the 500 of the line; with 100 in its place the sum fits exactly.
  await quantityAt('暂存位').fill('200')
  await press('确认')
  await says('所选数量不能大于外发数量')
  await quantityAt('暂存位').fill('100')
  await press('确认')
  await says('保存成功')
  await expect.element(bags).toHaveTextContent('500(500)')

  const before = there()
  await choose('确认出库')
  await says('出库成功')
  await expect.element(bags).toHaveTextContent('已确认')
  expect(there()).toBe(before - 500)
  // One booking holds both places. A bare sort compares as text, where "-100" comes before "-400",
  // hence this order.
  expect(
    bookings
      .all()[0]
      .changes.map(({ quantity }) => quantity)
      .sort(),
  ).toEqual([-100, -400])
  await tickBags()
  await choose('撤销出库')
  await reply('是否撤销出库')
  await says('已撤销')
  expect(there()).toBe(before)
})

test('a colleague gets packaging that was scanned, once the order is audited; what another keeper adds stays', async () => {
  await openApp(desk, {}, 'keeper')
  await choose('领用')
  await says('添加成功')
  const { id, num } = outOrders.all()[0]
  await cardOf(num).getByRole('heading').click()
  await shows('pages/warehouse/materielinfo')
  await choose('确认出库')
  // The missing audit is reported although the order has no lines yet.
  await says('请先审核出库单')

  await scanNext(packagingCode(1))
  await bags.getByLabelText('领用数量').fill('30')
  await bags.getByRole('button', { name: '出库数' }).click()
  await quantityAt('B-01-01').fill('9000')
  await press('确认')
  await says('数量不能大于可用数量')
  await quantityAt('B-01-01').fill('30')
  // Added behind the page's back while the dialog is open: saving the 30 must leave this line as
  // it is.
  addOutLine(id, { depotType: 4, refId: 2, kind: 0 }, { asked: 5 })
  await press('确认')
  await says('保存成功')
  expect(linesOf(id).map(({ refId, asked }) => [refId, asked])).toEqual([
    [2, 5],
    [1, 30],
  ])

  await openApp(desk, {}, 'keeper')
  await cardOf(num).getByRole('button', { name: '审核生效' }).click()
  await says('审核成功')
  await cardOf(num).getByRole('heading').click()
  await shows('pages/warehouse/materielinfo')
  // Only the bags get ticked, so 30 leave and the other keeper's line isn't part of the
  // difference.
  const before = there()
  await tickBags()
  await choose('确认出库')
  await says('出库成功')
  await expect.element(bags).toHaveTextContent(/领用数量 ?30/)
  expect(there()).toBe(before - 30)
})

test('a line whose answer was lost is saved once; the last one goes with its order', async () => {
  await openApp(desk, {}, 'keeper')
  await choose('领用')
  await says('添加成功')
  const { id, num } = outOrders.all()[0]
  await cardOf(num).getByRole('heading').click()
  await shows('pages/warehouse/materielinfo')
  await scanNext(packagingCode(1))
  await bags.getByLabelText('领用数量').fill('30')

  // The save reaches the backend but the page never hears so. A blind second try would show as a
  // second card or a second 30.
  loseAnswer('outCommonDetailMaterialSave')
  await choose('保存明细')
  await says('保存成功')
  await expect.element(cardOf('2. 自封袋')).not.toBeInTheDocument()
  expect(linesOf(id).map(({ asked }) => asked)).toEqual([30])

  await tickBags()
  await choose('删除行')
  // The order's only line is refused, and the card has to stay.
  await says('至少保留一条明细。不再领用时，请删除整张出库单')
  await expect.element(bags).toBeVisible()
})

test('a factory gets packaging ahead of its orders; a line that has not left can be deleted', async () => {
  await openApp(desk, {}, 'keeper')
  await choose('工厂预给')
  await press('确认')
  await says('请选择加工厂')
  await front.getByRole('combobox').click()
  await page.getByRole('option').first().click()
  await press('确认')
  await says('添加成功')
  await cardOf(outOrders.all()[0].num).getByRole('heading').click()
  await shows('pages/warehouse/materielinfo2')

  await scanNext(packagingCode(1))
  await bags.getByLabelText('预给数量').fill('20')
  await choose('保存明细')
  await says('保存成功')
  await scanNext(packagingCode(1))
  await says('该包材已在列表中，序号为1')
  // This line is never saved, so it can go again without touching the order.
  await scanNext(packagingCode(2))
  await cardOf('2. 锦云吊牌').getByRole('checkbox').click()
  await choose('删除行')
  await expect.element(cardOf('2. 锦云吊牌')).not.toBeInTheDocument()
  await tickBags()
  await choose('确认出库')
  // The 20 that were asked for aren't enough: the places they come from must be picked, too.
  await says('序号为1：请选择出库数')
  await bags.getByRole('button', { name: '出库数' }).click()
  await quantityAt('B-01-01').fill('20')
  await press('确认')
  await expect.element(bags).toHaveTextContent(/出库数 ?20/)
  const before = there()
  await choose('确认出库')
  await says('出库成功')
  expect(there()).toBe(before - 20)
  await tickBags()
  await choose('删除行')
  await says('已出库的数据无法删除')
})

test('a second tap on "领用" makes no second order, a later one does', async () => {
  await openApp(desk, {}, 'keeper')
  await expect.element(cardOf('CK000003')).toBeVisible()
  const made = outOrders.all().length
  const button = front.getByRole('toolbar').getByRole('button', { name: '领用', exact: true }).element()
  const { x, y } = button.getBoundingClientRect()
  /** Answers how many orders that has made in all. */
  async function tapAfter(pause: number) {
    // The pause is added to the time the touch is given; nobody waits for it to pass.
    touch(button, performance.now() + pause, [x + 5, y + 5])
    await nextTick() // the button shows that it runs
    await expect.poll(() => button.classList.contains('busy')).toBe(false)
    return outOrders.all().length - made
  }
  // The counts are running totals, taken one after the other: the tap after 300 adds none, the one
  // after 3000 adds the second order.
  expect([await tapAfter(1000), await tapAfter(300), await tapAfter(3000)]).toEqual([1, 1, 2])
})
