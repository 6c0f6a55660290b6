/*
 * Checks the order list and the pattern files on the detail page: which orders a search finds,
 * what someone without the right to manage sees, and when a file can be downloaded. Expected
 * values rest on the backend's sample orders.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { roles } from '../../../backend/people/roles'
import { paperLoads } from '../../../backend/production/orders/orderLists'
import { openApp, press, says } from '../../../tests/app'

/**
 * Reads the order numbers from top to bottom, so comparing with toEqual checks their sequence as
 * well.
 */
const found = () =>
  page
    .getByText(/^SC\d/)
    .elements()
    .map((each) => each.textContent.trim())

test('orders of the last three months are found, and older ones after a reset', async () => {
  await openApp('pages/order/index')
  await expect.poll(found).toEqual(['SC1002-1', 'SC1001-1', 'SC1003-2', 'SC1003-1'])
  await expect.element(page.getByText(/查询数据汇总/)).toHaveTextContent('下单总数: 9400 裁货总数: 9120')
  await press('重置')
  await expect.poll(found).toContain('SC1001-2')

  await page.getByText('高级搜索').click()
  await page.getByLabelText('生产订单').fill('SC1001')
  await page.getByText('只查缺货').click()
  await press('查询')
  // SC1001-2 has the same prefix, so its absence shows that the second condition counts too.
  await expect.poll(found).toEqual(['SC1001-1'])
})

test('who may not manage orders can only read them', async () => {
  // Must be set before the page is opened as this user.
  roles.get(1).codes = ['productionOrderList']
  await openApp('pages/order/index', {}, 'administrator')
  await expect.element(page.getByRole('button', { name: '更多详情' }).first()).toBeVisible()
  await expect.element(page.getByRole('button', { name: '管理' })).not.toBeInTheDocument()
})

test('pattern files are downloaded until they expire or are locked', async () => {
  // Keeps the browser from really saving a file, and counts the attempts.
  const saved = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue()
  await openApp('pages/order/detail/index', { id: 4 })
  await says(/^距离过期还剩\d天\d\d小时\d\d分钟\d\d秒$/)
  await page.getByText('JY2031-C-2.plt').click()
  await says('确定下载文件<JY2031-C-2.plt>?')
  await press('确认')
  await expect.poll(() => paperLoads.all()).toMatchObject([{ orderId: 4, fileName: 'JY2031-C-2.plt' }])
  expect(saved).toHaveBeenCalledOnce()

  await openApp('pages/order/detail/index', { id: 5 })
  await page.getByText('JY2044-Q.plt').click()
  await says('纸样文件已锁定，请联系跟单！')
})
