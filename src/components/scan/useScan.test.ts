/*
 * Sends scans into the opened app and checks which part takes them, in what order, and when they
 * are refused. `addPart` mounts small parts that call `useScan` and note codes in the shared
 * `taken`; `hears` compares and empties that list. Time is moved by hand, because scans in quick
 * succession count as echoes. The last test goes one level lower and sends single keys, as a
 * scanner that types does.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { createApp, h } from 'vue'
import { openPage, router, shownPage } from '@/platform/pages/navigation'
import { currentPage } from '@/platform/pages/page'
import { ask } from '@/utils/messages'
import { nothingToTell } from '@/utils/nothingToTell'
import { openApp, scan } from '../../../tests/app'
import { refuseCode, useScan } from './useScan'

/**
 * Bound before the spy is set; otherwise the replacement would call itself without end.
 */
const clock = performance.now.bind(performance)
let ahead = 0
vi.spyOn(performance, 'now').mockImplementation(() => clock() + ahead)

const taken: string[] = []

/** Adds a part to the shown page that notes what it takes. */
function addPart(name: string, read?: (text: string) => Promise<string>) {
  // The part sits inside the page's own element, so it loses its boxes when the page or `place` is
  // hidden, which is what `isOpen` looks at.
  const place = document.querySelector('main:last-of-type')!.appendChild(document.createElement('div'))
  const part = createApp({
    setup() {
      useScan((code) => taken.push(`${name} ${code}`), read)
      return () => h('p')
    },
  })
  // An app of its own inherits nothing from the page, so the page that `usePage` needs is provided
  // here.
  part.provide(currentPage, shownPage.value!).mount(place)
  return { place, part }
}

/**
 * Every try empties the list, so codes named together must all have arrived by the same try. An
 * exact match also proves that nothing else was taken.
 */
const hears = (...codes: string[]) => vi.waitFor(() => expect(taken.splice(0)).toEqual(codes))

/** A scan that comes too late to be an echo of the last one. */
function scanNext(text: string) {
  ahead += 150
  scan(text)
}

test('the newest open part of the shown page takes a scan, and the one below gets the scans back', async () => {
  await openApp('pages/profile/profile')
  addPart('page')
  scanNext('1')
  // The clock has not moved since '1', so this one is dropped as an echo.
  scan('echo')
  await hears('page 1')

  const { place, part } = addPart('dialog')
  scanNext('2')
  await hears('dialog 2')
  // Hidden but still mounted: the dialog stays last among the subscribers, yet without boxes it is
  // not open, and the search goes on to the page's part.
  place.style.display = 'none'
  scanNext('3')
  await hears('page 3')
  place.style.display = ''
  scanNext('4')
  await hears('dialog 4')
  part.unmount()

  void openPage('pages/set/set')
  await vi.waitFor(() => expect(shownPage.value?.route.path).toBe('/pages/set/set'))
  // The part on the page below must not take this; only '6' is heard after the way back.
  scanNext('5')
  router.back()
  await vi.waitFor(() => expect(shownPage.value?.route.path).toBe('/pages/profile/profile'))
  scanNext('6')
  await hears('page 6')
})

test('a code whose meaning takes longer to find out still comes before the next one', async () => {
  await openApp('pages/profile/profile')
  addPart('page', async (text) => {
    // 'slow' takes 300 ms and the others next to nothing, so without the queue 'quick' would be
    // noted first.
    await new Promise((resolve) => setTimeout(resolve, text === 'slow' ? 300 : 0))
    // A failed reading must not block the queue: `handle` catches it for the next code, and `take`
    // is not called for this one.
    if (text === 'unknown') throw nothingToTell
    return text
  })
  scanNext('slow')
  scanNext('unknown')
  scanNext('quick')
  // Looks without emptying, as the two codes arrive one by one and an early try must not remove
  // the first.
  await vi.waitFor(() => expect(taken).toEqual(['page slow', 'page quick']))
})

test('the next scan takes away what was said about the one before', async () => {
  await openApp('pages/profile/profile')
  addPart('page', (text) => (text === 'strange' ? Promise.reject(refuseCode()) : Promise.resolve(text)))
  scanNext('strange')
  await expect.element(page.getByText('此标签与本页无关')).toBeVisible()
  scanNext('1')
  await hears('page 1')
  await expect.element(page.getByText('此标签与本页无关')).not.toBeInTheDocument()
})

test('a question is answered before the next code counts', async () => {
  await openApp('pages/profile/profile')
  addPart('page')
  const answer = ask('是否确认')
  await expect.element(page.getByText('是否确认')).toBeVisible()
  // Refused, not kept for later: after the answer only '2' is heard.
  scanNext('1')
  await expect.element(page.getByText('请先确认或取消')).toBeVisible()
  await page.getByRole('button', { name: '取消' }).click()
  expect(await answer).toBe(false)
  scanNext('2')
  await hears('page 2')
})

test('a scan changes nothing under an open dialog', async () => {
  await openApp('pages/profile/profile')
  addPart('page')
  // The colour dialog has no part that scans, so the page's part is still the newest open one, but
  // is now covered by something it did not open with.
  await page.getByText('主题色').click()
  scanNext('1')
  await expect.element(page.getByText('请先关闭打开的窗口')).toBeVisible()
  router.back()
  // Waits for the dialog to be gone, or the next scan would be refused as well.
  await expect.element(page.getByText('选择颜色')).not.toBeVisible()
  scanNext('2')
  await hears('page 2')
})

test('a scanner that types is heard wherever the cursor is, and changes nothing there', async () => {
  await openApp('pages/profile/profile')
  const { place, part } = addPart('page')
  place.insertAdjacentHTML('afterend', '<input value="25.1"><button>确认</button>')
  const field = place.parentElement!.querySelector('input')!
  const button = place.parentElement!.lastElementChild!

  /** Answers the keys that still do what they do in this place. Chinese characters have none. */
  function type(target: Element, text = 'X1002 14') {
    ahead += 150
    // What remains are the keys whose default action nobody prevented.
    return [...text, 'Enter'].filter((key) => {
      const event = new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true })
      // `dispatchEvent` answers false when a listener prevented the default. Characters above
      // '\x80' get no key event here and count as working.
      const works = key > '\x80' || target.dispatchEvent(event)
      // Made-up key events write nothing, so the text is added by hand, with the input event a
      // browser would send.
      if (works && target === field && key !== 'Enter') {
        field.value += key
        field.dispatchEvent(new InputEvent('input', { data: key, bubbles: true }))
      }
      return works
    })
  }
  type(field)
  // Whatever got into the field before the scan was recognised has been taken out again.
  expect(field.value).toBe('25.1')
  expect(type(button)).toEqual(['X']) // neither the blank nor Enter presses it
  await hears('page X1002 14', 'page X1002 14')
  type(field, 'JY2044牛仔蓝M')
  await hears('page JY2044牛仔蓝M')

  part.unmount() // without a part that scans, the code is meant for the field, unless that holds a figure
  // With a decimal `inputMode` the field counts as one for figures, so it keeps its 25.1 even when
  // nobody takes the scan.
  field.inputMode = 'decimal'
  const release = vi.fn()
  field.addEventListener('keyup', release)
  type(field)
  field.dispatchEvent(new KeyboardEvent('keyup', { key: 'Enter', bubbles: true }))
  // The release of Enter is held back too, so a listener on the field cannot take it for the
  // user's own.
  expect([field.value, release.mock.calls]).toEqual(['25.1', []])
  field.inputMode = 'text'
  expect(type(field)).toContain('Enter')
  // In a field for text the same code stays, added behind the old value: '25.1' and 'X1002 14'.
  expect(field.value).toBe('25.1X1002 14')
})
