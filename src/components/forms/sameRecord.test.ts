/*
 * Opens forms of the app and changes the backend's own records behind them, as a colleague would,
 * before the user saves. What a save has written is then read straight from these records. The
 * order matters: the form reads the record first, then comes the change, then the save.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { suppliers } from '../../../backend/partners/suppliers'
import { orders } from '../../../backend/production/orders/orders'
import { orderSteps, orderStepsOf } from '../../../backend/production/orders/orderSteps'
import { cardOf, choose, fill, loseAnswer, loseNetwork, openApp, press, says, shows } from '../../../tests/app'

/** The user has a supplier's form open; a colleague changes the same supplier. */
async function editSupplier(change: { phone: string }) {
  await openApp('pages/systemManagement/supplier')
  await cardOf('顺达辅料').click()
  await press('编辑')
  // A filled number shows that the form has read the record. A change made earlier would be what
  // the form starts from, with nothing left to join.
  await expect.element(page.getByLabelText('联系号码')).not.toHaveValue('')
  // Changes the record in place and returns that same object, so the tests see in it what is saved
  // later.
  return Object.assign(
    suppliers.find(({ name }) => name === '顺达辅料')!,
    change,
  )
}

test('what a colleague has changed meanwhile stays', async () => {
  const supplier = await editSupplier({ phone: '13611110001' })
  await fill('负责人,联系人', '方小顺')
  await press('确认')
  await expect.poll(() => supplier).toMatchObject({ contacts: '方小顺', phone: '13611110001' })
})

test('where both have changed the same, the user decides', async () => {
  const supplier = await editSupplier({ phone: '13611110002' })
  await fill('联系号码', '13611110003')
  await press('确认')
  await says('联系号码同事 13611110002，您 13611110003')
  await press('看同事改的')
  await expect.element(page.getByLabelText('联系号码')).toHaveValue('13611110002')
  // Looking at the colleague's number has sent nothing. The form compares with it from now on, so
  // 13611110003 typed once more is no conflict.
  expect(supplier.phone).toBe('13611110002')
  await fill('联系号码', '13611110003')
  await press('确认')
  await expect.poll(() => supplier.phone).toBe('13611110003')
})

test('a correction without an answer is found in the record, or else sent again as it is by then', async () => {
  const supplier = await editSupplier({ phone: '13611110004' })
  await fill('负责人,联系人', '')
  const comeBack = loseNetwork('supplier/update')
  await press('确认')
  await says(/不确定是否已经成功/)
  comeBack()
  await fill('负责人,联系人', '方大顺')
  // Now the change does reach the record, and success is told from there.
  loseAnswer('supplier/update')
  await press('确认')
  await says('更新供应商成功')
  expect(supplier.contacts).toBe('方大顺')
})

test('a step that a colleague adds to an order is still there after its prices are set', async () => {
  const { id } = orders.find(({ batchNum }) => batchNum === 'SC1002-1')!
  const names = () => orderStepsOf(id, 1).map(({ name }) => name)
  const [first] = orderStepsOf(id, 1)
  await openApp('pages/orderSubPackage/setStep/setStep', { id, categoryNum: 'JY2044-Q' })
  await page.getByRole('tab', { name: '车间工序' }).click()
  await choose('编辑工序')
  await page.getByLabelText('单价(元)').first().fill('0.91')
  orderSteps.add({ ...first, name: '打枣', sort: 99 })
  await choose('保存')
  await shows('pages/orderSubPackage/setStep/setStep')
  await expect.poll(names).toContain('打枣')
  expect(orderStepsOf(id, 1)[0]).toMatchObject({ name: first.name, price: 0.91 })
})
