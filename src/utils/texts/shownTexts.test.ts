/*
 * Checks how dates inside a text are shortened and how labels lose a closing colon.
 */
import { expect, test, vi } from 'vitest'
import { bareLabel, briefTimes } from './shownTexts'

// A letter, digit or hyphen touching a date keeps it whole, as in SC2027-03-05.
test.each([
  ['2027-03-05 08:30:15', '03-05 08:30'],
  ['2026-12-31 08:30', '2026-12-31 08:30'],
  ['郑伟 2027-03-05', '郑伟 03-05'],
  ['2027-03-05 09:00-10:00', '03-05 09:00-10:00'],
  ['2027-03-01 至 2027-03-05', '03-01 至 03-05'],
  ['SC2027-03-05', 'SC2027-03-05'],
  ['2027-03-05-2', '2027-03-05-2'],
])('in 2027 cards tell %s as %s', (text, shown) => {
  // The year to leave out is read from the clock.
  vi.setSystemTime('2027-06-01')
  expect(briefTimes(text)).toBe(shown)
  vi.useRealTimers()
})

test('a label loses its colon and nothing else', () => {
  expect(['采购单号：', '实数:', '纸张宽度(mm):', '比例1:2', ''].map(bareLabel)).toEqual([
    '采购单号',
    '实数',
    '纸张宽度(mm)',
    '比例1:2',
    '',
  ])
})
