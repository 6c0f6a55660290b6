/*
 * Takes one order through the whole of production: cutting makes a ticket and hands over, the
 * workshop does its steps, and the tail receives the SKUs and does the rest. Cutter, foreman and
 * worker take turns, and each part needs what the one before has left in the backend, so the
 * sequence can't be changed. At the end the stages are closed and the registered pieces are
 * counted.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { feiTicketCode } from '@/domain/codes/garmentCodes'
import { tickets } from '../../../backend/production/cutting/tickets'
import { orders } from '../../../backend/production/orders/orders'
import { orderSteps } from '../../../backend/production/orders/orderSteps'
import { feiSteps } from '../../../backend/production/pieceWork/feiSteps'
import { registers } from '../../../backend/production/pieceWork/registers'
import { cardOf, choose, fill, openApp, press, says, scanNext, tab } from '../../../tests/app'

const order = { id: 5, categoryId: 2, productionType: '0,1,2', outBatchId: 2 }
const openCutting = (as: 'cutter' | 'foreman') => openApp('pages/order/cutting/cutting', order, as)

/** The worker does all pieces of a step. */
async function work(step: string) {
  // Rows are found by the name of their step, as both workshop steps show the same buttons.
  const row = page.getByRole('listitem').filter({ hasText: step })
  await row.getByLabelText('接收数量').fill('20')
  await row.getByRole('button', { name: '确', exact: true }).click()
  // The received count is carried over as the finished count, so the test needn't fill it in.
  await expect.element(row.getByLabelText('完工数')).toHaveValue('20')
  await row.getByRole('button', { name: '完工', exact: true }).click()
  await expect.element(row).toHaveTextContent('已完工 20')
  await row.getByRole('button', { name: '完成', exact: true }).click()
  await says('已完成')
}

/** The foreman gives a step of the tail to a worker, who does all pieces of it. */
async function workAtTail(step: string) {
  await openCutting('foreman')
  await tab('尾部')
  await tab(step)
  await press('全选')
  await press('分配')
  await page.getByRole('checkbox', { name: '李秀英' }).click()
  await press('确认')
  await says('分配成功')

  await openApp('pages/workbench/tail/tail', {}, 'worker')
  const task = cardOf('JY2044-Q')
  const does = (name: string) => task.getByRole('button', { name, exact: true }).click()
  await tab('待接收')
  await does('确认')
  // Each action moves the task on to another tab. Waiting until it has gone from this one makes
  // sure that the action is through before the next tab is opened.
  await expect.element(task).not.toBeInTheDocument()
  await tab('已接收')
  await does('完工')
  await expect.element(task).not.toBeInTheDocument()
  await tab('未完成')
  await does('完成')
  await expect.element(task).not.toBeInTheDocument()
}

test('an order goes from cutting through the workshop and the tail', async () => {
  await openCutting('cutter')
  await page.getByLabelText('裁货幅宽').fill('1.5')
  await page.getByLabelText('利用率').fill('85')
  await page.getByLabelText('唛架长度').fill('5')
  await page.getByLabelText('每件用量').fill('0.8')
  await press('保存')
  await says('保存成功')
  // These figures give a ticket of 20 pieces, and 20 is the count that all later steps work with.
  await page.getByLabelText('每扎件数').fill('20')
  await fill('S', '1')
  await press('添加')
  await press('保存编菲')
  await says('编辑成功')
  await press('生成菲票')
  await says('生成菲票成功')
  const [ticket] = tickets.all()
  expect(ticket).toMatchObject({ orderId: 5, quantity: 20, bed: 1 })

  await press('裁床分配')
  await page.getByRole('combobox', { name: '分配人' }).click()
  await page.getByPlaceholder('按输入搜索').fill('王建军')
  await page.getByRole('checkbox', { name: '王建军' }).click()
  await press('确定')
  await press('确认')
  await says('分配成功')
  // The bundles have to leave cutting before the foreman can receive them in the workshop.
  await press('裁床交货')
  await press('确认')
  await says('成功交货')

  await openCutting('foreman')
  await tab('车间')
  await press('接收裁片')
  await press('确认')
  await says('接收成功')
  await press('全选')
  await press('分配')
  await page.getByRole('checkbox', { name: '李秀英' }).click()
  await press('确认')
  await says('分配成功')

  await openApp('pages/scanCode/index', {}, 'worker')
  await scanNext(feiTicketCode(ticket.num))
  await says('我的工序')
  await scanNext(feiTicketCode(ticket.num))
  await work('合肩缝')
  // The foreman has given out one step only; this one the worker claims himself.
  await page.getByRole('listitem').filter({ hasText: '上领' }).getByRole('button', { name: '认领分配' }).click()
  await says('认领分配成功')
  await work('上领')

  await openCutting('foreman')
  await tab('车间')
  // Both workshop steps are done by now, and the handover lets the tail receive the SKUs below.
  await choose('车间交货')
  await page.getByRole('checkbox', { name: '全选' }).click()
  await press('确认')
  await says('成功交货')
  await tab('尾部')
  await press('接收Sku')
  await page.getByRole('checkbox', { name: '全选' }).click()
  await press('确认')
  await says('接收成功')
  await workAtTail('剪线头')
  await workAtTail('整烫')

  // The stages are closed only after all the work, in the sequence cutting, workshop, tail.
  await openCutting('cutter')
  await press('裁床完工')
  await press('确认')
  await says('裁床已完成')
  await openCutting('foreman')
  await tab('车间')
  await choose('车间完工')
  await press('确认')
  await says('车间工序已完成')
  await tab('尾部')
  await press('尾部完工')
  await press('确认')
  await says('尾部工序已完成')
  // These are the three stages of the order's productionType '0,1,2'.
  expect(orders.get(5).finished).toEqual([0, 1, 2])
  // Steps of type 0 are left out, so the count covers the workshop and the tail.
  const steps = orderSteps.all(({ orderId, type }) => orderId === 5 && type > 0).map(({ id }) => id)
  const own = feiSteps.all(({ type, stepId }) => type < 3 && steps.includes(stepId)).map(({ id }) => id)
  // Four steps were worked, 合肩缝, 上领, 剪线头 and 整烫, each with one register of all 20 pieces. A fifth
  // entry would mean that something was registered twice.
  expect(registers.all(({ feiStepId }) => own.includes(feiStepId)).map(({ quantity }) => quantity)).toEqual([
    20, 20, 20, 20,
  ])
})
