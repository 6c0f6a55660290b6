/*
 * Follows a range field from two taps in the calendar through clearing to a preset, comparing the
 * days it displays with those it hands to its host.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { getDayth, thisMonth } from '@/utils/dates/dates'
import { commonRanges } from '@/utils/dates/dayRange'
import { showWidget } from '../../../tests/widget'
import RangeField from './rangeField.vue'

test('two taps choose a range, one takes it back; the field shows the chosen days and hands out what is sent', async () => {
  const { given } = showWidget(RangeField, {
    label: '创建时间',
    start: '',
    end: '',
    presets: commonRanges(),
    'onUpdate:start': (day: string) => void (given.start = day),
    'onUpdate:end': (day: string) => void (given.end = day),
  })
  // The first eight characters, year and month with both dashes, so a day can be appended.
  const month = thisMonth().startTime.slice(0, 8)
  await page.getByRole('combobox').click()
  await page.getByRole('gridcell', { name: '4', exact: true }).click()
  await page.getByRole('gridcell', { name: '6', exact: true }).click()
  await expect.element(page.getByText(`${month}04 - ${month}06`)).toBeVisible()
  // The end handed out is the day after the last chosen one: tapping the 4th and 6th shows 06 but
  // gives 07.
  expect([given.start, given.end]).toEqual([`${month}04`, `${month}07`])

  await page.getByRole('button', { name: '清除' }).click()
  expect([given.start, given.end]).toEqual(['', ''])
  await page.getByText('今天').click()
  await vi.waitFor(() => expect([given.start, given.end]).toEqual([getDayth(), getDayth(1)]))
})
