/*
 * Takes one entry of finished work through its whole life as the administrator: refused while no
 * person is chosen, then added, corrected and deleted. After each change the statistics are asked
 * for the worker's pieces and their worth, so that the entry is checked both in the records and in
 * what he is credited with.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { personalRegisterStatistics } from '@/api/production/productionOrderApi'
import { memberIds } from '../../../../backend/people/accounts'
import { registers } from '../../../../backend/production/pieceWork/registers'
import { cardOf, choose, front, openApp, press, says } from '../../../../tests/app'

const { worker } = memberIds

const field = (name: string) => front.getByRole('combobox', { name, exact: true })
/**
 * Not every register needs to have an `entry`, hence the optional access.
 */
const entered = () => registers.find(({ entry }) => entry?.name === '查货')

/** Pieces and worth of what the worker sees himself. */
async function counted() {
  const all = {
    startTime: '',
    endTime: '',
    userId: worker,
    stepName: '查货',
    classId: '',
    currentPage: 1,
    pageSize: 10,
  }
  // `total` is the worth and `totalQuantity` the pieces; they are returned with the pieces first,
  // so 30 pieces at 0.1 give [30, 3].
  const { total, totalQuantity } = (await personalRegisterStatistics(all)).data
  return [totalQuantity, total]
}

test('a forgotten day is entered, counts for the worker, and can be corrected and deleted', async () => {
  await openApp('pages/workbench/enter/index', {}, 'administrator')
  await choose('新增完工')
  await press('确认')
  await says('请选择人员姓名')
  await field('人员姓名').click()
  await front.getByPlaceholder('按输入搜索').fill('李秀英')
  await page.getByRole('checkbox', { name: '李秀英' }).click()
  await press('确定')
  await field('SKU编号').click()
  await front.getByPlaceholder('输入筛选').fill('JY2031-C米白S')
  await page.getByRole('option', { name: 'JY2031-C米白S', exact: true }).click()
  await field('工序').click()
  await page.getByRole('option', { name: '查货', exact: true }).click()
  await page.getByLabelText('件数').fill('30')
  for (const time of ['接收时间', '完工时间']) {
    await field(time).click()
    await press('确定')
    // Waits until the chosen time stands in the field before the next picker is opened.
    await expect.element(field(time)).toHaveTextContent(/\d{2}:\d{2}:\d{2}$/)
  }
  await press('确认')
  await says('新增成功')
  expect(entered()).toMatchObject({ quantity: 30, entry: { userId: worker, type: 3, price: 0.1 } })
  expect(await counted()).toEqual([30, 3])

  const card = cardOf('查货')
  await card.click()
  await expect.element(field('人员姓名')).toHaveTextContent('李秀英')
  await page.getByLabelText('件数').fill('28')
  // The price changes in the record while the form is open. The correction to 28 must leave it
  // alone: 28 at 0.2 is 5.6, whereas the old price would give 2.8.
  entered()!.entry!.price = 0.2
  await press('确认')
  await says('编辑成功')
  await expect.element(card).toHaveTextContent(/件数 ?28/)
  expect(await counted()).toEqual([28, 5.6])

  await card.getByRole('button', { name: '删除' }).click()
  await says('是否删除该数据')
  await press('删除')
  await says('删除数据s成功')
  await expect.element(card).not.toBeInTheDocument()
  expect(await counted()).toEqual([0, 0])
})
