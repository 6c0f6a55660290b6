/*
 * Takes stock of goods on the shelves and compares what the page shows with what the backend
 * holds. The tests scan or choose a place and goods, change the quantity that the page fills in,
 * and confirm. Colleagues book in the meantime, so a count must be held against the stock as it is
 * now and not as it was when the page loaded. Clearing a place and revoking a receipt are covered
 * too, both with a lost answer.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { sumBy } from '@/domain/arithmetic'
import { materialCode, packagingCode, positionCode } from '@/domain/codes/warehouseLabels'
import { memberIds } from '../../../backend/people/accounts'
import { acting } from '../../../backend/people/acting'
import { positions } from '../../../backend/warehouse/positions'
import { book, lying, portion, stockItemOf, taken } from '../../../backend/warehouse/stock/stock'
import {
  cardOf,
  choose,
  front,
  loseAnswer,
  openApp,
  press,
  refuse,
  reply,
  says,
  scanNext,
  tab,
} from '../../../tests/app'

const { keeper } = memberIds

/**
 * The names are those on the shelves; an unknown one throws here instead of searching a wrong
 * place.
 */
const idOf = (name: string) => positions.find(({ position }) => position === name)!.id
const label = (name: string) => positionCode({ depotDetailId: idOf(name), position: name })

/**
 * For refusals that come at once, before any question has to be confirmed.
 */
async function refused(action: string, reason: string) {
  await choose(action)
  await says(reason)
}

async function confirm(action: string, success: string) {
  await choose(action)
  await press('确认')
  await says(success)
}

test('what a keeper counts on a shelf is what lies there, and stands in the records', async () => {
  const { id: goodsStockId } = stockItemOf(4, 1)
  // Gives 0 for a shelf on which none of these goods lie.
  const lies = (name: string) => sumBy(lying({ goodsStockId, depotDetailId: idOf(name) }), 'quantity')
  await openApp('pages/warehouse/packing/packing', undefined, 'keeper')
  await choose('新增盘点')
  await says('请扫描商品二维码')
  await scanNext(label('B-01-01'))
  await says('在当前仓位中未找到该商品')
  await scanNext(packagingCode(1))
  await expect.element(page.getByRole('combobox', { name: '商品编码' })).toHaveTextContent('自封袋30*40')
  const quantity = page.getByRole('spinbutton', { name: '数量' })
  await expect.element(quantity).toHaveValue('3000')
  await refused('确认盘点', '请修改盘点数量')

  // A shelf for materials is refused for packaging, and the place chosen before stays.
  await scanNext(label('M-01-01'))
  await says('请扫描包材仓位二维码')
  await expect.element(page.getByRole('combobox', { name: '仓位' })).toHaveTextContent('B-01-01')
  // This shelf is accepted, but none of the bags lie there, so there is nothing to count against.
  await scanNext(label('B-01-02'))
  await expect.element(page.getByRole('combobox', { name: '仓位' })).toHaveTextContent('B-01-02')
  await quantity.fill('5')
  await refused('确认盘点', '在当前仓位中未找到该商品')

  // Going back to the first shelf replaces the 5 that was typed with the 3000 on record.
  await scanNext(label('B-01-01'))
  await expect.element(quantity).toHaveValue('3000')
  await quantity.fill('2990.5')
  await refused('确认盘点', '请填写正确数量')
  await quantity.fill('2990')
  // Scanning the same place and goods again must leave the typed 2990 alone; filling in 3000 anew
  // would lose the count.
  await scanNext(label('B-01-01'))
  await scanNext(packagingCode(1)) // to be sure
  await confirm('确认盘点', '新增成功')
  expect([lies('B-01-01'), lies('B-01-02')]).toEqual([2990, 0])

  history.back()
  await tab('包材盘点')
  // 2990 counted against 3000 on record.
  await expect.element(cardOf('2990').first()).toHaveTextContent(/差异数 ?-10/)
  await choose('新增盘点')
  await says('提示：请填写盘点后的数量')
  await press('确认')
  await says('请选择商品编码')
  await front.getByRole('combobox', { name: '商品编码' }).click()
  await front.getByPlaceholder('输入筛选').fill('自封袋')
  await front.getByRole('option', { name: '自封袋30*40' }).click()
  await expect.element(quantity).toHaveValue('2990')
  await quantity.fill('2980')
  // The colleague takes 100 bags, which leaves 2890 while the page still knows 2990. The typed
  // 2980 is therefore held back twice, and the new count of 2880 differs by -10, not by -110.
  const bags = lying({ goodsStockId, depotDetailId: idOf('B-01-01') })
  book(9, taken(portion(bags, 100)), acting(keeper)) // by a colleague
  await press('确认')
  await says('库存已变动，请刷新后重新盘点')
  await press('确认')
  await reply('盘点期间库存有变动，请核对实物后确认', '取消')
  await quantity.fill('2880')
  await press('确认')
  await says('新增成功')
  await expect.element(cardOf('2880').first()).toHaveTextContent(/差异数 ?-10/)
})

test('what was stored of other goods is not what the chosen ones are counted against', async () => {
  await openApp('pages/warehouse/addInventory', undefined, 'keeper')
  await scanNext(materialCode(5))
  const goods = front.getByRole('combobox', { name: '商品编码' })
  await expect.element(goods).toHaveTextContent('树脂纽扣NK1120')
  // The goods change but their stock cannot be fetched. The buttons' stock from the scan before
  // must not stay behind as the basis for the zips.
  refuse('goodsStockListDepots', '仓库查询失败')
  await goods.click()
  await front.getByPlaceholder('输入筛选').fill('拉链')
  await front.getByRole('option', { name: '尼龙拉链LL0520' }).click()
  await says('仓库查询失败')
  await refused('确认盘点', '请选择商品编码')
})

test('rolls are counted one by one: one is shorter, one is gone', async () => {
  await openApp('pages/warehouse/addInventory', undefined, 'keeper')
  await scanNext(materialCode(2))
  await expect.element(page.getByLabelText('1006的数量')).toHaveValue('92')
  await refused('确认盘点', '请修改盘点数量')
  // A comma is not taken as a decimal point. Unlike bags, rolls may have fractions, as 90.25
  // shows.
  await page.getByLabelText('1006的数量').fill('90,25')
  await refused('确认盘点', '1006的数量只能输入数字')
  await page.getByLabelText('1006的数量').fill('90.25')
  // Removing the row tells that this roll is gone.
  await page.getByRole('row').filter({ hasText: '1007' }).getByRole('button', { name: '删除' }).click()
  await scanNext(label('M-01-01'))
  await scanNext(materialCode(2)) // to be sure
  await confirm('确认盘点', '新增成功')
  const rolls = lying({ goodsStockId: stockItemOf(2, 2).id, depotDetailId: idOf('M-01-01') })
  // Only one roll is left on the shelf, with its new length, so the second scan of place and goods
  // has not brought the other one back.
  expect(rolls.map(({ stripId, quantity }) => [stripId, quantity])).toEqual([[6, 90.25]])
})

test('stock is found by its place and set to nothing; a wrong receipt is taken back', async () => {
  const buttons = { goodsStockId: stockItemOf(2, 5).id }
  const place = { ...buttons, depotDetailId: idOf('M-09-01') }
  book(12, [{ ...place, quantity: 12 }], acting(keeper))
  await openApp('pages/warehouse/position/position', undefined, 'keeper')
  await tab('物料仓位库存')
  await refused('一键盘0', '请勾选数据')
  await cardOf('M-09-01').getByRole('checkbox').click()
  // The tick was set when 12 lay there, and now there are 42. Clearing has to stop, or the
  // colleague's 30 would vanish unseen.
  book(12, [{ ...place, quantity: 30 }], acting(keeper)) // a colleague's
  await refused('一键盘0', '库存已变动，请核对后重新勾选')
  await expect.element(cardOf('M-09-01')).toHaveTextContent('42个')
  // The refusal has taken the tick away, so this click sets it again, now for 42.
  await cardOf('M-09-01').getByRole('checkbox').click()
  loseAnswer('positionClearingByQuantity')
  await confirm('一键盘0', '一键盘0成功')
  await expect.element(cardOf('M-09-01')).not.toBeInTheDocument()
  expect(lying(place)).toEqual([])

  // Place 0 means not yet on a shelf. The description makes this receipt easy to find among the
  // others.
  book(12, [{ ...buttons, depotDetailId: 0, quantity: 70 }], acting(keeper), { opeDesc: '重复入库' })
  await openApp('pages/warehouse/position/position', { tab: 3, num: 'NK1120' })
  const waiting = cardOf('树脂纽扣NK1120').first()
  // The 400 that were waiting before and the 70 booked by mistake.
  await expect.element(waiting).toHaveTextContent(/470个/)
  await waiting.getByRole('button', { name: '明细' }).click()
  await cardOf('重复入库').getByRole('button', { name: '撤销' }).click()
  await says('其它入库+70')
  loseAnswer('deleteOtherStock')
  await press('确认')
  await says('其它入库：撤销成功')
  await expect.element(waiting).toHaveTextContent(/400个/)
  // Just the 70 are gone, although the answer to the revoking was lost.
  expect(sumBy(lying({ ...buttons, depotDetailId: 0 }), 'quantity')).toBe(400)
})
