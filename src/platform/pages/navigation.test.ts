/*
 * Runs the whole app in a browser and moves between pages as code and users do: by the navigation
 * functions, by taps and by the browser's history. After each move the tests wait until
 * `shownPage` has the expected path, since navigation takes time. What they check is which page
 * remains, what state it kept and what its opener is told.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { watch } from 'vue'
import { showLoading } from '@/utils/messages'
import { openApp } from '../../../tests/app'
import { openPage, openPath, relaunch, replacePage, shownPage } from './navigation'

const grid = 'pages/application/index'
const form = 'pages/power'
const other = 'pages/application/icon'

const shows = (path: string) => vi.waitFor(() => expect(shownPage.value?.route.path).toBe('/' + path))
/**
 * Where a wrong move might still follow, `shows` alone would pass at once, because the right page
 * is already there. This gives the wrong move time to happen.
 */
const aMoment = () => new Promise((resolve) => setTimeout(resolve, 100))

/**
 * The opener's promise settles only when the page is left. It is handed out inside an object,
 * because an async function that returned it directly would wait for it, and the test would never
 * get to leave the page.
 */
async function open(path: string) {
  const result = openPath<string>(path)
  await shows(path)
  return { result, page: shownPage.value! }
}

test('a page and a tab are found again as they were left', async () => {
  // Low enough that the form has something to scroll; the end of the test sets the height back for
  // those that follow.
  await page.viewport(390, 300)
  await openApp(grid)
  await open(form)
  await page.getByLabelText('备注').fill('早班')
  const screen = page.getByLabelText('备注').element().closest('.page')!
  screen.scrollTop = 40
  await open(other)
  history.back()
  await expect.element(page.getByLabelText('备注')).toHaveValue('早班')
  await vi.waitFor(() => expect(screen.scrollTop).toBe(40))

  await openPage('pages/profile/profile')
  const tab = shownPage.value
  await openPage(grid)
  await openPage('pages/profile/profile')
  // The very same object, so the tab was kept and not built a second time.
  expect(shownPage.value).toBe(tab)
  await page.viewport(390, 844)
})

test('a hurried second tap does not open a page twice', async () => {
  await openApp(grid)
  const tile = page.getByRole('button', { name: '审批中心' }).element()
  // Measured before the other page opens. Once that is shown, the point in the middle of the tile
  // must belong to something else, so a second tap there can't reach the tile.
  const { x, y, width, height } = tile.getBoundingClientRect()
  const { page: opened } = await open(other)
  await expect.poll(() => opened.shown).toBe(true)
  expect(tile.contains(document.elementFromPoint(x + width / 2, y + height / 2))).toBe(false)
})

test('after a relaunch the back key brings nothing back, and the title bar leads to the functions', async () => {
  await openApp(grid)
  await open(form)
  await relaunch(other)
  history.back()
  await aMoment()
  await shows(other)
  // Gone from the document, not merely hidden.
  await expect.element(page.getByLabelText('备注')).not.toBeInTheDocument()
  document.querySelector<HTMLElement>('.van-nav-bar__left')!.click()
  await shows(grid)
})

// Each case has the end of the title, what the opener's promise resolves to, and the way to leave.
test.each<[string, string | undefined, (form: NonNullable<typeof shownPage.value>) => unknown]>([
  ['closes', 'saved', (opened) => opened.close('saved')],
  ['is left by the back key', 'changed', (opened) => ((opened.result = 'changed'), history.back())],
  [
    'gives its place to another',
    'later',
    async () => {
      // The opener's promise passes to the page that takes the place: it resolves with what that
      // one closes with.
      replacePage(other)
      await shows(other)
      shownPage.value!.close('later')
    },
  ],
  ['goes with all others at a tab change', undefined, () => openPage('pages/profile/profile')],
])('its opener hears from a page that %s', async (_how, expected, leave) => {
  await openApp(grid)
  const opened = await open(form)
  await leave(opened.page)
  expect(await opened.result).toBe(expected)
})

test('a page hears that it is hidden before the next one hears that it is shown', async () => {
  await openApp(grid)
  const below = shownPage.value!
  const { page: above } = await open(form)
  const heard: string[] = []
  // With `sync` each watcher runs at the very moment of its change, so `heard` holds the true
  // order of the changes and not that of a later flush.
  watch(
    () => below.shown,
    (shown) => heard.push(`below ${shown}`),
    { flush: 'sync' },
  )
  watch(
    () => above.shown,
    (shown) => heard.push(`above ${shown}`),
    { flush: 'sync' },
  )
  above.close()
  await vi.waitFor(() => expect(heard).toEqual(['above false', 'below true']))
})

test('a page that closes twice, or after the user has left it, closes no other', async () => {
  await openApp(grid)
  await open(other)
  for (const leave of [() => history.back(), (opened: any) => opened.close()]) {
    const { page: opened } = await open(form)
    leave(opened)
    await shows(other)
    // By now the page is gone and `other` is on top; a close that simply went one step back would
    // take `other` away.
    opened.close()
    await aMoment()
    await shows(other)
  }
})

test('nothing that is tapped while the app starts over keeps it from doing so', async () => {
  await openApp(grid)
  await open(form)
  // Not awaited yet, so that the tap and the back key fall into the middle of the relaunch.
  const started = relaunch(grid)
  void openPage(other)
  history.back()
  await started
  await aMoment()
  await shows(grid)
})

test('a page is given every value as it was sent, and none becomes markup', async () => {
  // Characters with a meaning in addresses, a text that looks like JSON, a nested record, and a
  // name that would replace an element's content if it were set as its property.
  const given = { name: '里布 & 50% #1+?', json: '{"a":["&"]}', record: { id: 3, sizes: ['M'] }, innerHTML: '<b>x</b>' }
  await openApp(other, { ...given, left: undefined })
  // `toEqual` ignores keys that are undefined, so `left` may be absent or present without a value.
  expect(shownPage.value!.given).toEqual(given)
  await expect.element(page.getByText('图标说明')).toBeVisible()
})

test('whoever leaves a page need not wait for it any longer', async () => {
  await openApp(grid)
  await open(form)
  const done = showLoading('稍等')
  await expect.element(page.getByText('稍等')).toBeVisible()
  // The loading is still going on here; `done` is called only after its message has disappeared
  // with the page.
  history.back()
  await expect.element(page.getByText('稍等')).not.toBeInTheDocument()
  done()
})

test('the back key closes a dialog first, and then the page', async () => {
  await openApp(grid)
  await openPage('pages/profile/profile')
  await page.getByText('主题色').click()
  await expect.element(page.getByText('选择颜色')).toBeVisible()
  // This step back is used up by the popup, so the path stays that of the profile page. The
  // confirmation below behaves the same way.
  history.back()
  await expect.element(page.getByText('选择颜色')).not.toBeVisible()
  await shows('pages/profile/profile')

  await page.getByText('退出登录').click()
  await expect.element(page.getByText('确定要退出登录么')).toBeVisible()
  history.back()
  await expect.element(page.getByText('确定要退出登录么')).not.toBeInTheDocument()
  await shows('pages/profile/profile')
})

test('a page that shows a record which its address does not hold closes', async () => {
  await openApp(grid)
  // Setting the hash goes around `openPage`, so no record is handed over, as when an old address
  // is opened again.
  location.hash = '#/pages/warehouse/productOutDetail/reject'
  await expect.poll(() => location.hash).toBe(`#/${grid}`)
  await shows(grid)
})
