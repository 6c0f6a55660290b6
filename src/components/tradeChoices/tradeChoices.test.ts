/*
 * Runs the choosers for suppliers, styles, colours, sizes, compositions and garment parts on a
 * gallery page of the app, against the test backend. Each test opens the gallery, works through a
 * field or sheet by its visible names, and waits for the message or text that follows. Where a
 * list itself is changed, the backend's `commonCodes` are read as well, as a message alone doesn't
 * show what was stored.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { codeType } from '@/domain/styles/commonCode'
import { commonCodes } from '../../../backend/commonCodes'
import { cardOf, fill, openApp, press, says } from '../../../tests/app'

/**
 * The name must match exactly, because 成分 is also a part of 每色成分.
 */
const field = (name: string) => page.getByRole('combobox', { name, exact: true })
/** A line of the gallery that opens a sheet. */
const line = (name: string) => page.getByRole('button', { name }).filter({ hasText: new RegExp(`^${name}`) })

const openGallery = () => openApp('gallery', { only: 'tradeChoices' })

test('what was switched off is named where it was chosen, and offered nowhere else', async () => {
  await openGallery()
  // 兴隆纺织 is named while it is the value. Once another supplier has been chosen, it is missing from
  // the options.
  await expect.element(field('供应商')).toHaveTextContent('兴隆纺织')
  await field('供应商').click()
  await page.getByRole('option', { name: '仓库存货' }).click()
  await expect.element(field('供应商')).toHaveTextContent('仓库存货')
  await field('供应商').click()
  await expect.element(page.getByRole('option', { name: '恒润针织' })).toBeVisible()
  await expect.element(page.getByRole('option', { name: '兴隆纺织' })).not.toBeInTheDocument()
})

test('a style is found by a part of its number', async () => {
  await openGallery()
  await expect.element(field('款式编号')).toHaveTextContent('JY2044-Q')
  await field('款式编号').click()
  await page.getByPlaceholder('输入款式编号查询').fill('2058')
  await page.getByRole('option', { name: 'JY2058-Q' }).click()
  await expect.element(field('款式编号')).toHaveTextContent('JY2058-Q')
})

test('colours are ticked, and the company adds and deletes its own', async () => {
  await openGallery()
  await field('颜色').click()
  const word = page.getByPlaceholder('模糊搜索')
  await press('添加')
  await says('请输入颜色')
  // Both colours are refused as known, so adding compares with the existing ones first.
  for (const known of ['黑色', '雾霾蓝']) {
    await word.fill(known)
    await press('添加')
    await says('当前颜色已经存在')
  }
  await word.fill('脏粉')
  // The typed word also filters the colours, so 黑色 is hidden until the new colour has been added.
  await expect.element(page.getByRole('button', { name: '黑色', exact: true })).not.toBeInTheDocument()
  await press('添加')
  await says('添加成功')
  await press('脏粉')
  await press('黑色')
  await press('白色')
  await press('删除燕麦色')
  // The first press only asks; this one confirms the deletion.
  await press('删除')
  await says('删除成功')
  await press('确定')
  await expect.element(field('颜色')).toHaveTextContent('脏粉 黑色')
  const colours = commonCodes.all(({ type }) => type === codeType.colour).map(({ value }) => value)
  expect(colours).toContain('脏粉')
  expect(colours).not.toContain('燕麦色')
})

test('sizes of all kinds are ticked, and one that no group knows is not lost', async () => {
  await openGallery()
  await field('尺码').click()
  await page.getByRole('tab', { name: 'B杯' }).click()
  // Not ticked in this test: 75B comes with the value that the field already holds.
  await expect.element(page.getByRole('button', { name: '75B', exact: true })).toHaveAttribute('aria-pressed', 'true')
  await press('均码')
  await page.getByRole('tab', { name: '童装' }).click()
  await page.getByRole('group', { name: '上装' }).getByRole('button', { name: '90' }).click()
  await press('确定')
  // Only 均码 and 90 were ticked here; the others were held before. 90 stands before 75B, and 加大,
  // which is in no group, comes at the end.
  await expect.element(field('尺码')).toHaveTextContent('均码 S M 90 75B 加大')
})

test('the shares of a composition make 100%, for one colour or for several', async () => {
  await openGallery()
  await field('每色成分').click()
  await press('棉')
  await press('涤纶')
  await page.getByLabelText('成分比例(%)').first().fill('60')
  await press('确定')
  // One share is 60 and the other isn't filled in yet, so the sum falls short. The 40 that follows
  // completes it.
  await says('您设置的成分百分比相加必须等于100%，请检查')
  await fill('成分比例(%)', '40')
  await page.getByRole('radio', { name: '多色成分' }).click()
  await press('确定')
  await says('请选择颜色')
  await press('白色')
  await press('确定')
  // The shares were entered before the switch to several colours and are kept for 白色.
  await expect.element(field('成分')).toHaveTextContent('白色：60%棉40%涤纶')
})

test('garment parts are added, changed and deleted; the main fabric keeps its name', async () => {
  await openGallery()
  await line('部位管理').click()
  const card = (name: string) => cardOf(name)
  await expect.element(card('主面料')).toBeVisible()
  // The main fabric can't be deleted, and its form below has no input for the name: only its place
  // in the order can change.
  await expect.element(card('主面料').getByRole('button', { name: '删除' })).not.toBeInTheDocument()
  await card('主面料').getByRole('button', { name: '编辑' }).click()
  await expect.element(page.getByPlaceholder('请输入部位')).not.toBeInTheDocument()
  await page.getByLabelText('排序').fill('101')
  await press('确定')
  // 101 is just above the upper limit and is refused; 1, the lower limit, is accepted below.
  await says('排序只能输入1~100的整数')
  await page.getByLabelText('排序').fill('1')
  await press('确定')
  await says('编辑部位成功')

  await press('新增部位')
  await page.getByPlaceholder('请输入部位', { exact: true }).fill(' 袖口 ')
  await press('确定')
  // The spaces around the name don't make it a new one: it still counts as the existing 袖口.
  await says('该自定义部位已存在，请重新填写！')
  await page.getByPlaceholder('请输入部位', { exact: true }).fill(' 帽里 ')
  await press('确定')
  await says('增加部位成功')
  // Found without the spaces that were typed, so the name is trimmed before it is stored.
  expect(commonCodes.find(({ value }) => value === '帽里')).toMatchObject({ type: 2, partType: 1, isEnable: 0 })
  await card('帽里').getByRole('button', { name: '删除' }).click()
  await press('删除')
  await says('删除成功')
  await expect.element(card('帽里')).not.toBeInTheDocument()
})
