/*
 * Checks what the date picker answers when confirmed, both untouched and while its wheels are
 * turning. The first test compares formats, years far from today and a reversed range, which comes
 * back in order. The other two use `flick` to set the year wheel in motion with touch events, then
 * confirm or change to the other end of the range before it has come to rest.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { showWidget } from '../../../tests/widget'
import DatePicker from './datePicker.vue'

const day = (date: number) => page.getByRole('gridcell', { name: `${date}`, exact: true })

test.each([
  ['date', undefined, '2024-05-06', '2024-05-06'],
  ['datetime', undefined, '2024-05-06 07:08:09', '2024-05-06 07:08:09'],
  ['datetime', 'yyyy-mm-dd hh:ii', '2024-05-06 07:08:09', '2024-05-06 07:08'],
  ['time', undefined, '07:08:09', '07:08:09'],
  ['datetime', undefined, '1949-10-01 15:00:00', '1949-10-01 15:00:00'],
  ['datetime', undefined, '2099-12-31 23:59:59', '2099-12-31 23:59:59'],
  [
    'rangetime',
    undefined,
    ['2024-05-07 00:00:00', '2024-05-06 12:00:00'],
    ['2024-05-06 12:00:00', '2024-05-07 00:00:00'],
  ],
])('a %s is answered in its format (%s)', async (type, format, value, expected) => {
  const onConfirm = vi.fn()
  showWidget(DatePicker, { show: true, type, format, value, onConfirm })
  // A plain date is confirmed by the tap on its day; the other types need the button.
  await (type === 'date' ? day(6) : page.getByText('确定')).click()
  expect(onConfirm).toHaveBeenCalledExactlyOnceWith({ value: expected })
})

/** A finger flicks the wheel upwards. */
function flick(wheel: Element) {
  const touch = (kind: string, clientY: number) => {
    const touches = [new Touch({ identifier: 1, target: wheel, clientX: 0, clientY })]
    wheel.dispatchEvent(new TouchEvent(kind, { touches, bubbles: true, cancelable: true }))
  }
  touch('touchstart', 100)
  touch('touchmove', 60)
  touch('touchend', 60)
}

test('a wheel that still turns stops at what it shows', async () => {
  const onConfirm = vi.fn()
  showWidget(DatePicker, { show: true, type: 'datetime', value: '1990-05-06 12:00:00', onConfirm })
  await expect.element(page.getByText('确定')).toBeVisible()
  const years = document.querySelector('.van-picker-column')!
  flick(years)
  // The turning is an animation that starts some time after the flick. Pausing it at 150 ms holds
  // the wheel between its old and new place, so the year on show can be measured.
  const turn = await vi.waitUntil(() => years.firstElementChild!.getAnimations()[0])
  turn.pause()
  turn.currentTime = 150
  const middleOf = (element: Element) => element.getBoundingClientRect().top + element.clientHeight / 2
  const distance = (item: Element) => Math.abs(middleOf(item) - middleOf(years))
  const items = [...years.querySelectorAll('li')]
  // The year on show is the item whose middle lies nearest the middle of the column.
  const shown = items.reduce((one, other) => (distance(other) < distance(one) ? other : one)).textContent
  await page.getByText('确定').click()
  expect(onConfirm.mock.lastCall![0].value).toMatch(`${shown}-05-06 `)
})

test('wheels that still turn stop at "确定" and between the ends of a range, and what they show is answered', async () => {
  const onConfirm = vi.fn()
  showWidget(DatePicker, {
    show: true,
    type: 'rangetime',
    value: ['2024-05-06 12:00:00', '2024-05-07 00:00:00'],
    onConfirm,
  })
  const turnYear = () => {
    flick(document.querySelector('.van-picker-column')!)
    return document.querySelector('.van-picker-column .van-picker-column__item--selected')!.textContent
  }
  // The selected item is still the old year right after the flick, which proves that the wheel
  // hasn't settled when the test moves on.
  expect(turnYear()).toBe('2024') // not yet told
  await page.getByText('结束时间').click()
  turnYear()
  await page.getByText('确定').click()
  const [begin, end] = onConfirm.mock.lastCall![0].value
  // Texts are compared, so '2024-05-06 12:00:00' fails while any time from 2025 on passes, being
  // longer or greater.
  expect(begin > '2025').toBe(true)
  expect(end > '2025').toBe(true)
})
