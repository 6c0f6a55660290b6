/*
 * Walks an order through the cutting page: layout, tickets, labels, giving the work to cutters,
 * finishing and cancelling. The tests press what a user presses, then compare the page's texts
 * with the backend's stores. They also write to those stores in the middle of a flow, to stand for
 * a colleague whose change the open page hasn't read yet. Where loseAnswer precedes a step, the
 * step must still be reported as done.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { handleCode } from '@/api/scannedCodes'
import { sumBy } from '@/domain/arithmetic'
import { memberIds } from '../../../../backend/people/accounts'
import { tickets } from '../../../../backend/production/cutting/tickets'
import { orderLines } from '../../../../backend/production/orders/orderLines'
import { orders } from '../../../../backend/production/orders/orders'
import { orderSteps } from '../../../../backend/production/orders/orderSteps'
import { feiSteps } from '../../../../backend/production/pieceWork/feiSteps'
import { handoverOf } from '../../../../backend/production/pieceWork/handovers'
import { registers } from '../../../../backend/production/pieceWork/registers'
import { Refusal } from '../../../../backend/refusal'
import { skus } from '../../../../backend/styles/styles'
import { fill, front, loseAnswer, openApp, pick, press, reply, says } from '../../../../tests/app'
import { hurry, printedCodes } from '../../../../tests/printer'

const fresh = { id: 5, categoryId: 2, productionType: '0,1,2', outBatchId: 2 }
const current = { id: 4, categoryId: 1, productionType: '0,1,2', outBatchId: 1 }
const openCutting = (order: Record<string, unknown> = current) => openApp('pages/order/cutting/cutting', order)

test('an order is found, cut, laid out into fei tickets, labelled and finished', async () => {
  await openApp('pages/order/index')
  await page.getByPlaceholder('请输入款式编号').fill('JY2044')
  await press('查询')
  await press('管理')

  await fill('裁货幅宽', '1.5')
  await fill('利用率', '85')
  await fill('唛架长度', '6')
  await fill('每件用量', '1.2')
  await press('保存')
  await says('保存成功')

  await fill('层数', '2')
  await fill('每扎件数', '20')
  await fill('M', '1')
  await press('添加')
  await fill('件数', '18')
  // A malformed width must not stop the layout from being saved, since it belongs to the order's
  // other form. It is put right again before the tickets are made.
  await fill('裁货幅宽', '1,5') // of another form
  await press('保存编菲')
  await says('编辑成功')
  await fill('裁货幅宽', '1.5')

  loseAnswer('production/saveFei')
  await press('生成菲票')
  await says('生成菲票成功')
  // The store lists the newest first, so ticket 2 comes before ticket 1.
  const [second, first] = tickets.all(({ orderId }) => orderId === fresh.id)
  expect([first, second]).toMatchObject([
    { quantity: 20, number: 1, bed: 1 },
    { quantity: 18, number: 2, bed: 1 },
  ])

  hurry()
  await press('打印菲票')
  // This unticks the second bundle, so that a single label is printed and its code must lead to
  // the first ticket.
  await page.getByLabelText(`扎号${second.number}`).click()
  await press('打印')
  await expect.poll(printedCodes).toHaveLength(1)
  expect(await handleCode(printedCodes()[0])).toMatchObject({ type: 11, feiNumber: first.num })
  await press('停止')
  await press('关闭')
  // The rest of the flow needs the real clock again.
  vi.useRealTimers()

  await press('裁床完工')
  await says('请先裁床分配')
  history.back()
  const giveOut = page.getByRole('button', { name: '裁床分配' })
  // The button stands out for as long as nobody has been given the cutting, which is also why
  // finishing was refused just before.
  await expect.element(giveOut).toHaveClass('van-button--primary')
  await giveOut.click()
  await page.getByRole('combobox', { name: '分配人' }).click()
  await page.getByPlaceholder('按输入搜索').fill('王建军')
  await page.getByRole('checkbox', { name: '王建军' }).click()
  await press('确定')
  await press('确认')
  await says('分配成功')
  await expect.element(giveOut).not.toHaveClass('van-button--primary')
  loseAnswer('production/bedConfirm')
  await press('裁床完工')
  await press('确认')
  await reply(/还有\d+扎没有交货至车间/)
  await says('裁床已完成')
  expect(orders.get(fresh.id).finished).toEqual([0])
  const [cutter] = feiSteps.all()
  // The only cutter is credited with the whole layout: 20 + 18 = 38 pieces.
  expect(registers.all(({ feiStepId }) => feiStepId === cutter.id)).toMatchObject([{ quantity: 38 }])
  await press('生成菲票')
  await says('该订单已完工')
})

test('a bundle of a SKU that the order does not have is named, and stays when the others are saved', async () => {
  const line = orderLines.find(
    ({ orderId, skuId }) => orderId === current.id && skus.get(skuId).code.endsWith('黑色XL'),
  )!
  // Without this line the order has no black XL, while black L stays valid. The layout below
  // therefore holds one bundle that can be saved and one that can't.
  orderLines.remove(line.id)
  await openCutting()
  await page.getByText('编菲', { exact: true }).click()
  await fill('L', '1')
  await fill('XL', '1')
  await press('添加')
  await press('保存编菲')
  await says('请选择第1层的颜色')
  await pick('颜色', /黑色/)

  const before = tickets.all().length
  await press('保存编菲')
  await says('没有生产SKU为黑色XL的数据，是否只保存其他扎？')
  await press('取消')
  // Cancelling the question saves nothing at all, not even the valid L bundle.
  expect(tickets.all()).toHaveLength(before)
  await expect.element(page.getByRole('cell', { name: 'XL' })).toBeVisible()
  await press('保存编菲')
  await press('确认')
  await says('编辑成功')
  // One ticket more, for L. Its row leaves the layout and XL stays there to be corrected.
  expect(tickets.all()).toHaveLength(before + 1)
  await expect.element(page.getByRole('cell', { name: 'L', exact: true })).not.toBeInTheDocument()
  await expect.element(page.getByRole('cell', { name: 'XL' })).toBeVisible()
})

test('two cutters are changed one by one, and share the pieces that they are paid for', async () => {
  const order = { id: 3, productionType: '0', outBatchId: 3 }
  // Reversed into the order of giving out, so that an index here matches the row in the dialog.
  const cutters = () =>
    feiSteps.all(({ type, stepId }) => type === 0 && orderSteps.get(stepId).orderId === order.id).reverse()
  const [former] = cutters()
  const give = async (row: number, name: string) => {
    await front.getByRole('combobox', { name: '分配人' }).nth(row).click()
    await page.getByPlaceholder('按输入搜索').fill(name)
    await page.getByRole('checkbox', { name }).click()
    await press('确定')
  }
  await openCutting(order)
  await press('裁床分配')
  await give(1, '欧阳建国')
  loseAnswer('bedDistributeStep')
  await press('确认')
  await says('分配成功')
  // Only the second row was changed, so the first cutter's record must come back exactly as it
  // was.
  expect(cutters()).toMatchObject([former, { userId: memberIds.finisher }])

  await press('裁床分配')
  await give(0, '欧阳建国') // he takes the place of the first, and somebody else his
  await give(1, '李秀英')
  await press('确认')
  await says('分配成功')
  // The finisher moves from the second row to the first and the worker takes the second; neither
  // change may overwrite or drop the other.
  expect(cutters().map(({ userId }) => userId)).toEqual([memberIds.finisher, memberIds.worker])

  await press('裁床完工')
  await page.getByLabelText('完成数量').fill('801')
  await press('确认')
  await reply(/还有20扎/)
  // The question about the 20 bundles comes first, and the refusal only after it is answered. 801
  // is one above the 800 pieces cut.
  await says('完成数量不能大于裁货总数(800)')
  await page.getByLabelText('完成数量').fill('799')
  await press('确认')
  await reply(/还有20扎/)
  await says('裁床已完成')
  const paid = () =>
    cutters().map(({ id }) =>
      sumBy(
        registers.all(({ feiStepId }) => feiStepId === id),
        'quantity',
      ),
    )
  // 799 doesn't divide by two: the first cutter gets 399 and the second 400, so no piece is lost
  // or paid twice.
  expect(paid()).toEqual([399, 400])
  await press('取消完工')
  await says('取消裁床完工成功')
  expect(paid()).toEqual([0, 0])

  await press('裁床完工')
  await expect.element(page.getByLabelText('完成数量')).toHaveValue('800')
  const { id: _id, ...bundle } = tickets.find(({ orderId }) => orderId === order.id)!
  // Added after the dialog has filled in 800, so the page doesn't know of this bundle when it is
  // confirmed. The question then speaks of 21 bundles instead of 20.
  tickets.add({ ...bundle, num: 'F009999', number: 99 }) // a colleague goes on cutting
  await press('确认')
  await reply(/还有21扎/)
  await says('裁床已完成')
  // A total that the user left untouched follows what is cut by now, not the 800 on the screen.
  expect(sumBy(paid(), Number)).toBe(800 + bundle.quantity)
})

test('a layout is cleared only after a question, and without the bundles that have left cutting', async () => {
  const clear = async () => {
    await press('更多')
    await page.getByText('清除编菲', { exact: true }).click()
    await press('确认')
  }
  const left = () => tickets.all(({ orderId }) => orderId === current.id)
  // Worked out before clearing, because left() reads the store anew at every call.
  const gone = left().filter(({ id }) => handoverOf(id))
  await openCutting()
  await clear()
  await says('清除编菲成功SKU')
  expect(left()).toEqual(gone)
  await clear()
  await says('菲票已全部交货至车间，不能清除')
  // Marks cutting as finished behind the page's back; the page is opened again to read it.
  // Clearing is then refused without a question.
  orders.get(current.id).finished.push(0)
  await openCutting()
  await page.getByRole('tab', { name: '裁床' }).click()
  await press('更多')
  await page.getByText('清除编菲', { exact: true }).click()
  await says('该订单已完工')
})

test('an order needs only its id to open, and is asked for again when it did not come', async () => {
  const down = vi.spyOn(orders, 'get').mockImplementation(() => {
    throw new Refusal('请稍后')
  })
  await openCutting({ id: current.id })
  const again = page.getByText('加载失败，点击重试')
  await expect.element(again).toBeVisible()
  // The backend has to answer again before the retry is clicked, or that would fail too.
  down.mockRestore()
  await again.click()
  await expect.element(page.getByRole('tab', { name: '尾部' })).toBeVisible()
  await expect.element(page.getByRole('heading', { name: '菲票 16' })).toBeVisible()
})
