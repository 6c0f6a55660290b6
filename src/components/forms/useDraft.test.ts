/*
 * Tries out drafts with a bare component that calls `useDraft` on the page shown, while the app
 * around it runs as usual. Drafts go through the real `localStorage`, and only the sending is
 * answered by a mock. Making a form anew stands for opening it again: it starts from empty fields
 * and takes up what was kept. Earlier forms stay mounted until their test ends, so several can
 * show the same draft at once.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { createApp, h, reactive } from 'vue'
import { openPath, router, shownPage } from '@/platform/pages/navigation'
import { currentPage } from '@/platform/pages/page'
import { ask, hush } from '@/utils/messages'
import { events, fallbackMessage, request } from '@/utils/request/req'
import { sendAgain } from '@/utils/sending/newSending'
import { posting } from '@/utils/sending/posting'
import { sendOnce } from '@/utils/sending/sendOnce'
import { openApp, reply, says, shows } from '../../../tests/app'
import { forgetDrafts, leftDrafts } from './keptDrafts'
import { useDraft } from './useDraft'

const answer = vi.fn<() => Promise<Response>>()
const network = globalThis.fetch
beforeEach(() => {
  localStorage.clear()
  stored = []
  // The reset also drops answers queued for once and the count of calls, which would otherwise
  // reach into the next test.
  answer.mockReset().mockImplementation(async () => new Response('{"code":200}'))
  // Matches a part of the address, so `comment/address` is answered and counted here too.
  vi.spyOn(globalThis, 'fetch').mockImplementation((input, init) =>
    String(input).includes('comment/add') ? answer() : network(input, init),
  )
})

const path = 'pages/application/icon'
/**
 * Long enough for the watcher on the fields to run, so that a form made next finds what was typed.
 */
const pause = () => new Promise((resolve) => setTimeout(resolve, 20))

const add = Object.assign((params: object) => request({ url: 'comment/add', params }), { url: 'comment/add' })
let stored: { text: string }[] = []

/** A form on the shown page, as it is when nothing has been typed. */
function addForm(sum = 3) {
  // `sum` plays a figure of the server: a form opened with another one starts from a record
  // changed meanwhile.
  const fields = reactive({ text: '', password: '', lines: [] as string[], bill: { payee: '甲', sum } })
  let draft!: ReturnType<typeof useDraft>
  const part = createApp({
    setup() {
      draft = useDraft(fields)
      return () => h('p', fields.text)
    },
  })
  part.provide(currentPage, shownPage.value!).mount(document.createElement('div'))
  onTestFinished(() => part.unmount())
  // `stored` is read when the function is called, so a test may replace the list after making the
  // form.
  const send = posting({ draft }, () => sendOnce(add, { text: fields.text }, async () => stored))
  return { fields, draft, send }
}

test('what was typed is there again after a new login, but no secret, and nothing that was left alone', async () => {
  await openApp(path, { id: 1 })
  const { fields } = addForm()
  Object.assign(fields, { text: '先做尺码', password: 'abc123', lines: ['领'] })
  fields.bill.payee = '乙'
  await pause()

  // Neither another user nor another record may get the draft: its place in the storage is made of
  // user, page and name.
  await openApp(path, { id: 1 }, 'worker')
  expect(addForm().draft.typed).toBe(false)
  await openApp(path, { id: 2 })
  expect(addForm().draft.typed).toBe(false)

  await openApp(path, { id: 1 })
  const again = addForm()
  expect(again.fields).toEqual({ text: '先做尺码', password: '', lines: ['领'], bill: { payee: '乙', sum: 3 } })
  await expect.element(page.getByText('已恢复上次没有提交的内容')).toBeVisible()
  // Only what differs from the untouched form is kept, down to the field within `bill`: `payee`
  // was typed, `sum` was not.
  expect(JSON.stringify(localStorage)).not.toMatch(/abc123|sum/)

  await again.send()
  expect(addForm().draft.typed).toBe(false)
})

test('what no longer finds room on the phone leaves what was typed before there, and the user is told', async () => {
  await openApp(path)
  const { fields, draft } = addForm()
  fields.text = '先做尺码'
  await pause()
  expect(draft.typed).toBe(true)
  // Taken before the spy, so that all other texts are still written and the earlier draft stays in
  // the storage.
  const { setItem } = Storage.prototype
  const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, name, text) {
    if (text.includes('再做领子')) throw new DOMException('full', 'QuotaExceededError')
    setItem.call(this, name, text)
  })
  onTestFinished(() => full.mockRestore())
  fields.text = '先做尺码，再做领子'
  await pause()
  // The form still counts as typed although writing failed, so leaving it still asks.
  expect(draft.typed).toBe(true)
  await says('手机存储空间不足，现在填写的内容离开后会丢失，请尽快提交')
  expect(addForm().fields.text).toBe('先做尺码')
})

test('a field that was emptied stays empty when the form is filled again', async () => {
  await openApp(path)
  const fill = ({ fields, draft }: ReturnType<typeof addForm>) =>
    draft.refill(() => Object.assign(fields, { text: '26', lines: ['领', '袖'] }))
  const form = addForm()
  fill(form)
  // Emptied fields look just like those of a form not filled yet. They count as typed only because
  // the draft remembers that 26 and two lines stood there.
  Object.assign(form.fields, { text: '', lines: [] })
  await pause()
  const again = addForm()
  await pause()
  fill(again)
  expect(again.fields).toMatchObject({ text: '', lines: [] })
  // Typing again what the server says leaves no difference, and with it no draft.
  again.fields.text = '26'
  again.fields.lines = ['领', '袖']
  await pause()
  expect(again.draft.typed).toBe(false)
})

test('what was typed stays typed while other fields are filled', async () => {
  await openApp(path)
  const { fields, draft } = addForm()
  Object.assign(fields, { text: '先做尺码', lines: ['领'] })
  draft.refill(() => (fields.bill.payee = '丙'))
  expect([draft.typed, fields.text, fields.bill.payee]).toEqual([true, '先做尺码', '丙'])
  // 丙 was filled in, not typed, so it is not in the draft and the new form shows its own 甲. No
  // pause is needed, as `refill` keeps the draft itself.
  expect(addForm().fields).toMatchObject({ text: '先做尺码', lines: ['领'], bill: { payee: '甲' } })
})

test('whoever signs out takes what he has typed along', async () => {
  await openApp(path)
  addForm().fields.text = '先做尺码'
  await pause()
  forgetDrafts()
  expect(addForm().draft.typed).toBe(false)
})

test('a form that may have been sent asks before it is sent again, after a reload too', async () => {
  await openApp(path)
  const form = addForm()
  form.fields.text = '先做尺码'
  answer.mockRejectedValueOnce(new TypeError())
  await form.send()
  await pause()
  events.message(fallbackMessage) // the list beside it did not come either
  await expect.element(page.getByText('不确定是否已经成功')).toBeVisible()

  const again = addForm()
  // Not awaited yet: it goes on only when the question below is answered.
  const sent = again.send()
  await expect.element(page.getByText('可能已经成功。确定再次提交吗?')).toBeVisible()
  await page.getByRole('button', { name: '不用了' }).click()
  await sent
  expect(answer).toHaveBeenCalledOnce()
})

test('what was accepted is not sent again, however often the rest is refused; days later it may be meant anew', async () => {
  await openApp(path)
  const { fields, draft } = addForm()
  fields.text = '先做尺码'
  stored = [{ text: '先做尺码' }]
  const save = posting({ draft }, async () => {
    await sendOnce(add, { text: fields.text }, async () => stored)
    await request({ url: 'comment/address' })
  })
  answer
    .mockResolvedValueOnce(new Response('{"code":200}'))
    .mockImplementation(async () => new Response('{"code":500}'))
  for (let time = 0; time < 3; time++) {
    hush()
    await save()
    await says(/后面的步骤没有完成/)
  }
  // One call for the addition, accepted the first time, and three for the address, refused each
  // time.
  expect(answer).toHaveBeenCalledTimes(4)
  // The clock stands still 25 hours ahead, by which time the same text may be a new addition.
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 25 * 60 * 60 * 1000)
  const sent = save()
  await reply(sendAgain, '再次提交')
  await sent
  expect(answer).toHaveBeenCalledTimes(5)
})

test('nobody leaves a page with something typed without being asked', async () => {
  await openApp('pages/profile/profile')
  void openPath(path)
  await shows(path)
  const { fields } = addForm()
  fields.text = '先做尺码'
  await pause()
  // Two ways out that must both ask. The first is answered with 取消 and has to stay, or the second
  // would have no page to leave.
  const ways = [
    () => router.back(),
    () => document.querySelector<HTMLElement>('main:last-of-type .van-nav-bar__left')!.click(),
  ]
  for (const leave of ways) {
    leave()
    await expect.element(page.getByText('填写的内容还没有提交，确定离开吗?')).toBeVisible()
    await page.getByRole('button', { name: leave === ways[0] ? '取消' : '确认' }).click()
    if (leave === ways[0]) expect(shownPage.value!.route.path).toBe('/' + path)
  }
  await shows('pages/profile/profile')
  expect(addForm().draft.typed).toBe(false)
})

test('what is on its way is gone wherever it is shown, once the server has it', async () => {
  await openApp(path, { id: 1 })
  const form = addForm()
  form.fields.text = '先做尺码'
  await pause()
  expect(leftDrafts(path)).toHaveLength(1)
  let arrive = (_answer: Response) => {}
  answer.mockImplementationOnce(() => new Promise((resolve) => (arrive = resolve)))
  const sent = form.send()
  await vi.waitFor(() => expect(answer).toHaveBeenCalled())
  // While it is being sent it is no longer offered as left over.
  expect(leftDrafts(path)).toEqual([])

  const again = addForm()
  await expect.element(page.getByText('不确定是否已经成功')).toBeVisible()
  const other = addForm()
  // Overwrites the draft in the same place. The answer may then clear only what still shows the
  // text that was sent: `again` does, `other` does not.
  other.fields.text = '再做袖口'
  await pause()
  arrive(new Response('{"code":200}'))
  await sent
  expect([again.fields.text, other.fields.text]).toEqual(['', '再做袖口'])
  expect(addForm().fields.text).toBe('再做袖口')
})

test.each([
  ['is booked there', undefined, ''],
  ['is left there', { givenUp: true }, '先做尺码'],
])('what two tabs show and %s', async (_what, after, text) => {
  await openApp(path)
  const { fields, draft } = addForm()
  fields.text = '先做尺码'
  await pause()
  expect(draft.typed).toBe(true)
  const key = Object.keys(localStorage).find((name) => name.startsWith('draft '))!
  const oldValue = localStorage.getItem(key)
  localStorage.removeItem(key)
  const newValue = after ? JSON.stringify(after) : null
  // A browser tells only the other tabs of a change in the storage, so the event is dispatched by
  // hand. Nothing in the place means that the server has it, and the field is emptied; `givenUp`
  // means that only the other tab let go of it, and the text stays here.
  window.dispatchEvent(new StorageEvent('storage', { key, oldValue, newValue }))
  expect(fields.text).toBe(text)
})

test('what is typed while the rest is on its way is still to be sent', async () => {
  await openApp(path)
  const { fields, draft, send } = addForm()
  fields.text = '先做尺码'
  let arrive = (_answer: Response) => {}
  answer.mockImplementationOnce(() => new Promise((resolve) => (arrive = resolve)))
  const sent = send()
  await vi.waitFor(() => expect(answer).toHaveBeenCalled())
  // Typed after `sent` was copied, so the answer does not cover it: the text is through, 乙 is not.
  fields.bill.payee = '乙'
  arrive(new Response('{"code":200}'))
  await sent
  draft.refill(() => Object.assign(fields, { text: '先做尺码', bill: { payee: '甲', sum: 3 } }))
  expect([draft.typed, fields.bill.payee]).toEqual([true, '乙'])
})

test('what a colleague changes while a question lies there is asked about once more', async () => {
  await openApp(path)
  const { fields, draft } = addForm()
  fields.text = '先做尺码'
  let sum = 3
  const newest = async () => ({ bill: { payee: '甲', sum } })
  const asked = vi.fn()
  const save = posting({ draft, newest }, async () => {
    asked(fields.bill.sum)
    if (await ask('确定提交吗?')) await request({ url: 'comment/add' })
  })()
  // The first time, 5 replaces the 3 he was asked about, so his yes does not count and he is asked
  // again. The second time nothing has changed and it is sent.
  for (const next of [5, 5]) {
    await expect.element(page.getByText('确定提交吗?')).toBeVisible()
    sum = next
    await page.getByRole('button', { name: '确认' }).click()
  }
  await save
  expect(asked.mock.calls).toEqual([[3], [5]])
  expect(answer).toHaveBeenCalledOnce()
})

test.each([
  ['the form is opened again', () => addForm(4)],
  ['its figures are read again', (form: ReturnType<typeof addForm>) => form],
])('who has typed over what a colleague changes is asked, though %s meanwhile', async (_what, openAgain) => {
  await openApp(path)
  const form = addForm()
  form.fields.bill.sum = 5
  await pause()
  const { draft, fields } = openAgain(form)
  // 5 stays on top, and the draft still knows that it was typed over 3. If it took 4 as its start,
  // 5 would look like a plain correction and overwrite the colleague's 4 unasked.
  draft.refill(() => (fields.bill.sum = 4))
  expect(fields.bill.sum).toBe(5)
  const joined = draft.join(async () => ({ bill: { payee: '甲', sum: 4 } }))
  await page.getByRole('button', { name: '看同事改的' }).click()
  expect([await joined, fields.bill.sum, draft.typed]).toEqual([false, 4, false])
})
