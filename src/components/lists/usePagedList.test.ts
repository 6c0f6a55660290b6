/*
 * Checks how `usePagedList` asks for pages, joins their rows and keeps ticks, and how the
 * component `PagedList` shows them. The first tests drive the list alone, with loaders that note
 * their queries or answer from arrays the test can change. The later ones show it in a browser,
 * where scrolling, renewing and typing meet. Most lists start 'onDemand', so that no request comes
 * before the test makes one.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h, type Component } from 'vue'
import type { Paging } from '@/api/action'
import { fill, showWidget } from '../../../tests/widget'
import PagedList from './pagedList.vue'
import { usePagedList } from './usePagedList'

interface Parts {
  parts: string[]
}

/** A server with 25 rows for each filter, which can be slow and can be down. */
function listOfParts(options: Partial<Parameters<typeof usePagedList<{ id: number }, Parts>>[1]> = {}) {
  const asked: string[] = []
  const server = { delay: 0, down: false }
  const list = usePagedList(
    async ({ parts, currentPage, pageSize }: Parts & Paging) => {
      // An empty choice prints as nothing, which is why many expected entries begin with a space.
      asked.push(`${parts} ${currentPage} × ${pageSize}`)
      // Read when the request starts, so a change made while it is under way touches only later
      // ones.
      const { delay, down } = server
      await new Promise((resolve) => setTimeout(resolve, delay))
      if (down) throw '当前的网络不稳定'
      const start = (currentPage - 1) * pageSize
      // Page 3 of 10 starts at 20 and gets the 5 rows 21 to 25. Past the end the length is
      // negative, which `Array.from` takes as 0.
      return Array.from({ length: Math.min(pageSize, 25 - start) }, (_, index) => ({ id: start + index + 1 }))
    },
    { filter: { parts: [] }, starts: 'onDemand', ...options },
  )
  return { list, asked, server }
}

test('a choice counts from the next search on, and a reset takes it back', async () => {
  const { list, asked } = listOfParts({ resetTo: { parts: ['袖'] } })
  await list.search()
  // Changes the array in place. Page 2 is still asked for without 领, so the running query must
  // have its own copy of the array, not just of the filter.
  list.filter.parts.push('领')
  await list.loadMore()
  await list.search()
  await list.reset()
  expect(asked).toEqual([' 1 × 10', ' 2 × 10', '领 1 × 10', '袖 1 × 10'])
})

test('what is empty in the filter can be left out', async () => {
  const load = vi.fn(async () => [])
  const filter = { num: '', parts: [], state: 0, memo: null, name: '袖' }
  await usePagedList(load, { filter, omitEmpty: true, starts: 'onDemand' }).search()
  // Empty text, empty array and null are left out, but 0 is a value and stays.
  expect(load).toHaveBeenCalledExactlyOnceWith({ state: 0, name: '袖', currentPage: 1, pageSize: 10 })
})

test('the answer of an overtaken search is dropped', async () => {
  const { list, server } = listOfParts({ pageSize: 20 })
  await list.search()
  server.delay = 50
  // This request takes 50 ms and the search after it none, so page 2 of the old search arrives
  // last. If it counted, there would be 25 rows instead of 20.
  const late = list.loadMore()
  server.delay = 0
  await list.search()
  await late
  expect(list).toMatchObject({ page: 1, status: 'more', rows: { length: 20 } })
})

test('what is typed is searched after a pause, once, and not when nothing has changed', async () => {
  const { list, asked } = listOfParts()
  list.filter.parts = ['领']
  // Not awaited, as the next call overtakes it within the pause. The third call finds the filter
  // as it was last searched and asks nothing.
  void list.search(50)
  list.filter.parts = ['袖']
  await list.search(50)
  await list.search(50)
  expect(asked).toEqual(['袖 1 × 10'])
})

// The fields of `opensFor` join every query as long as the filter is untouched, even in a repeated
// search. Once `num` changes, the chip and `flowId` go together.
test('what a page was opened for is listed until the user looks for something else', async () => {
  const load = vi.fn(async (_query: object) => [])
  const opensFor = Promise.resolve({ name: 'SH2', fields: { flowId: 2 } })
  const list = usePagedList(load, { filter: { num: '' }, starts: 'onDemand', opensFor })
  const asked = () => load.mock.lastCall?.[0]
  await expect.poll(asked).toMatchObject({ num: '', flowId: 2 })
  await list.search()
  expect([list.chip?.name, asked()]).toEqual(['SH2', { num: '', flowId: 2, currentPage: 1, pageSize: 10 }])
  list.filter.num = 'JY'
  await list.reload()
  expect([list.chip, asked()]).toEqual([undefined, { num: 'JY', currentPage: 1, pageSize: 10 }])
})

// The filter is a function here, so its defaults can be made anew. `from` was changed by the user
// and stays, `to` was not and moves to 01-03; a reset takes both from the current day.
test('what the user has left as it was follows the day', async () => {
  let today = '01-02'
  const load = vi.fn(async (_query: object) => [])
  const list = usePagedList(load, { filter: () => ({ from: today, to: today }), starts: 'onDemand' })
  const asked = () => load.mock.lastCall?.[0]
  await list.search()
  list.filter.from = '01-01'
  today = '01-03'
  await list.search()
  expect(asked()).toMatchObject({ from: '01-01', to: '01-03' })
  today = '01-04'
  await list.reset()
  expect(asked()).toMatchObject({ from: '01-04', to: '01-04' })
})

// Page 2 alone would not do. With 0 in front it brings 2 and 3, so 2 would stand there twice; with
// 1 gone it brings only 4, and 3 would be missing. The tick on row 2 must survive the correction.
test.each([
  ['one came first', [0, 1, 2, 3, 4]],
  ['one has left', [2, 3, 4]],
])('where rows have moved between two pages, none stands there twice or is missing: %s', async (_name, moved) => {
  let ids = [1, 2, 3, 4]
  const list = usePagedList(
    async ({ currentPage, pageSize }: Paging) => ({
      data: ids.slice((currentPage - 1) * pageSize, currentPage * pageSize).map((id) => ({ id })),
      total: ids.length,
    }),
    { pageSize: 2, starts: 'onDemand' },
  )
  await list.search()
  list.rows[1].checked = true
  ids = moved
  await list.loadMore()
  expect(list.rows.map(({ id }) => id)).toEqual(moved.slice(0, 4))
  expect(list.ticked).toMatchObject([{ id: 2 }])
})

test('a failed page is asked for again, and a failed search shows no rows of the former one', async () => {
  const { list, asked, server } = listOfParts()
  await list.search()
  server.down = true
  await list.loadMore()
  // The page number stays at 1 after the failure, so the next call asks for page 2 again instead
  // of skipping it.
  expect(list).toMatchObject({ page: 1, status: 'failed', rows: { length: 10 } })
  server.down = false
  await list.loadMore()
  expect(list).toMatchObject({ page: 2, status: 'more', rows: { length: 20 } })
  server.down = true
  await list.search()
  expect(list).toMatchObject({ status: 'failed', rows: { length: 0 } })
  expect(asked.slice(1)).toEqual([' 2 × 10', ' 2 × 10', ' 1 × 10'])
})

test('renewed rows are as many as before, and the next page follows them', async () => {
  const { list, asked } = listOfParts()
  await list.search()
  await list.loadMore()
  await list.renew()
  await list.loadMore()
  // Two pages of 10 are renewed by one request for 20, after which page 3 of 10 follows without a
  // gap.
  expect(asked.slice(2)).toEqual([' 1 × 20', ' 3 × 10'])
  expect(list).toMatchObject({ status: 'nomore', rows: { length: 25 } })
})

test('where pages come short, renewals ask once, and never for more', async () => {
  const { list, asked } = listOfParts({ shortPages: true })
  await list.search()
  while (list.status === 'more') await list.loadMore()
  asked.length = 0
  await list.renew()
  await list.renew()
  // Here a short page does not mean the end, so loading goes on to the empty page 4. Renewals then
  // ask for 4 × 10 rows at once, and the 25 that come do not reopen the list.
  expect(asked).toEqual([' 1 × 40', ' 1 × 40'])
  expect(list).toMatchObject({ status: 'nomore', rows: { length: 25 } })
})

// The default page has 10 rows. Without a total a shorter page ends the list, unless `shortPages`
// is set; with a total, the missing rows decide. An empty page ends it even if the total promises
// more, or loading would never stop.
test.each([
  ['a short page', {}, [{ id: 1 }], 'nomore'],
  ['a short page, where pages come short', { shortPages: true }, [{ id: 1 }], 'more'],
  ['an empty page, whatever the total says', {}, { data: [], total: 30 }, 'nomore'],
  ['a short page with rows missing to the total', {}, { data: [{ id: 1 }], total: 30 }, 'more'],
  ['all rows of the total', { pageSize: 1 }, { data: [{ id: 1 }], total: 1 }, 'nomore'],
])('after %s', async (_name, options, answer, status) => {
  const list = usePagedList(async () => answer, { starts: 'onDemand', ...options })
  await list.search()
  expect(list.status).toBe(status)
})

test('ticked rows are told in the order of the list, and a reload drops them', async () => {
  const { list } = listOfParts()
  await list.search()
  list.rows[4].checked = true
  list.rows[1].checked = true
  expect(list.ticked.map(({ id }) => id)).toEqual([2, 5])
  await list.reload()
  expect(list.ticked).toEqual([])
})

// In the first case the other row has the same number and the renewed one a different number, so
// only the id can tell them apart. The ticked row also changes its place, and the tick must move
// to its new data.
test.each([
  ['by their id', { id: 1, number: 5 }, { id: 2, number: 5 }, { id: 1, number: 4 }],
  ['without an id, if they say the same', { position: 'A' }, { position: 'B' }, { position: 'A' }],
])('ticks outlive a renewal that keeps them: rows are known again %s', async (_name, ticked, other, renewed) => {
  const answers: object[][] = [
    [ticked, other],
    [other, renewed],
  ]
  const list = usePagedList(async () => answers.shift()!, { starts: 'onDemand' })
  await list.search()
  list.rows[0].checked = true
  await list.renew(0, true)
  expect(list.ticked).toEqual([{ ...renewed, checked: true }])
})

const show = (list: object, given = {}) =>
  showWidget(PagedList, { list, ...given }, { default: ({ row }: { row: { id: number } }) => h('p', `第${row.id}行`) })

test('a list asks for more until it fills the screen, and again after a failure', async () => {
  const { list, asked, server } = listOfParts({ starts: 'atOnce', pageSize: 6 })
  server.down = true
  show(list)
  await page.getByText('加载失败，点击重试').click()
  server.down = false
  await page.getByText('加载失败，点击重试').click()
  await expect.element(page.getByText('第25行')).toBeInTheDocument()
  await expect.element(page.getByText('没有更多了')).toBeInTheDocument()
  // The first two requests failed, at the start and at the first retry. Then 25 rows in pages of 6
  // take five requests, the last for a single row.
  expect(asked.slice(2)).toEqual([1, 2, 3, 4, 5].map((number) => ` ${number} × 6`))
})

test('a host page that reloads and scrolls by itself is always answered', async () => {
  const { list, asked, server } = listOfParts({ pageSize: 30 })
  const answers = { onRefreshOver: vi.fn(), onMoveOver: vi.fn() }
  const { given } = show(list, { refresh: false, more: false, ...answers })
  server.down = true
  Object.assign(given, { refresh: true })
  // The server is down, yet the host must be told that the refresh is over, or it would wait for
  // good.
  await vi.waitFor(() => expect(answers.onRefreshOver).toHaveBeenCalledOnce())
  server.down = false
  Object.assign(given, { more: true })
  await vi.waitFor(() => expect(answers.onMoveOver).toHaveBeenCalledOnce())
  Object.assign(given, { more: false })
  Object.assign(given, { more: true })
  expect(asked).toHaveLength(2)
})

test('a turned page takes the place of the one before', async () => {
  const { list } = listOfParts({ pager: true })
  await list.search()
  // The server of these tests answers with a bare array, so the total that makes three pages is
  // set by hand.
  list.total = 25
  show(list)
  await page.getByRole('button', { name: '3' }).click()
  await expect.element(page.getByText('第25行')).toBeVisible()
  await expect.element(page.getByText('第1行')).not.toBeInTheDocument()
})

test('where the last row of a page has gone, the page before it comes', async () => {
  const rows = Array.from({ length: 21 }, (_, index) => ({ id: index + 1 }))
  const load = async ({ currentPage, pageSize }: Paging) => ({
    data: rows.slice((currentPage - 1) * pageSize, currentPage * pageSize),
    total: rows.length,
  })
  const list = usePagedList(load, { pager: true, starts: 'onDemand' })
  await list.turnTo(3)
  rows.pop()
  // Page 3 held only row 21 and is now empty, so the renewal has to go back to page 2.
  await list.renew()
  expect(list).toMatchObject({ page: 2, rows: { length: 10 } })
})

/** Rows as high as cards, in a page that scrolls. */
function showCards(count: number) {
  const server = { rows: Array.from({ length: count }, (_, index) => ({ id: index + 1 })) }
  const list = usePagedList(async () => server.rows, { whole: true })
  // The input is bound to no data: what is typed lives in its element alone and is lost if that is
  // made anew.
  const card = ({ row }: { row: { id: number } }) =>
    h('div', { style: { height: '150px' } }, [`第${row.id}行`, h('input', { 'aria-label': `数量${row.id}` })])
  const style = 'height: 100vh; overflow-y: auto'
  showWidget({ render: () => h('section', { style }, h(PagedList as Component, { list }, { default: card })) }, {})
  const main = document.querySelector('main > section')!
  /** The list may still grow meanwhile. */
  const scrollTo = (end: 'top' | 'bottom', id: number) =>
    vi.waitFor(() => {
      // Set again at each attempt, since rows are still being added and the bottom moves down.
      main.scrollTop = end === 'top' ? 0 : main.scrollHeight
      expect(main.textContent).toContain(`第${id}行`)
    })
  return { list, server, main, scrollTo }
}

test('rows that remain of a long list are seen, however far down the others have gone', async () => {
  const { list, server, scrollTo } = showCards(100)
  await scrollTo('bottom', 100)
  await expect.element(page.getByText('第100行')).toBeInViewport()
  // Eight cards of 100 remain, seven of them from the top, far from where the user is now. They
  // must show again though they were out of sight when the list shrank.
  server.rows = server.rows.filter(({ id }) => id <= 7 || id === 99)
  await list.renew()
  await expect.element(page.getByText('第99行')).toBeInViewport()
  await scrollTo('top', 1)
  for (const id of [1, 2, 3, 4, 5, 6, 7, 99]) await expect.element(page.getByText(`第${id}行`)).toBeVisible()
})

test('a long list keeps few rows, and what was typed in one of them', async () => {
  const { main, scrollTo } = showCards(200)
  await fill('数量2', '12')
  await scrollTo('bottom', 200)
  await expect.poll(() => main.querySelectorAll('input').length).toBeLessThan(80)
  await scrollTo('top', 9)
  await expect.element(page.getByText('第9行')).toBeVisible()
  // `exact` keeps 数量20 and the like from matching. Fewer than 80 of 200 inputs are left, but the
  // one with text must be among them.
  await expect.element(page.getByLabelText('数量2', { exact: true })).toHaveValue('12')
})

test('what was typed in a row stays there when others come and go', async () => {
  const { list, server } = showCards(8)
  await fill('数量4', '12')
  // Both lists are made from the first eight rows before the loop starts: 2 to 8, then 9 and 3 to
  // 8. Row 4 thus moves from the fourth place to the third, and then a new row comes in above it.
  for (const rows of [server.rows.slice(1), [{ id: 9 }, ...server.rows.slice(2)]]) {
    server.rows = rows
    await list.renew()
    await expect.element(page.getByText('第1行')).not.toBeInTheDocument()
    await expect.element(page.getByLabelText('数量4', { exact: true })).toHaveValue('12')
  }
})
