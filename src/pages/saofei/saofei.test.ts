/*
 * These tests play a worker's day on the page of his steps: receiving, registering, correcting and
 * finishing, singly or together, and claiming work from a scanned ticket. They look at the page
 * and at the backend's registers side by side. Lost and delayed answers are staged on purpose, to
 * see that nothing is booked twice or judged by old figures.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { feiTicketCode } from '@/domain/codes/garmentCodes'
import { tickets } from '../../../backend/production/cutting/tickets'
import { feiSteps } from '../../../backend/production/pieceWork/feiSteps'
import { registers } from '../../../backend/production/pieceWork/registers'
import { cardOf, holdAnswer, loseAnswer, openApp, press, reload, says, scanNext } from '../../../tests/app'

/** 合肩缝 of the first bundles of the current order: finished, half done, half received, not received. */
const ticketOf = (number: number) => tickets.find((each) => each.orderId === 4 && each.number === number)!
/**
 * One flow within the current order's bundles is followed throughout, so a bundle number is enough
 * to name its step.
 */
const stepOf = (number: number) => feiSteps.find(({ refId, flowId }) => flowId === 3 && refId === ticketOf(number).id)!
/**
 * The quantities of each registration, turned round so that the newest stands last: 8, then 4,
 * then 3. map has made a new array, so reversing leaves the store as it is.
 */
const workOn = (number: number) =>
  registers
    .all(({ feiStepId }) => feiStepId === stepOf(number).id)
    .map(({ quantity }) => quantity)
    .reverse()

const task = (number: number) => cardOf(ticketOf(number).num)

test('a worker receives, registers once however often he taps, corrects and finishes', async () => {
  await openApp('pages/saofei/index', {}, 'worker')
  const row = task(2)
  // The name must match exactly, because 完工 and 完成 would otherwise also match longer labels that
  // contain them.
  const tap = (name: string) => row.getByRole('button', { name, exact: true }).click()
  const finishing = row.getByLabelText('完工数')
  // 20 were received and 12 are registered, so 8 are proposed; for the same reason 完成 is turned
  // down next.
  await expect.element(finishing).toHaveValue('8')
  await tap('完成')
  await says('该数据还有可完工数8')
  // The 8 in the field is only a proposal. A correction needs a figure that was typed, so this tap
  // must not turn 12 into 8.
  await tap('修改')
  await says('填写修改数')
  await finishing.fill('0')
  await tap('完工')
  await says('完工数只能输入正整数，且不为0，不为空格')
  await finishing.fill('3')
  const register = row.getByRole('button', { name: '完工', exact: true }).element() as HTMLElement
  // Two bare DOM clicks follow each other without waiting, so the second falls before any answer
  // to the first.
  register.click()
  register.click()
  await expect.element(row).toHaveTextContent(/已完工数:? ?15/)
  // The 3 stands here once, which makes 15 in all; the neighbouring bundle has got nothing.
  expect(workOn(2)).toEqual([8, 4, 3])
  expect(workOn(3)).toEqual([])

  // A correction types the new total and not an addition, so its limit is the 20 received.
  await finishing.fill('21')
  await tap('修改')
  await says('修改数不能大于已接收数(20)')
  await finishing.fill('20')
  await tap('修改')
  await expect.element(row).toHaveTextContent(/已完工数:? ?20/)
  // The answer to the finishing is lost. The worker must still be told that it is done, and the
  // row must go.
  loseAnswer('productionFeiStep/finish')
  await tap('完成')
  await expect.element(page.getByRole('alert')).toHaveTextContent('已完成')
  await expect.element(row).not.toBeInTheDocument()
  expect(stepOf(2).finished).toBe(true)
})

test('a typed count is still there after a restart, and not all that is open', async () => {
  await openApp('pages/saofei/index', {}, 'worker')
  const finishing = task(3).getByLabelText('完工数')
  // Without a draft the field would propose all 10 open pieces; the 2 has to win after the
  // restart.
  await finishing.fill('2')
  await reload()
  await expect.element(finishing).toHaveValue('2')
})

test('ticked steps are registered together, or none of them', async () => {
  await openApp('pages/saofei/index', {}, 'worker')
  await press('批量完工')
  await says('请选择操作数据')
  await press('全选/反选')
  await press('批量完工')
  await says('扎号4：请先接收,后完工')
  // Bundles 2 and 3 could have been registered, but bundle 4 has received nothing and holds up all
  // of them.
  expect([workOn(2), workOn(3)]).toEqual([[8, 4], []])
  await task(4).getByRole('checkbox').click()
  await press('批量完工')
  await expect.element(task(3)).toHaveTextContent(/已完工数:? ?10/)
  // Without the fourth, each takes what was open: 8 more for the second, 10 for the third.
  expect([workOn(2), workOn(3), workOn(4)]).toEqual([[8, 4, 8], [10], []])
})

test('the tabs show what is not received and what is finished, of the searched style', async () => {
  await openApp('pages/saofei/index', {}, 'worker')
  await expect.element(task(2)).toBeVisible()
  await page.getByRole('tab', { name: '未接收' }).click()
  await expect.element(task(4)).toBeVisible()
  // Bundle 2 was seen on the first tab, so its absence here is the work of the tab.
  await expect.element(task(2)).not.toBeInTheDocument()
  await page.getByRole('tab', { name: '已完成' }).click()
  await expect.element(task(1)).toBeVisible()
  await page.getByPlaceholder('请输入款式编号').fill('JY9')
  await press('查询')
  await says('当前还没有工作，请联系指导工分配工作给你')
  await press('重置')
  await task(1).getByRole('button', { name: '查看进度' }).click()
  await expect.element(page.getByRole('dialog')).toHaveTextContent(/合肩缝.*李秀英.*已完成.*合格数:? ?20/)
})

test('a scanned label opens its ticket, and the next one takes its place', async () => {
  await openApp('pages/saofei/index', {}, 'worker')
  await scanNext(feiTicketCode(ticketOf(11).num))
  await says(ticketOf(11).num)
  // A locator is looked up anew at each use, so collar and claim mean the ticket that is open at
  // that moment, also after the next scan.
  const collar = page.getByRole('listitem').filter({ hasText: '上领' })
  const claim = collar.getByRole('button', { name: '认领分配' })
  await claim.click()
  await says('请先接收,后分配')

  await scanNext(feiTicketCode(ticketOf(5).num))
  await says(ticketOf(5).num)
  // An unknown code brings a message only. The ticket scanned before stays open, and the claim
  // below is made on it.
  await scanNext(feiTicketCode('F999999'))
  await says('未查询到相关数据')
  // The claim's answer is lost, yet the success has to be told and the worker's name has to
  // appear.
  loseAnswer('production/carDistributeStep')
  await claim.click()
  await says('认领分配成功')
  await expect.element(collar).toHaveTextContent('李秀英')
  // 20 are assigned and none received so far, so 21 is one too many.
  await collar.getByLabelText('接收数量').fill('21')
  await collar.getByRole('button', { name: '确', exact: true }).click()
  await says('接收数量不能大于分配数量-已接收数(20)')
  await collar.getByLabelText('接收数量').fill('20')
  await collar.getByRole('button', { name: '确', exact: true }).click()
  await expect.element(collar.getByLabelText('接收数量')).toBeDisabled()
  // Once all 20 collars are received, the step 锁边 shows 20 to be assigned.
  await expect.element(page.getByRole('listitem').filter({ hasText: '锁边' })).toHaveTextContent('可分配数量:20')
  // The last valid ticket has to come back after the restart, not the unknown one.
  await reload()
  await says(ticketOf(5).num)
})

test('what follows at once is judged by what has just been done, and what a receipt brings is proposed', async () => {
  await openApp('pages/saofei/index', {}, 'worker')
  const row = task(4)
  const tap = (name: string) => row.getByRole('button', { name, exact: true }).click()
  /** The figures come late: what is tapped meanwhile was drawn with the old ones. */
  async function tapBoth(first: string, success: string, second: string) {
    // The reading is held back until read is called. The second tap therefore meets a row with the
    // old figures, and the action has to wait for the new ones.
    const read = holdAnswer('mobileCarTask')
    await tap(first)
    await says(success)
    await tap(second)
    read()
  }
  await row.getByLabelText('接收数').fill('12')
  await tapBoth('确认', '接收成功', '完工')
  await expect.element(row).toHaveTextContent(/已完工数:? ?12/)
  // All 12 received pieces are registered, so nothing is left to propose.
  await expect.element(row.getByLabelText('完工数')).toHaveValue('')
  await row.getByLabelText('接收数').fill('8')
  await tap('确认')
  // With 8 more, 20 are received and 12 registered, so 8 are proposed.
  await expect.element(row.getByLabelText('完工数')).toHaveValue('8')
  await tapBoth('完工', '已完工', '完成')
  await expect.element(row).not.toBeInTheDocument()
  // Each registration is booked once, 12 and then 8, and the finishing tapped meanwhile has gone
  // through without a second tap.
  expect([workOn(4), stepOf(4).finished]).toEqual([[12, 8], true])
})
