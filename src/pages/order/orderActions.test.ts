/*
 * Plays what is done from the card of an order: noting spoilt pieces, receiving SKUs at the tail
 * and receiving materials as a factory. The tests click through the page and then look into the
 * backend's own stores, which they import directly. Two of them first create a notice through a
 * backend function, and reach the order by way of that notice on the works page.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { nobody, stations, tellNext } from '../../../backend/approvals/next'
import { memberIds } from '../../../backend/people/accounts'
import { orders } from '../../../backend/production/orders/orders'
import { defectOrders } from '../../../backend/production/rework/defectOrders'
import { tellOfMaterials } from '../../../backend/warehouse/outOrders/materialTurns'
import { isIssued, orderOf, outLines } from '../../../backend/warehouse/outOrders/outOrders'
import { cardOf, openApp, press, says } from '../../../tests/app'

async function pick(num: string, action: string) {
  // Without `exact` the name would also match 更多详情, a button that order cards can show too.
  await cardOf(num).getByRole('button', { name: '更多', exact: true }).click()
  await page.getByRole('menuitem', { name: action }).click()
}

test('the quantities of an order open by SKU, and spoilt pieces are noted', async () => {
  await openApp('pages/order/index')
  await cardOf('SC1001-1').getByRole('button', { name: '下单总数' }).click()
  await says('下单数详细')
  await expect.element(page.getByRole('dialog')).toHaveTextContent('下单总数 480')
  await press('关闭')

  await pick('SC1001-1', '新增次品')
  await press('确认')
  await says('请选择sku')
  await page.getByRole('combobox', { name: 'sku编码' }).click()
  await page.getByRole('option').first().click()
  await page.getByRole('checkbox', { name: '上领' }).click()
  await page.getByLabelText('数量').fill('3')
  await page.getByRole('combobox', { name: '负责人' }).click()
  // The choice of workers is a dialog on top of the form, so it is told apart by a name in it. Its
  // own 确认 has to be pressed before the one of the form.
  const workers = page.getByRole('dialog').filter({ hasText: '李秀英' })
  await workers.getByRole('checkbox', { name: '李秀英' }).click()
  await workers.getByRole('button', { name: '确认' }).click()
  await press('确认')
  await says('新增成功')
  expect(defectOrders.all()[0]).toMatchObject({ quantity: 3 })
})

test('who is told that SKUs wait for the tail finds it open there, and their receipt is the next step', async () => {
  const { id, batchNum } = orders.find((order) => order.batchNum === 'SC1001-1')!
  // Creates the notice directly, which spares the test from taking an order through the workshop
  // first.
  tellNext(stations.skusToCome, id, batchNum, nobody, [memberIds.administrator])
  await openApp('pages/works/index')
  await cardOf('有Sku待接收').getByRole('button', { name: '去处理' }).click()
  await cardOf(batchNum).getByRole('button', { name: '管理' }).click()
  await expect.element(page.getByRole('button', { name: '接收Sku' })).toHaveClass('van-button--primary')
})

test('a factory receives what was issued for its order, once, and can read the order', async () => {
  // The line must be issued but not yet received; otherwise there would be nothing left for the
  // factory to tick.
  const line = outLines.find((each) => orderOf(each).type === 0 && isIssued(each) && !each.receivedBy)!
  const order = orders.get(orderOf(line).productionOrderId!)
  tellOfMaterials(order, nobody)
  await openApp('pages/works/index', {}, 'factory')
  await cardOf('有物料待接收').getByRole('button', { name: '去处理' }).click()
  const button = cardOf(order.batchNum).getByRole('button', { name: '物料接收' })
  const receive = () => button.click()
  await expect.element(button).toHaveClass('van-button--primary')
  await receive()
  await press('确认')
  // Confirming without a tick is refused and leaves the sheet open, so the same sheet is used for
  // the real receipt.
  await says('请选择未接收物料')
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('checkbox').first().click()
  await press('确认')
  await says('接收物料成功')
  expect(line.receivedBy).toBe('远山制衣厂')
  // Opened again after the receipt, the sheet is only looked at and cancelled.
  await receive()
  await expect.element(sheet.getByText('确认接收')).toBeVisible()
  await press('取消')
  await cardOf(order.batchNum).getByRole('button', { name: '更多详情' }).click()
  await says('尺码组合')
})
