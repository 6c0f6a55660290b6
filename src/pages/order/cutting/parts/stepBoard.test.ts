/*
 * Works through the step board of order 4, mostly in the workshop: giving out bundles, taking
 * shares back, corrections, rework, finishing, and the hand-overs to and from it. The tests act on
 * the page and compare the backend's stores, which they also change directly while a dialog is
 * open, so that the page holds older figures than the server. A page that is already open doesn't
 * show such a change by itself; tests that need it there open the page again.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { carSkuList, handoverAdd } from '@/api/production/productionApi'
import { tickets } from '../../../../../backend/production/cutting/tickets'
import { orderLinesOf } from '../../../../../backend/production/orders/orderLines'
import { orders } from '../../../../../backend/production/orders/orders'
import { orderSteps } from '../../../../../backend/production/orders/orderSteps'
import { finishedIn } from '../../../../../backend/production/orders/progress'
import { feiSteps } from '../../../../../backend/production/pieceWork/feiSteps'
import { handoverLines } from '../../../../../backend/production/pieceWork/handovers'
import { reworkBatches } from '../../../../../backend/production/rework/reworkBatches'
import { loseAnswer, openApp, press, reply, says } from '../../../../../tests/app'

/** In the menu of the page's bar. */
const pick = async (name: string) => {
  await press('更多')
  await page.getByRole('menuitem', { name }).click()
}
const choose = (name: string) => page.getByRole('checkbox', { name }).click()
/**
 * The word boundary keeps bundle 1 from matching 10 or 12 as well.
 */
const bundle = (number: number) => page.getByRole('article').filter({ hasText: new RegExp(`扎号:${number}\\b`) })

/** Rows that are far from the screen aren't drawn. */
const scrollTo = (number: number) =>
  expect
    .poll(() => {
      // Brings the last drawn row into view, which lets further rows be drawn; the poll repeats
      // this until the wanted bundle exists.
      page.getByRole('article').elements().at(-1)?.scrollIntoView()
      return bundle(number).query()
    })
    .not.toBeNull()

const order = { id: 4, categoryId: 1, productionType: '0,1,2', outBatchId: 1 }
const open = async (stage: string) => {
  await openApp('pages/order/cutting/cutting', order)
  await page.getByRole('tab', { name: stage }).click()
}

const shoulders = () => orderSteps.find(({ orderId, name }) => orderId === 4 && name === '合肩缝')!.id

/** Who joins the shoulders of which bundles, by their numbers. */
const joining = () =>
  feiSteps
    .all(({ stepId }) => stepId === shoulders())
    .map(({ refId, userId }) => `${tickets.get(refId).number}: ${userId}`)
    .reverse()

// The page has read the order before a test's own lines run. A test that changes the order first
// has to call open again.
beforeEach(() => open('车间'))

test('ticked bundles are given to a worker, unless he holds one of them; only untouched shares are taken back', async () => {
  await press('全选')
  await press('分配')
  await choose('李秀英')
  await press('确认')
  await says('扎号1：李秀英已分配')
  // One bundle that he already holds stops the whole request: the other ticked bundles haven't
  // been given out either.
  expect(joining()).toEqual(['1: 2', '2: 2', '3: 2', '4: 2'])

  await press('快捷选择')
  await press('勾选未分配')
  await press('分配')
  await expect.element(page.getByRole('checkbox', { name: '梁志强' })).not.toBeInTheDocument() // he may not sew
  await page.getByPlaceholder('请输入姓名').fill('李')
  await choose('李秀英')
  loseAnswer('production/carDistributeStep')
  await press('确认')
  await says('分配成功')
  // The four shares from before and six new ones, without doubles although the answer was lost.
  expect(joining()).toHaveLength(10)

  await press('全选')
  loseAnswer('production/carDelete')
  await press('清除分配')
  await press('确认')
  await says('清除分配成功')
  // Eight of the ten go. Bundles 1 and 2 keep theirs, because work on them has begun.
  expect(joining()).toEqual(['1: 2', '2: 2'])
})

test('a bundle that a colleague has given out meanwhile goes to nobody else unseen', async () => {
  // Waits until the board has read bundle 5 as free. Were the share added sooner, the page would
  // know of it from the start and there would be no conflict to notice.
  await expect.element(bundle(5)).toBeVisible()
  const given = feiSteps.find(({ stepId }) => stepId === shoulders())!
  feiSteps.add({ ...given, refId: tickets.find(({ orderId, number }) => orderId === 4 && number === 5)!.id })
  await bundle(5).getByRole('checkbox').click()
  await press('分配')
  await page.getByPlaceholder('请输入姓名').fill('李')
  await choose('李秀英')
  await press('确认')
  await says(/同事刚才已分配给/)
})

test('bundles of several hand-overs are given out together', async () => {
  await press('接收裁片')
  await press('确认')
  await says('接收成功')
  await scrollTo(10)
  await bundle(10).getByRole('checkbox').click()
  await scrollTo(12)
  // Bundle 12 has only come with the receipt just confirmed.
  await bundle(12).getByRole('checkbox').click()
  await press('分配')
  await choose('李秀英')
  await press('确认')
  await says('分配成功')
  expect(joining().slice(-2)).toEqual(['10: 2', '12: 2'])
})

test('a chosen colour and size leave only their bundles in view', async () => {
  await press('快捷选择')
  await press('米白 160件 8扎')
  await press('S 40件 2扎')
  // Choosing a colour and a size also ticks the bundles that match.
  await expect.element(bundle(2).getByRole('checkbox')).toBeChecked()
  await expect.element(bundle(3)).not.toBeInTheDocument()
  await press('全选')
  await press('清除分配')
  await says(/^暂无可清除数据/) // 扎号3 has some
  await press('清除所有选择')
  await expect.element(bundle(3).getByRole('checkbox')).not.toBeChecked()
})

test('a share, a status and a received quantity are corrected, as far as the work allows', async () => {
  await bundle(2).getByRole('button', { name: '删除' }).click()
  // Work on bundle 2 has begun, so its share outlives the click. Bundle 4 is untouched and loses
  // its share after the question.
  expect(joining()).toContain('2: 2')
  await bundle(4).getByRole('button', { name: '删除' }).click()
  await expect.element(page.getByRole('dialog')).toHaveTextContent('是否删除第4扎 分配给李秀英的货？')
  await press('确认')
  await says('删除成功')
  expect(joining()).not.toContain('4: 2')

  await bundle(1).getByRole('button', { name: '改', exact: true }).nth(1).click()
  await expect.element(page.getByRole('dialog')).toHaveTextContent(/完成状态 ?未完成/)
  feiSteps.get(1).finished = false // a colleague wants the same
  await press('确认')
  await says('操作成功')
  // Both wanted it unfinished. If confirming merely flipped the stored value, it would end up as
  // true.
  expect(feiSteps.get(1).finished).toBe(false)

  await page.getByRole('tab', { name: '上领' }).click()
  await bundle(3).getByRole('button', { name: '改', exact: true }).click()
  // 9 is below the 10 pieces that workers have already taken; 15 is not.
  await page.getByLabelText('接收数量').fill('9')
  await press('确认')
  await says('工人已接收10件，不能少于该数')
  await page.getByLabelText('接收数量').fill('15')
  await press('确认')
  await expect.element(bundle(3)).toHaveTextContent('接收数量 15')
  // Reading the board again after a correction must not throw the user back to the first step.
  await expect.element(page.getByRole('tab', { name: '上领' })).toHaveAttribute('aria-selected', 'true')
})

test('rework is ordered for some steps of a bundle', async () => {
  await bundle(1).getByRole('button', { name: '新增返工' }).click()
  const dialog = page.getByRole('dialog')
  await press('确认')
  await says('工序:(合肩缝)，请输入最多保留两位小数的值')
  await dialog.getByLabelText('价格').first().fill('0.5')
  await press('确认')
  await says('工序:(上领)，没有分配人')
  // These clicks untick both steps. What remains is 合肩缝, which has a price and a worker.
  await choose('上领')
  await choose('锁边')
  await press('确认')
  await says('新增成功')
  const [batch] = reworkBatches.all()
  expect(batch).toMatchObject({ kind: 'workshop', stepName: '合肩缝', price: 0.5, quantity: 20 })
  // The rework step points to its batch through flowId and goes to user 2, who holds the shares of
  // bundle 1.
  expect(feiSteps.find(({ flowId, type }) => type === 13 && flowId === batch.id)?.userId).toBe(2)
})

test('a finished stage receives and gives out nothing until its finish is cancelled', async () => {
  await pick('车间完工')
  const quantity = page.getByLabelText('数量', { exact: true }).first()
  await quantity.fill('0')
  await press('确认')
  await says('JY2031-C米白S：请输入正整数和正小数，且不为0，不为空格')
  await quantity.fill('31')
  await press('确认')
  await says('JY2031-C米白S的数量不能大于已完成数量(30)')
  await quantity.fill('28')
  // Just the lines with something finished in the workshop. The first gets a typed quantity, the
  // second is left as the dialog filled it in.
  const [counted, other] = orderLinesOf(4).filter((line) => finishedIn(1, line))
  const finished = finishedIn(1, other)
  handoverLines.find(({ flowId, refId }) => flowId === 5 && refId === other.skuId)!.number += 5 // a colleague hands over more
  await press('确认')
  await reply(/还有\d+件没有交货至尾部/)
  // The typed 28 stands, while the untouched line takes along the 5 pieces that arrived after the
  // dialog was opened.
  await expect.poll(() => [counted, other].map((line) => line.carFinishQuantity)).toEqual([28, finished + 5])
  await expect.element(page.getByRole('button', { name: '接收裁片' })).toBeDisabled()
  await press('分配')
  await vi.waitFor(() => expect(document.querySelector('[role=alert] span')!.textContent).toBe('车间工序已完成'))
  await pick('取消完工')
  await says('取消车间完工成功')
  await expect.element(page.getByRole('button', { name: '接收裁片' })).toBeEnabled()
  expect(orders.get(4).finished).toEqual([])
})

test('bundles are received with the quantities that came; a faulty one stops them all', async () => {
  await press('接收裁片')
  await page.getByLabelText('数量').nth(1).fill('2.5')
  await press('确认')
  await says('请输入扎号12的交货数量(正整数)')
  await page.getByLabelText('数量').nth(1).fill('19')
  loseAnswer('handoverAdd')
  await press('确认')
  await says('接收成功')
  // Exactly two lines, so the lost answer led to no second receipt. The newest is listed first: 19
  // for bundle 12, then the other one's 20.
  expect(handoverLines.all(({ flowId }) => flowId === 4).map(({ takeNumber }) => takeNumber)).toEqual([19, 20])
})

test('the tail receives one hand-over at a time, and no more than was handed over; it had been finished', async () => {
  // The tail counts as finished before anything is handed to it; the new goods must still get
  // through to it and be received.
  orders.get(4).finished = [2]
  await open('车间')
  await pick('车间交货')
  await choose('全选')
  loseAnswer('handoverAdd')
  await press('确认')
  await says('成功交货')
  await page.getByRole('tab', { name: '尾部' }).click()
  await press('接收Sku')
  const lines = page.getByRole('dialog').getByRole('checkbox')
  await lines.nth(1).click()
  await lines.last().click()
  // Ticking a line of another hand-over drops the tick on the earlier one, since a receipt covers
  // one hand-over.
  await expect.element(lines.nth(1)).not.toBeChecked()
  const count = page.getByLabelText('接收件数').last()
  const left = (count.element() as HTMLInputElement).value
  // A zero appended makes ten times what is left, for example 50 instead of 5, so it is too much
  // whatever the number is.
  await count.fill(`${left}0`)
  await press('确认')
  await says(/【接收数量】\+【已接收数】不能大于【交货数量】/)
  // The refused number stays in the field for the user to correct.
  await expect.element(count).toHaveValue(`${left}0`)
  await count.fill(left)
  await press('确认')
  await says('接收成功')
  expect(handoverLines.all(({ flowId, takeNumber }) => flowId > 5 && takeNumber > 0)).toHaveLength(1)
})

test('two people count a part of the same garments: who comes second looks first', async () => {
  await pick('车间交货')
  const dialog = page.getByRole('dialog')
  const count = dialog.getByLabelText('数量', { exact: true }).last()
  await dialog.getByRole('checkbox').last().click()
  await count.fill('2')
  const { skuId: refId, outBatchId, purchaseOrderId } = (await carSkuList({ productionOrderId: 4 })).at(-1)!
  const handover = JSON.stringify([{ type: 1, businessType: 0, refId, number: 2 }])
  // Sent past the page, as from a second device: the open dialog still offers the quantity from
  // before these 2 pieces left.
  await handoverAdd({ handover, outBatchId, productionOrderId: 4, purchaseOrderId })
  const before = handoverLines.all().length
  await press('确认')
  await says('数量刚才有变化，请核对后重试')
  expect(handoverLines.all().length).toBe(before)
  // Typed again, because useWaiting empties the quantity of a row that has changed since it was
  // last read. Without that, a second tap would book the old number.
  await count.fill('2')
  await press('确认')
  await says('成功交货')
  expect(handoverLines.all().length).toBe(before + 1)
})

test('a receipt whose bundles do not come closes', async () => {
  // Kept because the mock lets other addresses through; calling globalThis.fetch inside it would
  // only reach the mock again.
  const network = globalThis.fetch
  const broken = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation((address, init) =>
      String(address).includes('notReceiveFei') ? Promise.reject() : network(address, init),
    )
  await press('接收裁片')
  await says('当前的网络不稳定，请稍后再试！')
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument()
  broken.mockRestore()
})

test('a workshop hands nothing over where nobody has the tail', async () => {
  // Takes the tail out of the order. The board must then offer no 车间交货, as there is nobody to hand
  // over to.
  orders.get(4).productionType = '0,1'
  await open('车间')
  await expect.element(bundle(1)).toBeVisible()
  const actions = () =>
    page
      .getByRole('toolbar')
      .last()
      .getByRole('button')
      .elements()
      .map((button) => button.textContent!.trim())
  await expect.poll(actions).toEqual(['接收裁片', '分配', '车间完工'])
})
