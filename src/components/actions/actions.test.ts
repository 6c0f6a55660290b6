/*
 * Runs actions through the real app against a faked booking server, and compares what the user
 * reads with what the server has booked. `server.mood` decides how the next request ends, so a
 * test sets it before it acts. The first tests cover `posting` and its question about doubtful
 * requests, the middle ones `rowActions` and `tickedActions`, and the last ones which step
 * `arranged` puts first. Runs that stop at a question are started without `await`, answered, and
 * then awaited.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { stateLabel, type StateLabel } from '@/domain/states'
import { openPath, shownPage } from '@/platform/pages/navigation'
import { post } from '@/api/action'
import { request } from '@/utils/request/req'
import { posting } from '@/utils/sending/posting'
import { sendAgain } from '@/utils/sending/newSending'
import { sendOnce } from '@/utils/sending/sendOnce'
import { toastSuccess } from '@/utils/messages'
import { openApp, press, reply, says, shows } from '../../../tests/app'
import { arranged, nextOn, onlyIn, rowActions, tickedActions, type Action, type RowAction } from './actions'

/** A server that books each request, whether its answer gets through or not. */
const server = { booked: [] as string[], mood: 'ready' as 'ready' | 'refuses' | 'silent' | 'unread' }
/**
 * Kept before the spy is set, so that other requests can still go out; calling `fetch` from within
 * the mock would lead back into it.
 */
const network = globalThis.fetch
beforeEach(async () => {
  await openApp('pages/profile/profile')
  Object.assign(server, { booked: [], mood: 'ready' })
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (input, init) => {
    if (!String(input).includes('booking/')) return network(input, init)
    const { mood } = server
    // Must come before the booking line: a list that can't be read is not booked, while
    // `booking/add` still works in this mood.
    if (mood === 'unread' && String(input).includes('list')) throw new TypeError('Failed to fetch')
    // Booked before the silent mood throws, so "silent" means done on the server with the answer
    // lost. A refusal books nothing.
    if (mood !== 'refuses') server.booked.push(String(init!.body))
    if (mood === 'silent') throw new TypeError('Failed to fetch')
    // The refusal travels as code 500 in the body of a response whose HTTP status is 200.
    return new Response(mood !== 'refuses' ? '{"code":200}' : '{"code":500,"msg":"库存不足"}')
  })
})

const book = (id: number | string) => request({ url: 'booking/add', params: { id } })

test('what may have been booked is booked again only after a question, also when the figures came', async () => {
  const renew = vi.fn(async () => true)
  const confirm = posting({ renew }, book)
  server.mood = 'silent'
  // The lost answer does not reject here: `posting` turns it into the message checked next.
  await confirm(1)
  await says(/不确定是否已经成功，请先核对/)
  server.mood = 'ready'

  await posting(() => book(2))() // another record
  // Sent from anywhere, after a restart too: only the phone remembers.
  for (const answer of ['不用了', '再次提交']) {
    // Not awaited yet, as it stays open until the question is answered.
    const done = posting(() => book(1))()
    await reply(sendAgain, answer)
    await done
  }
  await confirm(1)
  // The silent try books 1, the other record books 2 unasked, "不用了" books nothing, "再次提交" books 1,
  // and the last `confirm` books 1 without a question, since the repeat was answered.
  expect(server.booked).toEqual(['id=1', 'id=2', 'id=1', 'id=1'])
  // One for each run of `confirm`; the other postings were given no `renew`.
  expect(renew).toHaveBeenCalledTimes(2)
})

test('what was accepted before something else failed is not sent again without a question', async () => {
  const confirm = posting(async () => {
    await book(1)
    await request({ url: 'booking/list', reads: true })
  })
  server.mood = 'unread'
  // Books 1, then fails at the list, so the posting as a whole has failed although its first
  // request was accepted.
  await confirm()
  const done = confirm()
  await reply(sendAgain, '不用了')
  await done
  expect(server.booked).toEqual(['id=1'])
})

test('where records tell no time, the one before is not taken for what got lost', async () => {
  const add = posting(async () => {
    // The last argument reads the records back. Its row has the same name but no time, so after
    // the lost answer it could just as well stem from the first `add`.
    await sendOnce(post<{ name: string }>('booking/add'), { name: '锁眼' }, async () => [{ name: '锁眼' }])
    toastSuccess('新增成功')
  })
  await add()
  server.mood = 'silent'
  await add()
  await says(/不确定是否已经成功，请先核对/)
})

test('a refusal and a lost reading leave nothing in doubt', async () => {
  const search = posting(() => request({ url: 'booking/list', reads: true }))
  const create = posting(() => book(1))
  server.mood = 'silent'
  await search()
  server.mood = 'refuses'
  await create()
  server.mood = 'ready'
  await search()
  await create()
  // Both searches are booked with an empty body, the lost one included; the refused `create` is
  // not. The last `create` gets through without a question.
  expect(server.booked).toEqual(['', '', 'id=1'])
})

test('the opener of a page hears how its posting ended, even if the user has left the page meanwhile', async () => {
  const result = openPath('pages/application/icon')
  await shows('pages/application/icon')
  // Held before going back, because `shownPage` then points to another page.
  const opened = shownPage.value!
  let answer = () => {}
  void posting(async () => {
    await new Promise<void>((resolve) => (answer = resolve))
    // Closes the page that the user has already left; the value must still reach the promise of
    // `openPath`.
    opened.close('saved')
  })()
  history.back()
  await shows('pages/profile/profile')
  answer()
  expect(await result).toBe('saved')
})

interface Style {
  id: number
  state: 0 | 1
}

const rows: Style[] = [
  { id: 1, state: 0 },
  { id: 2, state: 0 },
  { id: 3, state: 1 },
]
const turnOff: RowAction<Style> = {
  text: '禁用',
  undoes: 'takesBack',
  // State 0 is the one that can be turned off, so of the three rows the first two fit.
  fits: ({ state }) => !state,
  misfit: onlyIn('启用'),
  asks: '确定禁用?',
  // Several rows go in one request: the ids 1 and 2 become "1,2".
  calls: (chosen) => book(chosen.map(({ id }) => id).join()),
  says: '已禁用',
}

test('a card offers what fits its row; the list is read again after the action, and after a refusal', async () => {
  const list = { rows, renew: vi.fn() }
  const actionsOf = rowActions(list, [turnOff])
  expect(rows.map((row) => actionsOf(row)[0].fits)).toEqual([true, true, false])
  // The refusal comes first: it books nothing and leaves the row as it was, so the same action can
  // be run again.
  for (const mood of ['refuses', 'ready'] as const) {
    server.mood = mood
    const done = actionsOf(rows[1])[0].run()
    await says('确定禁用?')
    await press('确认')
    await says(mood === 'ready' ? '已禁用' : '库存不足')
    await done
  }
  expect(server.booked).toEqual(['id=2'])
  // Two runs, each with one reading before and one after.
  expect(list.renew).toHaveBeenCalledTimes(4) // before what takes back, too
})

test('an action whose answer got lost goes on where the list shows that it was done', async () => {
  const list = {
    rows: [{ id: 1, state: 0 }] as Style[],
    // The list follows the server: once something is booked, the row shows state 1. It no longer
    // fits `turnOff` then, which is how the lost request is recognised as done.
    renew: async () => void (list.rows = [{ id: 1, state: server.booked.length ? 1 : 0 }]),
  }
  const [action] = rowActions(list, [{ ...turnOff, asks: undefined }])(list.rows[0])
  server.mood = 'silent'
  await action.run()
  await says('已禁用')
  expect(server.booked).toEqual(['id=1'])
})

test('who agrees to what a question names is asked again if colleagues have changed that since the list was read', async () => {
  const shown = { id: 1, done: 0 }
  const now = { id: 1, done: 5 }
  const list = {
    rows: [shown],
    renew: vi.fn(async () => {
      // The row is replaced, not changed, so `shown` keeps its 0 for the comparison.
      list.rows = [now]
      // False tells that the reading failed, though the rows are set.
      return server.mood !== 'unread'
    }),
  }
  const actionsOf = rowActions<typeof shown>(list, [
    {
      text: '删除',
      undoes: 'deletes',
      asks: '确定删除?',
      about: ([{ done }]) => [['已登记', `${done}件`]],
      calls: ([{ id }]) => book(id),
      says: '已删除',
    },
  ])
  const remove = () => actionsOf(shown)[0].run()
  server.mood = 'unread'
  const unread = remove()
  await says('0件')
  await press('删除')
  await unread
  // The user has agreed, but without a fresh reading nothing is sent.
  expect(server.booked).toEqual([])

  server.mood = 'ready'
  const done = remove()
  await says('0件')
  await press('删除')
  // The reading after the first consent brings 5 in place of 0, so the question comes again with
  // the new figure. The next reading brings 5 once more, and the deletion goes out.
  await says('5件')
  expect(server.booked).toEqual([])
  await press('删除')
  await says('已删除')
  await done
  expect(server.booked).toEqual(['id=1'])
})

test('what a colleague has done since the list was read is seen before it is taken back', async () => {
  // The first reading turns 54 into 540; later ones bring 540 again, so just the first attempt
  // meets a change.
  const list = { rows: [{ id: 1, paid: 54 }], renew: async () => (list.rows = [{ id: 1, paid: 540 }]) }
  const actionsOf = rowActions(list, [
    { text: '改回未支付', undoes: 'takesBack', calls: ([{ id }]) => book(id), says: '已取消' },
  ])
  // Takes the row from the list at the time of the call: the second attempt has to start from the
  // 540 that is shown by then.
  const takeBack = () => actionsOf(list.rows[0])[0].run()
  await takeBack()
  await says('数据刚才有变化，请核对后重试')
  expect(server.booked).toEqual([])
  await takeBack()
  await says('已取消')
})

test.each([
  ['nothing', '请选择数据', []],
  ['a row in another state', '只有启用状态的数据才能进行此操作，请检查所选数据。', rows],
  ['rows that all fit', '已禁用', rows.slice(0, 2)],
])('who has ticked %s reads %s', async (_what, message, ticked) => {
  // The question is taken out so that `run` goes straight to its message. Without it no dialog has
  // to be answered.
  const [action] = tickedActions({ rows, ticked, renew: () => {} }, [{ ...turnOff, asks: undefined }])
  await action.run()
  await says(message)
  // The comma between the ids is encoded as %2C in the body. The other two cases stop before the
  // server is asked.
  expect(server.booked).toEqual(message === '已禁用' ? ['id=1%2C2'] : [])
})

// In the fourth case 初审 is not offered, yet its `due` still counts as told, so 修改 does not move up
// in its place. In the last one the disabled action is passed over, and 车间交货 moves ahead of it.
test.each<[string, Partial<Action>[], string?]>([
  ['the first one', [{ text: '审核' }, { text: '编辑' }], '审核'],
  [
    'never what takes back, clears or deletes',
    [
      { text: '取消审核', undoes: 'takesBack' },
      { text: '删除', undoes: 'deletes' },
    ],
  ],
  [
    'what the state makes due',
    [{ text: '修改' }, { text: '初审', due: true }, { text: '作废', undoes: 'takesBack' }],
    '初审',
  ],
  ['nothing, where what could be due does not fit', [{ text: '修改' }, { text: '初审', due: true, fits: false }]],
  ['what can be used', [{ text: '接收裁片', disabled: true }, { text: '车间交货' }], '车间交货'],
])('the next step is %s', (_what, actions, next) => {
  // The defaults come before the spread, so a case can override them.
  const shown = arranged(actions.map((action) => ({ text: '', run: () => {}, ...action })))
  expect(shown.next?.text).toBe(next)
  if (next) expect(shown.buttons[0]).toBe(shown.next)
})

test('a card calls for nothing where the record is finished, or where the first thing to do is to correct it', () => {
  const nextOf = (texts: string[], state?: StateLabel) =>
    arranged(
      texts.map((text) => ({ text, run: () => {} })),
      nextOn(state),
    ).next?.text
  expect(nextOf(['填写开票', '编辑'], stateLabel('未开票'))).toBe('填写开票')
  expect(nextOf(['填写开票', '编辑'], stateLabel('已开票'))).toBeUndefined()
  // `nextOn` is asked about the first usable action alone: 编辑 is no step forward, and the search
  // does not go on to 打印贴标.
  expect(nextOf(['编辑', '打印贴标'])).toBeUndefined()
})
