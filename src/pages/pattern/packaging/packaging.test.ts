/*
 * Follows packaging from a new class to the warehouse: the class is made first because the boxes
 * are filed under it, then the boxes are added, reviewed, labelled and scanned. The steps share
 * one browser session and the backend's `packagings`, which is also read and changed directly. A
 * second test checks that packaging in use cannot be deleted.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { packagingCode } from '@/domain/codes/warehouseLabels'
import { packagings } from '../../../../backend/styles/materials/packaging'
import { packagingClasses } from '../../../../backend/styles/materials/packagingClasses'
import { cardOf, choose, fill, front, openApp, pick, press, says, scanNext, shows } from '../../../../tests/app'
import { printed } from '../../../../tests/printer'

/**
 * Fills the form by way of its refusals: no class chosen, then a price of 0. It stops at the last
 * confirmation without awaiting a result, because one call is to succeed and the other to be
 * refused.
 */
async function add(name: string) {
  await press('新增包材')
  await shows('pages/pattern/packaging/packagingAdd')
  await press('确定')
  await says('请选择包材分类')
  await front.getByRole('combobox', { name: '包材分类' }).click()
  await page.getByRole('checkbox', { name: '礼盒' }).click()
  await press('确定')
  await press('包装包材')
  await fill('品名/编码', name)
  await pick('计量单位', '个')
  await fill('单价', '0')
  await says('只能输入正整数和正小数，且不为0，不为空格')
  await fill('单价', '3.50')
  await press('确定')
  await says('品牌/店铺未填写,您是否要保存提交')
  await press('确认')
}

test('a new class gets two boxes, which are reviewed, labelled and scanned into stock', async () => {
  await openApp('pages/pattern/packaging/index')
  await choose('包材分类')
  await shows('pages/pattern/packaging/packagingClass')
  await choose('新增一级')
  await fill('分类名称', '礼盒')
  await press('确定')
  await says('请输入分类编码')
  await fill('分类编码', 'LH')
  await pick('包装方式', '礼盒装')
  await press('确定')
  await press('确定')
  await says('增加成功')
  const { id: classId } = packagingClasses.find(({ name }) => name === '礼盒')!
  history.back()

  await add('礼盒（大）30*40')
  await add('礼盒大30*40')
  // The names differ only in the brackets around 大, yet count as the same packaging.
  await says('已有相同包材,请勿添加')
  await fill('品名/编码', '礼盒小20*30')
  await press('确定')
  await says('品牌/店铺未填写,您是否要保存提交')
  await press('确认')
  await shows('pages/pattern/packaging/index')
  const boxes = packagings.all((each) => each.classId === classId)
  // Newest first. 礼盒（大）30*40 was stored without its brackets, and the typed 3.50 as the number
  // 3.5.
  expect(boxes.map(({ name, price }) => [name, price])).toEqual([
    ['礼盒小20*30', 3.5],
    ['礼盒大30*40', 3.5],
  ])

  await choose('打印贴标')
  await says('请选择包材')
  for (const { name } of boxes) await cardOf(name).getByRole('checkbox').click()
  await choose('启用')
  await says('只有禁用状态的数据才能进行此操作，请检查所选数据。')
  // The list was loaded with 3.5, so the review has to show the change to 35 before it is
  // confirmed.
  packagings.get(boxes[0].id).price = 35 // a colleague corrects it
  await choose('审核')
  await says('3.5元/个 → 35元/个')
  await press('确认')
  await expect.element(cardOf(boxes[0].name)).toHaveTextContent('已审核')
  // A click on a ticked box would untick it, so this relies on the review having cleared the
  // selection.
  for (const { name } of boxes) await cardOf(name).getByRole('checkbox').click()
  await choose('打印贴标')
  const codes = await printed(() => press('打印'))
  expect(codes).toEqual(boxes.map(({ id }) => packagingCode(id)))

  await openApp('pages/warehouse/other/otherStockAddBag', {}, 'keeper')
  // Labels come out in the order of `boxes`, as just checked, so the second code must bring up the
  // second box.
  await scanNext(codes[1])
  await expect.element(cardOf(boxes[1].name)).toBeVisible()
})

test('packaging that has been bought stays', async () => {
  await openApp('pages/pattern/packaging/index')
  await cardOf('自封袋30*40').getByRole('button', { name: '删除' }).click()
  await press('删除')
  await says('该包材已有采购或库存，不能删除')
})
