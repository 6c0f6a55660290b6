/*
 * Checks how dates are written, which days a range covers, and how lengths of time are told. A
 * faked clock stands at the same moment before each test, so the expected days can be written out.
 * One test also moves the zone and the server's time, which the date functions follow.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { config } from '@/config'
import {
  getCha,
  getDayth,
  getDuration,
  getLastMonth,
  halfYear,
  lastThirtyDays,
  searchWeek,
  thisMonth,
  thisWeek,
  timeFormat,
} from './dates'
import { hearServerTime, now } from './serverClock'

// Late on the last day of both a week and a month, where ranges easily slip by a day. Months count
// from 0, so 2 is March. Only `Date` is faked; timers stay real.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2024, 2, 31, 23, 30), toFake: ['Date'] })) // a Sunday
afterEach(() => void vi.useRealTimers())

// Without a pattern the day is written as YYYY-MM-DD; what is no date gives an empty text.
test.each([
  ['2024-03-05', 'YYYY年MM月DD日 dddd', '2024年03月05日 星期二'],
  ['2024-03-05 09:08:07', 'YY-M-D H:m:s HH.mm ss', '24-3-5 9:8:7 09.08 07'],
  [new Date(2024, 2, 3), 'd dd ddd', '0 日 周日'],
  [new Date(2024, 2, 5).getTime() + 86_400_000, undefined, '2024-03-06'],
  ['', undefined, ''],
  [undefined, undefined, ''],
  ['很快', undefined, ''],
])('%s by %s is "%s"', (moment, pattern, text) => {
  expect(timeFormat(moment, pattern)).toBe(text)
})

// Weeks run from Monday to Sunday, and both ends belong to the range: 2 to 31 March are thirty
// days. Where the earlier month is shorter, its last day counts, as 29 February for one month
// back.
test.each([
  [thisWeek, '2024-03-25', '2024-03-31'],
  [searchWeek, '2024-03-18', '2024-03-24'],
  [thisMonth, '2024-03-01', '2024-03-31'],
  [getLastMonth, '2024-02-01', '2024-02-29'],
  [lastThirtyDays, '2024-03-02', '2024-03-31'],
  [halfYear, '2023-09-30', '2024-03-31'],
  [() => halfYear(1), '2024-02-29', '2024-03-31'],
])('%o goes from %s to %s', (rangeOf, startTime, endTime) => {
  expect(rangeOf()).toEqual({ startTime, endTime })
})

test('days are counted from today', () => {
  expect([getDayth(), getDayth(1), getDayth(-31)]).toEqual(['2024-03-31', '2024-04-01', '2024-02-29'])
})

test('days begin and end by the clocks of the company, wherever the phone thinks it is and however wrong it goes', () => {
  const shown = () => timeFormat(now(), 'YYYY-MM-DD HH:mm')
  vi.setSystemTime(Date.UTC(2024, 2, 31, 15, 30))
  const zone = config.zone
  config.zone = 8
  expect([shown(), getDayth()]).toEqual(['2024-03-31 23:30', '2024-03-31'])
  config.zone = 9
  expect([shown(), getDayth()]).toEqual(['2024-04-01 00:30', '2024-04-01'])
  hearServerTime('Tue, 02 Apr 2024 01:00:00 GMT')
  expect([shown(), getDayth()]).toEqual(['2024-04-02 10:00', '2024-04-02'])
  // The heard time and the zone outlast this test, so both are put back for the next ones.
  hearServerTime(new Date().toUTCString())
  config.zone = zone
})

// The short form leaves out units that are 0, the long one keeps them; a length of 0 gives an
// empty text in both.
test.each([
  [3_600_000, '1时', '0天01小时00分钟00秒'],
  [90_061_000, '1天1时1分1秒', '1天01小时01分钟01秒'],
  [0, '', ''],
])('%d ms last "%s" or "%s"', (length, short, long) => {
  expect(getDuration(length)).toBe(short)
  expect(getCha(Date.now() + length)).toBe(long)
  // The third argument counts in units of 60 ms: one hour goes in as 60,000.
  expect(getCha(undefined, undefined, length / 60)).toBe(long)
})
