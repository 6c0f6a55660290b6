/*
 * Takes the sampling of styles by factories through the browser, from opening a period to the
 * progress notes, and compares the outcome with the backend's records. Colleagues are played by
 * changing those records while a card or form is open. The later tests lean on saves being joined
 * with what is stored, and on a lost answer not leading to a second entry.
 */
import { expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { factoryRecords, periods, progressLines, sampledStyles } from '../../../../backend/samples/outsideSamples'
import {
  cardOf,
  choose,
  fill,
  front,
  loseAnswer,
  openApp,
  photo,
  pick,
  press,
  refuse,
  says,
  shows,
} from '../../../../tests/app'

const textsOf = (recordId: number) =>
  progressLines.inOrder((line) => line.recordId === recordId).map(({ pgDesc }) => pgDesc)

async function pickStyle(num: string) {
  await front.getByRole('combobox', { name: '款式编号' }).first().click()
  await front.getByPlaceholder('输入款式编号查询').fill(num)
  await front.getByRole('option', { name: num }).click()
}

test('a period is opened, a style entered, and a factory samples it until it is right', async () => {
  await openApp('pages/pattern/factoryTypeset/termTab', {}, 'designer')
  await choose('新增期数')
  await press('确定')
  await says('请输入打版期数名称')
  await fill('名称', '冬季打版')
  await press('确定')
  await says('新增成功')
  await cardOf('冬季打版').click()
  await shows('pages/pattern/factoryTypeset/index')
  await says('暂无数据')

  await choose('新增款')
  await pickStyle('JY2058-Q')
  await userEvent.upload(front.getByLabelText('选择图片').last(), ['a.png', 'b.png'].map(photo))
  await fill('备注', '按样衣改')
  await press('确定')
  await says('新增成功')
  // The style just entered comes first in all().
  const style = sampledStyles.all()[0]
  expect(style).toMatchObject({ periodId: periods.all()[0].id, memo: '按样衣改' })
  expect(style.detailImg.map(({ name }) => name)).toEqual(['a.png', 'b.png'])

  await press('新增打版')
  await press('确定')
  await says('请选择加工厂')
  await pick('加工厂', '远山制衣厂')
  await front.getByRole('combobox', { name: '给版时间' }).click()
  await front.getByRole('gridcell', { name: '15', exact: true }).click()
  await fill('工厂报价', '72')
  await fill('进度1', '领口,袖口照原版')
  await press('确定')
  await says('编辑成功')
  const work = factoryRecords.all()[0]
  expect(work).toMatchObject({ pcId: style.id, factoryId: 2, factoryRequirePrice: '72' })
  // The comma typed is half-width, the stored one full-width.
  expect(textsOf(work.id)).toEqual(['领口，袖口照原版'])

  await press('编辑')
  await press('删除进度1')
  // With its only line removed, the form numbers the next one 进度1 again.
  await front.getByText('添加进度').click()
  await fill('进度1', '二版已确认')
  await press('确定')
  await says('编辑成功')
  expect(textsOf(work.id)).toEqual(['二版已确认'])
})

test('pictures picked on a card are saved one after the other; what a colleague does meanwhile stays', async () => {
  await openApp('pages/pattern/factoryTypeset/index', { periodId: 1 }, 'designer')
  await says('JY2065-Q')
  const style = sampledStyles.get(1)
  const [first, second] = style.detailImg
  // The colleague drops the first picture and adds one after the page has read the style.
  style.detailImg = [second, { id: 990, path: 'category/55606b', url: '/static/category/55606b', name: '同事.png' }]
  style.memo = '同事写的'

  await userEvent.upload(front.getByLabelText('选择图片').last(), ['a.png', 'b.png', 'c.png'].map(photo))
  // The three uploads are saved in turn, on top of what is stored, so the colleague's list stays
  // in front and a, b, c follow.
  await expect
    .poll(() => sampledStyles.get(1).detailImg.map(({ name }) => name))
    .toEqual(['', '同事.png', 'a.png', 'b.png', 'c.png'])
  // The card still held it, but a picture that the user left alone must not come back.
  expect(sampledStyles.get(1).detailImg).not.toContainEqual(first)
  expect(sampledStyles.get(1).memo).toBe('同事写的')
})

test('a change that was refused stays on the card and can be saved again; one that arrived without an answer is done', async () => {
  await openApp('pages/pattern/factoryTypeset/index', { periodId: 1 }, 'designer')
  await says('JY2065-Q')
  refuse('sampleProductionCategoryUpdate', '系统繁忙')
  await pickStyle('JY2044-Q')
  await says('系统繁忙')
  // The refused choice stays on the card as unsaved, and a click on this note sends it again.
  await front.getByText('有改动还没有保存').click()
  await says('编辑成功')
  expect(sampledStyles.get(1).categoryId).toBe(2)

  // The style is stored but the answer gets lost. Read again, it equals the card, so nothing
  // counts as unsaved and the next choice goes through.
  loseAnswer('sampleProductionCategoryUpdate')
  await pickStyle('JY2031-C')
  await says(/没有收到服务器的回应/)
  await expect.element(front.getByText('有改动还没有保存')).not.toBeInTheDocument()
  await pickStyle('JY2058-Q')
  await says('编辑成功')
})

test('two people change a factory’s record, and each finds what the other wrote', async () => {
  await openApp('pages/pattern/factoryTypeset/index', { periodId: 1 }, 'designer')
  await press('编辑')
  // Two lines are stored, so the third is new. The colleague adds one as well, and both are kept,
  // the user's first.
  await fill('进度3', '二版合身')
  factoryRecords.get(1).factoryRequirePrice = '75'
  progressLines.add({ recordId: 1, pgDesc: '同事：等辅料' })
  await press('确定')
  await says('编辑成功')
  expect(factoryRecords.get(1).factoryRequirePrice).toBe('75')
  expect(textsOf(1)).toEqual(['已收到纸样和面料', '头版已寄回', '二版合身', '同事：等辅料'])
})

test('after a lost answer a style is not entered twice', async () => {
  await openApp('pages/pattern/factoryTypeset/index', { periodId: 1 }, 'designer')
  const before = sampledStyles.all().length
  await choose('新增款')
  await fill('备注', '只有一次')
  loseAnswer('sampleProductionCategoryAdd')
  await press('确定')
  await says('新增成功')
  // One more, not two: the lost answer must not lead to a second style.
  expect(sampledStyles.all()).toHaveLength(before + 1)
})
