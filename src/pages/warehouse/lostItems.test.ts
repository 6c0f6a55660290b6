/*
 * Follows lost pieces from their registration at a receipt to their settlement in the register.
 * The forms are filled in through the page, while the results are read from the backend's records.
 * Those same records are changed by the test in the middle of an edit, to play a colleague who
 * saves first. A clash over one field has to be asked about; a change to another field has to
 * survive unasked.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { lostItems } from '../../../backend/warehouse/stock/lostItems'
import { cardOf, choose, front, openApp, pick, press, reply, says } from '../../../tests/app'

const register = 'pages/warehouse/lostItemManagement'

test('lost pieces are registered at the receipt, and settled in the register', async () => {
  await openApp('pages/order/receivingInspection/sureReceipt/index', {}, 'inspector')
  await press('查询')
  const delivery = cardOf('挂起').first()
  await delivery.getByRole('button', { name: '更多' }).click()
  await page.getByRole('menuitem', { name: '登记丢件' }).click()
  await pick('SKU编码', 'JY2044-Q卡其S')
  await page.getByLabelText('丢件数量').fill('2')
  await press('增加SKU')
  // The added row may not name the SKU of the first one, so it is removed again before the form is
  // sent.
  await pick('SKU编码', 'JY2044-Q卡其S')
  await says('不能选择重复的sku')
  await press('删')
  await pick('丢件原因', '大货丢失')
  // Changing the link drops the reason chosen before, as the next message shows. A reason has to
  // be picked after the link.
  await page.getByRole('radio', { name: '加工厂' }).click()
  await press('确认')
  await says('请选择丢件原因')
  await pick('丢件原因', '工厂丢失')
  await press('确认')
  await says('新增成功')
  // This is the backend's live record, not a copy: the test changes it below and also sees in it
  // what the page has saved.
  const [item] = lostItems.all()
  expect(item).toMatchObject({ link: '3', reason: '14', orderId: 'CG1004', lines: [{ skuId: 9, quantity: 2 }] })

  await openApp(register, {}, 'keeper')
  const own = page.getByRole('article').first()
  await expect.element(own).toHaveTextContent('工厂丢失')
  await press('已处理')
  await says('请先选择数据')
  await own.getByRole('checkbox').click()
  await choose('批量设置')
  await pick('责任工厂', '远山制衣厂')
  await pick('处理结果', '不结算加工费')
  // The record changes after the dialog was opened and in the very field being set. The page
  // therefore asks, and the answer keeps the keeper's choice, stored as '3' instead of '2'.
  item.result = '2' // a colleague's
  await press('确认')
  await reply(/同事刚才也修改过/, '以我的为准')
  await says('设置成功')
  await expect.element(own).toHaveTextContent('远山制衣厂')
  // The settlement cleared the tick, so the record is ticked again before its status is set.
  await own.getByRole('checkbox').click()
  await choose('已完成')
  await expect.element(own).toHaveTextContent('已完成')
  expect(item).toMatchObject({ dutyFactoryId: 2, result: '3', reason: '14', status: '3' })

  await own.getByRole('button', { name: '编辑' }).click()
  await page.getByLabelText('丢件数量').fill('1')
  // This time the colleague changes a field that the keeper leaves alone. Saving asks nothing,
  // takes over the new quantity of 1 and must not put the old amount back over the 120.
  item.compensationAmount = '120' // a colleague's
  await press('确认')
  await says('修改成功')
  await expect.poll(() => item.lines).toEqual([{ skuId: 9, quantity: 1 }])
  expect(item.compensationAmount).toBe('120')
})

test('only records of one link are settled together; what the warehouse loses is found by its style', async () => {
  await openApp(register, {}, 'keeper')
  // The first two records in the register belong to different links, which is why the batch
  // setting refuses them.
  await page.getByRole('checkbox').nth(0).click()
  await page.getByRole('checkbox').nth(1).click()
  await choose('批量设置')
  await says('请选择相同环节的数据')

  await press('新增')
  await page.getByRole('radio', { name: '仓库' }).click()
  await press('确认')
  await says('请输入款式编号')
  await front.getByRole('combobox', { name: '款式编号' }).click()
  // A part of the style number is enough to narrow the options.
  await page.getByPlaceholder('输入筛选').fill('2031')
  await page.getByRole('option', { name: 'JY2031-C' }).click()
  await pick('SKU编码', 'JY2031-C米白S')
  await page.getByLabelText('丢件数量').fill('3')
  await pick('丢件原因', '物流掉件')
  await press('确认')
  await says('新增成功')
  expect(lostItems.all()[0]).toMatchObject({ link: '2', orderId: '', categoryNum: 'JY2031-C' })
})
