// Who acts while another action is under way waits for it: none settles, judges or deletes what the other one has sent.
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { createApp, h, reactive } from 'vue'
import { useDraft } from '@/components/forms/useDraft'
import { openPath, shownPage } from '@/platform/pages/navigation'
import { currentPage } from '@/platform/pages/page'
import { ask } from '@/utils/messages'
import { request } from '@/utils/request/req'
import { posting } from '@/utils/sending/posting'
import { openApp, press, says, shows } from '../../../tests/app'
import { touch } from '../../../tests/thumb'

type Answer = 'accepted' | 'lost'
/**
 * The real `fetch`, taken before the spy replaces it: whatever does not go to `slow/` still passes
 * through.
 */
const network = globalThis.fetch
/**
 * By the word after `slow/`: settles the request of that name. An entry exists only once its
 * request has left, so an empty object proves that nothing was sent.
 */
let arrive: Record<string, (how: Answer) => void> = {}

beforeEach(() => {
  arrive = {}
  vi.spyOn(globalThis, 'fetch').mockImplementation((input, init) => {
    const name = /slow\/(\w+)/.exec(String(input))?.[1]
    if (!name) return network(input, init)
    return new Promise((resolve, reject) => {
      // A lost answer rejects with a `TypeError`, as `fetch` does when the network fails.
      arrive[name] = (how) => (how === 'lost' ? reject(new TypeError()) : resolve(new Response('{"code":200}')))
    })
  })
})

const leaves = (name: string) => vi.waitFor(() => expect(arrive[name]).toBeTruthy())

/** An action on the page below, whose answer is still to come; then a form on the next page, with something typed. */
async function typeMeanwhile() {
  await openApp('pages/profile/profile')
  // Started but not awaited: it has to be under way still when the form on the next page acts.
  const other = posting(() => request({ url: 'slow/other', params: { id: 9 } }))()
  await leaves('other')
  void openPath('pages/application/icon')
  await shows('pages/application/icon')
  const fields = reactive({ text: '' })
  let draft!: ReturnType<typeof useDraft>
  // `??=` makes the draft at the first rendering and keeps that one if the form is rendered again.
  const form = createApp(() => ((draft ??= useDraft(fields)), h('p')))
  form.provide(currentPage, shownPage.value!).mount(document.createElement('div'))
  onTestFinished(() => form.unmount())
  fields.text = '先做尺码'
  // The draft learns of typing through a watcher, which runs a moment later.
  await expect.poll(() => draft.typed).toBe(true)
  return { draft, other }
}

test('who answers "取消" keeps what he typed, though another action is accepted meanwhile', async () => {
  const { draft, other } = await typeMeanwhile()
  const save = posting({ draft }, async () => {
    if (await ask('确定提交吗?')) await request({ url: 'slow/own', params: { id: 1 } })
  })()
  // Accepted while the question is open. If that counted for `save`, the draft would be forgotten
  // although its own request never left.
  arrive.other('accepted')
  await other
  await says('确定提交吗?')
  await press('取消')
  await save
  expect(draft.typed).toBe(true)
})

test('a form that was accepted is through, though another answer got lost meanwhile', async () => {
  const { draft, other } = await typeMeanwhile()
  const save = posting({ draft }, () => request({ url: 'slow/own', params: { id: 1 } }))()
  arrive.other('lost')
  await other
  // `own` leaves only after `other` has settled, so its entry has to be waited for.
  await leaves('own')
  arrive.own('accepted')
  await save
  expect(draft.typed).toBe(false)
})

test('whoever taps twice on what makes something at once has made one', async () => {
  await openApp('pages/profile/profile')
  const add = posting({}, () => request({ url: 'slow/own', params: { type: 1 } }))
  const button = document.body.appendChild(document.createElement('button'))
  onTestFinished(() => button.remove())
  // `pause` is added to the present time, not to the last tap: 1000 and then 1300 lie a little
  // over 300 ms apart, which counts as one double tap, while 3000 is a tap of its own. `add` runs
  // only if `touch` lets the tap through.
  const tap = (pause = 0) => touch(button, performance.now() + pause, [99, 99]) && add()
  const first = tap(1000)
  await leaves('own')
  arrive.own('accepted')
  await first
  arrive = {}
  await tap(1300)
  expect(arrive).toEqual({})
  const next = tap(3000)
  await leaves('own')
  arrive.own('accepted')
  await next
})

test('what was done is told so though the reading after it fails; the next tap only reads', async () => {
  await openApp('pages/profile/profile')
  // The value for once goes first: the first reading fails, each later one succeeds.
  const renew = vi.fn<() => Promise<boolean>>().mockResolvedValue(true).mockResolvedValueOnce(false)
  const add = posting({ renew }, () => request({ url: 'slow/own', params: { quantity: 2 } }))
  const first = add()
  await leaves('own')
  arrive.own('accepted')
  await first
  await says('已经成功，但最新数据没有读到，页面上还是原来的数据')
  arrive = {}
  await add()
  await says('数据已更新，请核对后再操作')
  expect(arrive).toEqual({})
})

test('a booking whose answer got lost stays in doubt, though another action is accepted meanwhile', async () => {
  await openApp('pages/profile/profile')
  const other = posting(() => request({ url: 'slow/other', params: { id: 9 } }))()
  await leaves('other')
  const book = posting(() => request({ url: 'slow/own', params: { skuId: 1, quantity: 2 } }))
  const booking = book()
  arrive.other('accepted')
  await other
  await leaves('own')
  const { own } = arrive
  // Without its old entry, a second `own` request would show at the end.
  delete arrive.own
  own('lost')
  await booking
  // Not awaited, as it stands still at the question, which nobody answers here.
  void book()
  await says(/再次提交/)
  expect(arrive.own).toBeUndefined()
})
