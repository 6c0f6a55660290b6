/*
 * Drives the merchandiser's desk and the form for putting out through the browser, then checks the
 * backend's own records as well as the screen. Most tests use the locked order CG1006, which is
 * either unlocked through the dialog or directly by openForm. Several tests lose an answer or a
 * request on purpose, to show that the batch, its samples and its notice each end up there once.
 * New batches and samples are read as the first entry of their tables.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { toDos } from '../../../../backend/approvals/toDos'
import { orders } from '../../../../backend/production/orders/orders'
import { outBatches } from '../../../../backend/production/puttingOut/outBatches'
import { preProductionSamples } from '../../../../backend/production/puttingOut/preProductionSamples'
import { stateOf } from '../../../../backend/production/puttingOut/puttingOut'
import { recordedPrices } from '../../../../backend/production/puttingOut/recordedPrices'
import { outsourcedPrices } from '../../../../backend/styles/prices/outsourcedPrices'
import { cardOf, choose, loseAnswer, openApp, pick, press, says, shows } from '../../../../tests/app'

const desk = 'pages/orderSubPackage/productionPutting/index'
const form = 'pages/orderSubPackage/productionPutting/outgoing/index'
const tab = (name: string) => page.getByRole('tab', { name })

/** CG1006 goes to one factory as a whole, and its style is locked. */
const locked = { id: 6, orderId: 'CG1006' }

test('a locked order is unlocked, put out to one factory, and its merchandiser hears of it', async () => {
  await openApp(desk, undefined, 'merchandiser')
  await cardOf(locked.orderId).getByRole('button', { name: '外发' }).click()
  await says(/天未下单款/)
  await press('解除锁单并继续外发')
  await shows(form)
  // The lock must be gone on the server, not just on the way to the form.
  expect(stateOf(locked.id).locked).toBe(false)

  await pick('加工厂', /远山制衣/)
  await expect
    .element(page.getByLabelText('通知内容'))
    .toHaveValue('CG1006，JY2044-Q款，已经外发，请及时对接加工厂（远山制衣厂）处理物料')
  await says('31')
  await press('添加')
  await page.getByLabelText(/S数量$/).fill('2')
  await press('确定')
  await says('卡其、S 2件')
  // A rejected amount has to stay in its field, so that the user can correct it instead of typing
  // it anew.
  await page.getByLabelText(/S外发数量$/).fill('1.5')
  await choose('确认外发')
  await says('只能输入正整数，且不为0，不为空格')
  await expect.element(page.getByLabelText(/S外发数量$/)).toHaveValue('1.5')
  // 500 is far above the 80 pieces bought. That is questioned rather than forbidden, and
  // cancelling leads back to the form, where 50 goes through without the question.
  await page.getByLabelText(/S外发数量$/).fill('500')
  await choose('确认外发并审核')
  await says('采购80件，外发500件')
  await press('取消')
  await page.getByLabelText(/S外发数量$/).fill('50')
  await choose('确认外发并审核')

  await shows(desk)
  const batch = outBatches.all()[0]
  // The batch leads to its production order by outBatchId; the factory and the review are recorded
  // on that order, not on the batch.
  const [order] = orders.all(({ outBatchId }) => outBatchId === batch.id)
  expect(batch.purchaseOrderId).toBe(locked.id)
  expect(order).toMatchObject({ factoryId: 2, examined: true })
  // A to-do of type 7 refers to the batch, whereas the reminder of a locked order, type 18, refers
  // to the purchase order.
  expect(toDos.find(({ type, refId }) => type === 7 && refId === batch.id)).toBeDefined()
  // Polled, since the samples may be recorded a little after the desk is shown again.
  await expect.poll(() => preProductionSamples.all()[0]).toMatchObject({ orderId: order.id, quantity: 2 })
  await tab('外发中').click()
  await expect.element(cardOf(locked.orderId)).toHaveTextContent('远山制衣')
})

test('who lets an order go is told which factories make it', async () => {
  await openApp(desk, undefined, 'merchandiser')
  await tab('外发中').click()
  await cardOf('CG1003').getByRole('button', { name: '更多' }).click()
  await page.getByRole('menuitem', { name: '作废', exact: true }).click()
  await says('是否确认作废采购单')
  // The factory appears in the question itself, before anything is confirmed; the test stops there
  // and voids nothing.
  await says(/已外发.*远山制衣厂/)
})

/**
 * Skips the dialog about the lock by changing the backend's state, for tests that are about the
 * form alone.
 */
async function openForm() {
  stateOf(locked.id).locked = false
  await openApp(form, { id: locked.id, type: 4 }, 'merchandiser')
  await pick('加工厂', /远山制衣/)
}

test('without a price nothing is put out', async () => {
  // Both prices must be 0, as either of them would be enough to put the order out.
  outsourcedPrices.all().forEach((price) => Object.assign(price, { firstPrice: 0, commonPrice: 0 }))
  await openForm()
  // Counted after the form has opened, so that the later comparison covers just the refused
  // attempt.
  const before = recordedPrices.all().length
  await choose('确认外发')
  await says('卡其的价格/含税价 必须包含一个')
  expect(recordedPrices.all()).toHaveLength(before)
})

test('a reminder of a locked order needs people and a way that lasts', async () => {
  await openApp(desk, undefined, 'merchandiser')
  await cardOf(locked.orderId).getByRole('button', { name: '外发' }).click()
  await press('发送消息并继续锁单')
  await expect.element(page.getByText('请选择消息接收人').first()).toBeVisible()
  await page.getByRole('combobox', { name: '消息接收人' }).click()
  await page.getByPlaceholder('按输入搜索').fill('王建军')
  await page.getByRole('checkbox', { name: '王建军' }).click()
  await press('确定')
  // The pop-up alone doesn't count as a way of telling people, since it leaves nothing behind; the
  // next press is therefore refused until the to-do list is chosen as well.
  await page.getByRole('checkbox', { name: '右下角弹框' }).click()
  await press('发送消息并继续锁单')
  await says('请选择消息通知方式')
  await page.getByRole('checkbox', { name: '个人待办列表' }).click()
  await press('发送消息并继续锁单')
  await says('提示成功')
  expect(toDos.find(({ type, refId }) => type === 18 && refId === locked.id)).toBeDefined()
  // Sending the reminder must leave the lock in place, unlike the other button of the same dialog.
  expect(stateOf(locked.id).locked).toBe(true)
})

test('when only the notice gets lost, it alone is sent again; the samples are ordered', async () => {
  await openForm()
  await says('31')
  await press('添加')
  await page.getByLabelText(/S数量$/).fill('2')
  await press('确定')
  const network = globalThis.fetch
  const broken = vi.spyOn(globalThis, 'fetch').mockImplementation((address, init) => {
    // Only the notice fails. The order and its samples still reach the backend, which gives the
    // half-finished state that this test needs.
    return String(address).includes('toDoOutOrderNotify') ? Promise.reject() : network(address, init)
  })
  await choose('确认外发')
  await says('外发已成功，跟单通知还没有发出，请重新发送')
  broken.mockRestore()
  const [{ id }] = outBatches.all()
  // Counts only samples whose order belongs to this batch. Samples can exist without an order, so
  // orderId is checked before the lookup.
  const samples = () => preProductionSamples.all(({ orderId }) => !!orderId && orders.get(orderId).outBatchId === id)
  expect(samples()).toHaveLength(1)
  await choose('重新发送跟单通知')
  await press('再次提交')
  await expect.poll(() => toDos.find(({ type, refId }) => type === 7 && refId === id)).toBeDefined()
  // The newest batch is still the same one, so sending again has created no second batch, and the
  // next line shows the same for the samples.
  expect(outBatches.all()[0].id).toBe(id)
  expect(samples()).toHaveLength(1)
})

test('when the answer gets lost, the order goes out once, and its notice follows', async () => {
  await openForm()
  await says('31')
  const before = outBatches.all().length
  // Here the order does arrive and only the reply is missing. The form has to find out that the
  // batch exists instead of adding another, hence the count of exactly one more at the end.
  loseAnswer('addOutOrder')
  await choose('确认外发')
  await says('新增外发成功')
  const [{ id }] = outBatches.all()
  await expect.poll(() => toDos.find(({ type, refId }) => type === 7 && refId === id)).toBeDefined()
  expect(outBatches.all()).toHaveLength(before + 1)
})

test('the desk opens with the orders that another page names, and completes one', async () => {
  await openApp(desk, { activeKey: '2', orderIds: 'CG1004,CG1006' }, 'merchandiser')
  await expect.element(cardOf('CG1004')).toHaveTextContent('外发中')
  // CG1003 is under way too, as an earlier test shows, so its absence proves that the list is
  // narrowed to the orders named in the address.
  await expect.element(cardOf('CG1003')).not.toBeInTheDocument()
  await cardOf('CG1004').getByRole('button', { name: '完成外发' }).click()
  await says('是否确认完成采购单')
  await press('确认')
  await says('数据完成成功')
  // Completing takes the order out of this tab; it has to turn up under the finished ones instead.
  await expect.element(cardOf('CG1004')).not.toBeInTheDocument()
  await tab('外发完成').click()
  await expect.element(cardOf('CG1004')).toBeVisible()
})

test('samples are ordered before anything is put out, at most five of a SKU', async () => {
  await openApp(desk, undefined, 'merchandiser')
  await cardOf(locked.orderId).getByRole('button', { name: '添加产前版' }).click()
  await press('确定')
  await expect.element(page.getByText('请选择加工厂').first()).toBeVisible()
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('combobox', { name: '加工厂' }).click()
  await page.getByRole('option', { name: '远山制衣' }).click()
  await sheet.getByRole('combobox', { name: '请选择SKU' }).click()
  await page.getByRole('option', { name: /M$/ }).click()
  // One above the limit: 6 is refused, and 5, the highest amount allowed, is accepted below.
  await sheet.getByRole('textbox').fill('6')
  await press('确定')
  await says('产前版不能大于5件，且只能是正整数')
  await sheet.getByRole('textbox').fill('5')
  loseAnswer('preProductionCategory/add')
  await press('确定')
  await says('添加成功')
  // These samples hang on the purchase order, since no production order exists yet.
  expect(preProductionSamples.all()[0]).toMatchObject({ purchaseOrderId: locked.id, factoryId: 2, quantity: 5 })
})
