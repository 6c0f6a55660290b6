/*
 * Follows putting-outs through the list and detail pages, mostly as a merchandiser, and checks
 * each step against the live backend records. Several tests change those records behind the open
 * page, refuse a request or lose its answer, to see that the page neither overwrites others' work
 * nor repeats its own. Tests that need something uncut create it with mistake(); the others rely
 * on seeded batches and orders.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { cancelOrder, completedPersonlOrderList } from '@/api/production/outBatchApi'
import { orderDetail } from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { keptPieces } from '@/domain/deliveries/orderDeliveries'
import { billReview } from '@/domain/finance/bill'
import { kept } from '../../../../backend/deliveries/figures'
import { billed, billedLinesOf, financeBills, linesOfBill } from '../../../../backend/finance/bills'
import { extraFees } from '../../../../backend/production/orders/extraFees'
import { orders } from '../../../../backend/production/orders/orders'
import { outBatches } from '../../../../backend/production/puttingOut/outBatches'
import { putOut } from '../../../../backend/production/puttingOut/puttingOut'
import { recordedPrices } from '../../../../backend/production/puttingOut/recordedPrices'
import { cardOf, fill, front, loseAnswer, openApp, pick, press, refuse, reply, says, tab } from '../../../../tests/app'

const list = 'pages/workbench/produce/documentary'
/**
 * Pads the id to six digits: id 4 becomes WF000004, the number by which its card is found.
 */
const numberOf = ({ id }: { id: number }) => `WF${String(id).padStart(6, '0')}`
const orderNamed = (batchNum: string) => orders.find((order) => order.batchNum === batchNum)!

/** Nothing of it is cut. */
const mistake = () =>
  putOut(5, {}, [
    { factoryId: 2, productionType: '1', steps: [], lines: [{ skuId: 1, quantity: 20 }], prices: [] },
    { factoryId: 3, productionType: '0', steps: [], lines: [{ skuId: 1, quantity: 20 }], prices: [] },
  ])

test('a late putting-out gets its blame and a remark, and is completed and opened again', async () => {
  const batch = outBatches.find(({ id }) => id === 4)!
  await openApp(list, {}, 'merchandiser')
  const card = cardOf(numberOf(batch))
  await expect.element(card).toHaveTextContent(/外发货期\(收货\)\s*超过\d+天/)

  await card.getByRole('combobox', { name: '逾期责任' }).click()
  // The refused request must leave the field as it was and must not be repeated unasked, hence the
  // count of one below.
  const asked = refuse('updateOverdueBlame', '系统繁忙')
  await front.getByRole('option', { name: '采购问题', exact: true }).click()
  await says(/系统繁忙/)
  await expect.element(card.getByRole('combobox', { name: '逾期责任' })).toHaveTextContent('请选择逾期责任')
  expect(asked.times).toBe(1)
  await card.getByRole('combobox', { name: '逾期责任' }).click()
  await front.getByRole('option', { name: '生产+采购问题' }).click()
  await says('设置逾期责任成功')
  expect(batch.overdueBlame).toBe('5')

  await card.getByRole('combobox', { name: '备注' }).click()
  await front.getByRole('textbox').fill('面料晚到三天')
  await press('确认')
  await says('成功')
  await expect.element(card).toHaveTextContent('面料晚到三天')

  await card.getByRole('button', { name: '更多' }).click()
  await front.getByRole('menuitem', { name: '完成' }).click()
  await reply('您确认要完成吗?')
  await expect.element(card).not.toBeInTheDocument()
  expect(batch.closed).toBe(true)
  // The card is a locator and not a fixed element, so the same constant finds the batch again
  // under the other tab.
  await tab('已完成')
  await card.getByRole('button', { name: '取消完成' }).click()
  await reply('确认取消完成?')
  // No message is awaited after the reply, so the record is polled until the request has gone
  // through.
  await expect.poll(() => batch.closed).toBe(false)
})

test('whoever comes from a to-do finds the putting-out that it is about', async () => {
  const { id, outBatchId, purchaseOrderId } = orderNamed('SC1001-1')
  // Another batch of the same purchase order: a list narrowed merely by purchase order would show
  // both. The page is given the id of the order, and has to get from there to its one putting-out.
  const other = outBatches.find((batch) => batch.purchaseOrderId === purchaseOrderId && batch.id !== outBatchId)!
  await openApp(list, { refId: id }, 'merchandiser')
  await expect.element(cardOf(numberOf({ id: outBatchId }))).toBeVisible()
  await expect.element(cardOf(numberOf(other))).not.toBeInTheDocument()
})

test('who replaces a merchandiser hears that a colleague has just done so', async () => {
  const batch = outBatches.find(({ id }) => id === 4)!
  await openApp(list)
  await cardOf(numberOf(batch)).getByRole('button', { name: '替换跟单员' }).click()
  await pick('跟单员', /林晓梅/)
  // The record changes after the dialog has been filled and before it is confirmed, so the page
  // holds an outdated merchandiser. Cancelling the question must leave 6 in place.
  batch.merchandiserId = 6
  await press('确定')
  await reply('内容已变更，确定按最新内容继续吗?', '取消')
  expect(batch.merchandiserId).toBe(6)
})

test('a mistaken putting-out is taken back once, also when an answer gets lost', async () => {
  const batch = mistake()
  await openApp(list, {}, 'merchandiser')
  const card = cardOf(numberOf(batch))
  await card.getByRole('button', { name: '更多' }).click()
  await front.getByRole('menuitem', { name: '撤单' }).click()
  await front.getByPlaceholder('本次撤单原因').fill('选错款式')
  // The deletion is carried out but its answer is lost, and the request after it is refused. The
  // first attempt thus ends with an error although the batch is already gone, and the second must
  // still succeed.
  loseAnswer('deleteBatch')
  refuse('maintainProductionId', '系统繁忙')
  await press('确定')
  await says(/系统繁忙/)
  expect(outBatches.find(({ id }) => id === batch.id)).toBeUndefined()
  await press('确定')
  await says('成功')
  await expect.element(card).not.toBeInTheDocument()
})

test('what has been cut, delivered or charged is not taken back', async () => {
  await openApp(list, {}, 'merchandiser')
  await expect(cancelOrder({ outBatchId: 5, reason: '' })).rejects.toBe('已裁货，不能撤单')
  // A fresh batch without cut pieces, so the fee registered below is what stands in the way of
  // taking it back.
  const batch = mistake()
  await openApp('pages/workbench/produce/documentaryinfo', { id: batch.id }, 'merchandiser')
  const [sewer, cutter] = orders.inOrder(({ outBatchId }) => outBatchId === batch.id)
  await cardOf(cutter.batchNum).getByRole('button', { name: '增' }).click()
  await fill('费用名称', '加急费')
  await fill('金额', '80')
  loseAnswer('productionExtraFee/add')
  await press('确定')
  await says(/成功/)
  // The 80 typed under this button is stored as -80. Matching against an array of one also proves
  // that the lost answer did not lead to a second fee.
  expect(extraFees.all(({ orderId }) => orderId === cutter.id)).toMatchObject([{ amount: -80 }])
  expect(extraFees.all(({ orderId }) => orderId === sewer.id)).toEqual([])
  await expect(cancelOrder({ outBatchId: batch.id, reason: '' })).rejects.toBe('已登记其他费用，不能撤单')
})

test('an order is examined, and paid no more than was agreed with its factory', async () => {
  const order = orderNamed('SC1004-1')
  const price = recordedPrices.find(({ orderId }) => orderId === order.id)!
  await openApp('pages/workbench/produce/documentaryinfo', { id: order.outBatchId }, 'merchandiser')
  const card = cardOf(order.batchNum)
  await card.getByRole('button', { name: '取消审核' }).click()
  // The name has to be exact, because the button for cancelling the examination contains the same
  // word.
  await card.getByRole('button', { name: '审核', exact: true }).click()
  await expect.poll(() => order.examined).toBe(true)

  await card.getByRole('button', { name: '修改工价' }).click()
  await fill('卡其工价', '9999')
  await press('确定')
  await says('卡其的工价不能大于该款式的外发首次原价和日常原价')
  // The stored price moves to 30 while the dialog is open. Submitting 30.5 therefore raises a
  // question, and insisting on one's own figure makes 30.5 the stored price.
  price.price = 30
  await fill('卡其工价', '30.5')
  await press('确定')
  await press('以我的为准')
  await says('成功')
  await expect.element(card).toHaveTextContent('卡其:30.5')
  expect(price.price).toBe(30.5)
  // The new price must reach the bill as well: its line is quantity times 30.5, the total is again
  // the sum of the lines, and the bill waits for review.
  const [{ billId, quantity, amount }] = billedLinesOf(billed.order, order.id)
  expect(amount).toBe(quantity * 30.5)
  expect(financeBills.get(billId)).toMatchObject({
    amount: sumBy(linesOfBill(billId), 'amount'),
    examineStatus: billReview.waiting,
  })
})

test('crafts are examined before their prices are put right', async () => {
  const order = orderNamed('SC1001-3')
  await openApp(list)
  await front.getByPlaceholder('请输入采购单号').fill('CG1001')
  await press('查询')
  await cardOf(numberOf({ id: order.outBatchId }))
    .getByText('采购单号')
    .click()
  const card = cardOf(order.batchNum)
  await expect.element(card.getByText('绣花', { exact: true })).toBeVisible()
  // Matches any button whose name contains the word, so nothing on the card can be modified before
  // the examination.
  await expect.element(card.getByRole('button', { name: '修改' })).not.toBeInTheDocument()
  await card.getByRole('button', { name: '审核', exact: true }).click()
  await card.getByRole('button', { name: '修改' }).first().click()
  await fill('单价', '0.5')
  await press('确定')
  await says('请输入最多两位小数的工价')
  await fill('单价', '1.2')
  await press('确定')
  await expect.element(card.getByText(/1\.2\/件/)).toBeVisible()
})

test('cut pieces are counted by hand where there are no fei tickets', async () => {
  const { outBatchId } = orderNamed('SC1004-1')
  await openApp(list, {}, 'merchandiser')
  await cardOf(numberOf({ id: outBatchId }))
    .getByRole('button', { name: '修改裁货数' })
    .click()
  await fill('JY2044-Q卡其L', '9.5')
  await press('确定')
  await says('请输入正整数')
  await fill('JY2044-Q卡其L', '98')
  await press('确定')
  // Fetches the batch anew at each poll, until the count typed for this SKU has arrived under its
  // key.
  await expect.poll(() => outBatches.get(outBatchId).cutNums[11]).toBe(98)
})

test('a count on the wrong putting-out is taken back, and then that can be revoked', async () => {
  const batch = mistake()
  await openApp(list, {}, 'merchandiser')
  const card = cardOf(numberOf(batch))
  // Enters a cut count, waits until the card shows it and opens the menu. It waits for the
  // completing item first, so that a missing take-back item means it is not offered rather than
  // that the menu is not up yet. The caller gets the locator and judges it.
  const count = async (pieces: string) => {
    await card.getByRole('button', { name: '修改裁货数' }).click()
    await fill('JY2031-C米白S', pieces)
    await press('确定')
    await expect.element(card).toHaveTextContent(new RegExp(`裁货\\s*${pieces}`))
    await card.getByRole('button', { name: '更多' }).click()
    await expect.element(front.getByRole('menuitem', { name: '完成' })).toBeVisible()
    return front.getByRole('menuitem', { name: '撤单' })
  }
  await expect.element(await count('20')).not.toBeInTheDocument()
  // Opening the list anew closes the menu left open by the first count. With 20 pieces cut, taking
  // back is not offered; once the count is 0 it is.
  await openApp(list, {}, 'merchandiser')
  await expect.element(await count('0')).toBeVisible()
})

test('delivered pieces are the same number in the follow-up, on the orders and in all figures', async () => {
  await openApp(list, {}, 'merchandiser')
  // One page of 100 has to hold every putting-out of the factory, or the sum would fall short of
  // the other two.
  const { data } = await completedPersonlOrderList({ factoryId: 2, completeStatus: 0, currentPage: 1, pageSize: 100 })
  const own = await Promise.all(orders.all(({ factoryId }) => factoryId === 2).map(({ id }) => orderDetail({ id })))
  const delivered = sumBy(data, keptPieces)
  // Without this, three sums of zero would agree and prove nothing.
  expect(delivered).toBeGreaterThan(0)
  expect(kept({ factoryId: 2 })).toBe(delivered)
  expect(sumBy(own, keptPieces)).toBe(delivered)
})

test('a filter narrows the list, and who lacks the right sees nothing', async () => {
  await openApp(list, {}, 'merchandiser')
  await press('高级搜索')
  await page.getByRole('button', { name: '已逾期' }).first().click()
  await press('查询')
  // Batch 4 is overdue and batch 5 is not, so the filter must keep the one and drop the other.
  await expect.element(cardOf('WF000004')).toBeVisible()
  await expect.element(cardOf('WF000005')).not.toBeInTheDocument()
  await openApp(list, {}, 'worker')
  await says(/权限/)
})
