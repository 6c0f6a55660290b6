/*
 * Drives the goods-fetching pages in a browser and checks each step twice, on screen and in the
 * `procurements` store. One record, known by its number 556, is added, linked to a style, given a
 * memo and deleted, so the steps depend on their order. In between, the stored record is changed
 * directly, as a colleague's edit would change it.
 */
import { expect, test } from 'vitest'
import { procurements } from '../../../../backend/samples/outsideSamples'
import { styles } from '../../../../backend/styles/styles'
import { cardOf, choose, fill, front, loseAnswer, openApp, press, reply, says, shows } from '../../../../tests/app'

/**
 * Looked up anew at each call, and relies on the newest record coming first.
 */
const lastFetch = () => procurements.all()[0]
const bought = styles.find(({ categoryNum }) => categoryNum === 'MS3007-A')!

test('goods are fetched in a period; when they have their style, what was ordered of it shows', async () => {
  await openApp('pages/pattern/marketProcurement/termTab', {}, 'purchaser')
  await front.getByPlaceholder('搜索款号').fill('3007')
  await press('查询')
  await cardOf('沙河拿货第1期').click()
  await shows('pages/pattern/marketProcurement/index')
  await choose('新建')
  await fill('拿货供应商', '十三行3楼')
  await fill('拿货款号', '556')
  await front.getByRole('combobox', { name: '拿货时间' }).click()
  await front.getByRole('gridcell', { name: '1', exact: true }).first().click()
  loseAnswer('fetchGoodsRecordAdd')
  await press('确定')
  await says('新增成功')
  expect(procurements.all(({ fetchNum }) => fetchNum === '556')).toHaveLength(1)

  lastFetch().fetchTime = '2020-01-01' // before the style was ordered
  // The open page still holds the old supplier. Picking a style must save the style without
  // writing that old value back.
  lastFetch().supplier = '同事改的供应商'
  await cardOf('556').getByRole('combobox', { name: '款式编号' }).click()
  await front.getByPlaceholder('输入款式编号查询').fill('3007')
  await front.getByRole('option', { name: 'MS3007-A' }).click()
  await says('编辑成功')
  expect(lastFetch()).toMatchObject({ categoryId: bought.id, supplier: '同事改的供应商' })
  // None of these was typed in the form: they come from the linked style and its order. Exact
  // matching is needed because 杏色 is also part of MS3007-A杏色L.
  for (const text of ['CG1010', '杏色', 'M、L', 'MS3007-A杏色L'])
    await expect.element(cardOf('556').getByText(text, { exact: true })).toBeVisible()

  await cardOf('556').getByRole('combobox', { name: '备注' }).click()
  await front.getByPlaceholder('请输入备注').fill('返单')
  await press('确认')
  await says('编辑成功')
  expect(lastFetch().memo).toBe('返单')

  await cardOf('556').getByRole('button', { name: '删除' }).click()
  await reply('您确认要删除吗?', '删除')
  await says('删除成功')
  expect(procurements.find(({ fetchNum }) => fetchNum === '556')).toBeUndefined()
})

test('a period that holds something is not deleted', async () => {
  await openApp('pages/pattern/marketProcurement/termTab', {}, 'purchaser')
  await cardOf('沙河拿货第1期').getByRole('button', { name: '删' }).click()
  await reply('是否确认删除?', '删除')
  await says('该期数已有款式，不能删除')
})
