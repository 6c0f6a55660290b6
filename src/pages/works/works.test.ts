/*
 * Goes through the to-do page: creating, handling, suspending, passing on, changing and deleting
 * to-dos, and following them to the work or application they are about. To-dos are made through
 * the form or put straight into the backend, by giveToDo or tellNext, and the page is then opened
 * as whoever should see them. Some tests add one while the page is open, to check what is pushed
 * to it.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { toDoBatchRefuse } from '@/api/people/userApi'
import { getPurchaseOrderId } from '@/api/production/productionApi'
import { applicationType } from '@/domain/approvals/application'
import { verdict } from '@/domain/approvals/process'
import { shownPage } from '@/platform/pages/navigation'
import { applications } from '../../../backend/approvals/applications'
import { messages } from '../../../backend/approvals/messages'
import { tellNext } from '../../../backend/approvals/next'
import { decide } from '../../../backend/approvals/process'
import { giveToDo, toDos } from '../../../backend/approvals/toDos'
import { memberIds } from '../../../backend/people/accounts'
import { acting } from '../../../backend/people/acting'
import { joinRequests } from '../../../backend/people/joining'
import { answer, toAll } from '../../../backend/server'
import { cardOf, choose, fill, front, openApp, photo, press, reply, says, shows } from '../../../tests/app'

const { administrator, worker, office } = memberIds

const path = 'pages/works/index'

/**
 * Chooses a person in a field backed by a tree: opens it, narrows the tree by name, ticks the
 * entry and confirms. The form keeps its old value until that confirmation.
 */
async function pick(field: string, name: string) {
  await page.getByRole('combobox', { name: field }).click()
  await front.getByPlaceholder('按输入搜索').fill(name)
  await page.getByRole('treeitem', { name }).click()
  await press('确定')
}

/** A to-do that the administrator gets from the office. */
const give = (content1: string, type = 4) =>
  giveToDo([administrator], { userId: office, title: '盘点', content1, type })

test('a to-do for colleagues reaches each of them, without what could act in it', async () => {
  await openApp(path)
  await choose('新增')
  // Each round confirms first, reads the complaint about the missing field and then fills it. The
  // pairs must therefore stand in the order in which the form checks its fields.
  for (const [field, text, missing] of [
    ['标题', '周五盘点', '请输入标题'],
    ['内容', '<b>早上八点</b><img src="x" onerror="document.title=1">', '请输入内容'],
  ]) {
    await press('确认')
    await says(missing)
    await fill(field, text)
  }
  await press('确认')
  await says('请选择处理人')
  await pick('处理人', '黄丽')
  await page.getByRole('radio', { name: '每人分别处理' }).click()
  await page.getByRole('checkbox', { name: '群聊消息' }).click()
  await press('确认')
  await says('请选择群聊组')
  // The second click unticks the group message again, since no group is chosen and the form would
  // go on refusing.
  await page.getByRole('checkbox', { name: '群聊消息' }).click()
  await userEvent.upload(page.getByLabelText('选择图片'), photo('仓位图.png'))
  await press('确认')
  await says('添加成功')

  await openApp(path, {}, 'keeper')
  await expect.element(cardOf('周五盘点')).toHaveTextContent('黄丽|未处理')
  await expect.element(cardOf('周五盘点').getByText('早上八点')).toBeVisible()
  // The text of the content is shown, but the image's script attribute must not reach the
  // document.
  expect(document.querySelector('[onerror]')).toBeNull()
  await cardOf('周五盘点').getByRole('button', { name: '处理' }).click()
  await expect.element(cardOf('周五盘点')).not.toBeInTheDocument()
  await page.getByRole('tab', { name: '已处理的' }).click()
  await expect.element(cardOf('周五盘点')).toHaveTextContent('黄丽|已处理')
})

test('whoever does what was approved reads what to do, and opens the application', async () => {
  const lack = applications.find(({ type, at }) => type === applicationType.material && !!at)!
  // Agrees in the name of the first person at each step until no step is left, which is when the
  // application counts as approved and the keeper is told.
  while (lack.at) decide(lack, lack.at, lack.at.people[0], verdict.agreed)
  await openApp(path, {}, 'keeper')
  const card = cardOf('工厂补料申请已通过，请出库')
  const [{ majorsDetailVos }] = lack.fields.batchVos
  await expect
    .element(card)
    .toHaveTextContent(new RegExp(`出钱.*${majorsDetailVos[0].name} ${majorsDetailVos[0].quantity}`))
  await card.getByRole('button', { name: '处理' }).click()
  // Cancelling must leave the to-do open, because the same card is used again right after.
  await reply('确定已处理吗?', '取消')
  await card.getByRole('button', { name: '查看申请' }).click()
  await says(lack.fields.factoryName)
  // Looks just once, without waiting; that is sound because the factory's name has already shown
  // that the application is loaded.
  expect(front.getByRole('button', { name: '审核' }).query()).toBeNull()
})

test('what waits at a station leads to the work, which alone ends it', async () => {
  tellNext({ subject: '', title: '', right: 'assetApplyApproval', tab: 1 }, 1, '电脑 2台', acting(office))
  await openApp(path)
  const card = cardOf('电脑 2台')
  await card.getByRole('button', { name: '去处理' }).click()
  await shows('pages/assetManagement/assetApplyList')
  // The to-do was made with tab 1, and the page it leads to must open on that tab.
  await expect.element(front.getByRole('tab', { name: '退还' })).toHaveAttribute('aria-selected', 'true')
  // Ending it by hand through the request is refused as long as the work is not done.
  await expect(toDoBatchRefuse({ ids: String(toDos.all()[0].id) })).rejects.toMatch('请先完成工作')
})

// Each row names who is told, the right concerned, the id the to-do refers to, the condition the
// page should show and a record it should list. What the id points to depends on the right: 4
// leads to an order in the first two rows, while the last row uses a member's id.
test.each([
  ['worker', 'mobileCarTask', 4, 'SC1001-1', /扎\d+/],
  ['worker', 'tailTask', 4, 'SC1001-1', '米白 M'],
  ['patternMaker', 'categoryTypographerDistrubute', 9, 'JY2063-C', '雾霾蓝'],
  ['designer', 'categoryDraftEdit', 10, 'JY2063-C', '燕麦色'],
  ['office', 'userBusinessAddOrUpdate', worker, '李秀英', '13800000002'],
] as const)('a to-do leads the %s by %s to what it is about', async (who, right, refId, chip, record) => {
  // The last argument addresses the to-do to this one member.
  tellNext({ subject: '', title: '请处理', right }, refId, '就是这个', acting(administrator), [memberIds[who]])
  await openApp(path, {}, who)
  await cardOf('就是这个').getByRole('button', { name: '去处理' }).click()
  await expect.element(front.getByRole('button', { name: '清除条件' })).toHaveTextContent(chip)
  await expect.element(cardOf(record).first()).toBeVisible()
})

test('the tab counts what is open, as soon as something comes', async () => {
  await openApp('pages/profile/profile')
  await new Promise((resolve) => setTimeout(resolve, 50)) // the line to the server is up
  give('第一件')
  // Counted in the backend after the new to-do was added, so the expected number includes it and
  // does not depend on the seeded ones.
  const open = toDos.all(({ toUserId, status }) => toUserId === administrator && status === 0).length
  await expect.element(page.getByRole('tab', { name: /待办/ })).toHaveTextContent(String(open))
})

test('who asks to join the company is let in from here', async () => {
  const { id } = joinRequests.add({ accountId: 4, tenantId: 1, status: 0 })
  // The to-do carries the id of the request, and agreeing on its card must change the status of
  // that very request.
  giveToDo([administrator], { title: '新同事申请加入公司', content1: '手机号：13800000004', type: 1, refId: id })
  await openApp(path)
  await expect.element(cardOf('13800000004')).toHaveTextContent('新同事申请加入公司')
  await cardOf('13800000004').getByRole('button', { name: '同意' }).click()
  await press('确认')
  await says('成功同意当前用户申请')
  await expect.element(cardOf('13800000004')).not.toBeInTheDocument()
  expect(joinRequests.get(id).status).toBe(1)
})

test('a reminder about material leads to its production order', async () => {
  // Puts a fixed answer in place of the lookup, so the test needs no real purchase order: id 12
  // comes back with type 4.
  answer(getPurchaseOrderId, ({ id }) => ({ type: 4, id }), toAll)
  giveToDo([administrator], { title: '', content1: '备料', type: 30, refId: 12 })
  await openApp(path)
  await press('查看生产制单')
  // The page changes only after the lookup has answered, so the route is awaited. The id arrives
  // there as the text 12, not as a number.
  await vi.waitFor(() => expect(shownPage.value!.route.path).toBe('/pages/orderSubPackage/printOrder/bigPrintOrder'))
  expect(shownPage.value!.given).toEqual({ id: '12', printerType: '2' })
})

test('a message that is pushed meanwhile is shown', async () => {
  await openApp(path)
  // Waits until the page is up, since an event sent earlier could find nobody listening.
  await expect.element(page.getByRole('tab', { name: '我发起的' })).toBeVisible()
  const detail = { title: '仓库', content: '布料到了' }
  window.dispatchEvent(new CustomEvent('pushmessage', { detail }))
  await expect.element(page.getByText('布料到了')).toBeVisible()
})

test('what has to wait is put aside with a reason, and taken up again', async () => {
  give('等物料')
  await openApp(path)
  // With nothing ticked, suspending asks for a choice instead of opening the dialog.
  await choose('挂起')
  await says('请选择数据')
  await cardOf('等物料').getByRole('checkbox').click()
  await choose('挂起')
  await page.getByLabelText('挂起原因').fill('布还没到')
  await press('确认')
  await says('挂起成功')
  await expect.element(cardOf('等物料')).not.toBeInTheDocument()

  await page.getByRole('tab', { name: '已挂起' }).click()
  await expect.element(cardOf('等物料')).toHaveTextContent('布还没到')
  await cardOf('等物料').getByRole('checkbox').click()
  await choose('取消挂起')
  await press('确认')
  await says('取消挂起成功')
  // Taking it up again must also clear the reason, not merely move the to-do back.
  expect(toDos.find(({ content1 }) => content1 === '等物料')!.suspendReason).toBeUndefined()
})

test('a to-do is told on, changed and deleted by whoever has started it', async () => {
  // The office is the one who gives it, so it is listed there among the to-dos the office has
  // started.
  give('通知各车间')
  await openApp(path, {}, 'office')
  await page.getByRole('tab', { name: '我发起的' }).click()
  await cardOf('通知各车间').getByRole('button', { name: '转发消息' }).click()
  await pick('通知人', '李秀英')
  await press('发送')
  await says('新增成功')
  // The message takes its text from the to-do, and its recipients are stored as a string of ids.
  expect(messages.all()[0]).toMatchObject({ notifyUsers: String(worker), content: '通知各车间' })

  await cardOf('通知各车间').getByRole('button', { name: '编辑' }).click()
  await page.getByLabelText('内容').fill('通知裁床')
  await press('确认')
  await says('修改成功')
  // From here on the card is found by its changed text, which also shows that the list has taken
  // over the edit.
  await cardOf('通知裁床').getByRole('button', { name: '删除' }).click()
  await reply('确认删除?', '删除')
  await says('删除成功')
  expect(toDos.find(({ content1 }) => content1 === '通知裁床')).toBeUndefined()
})

test('what was typed into a dialog is given up only on purpose, and then it is gone', async () => {
  await openApp(path)
  await choose('新增')
  const title = front.getByLabelText('标题', { exact: true })
  await title.fill('周五盘点')
  // The browser's back button is used twice: cancelling the question keeps the dialog and the
  // typed title, confirming closes it. Inside the loop, answer is the name of the button and hides
  // the imported function.
  for (const answer of ['取消', '确认']) {
    history.back()
    const question = page.getByRole('dialog').filter({ hasText: '还没有提交，确定离开吗?' })
    await question.getByRole('button', { name: answer }).click()
    if (answer === '取消') await expect.element(title).toHaveValue('周五盘点')
  }
  await expect.element(page.getByText('新增待办')).not.toBeInTheDocument()
  await choose('新增')
  // The dialog must start empty, without the title that was given up.
  await expect.element(title).toHaveValue('')
})

test('a to-do that comes while the list is open joins it, and ticked ones stay ticked', async () => {
  give('第一件')
  await openApp(path)
  await new Promise((resolve) => setTimeout(resolve, 50)) // the line to the server is up
  const first = cardOf('第一件').getByRole('checkbox')
  await first.click()
  give('第二件')
  await expect.element(cardOf('第二件')).toBeVisible()
  // The newcomer redraws the list, and the tick set before must survive that.
  await expect.element(first).toBeChecked()
})
