// Ranges of days: the user chooses the first and the last day, and each action wants them in its own way.
import dayjs from 'dayjs'
import { getDayth, getLastMonth, searchWeek, thisMonth, thisWeek, timeFormat } from './dates'

/** How the last day is sent: as the day after it, as it is, or both days with their time. */
export type LastDaySent = 'next' | 'same' | 'time'

/** First and last day; empty texts when there are none. */
export type DayRange = readonly [first: string, last: string]

const shifted = (day: string, days: number) => day && timeFormat(dayjs(day).add(days, 'day'))

/** What is sent for a chosen range. */
export function sentRange([first, last]: DayRange, sent: LastDaySent = 'next'): DayRange {
  if (sent === 'time') return [first && `${first} 00:00:00`, last && `${last} 23:59:59`]
  return [first, sent === 'next' ? shifted(last, 1) : last]
}

/** The range that was chosen when this is sent. */
export function chosenRange([first, last]: DayRange, sent: LastDaySent = 'next'): DayRange {
  return [first.slice(0, 10), sent === 'next' ? shifted(last, -1) : last.slice(0, 10)]
}

/** How the user reads it. */
export const rangeText = (sent: DayRange) => [...new Set(chosenRange(sent))].join(' - ') || '不限'

/** `rangeOf(halfYear(3))`: the last three months. */
export const rangeOf = ({ startTime, endTime }: { startTime: string; endTime: string }): DayRange => [
  startTime,
  endTime,
]

/** What lists offer beside the calendar. */
export function commonRanges(): Record<string, DayRange> {
  return {
    今天: [getDayth(), getDayth()],
    昨天: [getDayth(-1), getDayth(-1)],
    本周: rangeOf(thisWeek()),
    上周: rangeOf(searchWeek()),
    本月: rangeOf(thisMonth()),
    上月: rangeOf(getLastMonth()),
  }
}
