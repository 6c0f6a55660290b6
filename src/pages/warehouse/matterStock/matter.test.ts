/*
 * Takes material stock through binding and splitting a strip, putting strips onto a position, and
 * merging two stock items. Each test first runs into the refusals of the dialogs, then completes
 * the action, and finally reads the stock behind the page to see that the quantities add up.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { sumBy } from '@/domain/arithmetic'
import { strips } from '../../../../backend/warehouse/purchases/strips'
import { lying } from '../../../../backend/warehouse/stock/stock'
import { cardOf, choose, loseAnswer, openApp, press, reply, says } from '../../../../tests/app'

const dialog = page.getByRole('dialog')
/**
 * The lookahead keeps out the card of XW1086旧, whose text contains the same number.
 */
const denim = cardOf(/XW1086(?!旧)/)

const open = () => openApp('pages/warehouse/matterStock/matter')

test('a strip is bound to its sequence code, and cut into pieces that add up to it', async () => {
  await open()
  await denim.getByRole('button', { name: '可用条数' }).click()
  await press('面料拆分')
  await says('请勾选一条数据')
  // A locator is resolved anew at each use, so this one serves for splitting as well as for
  // binding.
  const strip = dialog.getByRole('article').filter({ hasText: '条数编码 1007' })
  await strip.getByRole('checkbox').click()

  await press('绑定序列码')
  await page.getByPlaceholder('序列码').fill('12345')
  await press('确定')
  await says('请填写正确的序列号')
  await page.getByPlaceholder('序列码').fill('202400000019')
  loseAnswer('bindingSequence')
  await press('确定')
  await says('保存成功')
  expect(strips.get(7).sequenceNum).toBe('202400000019')

  await press('面料拆分')
  // The strip holds 88, so 305 is refused, and the typed text stays for correction. With 30.5 in
  // the last field, 88 − 30.5 = 57.5 remains on the strip.
  await strip.getByLabelText('米数').last().fill('305')
  await press('确定')
  await says('拆分数之和不能大于88')
  await expect.element(strip.getByLabelText('米数').last()).toHaveValue('305')
  await strip.getByLabelText('米数').last().fill('30.5')
  // The split must be booked once although its answer is lost; a second booking would add another
  // piece to the list below.
  loseAnswer('majorsStrip/split')
  await press('确定')
  await says('拆分成功!')
  // The original strip comes first, followed by what was cut from it, which gives the order 57.5,
  // 30.5.
  const pieces = [strips.get(7), ...strips.all((each) => each.sourceStripNum === '1007')]
  expect(pieces.map(({ id }) => sumBy(lying({ stripId: id, depotDetailId: 1 }), 'quantity'))).toEqual([57.5, 30.5])
})

test('incoming strips are put onto a position from the list', async () => {
  await open()
  await denim.getByRole('button', { name: '上架' }).click()
  await press('确认')
  await says('请选择入库条数')
  await page.getByRole('combobox', { name: '入库条数' }).click()
  // Confirming the list without a tick is refused, and the list stays open for the choice.
  await press('确定')
  await says('请勾选数据')
  await dialog.getByRole('checkbox', { name: '第1行' }).click()
  await press('确定')
  await page.getByRole('combobox', { name: '仓位' }).click()
  await page.getByText('M-09-01').click()
  await press('确认')
  await says('上架成功')
  await expect.element(denim).toHaveTextContent(/仓位库存 ?275/)
  expect(lying({ stripId: 8 })[0].depotDetailId).toBe(4)
})

test('the stock of a material that was entered twice becomes one', async () => {
  // Option names match by part, so the filter XW1086 also offers XW1086旧. The second argument then
  // names the one that is meant.
  const add = async (num: string, shown = num) => {
    await page.getByRole('combobox', { name: '请选择需要合并的物料' }).click()
    await page.getByPlaceholder('输入筛选').fill(num)
    await page.getByRole('option', { name: shown }).click()
  }
  await open()
  await choose('库存合并')
  await add('NK1120')
  await add('XW1086旧')
  // NK1120 is kept in another unit than the fabric, so this pair can't be merged.
  await says('单位不同的物料不能进行合并')
  await press('删除')
  await add('XW1086旧')
  await add('XW1086', 'XW1086-')
  await page.getByRole('combobox', { name: '请选择合并库存后的物料' }).click()
  await page.getByRole('option').first().click()
  loseAnswer('goodsStock/majorMerge')
  await press('确认')
  await reply('合并后不能恢复，是否确认合并')
  await says('合并成功')
  // All stock ends up under item 1, and nothing may be left under item 3.
  expect(sumBy(lying({ goodsStockId: 1 }), 'quantity')).toBe(315)
  expect(lying({ goodsStockId: 3 })).toEqual([])
})
