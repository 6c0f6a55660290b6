/*
 * These browser tests walk through a buyer's pages and compare what they show with the backend's
 * own records. Cards are found by order number, buttons and tabs by their labels; the search by
 * billing and payment goes straight through the API client. The tests lean on fixed sample orders
 * and on the ids of their lines, so a change to that data can break them.
 */
import { expect, test } from 'vitest'
import { updateOrderStatus } from '@/api/production/productionApi'
import { orderStatus } from '@/api/warehouse/depotApi'
import { purchaserSemiProductDetailList } from '@/api/warehouse/materialPurchaseApi'
import { purchaseLines, purchaseOrders } from '../../../../backend/warehouse/purchases/purchases'
import { cardOf, choose, front, openApp, press, refuse, reply, says, tab } from '../../../../tests/app'

test('a buyer finds a line by its order, reads what is paid of it, and marks it as inspected', async () => {
  await openApp('pages/purchase/purchaser/purchaser', {}, 'purchaser')
  await front.getByPlaceholder('请输入采购单号').fill('CG1003')
  await press('查询')
  const denim = cardOf(/弹力牛仔|牛仔/).first()
  await denim.getByRole('button', { name: '详情' }).click()
  await says('275')
  // The record is fetched before the tap and read again after it, so the tap has to change this
  // very object: its checkStatus must then be 0.
  const line = purchaseLines.find(({ purchaseOrderId, price }) => purchaseOrderId === 3 && price === 26)!
  await denim.getByRole('button', { name: '取消检验' }).click()
  await says('物料取消检验成功')
  expect(line.checkStatus).toBe(0)
  // CG1008 has to show here although CG1003 was searched on the first tab.
  await tab('备用物料')
  await expect.element(cardOf('CG1008')).toBeVisible()
})

test('lines are found by what the accountant has billed and paid', async () => {
  await openApp('pages/purchase/purchaser/purchaser')
  const any = {
    orderId: '',
    templateName: '',
    supplier: '',
    supplierClass: '',
    settlementType: '',
    majorType: '',
  } as const
  const find = async (more: object) => {
    const sought = { ...any, part: '', detailStatus: '', detailEntryStatus: '', currentPage: 1, pageSize: 50, ...more }
    return (await purchaserSemiProductDetailList(sought)).data.map(({ detailId }) => detailId)
  }
  const billed = await find({ recordEffctStatus: 1 })
  expect(billed).toEqual(expect.arrayContaining([1, 5]))
  expect(await find({ recordPayStatus: 1 })).not.toContain(1)
  expect(await find({ recordEffctStatus: 0 })).not.toContain(5)
})

test('orders that wait for their examination, or are finished, are shown on request', async () => {
  await openApp('pages/purchase/purchaser/purchaser')
  // Waiting for an ordinary order first makes sure that the list is filled; on an empty page the
  // absence checks below would pass at once.
  await expect.element(cardOf('CG1001').first()).toBeVisible()
  for (const [tick, order] of [
    ['只查已审核采购单', 'CG1011'],
    ['包含已完成采购单', 'CG1007'],
  ]) {
    // Each order has to be hidden before its own box is ticked. In the second round this also
    // shows that the first box does not bring in CG1007.
    await expect.element(cardOf(order)).not.toBeInTheDocument()
    await press(/高级搜索/)
    await front.getByRole('checkbox', { name: tick }).click()
    await press('查询')
    await expect.element(cardOf(order)).toBeVisible()
  }
})

test('an order changes its state in the shop system; one that is begun is not deleted', async () => {
  const order = purchaseOrders.find(({ orderId }) => orderId === 'CG1006')!
  await openApp('pages/purchase/updateJst')
  await front.getByRole('combobox', { name: '采购单号' }).click()
  await front.getByPlaceholder('输入筛选').fill('CG1006')
  await front.getByRole('option', { name: 'CG1006' }).click()
  await says('已确认')
  await front.getByText('完成', { exact: true }).click()
  // This goes past the open page, which still shows 已确认. The first confirmation must therefore
  // change nothing and show the new state; only the second one, given with that state in view,
  // goes through.
  await updateOrderStatus({ orderId: 'CG1006', status: 2 }) // a colleague
  await choose('确认')
  await says('采购单状态刚才有变化，请核对后重试')
  await says('待审核')
  refuse('orderStatus', '聚水潭网络异常') // it only tells how the order stands
  await choose('确认')
  await says('操作成功')
  expect((await orderStatus({ purchaseOrderId: order.id }))?.status).toBe('Finished')

  await openApp('pages/purchase/index')
  // Both orders get the same question first; the refusal of CG1004 comes only after it has been
  // answered.
  for (const [orderId, outcome] of [
    ['CG1004', '该采购单已有后续业务，不能删除'],
    ['CG1006', '删除成功'],
  ]) {
    await cardOf(orderId).getByRole('button', { name: '删除' }).click()
    await reply('删除后无法恢复，是否删除?', '删除')
    await says(outcome)
  }
})
