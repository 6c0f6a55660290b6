/*
 * Drives the approval centre and the to-do list in a real browser and compares what the page says
 * with the records of the backend, which the tests import and can read and change directly. A test
 * opens the app as one person, presses what that person would press, and opens it again as the
 * next one, so an application travels through its approvers. Changing a record behind the page's
 * back stands for what others do meanwhile. Lost and held answers check that the app still ends in
 * the right state. In `status`, 0 is under review, 1 approved and 2 refused.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { generateRequestPayBill } from '@/api/approvals/reviewApi'
import { examineDetail } from '@/api/finance/reimbursementApi'
import { reimbursementBatchReview } from '@/api/people/userApi'
import { applications, billOf, processIdOf } from '../../../../backend/approvals/applications'
import { refuse } from '../../../../backend/approvals/process'
import { openFollowUps } from '../../../../backend/approvals/telling'
import { financeBills } from '../../../../backend/finance/bills'
import { memberIds } from '../../../../backend/people/accounts'
import {
  cardOf,
  choose,
  front,
  holdAnswer,
  loseAnswer,
  openApp,
  photo,
  pick,
  press,
  reply,
  says,
  shows,
  tab,
} from '../../../../tests/app'

const { administrator, office, keeper, accountant } = memberIds

const path = 'pages/applyFor/applyForDepartmentAudit/index'
const toDos = 'pages/works/index'
/**
 * Matches the whole reason or title, so '梭芯' finds nothing here although it is enough for a card.
 * The result is the backend's own record: later reads see what the server has done since.
 */
const about = (subject: string) =>
  applications.find(({ fields }) => [fields.applyReason, fields.belongTitle].includes(subject))!

/**
 * For the approval centre, which answers '已审核'; the to-do page says '审批成功' and needs its own
 * steps. Waiting for the message keeps the next step from overtaking the review.
 */
async function decide(decision: string) {
  await press('审核')
  await press(decision)
  await says('已审核')
}

// The order is: office agrees, the second approver sends it back to office, office agrees again,
// and the second approver agrees at last. Only then does the keeper's copy read '审批通过'.
test('an application goes back and forth between two approvers, and its copy tells the end', async () => {
  const order = about('梭芯用完')
  await openApp(toDos, {}, 'office')
  await cardOf('梭芯用完').click()
  await press('评论')
  await page.getByLabelText('评论').fill('白色的就好')
  await userEvent.upload(page.getByLabelText('选择图片'), photo('梭芯.png'))
  await press('发表评论')
  await says('白色的就好')
  await press('审核')
  await press('同意')
  await says('审批成功')
  await expect.element(cardOf('梭芯用完')).not.toBeInTheDocument()

  await openApp(path)
  await cardOf('梭芯').click()
  await press('更多')
  await page.getByRole('menuitem', { name: '退回' }).click()
  await pick('返回节点', /行政审核/)
  await press('确认')
  // The first press has no reason yet and must be turned down; the second one, with a reason, goes
  // through.
  await says('请输入退回意见')
  await page.getByLabelText('退回意见').fill('还有库存吗?')
  // The server's answer to the return gets lost, and the user must still be told that it
  // succeeded.
  loseAnswer('returnReimbursement')
  await press('确认')
  await says('退回成功')
  await expect.element(cardOf('梭芯')).not.toBeInTheDocument()

  await openApp(toDos, {}, 'office')
  await cardOf('梭芯用完').click()
  await says('退回意见:还有库存吗?')
  await press('审核')
  await press('同意')
  await says('审批成功')
  await openApp(path)
  await cardOf('梭芯').click()
  await decide('同意')
  expect(order.status).toBe(1)

  await openApp(path, {}, 'keeper')
  await page.getByRole('tab', { name: '抄送给我' }).click()
  await page.getByPlaceholder('项目主题').fill('梭芯用完')
  await press('查询')
  await expect.element(cardOf('梭芯')).toHaveTextContent('审批通过')
})

// 打版纸 and 镊子 are of different kinds, so they can't be handled together. With 打版纸 unticked and 软尺
// ticked, two of one kind remain.
test('several of one kind are refused at once', async () => {
  await openApp(path, {}, 'office')
  await cardOf('打版纸').getByRole('checkbox').click()
  await cardOf('镊子').getByRole('checkbox').click()
  await choose('批量处理')
  await says('请选择相同业务类型的项目')
  await cardOf('打版纸').getByRole('checkbox').click()
  await cardOf('软尺').getByRole('checkbox').click()
  await choose('批量处理')
  await says('当前选择了2条审批,是否一次性审核?')
  await press('确认')
  loseAnswer(reimbursementBatchReview.url)
  await press('不同意')
  await says('审核成功')
  await expect.element(cardOf('软尺')).not.toBeInTheDocument()
  // Just the two that were ticked at the end are refused. 打版纸 was unticked again and 顶针 never
  // touched, so both stay at 0.
  expect(['镊子用完', '软尺用完', '打版纸', '顶针用完'].map((subject) => about(subject).status)).toEqual([2, 2, 0, 0])
})

test('a request for money shows earlier ones like it before it is reviewed; the next one opens by itself', async () => {
  await openApp(path)
  await cardOf('客户改期').click()
  await press('审核')
  // Agrees and opens the following application in one go, which is why a detail has to be closed
  // with X before the next card can be clicked.
  await press('同意并批阅下一份')
  await says('已审核')
  await says(/李秀英/)
  await expect.element(cardOf('归还仓库样衣')).toHaveTextContent('当前审批人 黄丽')
  await front.getByRole('button', { name: 'X', exact: true }).click()

  await cardOf('五金拉链付款').click()
  await says(/^详情\(林晓梅提交的付款单-\d\d-\d\d\)$/)
  await press('审核')
  await press('对比')
  await says('金属拉链 30%定金')
  await front.getByRole('button', { name: 'X', exact: true }).click()
  await press('继续审核')
  await press('同意')
  // The record changes on the server's side, where no locator waits for it, hence the polling.
  // `at` is the step whose turn it is.
  await vi.waitFor(() => expect(about('五金拉链付款').at!.name).toBe('财务复核'))
})

test('whoever has the next turn, too, goes on at once', async () => {
  const snips = about('线剪用完')
  // Gives every step to the same person, so the first approval makes it his turn again without
  // reopening the page.
  for (const node of snips.nodes) node.people = [office]
  await openApp(toDos, {}, 'office')
  await cardOf('线剪用完').click()
  for (const status of [0, 1]) {
    await press('审核')
    await press('同意')
    await says('审批成功')
    // The message reads the same in both rounds; the status tells them apart. After the first
    // approval it is still 0, after the second it is 1.
    await expect.poll(() => snips.status).toBe(status)
  }
})

test('an approver has somebody else review after him, and reviews at once himself', async () => {
  await openApp(path, {}, 'office')
  await expect.element(cardOf('顶针').getByRole('button', { name: '审核' })).toBeVisible()
  expect(cardOf('顶针').getByRole('button', { name: '编辑' }).query()).toBeNull() // nothing in it can be changed
  await cardOf('顶针').click()
  await press('更多')
  await page.getByRole('menuitem', { name: '加签' }).click()
  await press('确认')
  await says('请选择加签人')
  await page.getByRole('combobox', { name: '加签人' }).click()
  await page.getByPlaceholder('按输入搜索').fill('黄丽')
  await page.getByRole('treeitem', { name: '黄丽' }).click()
  await press('确定')
  await page.getByRole('radio', { name: '在我之后审批' }).click()
  await page.getByRole('switch').click()
  // Switching the reminder on fills in the person just chosen as the added approver, so nobody has
  // to be picked twice.
  await expect.element(page.getByRole('combobox', { name: '提醒人' })).toHaveTextContent('黄丽')
  loseAnswer('addExamineUser')
  await press('确认')
  await says('加签成功')
  await press('同意')
  await says('已审核')
  // The turn has passed to the added approver, and the step is marked as an added one.
  expect(about('顶针用完').at).toMatchObject({ people: [keeper], isAddSign: true })

  const offers = (name: string) => page.getByRole('dialog').getByRole('button', { name, exact: true })
  // Has to come before the check for '转交': `query()` does not wait, and would find nothing either
  // while the dialog is still being drawn.
  await expect.element(offers('加签')).toBeVisible()
  expect(offers('转交').query()).toBeNull() // it is no longer his turn
})

test('a line is rejected once the server has taken it, and an approved request is paid once', async () => {
  const paper = about('打版纸')
  await openApp(path, {}, 'office')
  await cardOf('打版纸').getByRole('button', { name: '编辑' }).click()
  await page.getByText('明细信息').click()
  paper.fields.detail[0].id = 99 // the server no longer knows the line
  await page.getByRole('radio', { name: '驳回' }).click()
  await press('确定')
  await says('数据不存在')
  // The refused rejection must not stay ticked, or the page would show what the server never took.
  await expect.element(page.getByRole('radio', { name: '驳回' })).not.toBeChecked()
  paper.fields.detail[0].id = 3
  await press('确定')
  await says('复核成功')
  // Once the server has taken the decision, the line is closed to further changes.
  await expect.element(page.getByRole('radio', { name: '驳回' })).toHaveClass('van-radio--disabled')

  await openApp(path)
  await page.getByRole('tab', { name: '已审批' }).click()
  const pay = cardOf('五月看布').getByRole('button', { name: '提交付款' })
  await pay.click()
  await says('付款成功')
  await expect.element(pay).not.toBeInTheDocument()
  // The button has gone, so the second payment is asked for directly: the server itself must turn
  // it down.
  await expect(generateRequestPayBill({ processId: processIdOf(about('五月看布')) })).rejects.toBe('该申请已提交付款')
  // An array in `toMatchObject` has to match in length too, so a second bill would fail here.
  expect(financeBills.all(({ businessType }) => businessType === 5)).toMatchObject([{ refId: about('五月看布').id }])
})

test('an approver agrees to the amount that holds now, and knows what a refusal of paid money means', async () => {
  const paper = about('打版纸')
  await openApp(path, {}, 'office')
  await cardOf('打版纸').click()
  await press('审核')
  const { totalAmount } = paper.fields
  // The amount changes after the page has loaded it, so the approver would agree to a sum he
  // hasn't seen. The app has to ask first.
  paper.fields.totalAmount = totalAmount - 1
  await press('同意')
  await reply(/金额已变更/, '取消')
  paper.fields.totalAmount = totalAmount
  paper.actualPayTime = '2026-12-01 09:00:00'
  await press('不同意')
  await reply(/款项已支付，不同意后需要退回/, '取消')

  await openApp(toDos, {}, 'office')
  await cardOf('打版纸').getByRole('checkbox').click()
  await choose('批量处理')
  await reply('当前选择了1条审批,是否一次性审核?')
  await press('不同意')
  await reply(/款项已支付，不同意后需要退回/, '取消')
  paper.fields.totalAmount = totalAmount - 1
  await press('同意')
  await reply(/金额已变更/, '取消')
  // Four questions were cancelled, two for the single review and two for the batch; none of them
  // may leave a review behind.
  expect(paper.reviewers).toEqual([])
  paper.fields.totalAmount = totalAmount
  await press('同意')
  await says('审核成功')
})

test('the to-do of whoever pays leads from step to step until the money is paid', async () => {
  const cloth = about('五月看布')
  await openApp(toDos, {}, 'accountant')
  // A locator looks anew each time it is used. After the payment is submitted, the same words find
  // the following to-do, which leads to the finance page instead of the approval centre.
  const next = cardOf(/请付款.*五月看布/).getByRole('button', { name: '去处理' })
  await next.click()
  await shows(path)
  await cardOf('五月看布').getByRole('button', { name: '提交付款' }).click()
  // The to-do opens the list narrowed to its own application; the finance page below does the same
  // with the bill.
  expect(cardOf('拉链定金').query()).toBeNull()
  await says('付款成功')
  await openApp(toDos, {}, 'accountant')
  await next.click()
  await shows('pages/finance/finance')
  await cardOf(billOf(cloth)!.num).getByRole('button', { name: '审核生效' }).click()
  expect(cardOf('CW000005').query()).toBeNull()
  await says('审核成功')
})

test('whoever is to pay what was approved can refuse it, and says why; money that comes back is ticked off by its sum', async () => {
  const cloth = about('五月看布')
  await openApp(toDos, {}, 'accountant')
  await cardOf(/请付款.*五月看布/)
    .getByRole('button', { name: '拒绝' })
    .click()
  await press('确认')
  await says('请输入拒绝原因')
  await front.getByPlaceholder(/拒绝原因/).fill('发票抬头不对')
  loseAnswer('toDo/batchRefuse')
  await press('确认')
  await expect.element(front.getByPlaceholder(/拒绝原因/)).not.toBeInTheDocument()
  await expect.poll(() => cloth.status).toBe(2)
  // The applicant gets a follow-up that ends with the reason typed above.
  expect(openFollowUps(cloth)).toMatchObject([
    { toUserId: cloth.userId, content1: expect.stringMatching(/发票抬头不对$/) },
  ])
  await openApp(path, {}, 'accountant')
  await tab('已审批')
  await cardOf('五月看布').click()
  await says('发票抬头不对')

  const zips = about('五金拉链付款')
  // Makes the request paid and then refused directly in the backend, which leaves a to-do to
  // collect the money again.
  Object.assign(zips, { actualPayTime: '2026-12-01 09:00:00', paidBy: accountant })
  refuse(zips, administrator, '')
  await openApp(toDos, {}, 'accountant')
  await cardOf('请收回已支付的款项').getByRole('button', { name: '处理' }).click()
  await reply(/林晓梅.*￥5000/, '取消')
  // Cancelling the question about the sum must leave the payment recorded.
  expect(zips.paidBy).toBe(accountant)
})

test('a line shows that it was confirmed; money leaves from an account of another brand only when the user insists', async () => {
  const zips = about('五金拉链付款')
  zips.brandId = 1
  await openApp(path)
  await cardOf('五金拉链付款').getByRole('button', { name: '编辑' }).click()
  await page.getByText('明细信息').click()
  loseAnswer('saveCheck')
  await page.getByRole('radio', { name: '确定' }).click()
  await says('复核成功')
  await expect.element(page.getByRole('radio', { name: '确定' })).toBeChecked()
  await page.getByRole('checkbox', { name: '显示所有账号' }).click()
  // Hides the imported `choose` within this test; it is needed twice, once to cancel and once to
  // insist.
  const choose = async () => {
    await pick('付款账户', /电商户/)
  }
  await choose()
  await press('取消')
  await expect.element(page.getByRole('combobox', { name: '付款账户' })).toHaveTextContent('请选择账户')
  // After cancelling, neither the page nor the server has an account.
  expect(zips.payAccountId).toBeUndefined()
  await choose()
  await press('强制修改')
  await says('修改账户成功')
  await vi.waitFor(() => expect(zips.payAccountId).toBe(2))
  await expect.element(page.getByRole('combobox', { name: '付款账户' })).toHaveTextContent('电商户')
})

test('a review does not wait for the steps that are still on their way', async () => {
  // Keeps the steps from arriving, so the review has to work without them.
  holdAnswer(examineDetail.url)
  await openApp(path)
  await cardOf('客户改期').click()
  await decide('同意')
  expect(about('客户改期，暂停下单').reviewers).toEqual([1])
})
