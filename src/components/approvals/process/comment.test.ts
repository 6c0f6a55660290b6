/*
 * Exercises the dialog for commenting on or reviewing an application, against the app's own
 * backend, whose records the tests read and alter directly. Every test goes through `open`, which
 * starts the app, takes an application of the wanted kind from the review list and mounts the
 * dialog with spies for what it tells its host. The cases then disturb the ordinary course with
 * samples not yet generated, a refused message, a slow network or an ambiguous refusal, and check
 * what was stored and told.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { examineList, reimbursementReview } from '@/api/approvals/reviewApi'
import { shownPage } from '@/platform/pages/navigation'
import { bus } from '@/utils/bus'
import { applications, type StoredApplication } from '../../../../backend/approvals/applications'
import { messages } from '../../../../backend/approvals/messages'
import { memberIds } from '../../../../backend/people/accounts'
import { sessions } from '../../../../backend/people/sessions'
import { Refusal } from '../../../../backend/refusal'
import { answer, byRecord } from '../../../../backend/server'
import { openApp, press, says } from '../../../../tests/app'
import { showWidget } from '../../../../tests/widget'
import Comment from './comment.vue'

const { administrator, merchandiser } = memberIds

/** The dialog for an application that waits for the administrator, and what it tells its host. */
async function open(kind: StoredApplication['type'], type: '1' | '2') {
  await openApp('pages/application/index')
  // The app has to be open before this request. The first listed application of the kind is taken,
  // so the backend must hold one that waits for review, or `item` is undefined.
  const item = (await examineList({ currentPage: 1, pageSize: 99 })).find((each) => each.type === kind)!
  const [onUpdate, onOpennext] = [vi.fn(), vi.fn()]
  const { given } = showWidget(Comment, {
    visible: true,
    type,
    item,
    onUpdate,
    onOpennext,
    'onUpdate:visible': (visible: boolean) => (given.visible = visible),
  })
  return { onUpdate, onOpennext, application: applications.get(item.id) }
}

test('borrowed samples are generated before their application can be agreed to', async () => {
  const { application, onOpennext } = await open(6, '2')
  const reloads = vi.fn()
  bus.on('leaseadd_updata', reloads)
  await press('同意并批阅下一份')
  await expect.element(page.getByRole('row', { name: 'JY2044-Q卡其M 2' })).toBeVisible()
  await press('生成样衣')
  await says('已生成样衣')
  // The first press has only brought up the samples: the list was told to reload once, yet
  // `reviewers` is still empty. Only the second press enters reviewer 1.
  expect([reloads.mock.calls.length, application.reviewers]).toEqual([1, []])
  await press('同意并批阅下一份')
  await says('已审核')
  expect(application.reviewers).toEqual([1])
  expect(onOpennext).toHaveBeenCalledExactlyOnceWith('2')
})

test('a comment stands and closes the dialog, even if its message does not go out', async () => {
  const { onUpdate } = await open(2, '1')
  // Only the message is refused, and only once; the comment itself goes through, so the host must
  // still hear '1' and the dialog must close.
  const send = vi.spyOn(messages, 'add').mockImplementationOnce(() => {
    throw new Refusal('钉钉无法连接')
  })
  await page.getByLabelText('评论').fill('发票呢')
  await page.getByText('同时发送钉钉普通消息').click()
  await press('发表评论')
  await says('钉钉无法连接')
  expect(onUpdate).toHaveBeenCalledExactlyOnceWith('1')
  await expect.element(page.getByLabelText('评论')).not.toBeInTheDocument()
  expect(send).toHaveBeenCalledWith(
    expect.objectContaining({
      content: '发票呢 \r\n |周敏评论了审批:林晓梅提交的付款申请',
      notifyUsers: String(merchandiser),
    }),
  )
})

test('a comment is told though its writer has left the page meanwhile', async () => {
  await open(2, '1')
  await page.getByLabelText('评论').fill('发票呢')
  const network = globalThis.fetch
  let arrive = () => {}
  const held = new Promise<void>((resolve) => (arrive = resolve))
  const slow = vi.spyOn(globalThis, 'fetch').mockImplementation(async (address, init) => {
    // Matches both "comment" and "Comment" in an address. Other requests pass straight on, so only
    // the comment hangs until `arrive` is called.
    if (String(address).includes('omment')) await held
    return network(address, init)
  })
  await press('发表评论')
  await vi.waitFor(() => expect(slow).toHaveBeenCalled())
  // An empty widget takes the dialog's place while the comment is still held back, so the success
  // message has to come without the dialog.
  showWidget({ render: () => null }, {})
  arrive()
  await says('评论成功')
  slow.mockRestore()
})

test('an answer that can mean the end of the session is looked into before the review counts', async () => {
  let review = (_application: StoredApplication) => {}
  answer(
    reimbursementReview,
    ({ processId }) => {
      const { id } = applications.find((each) => String(5000 + each.id) === processId)!
      // Process ids here are 5000 plus the application's id, so id 7 is found by '5007'. The
      // change is queued because it has to run after the throw, when the refused action's own
      // changes have been dropped.
      queueMicrotask(() => review(applications.get(id))) // nothing of a refused action stays
      throw new Refusal('请稍后再审批', 10001)
    },
    byRecord,
  )
  const { application, onUpdate } = await open(5, '2')
  await page.getByLabelText('意见').fill('可以')
  await press('同意')
  await says('请稍后再审批')
  await expect.element(page.getByLabelText('意见')).toHaveValue('可以')

  // The same refusal now comes with a log entry by the administrator, so the dialog finds the
  // review done and reports success.
  review = ({ at }) =>
    void at!.log.push({
      examineUserId: administrator,
      examineUserName: '周敏',
      examineResult: 0,
      examineDate: '',
      opinion: '',
    })
  await press('同意')
  await says('已审核')
  expect(onUpdate).toHaveBeenCalledOnce()

  // With the entry removed the application waits again. This time the sessions are reset, and the
  // login page is expected.
  application.at!.log = []
  review = () => sessions.seed()
  await open(5, '2')
  await press('同意')
  await vi.waitFor(() => expect(shownPage.value!.route.path).toBe('/pages/public/login'))
})
