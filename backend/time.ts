import dayjs from 'dayjs'

let passed = 0

/** The moment as the records keep it. */
export const now = () => dayjs().subtract(passed, 'day').format('YYYY-MM-DD HH:mm:ss')

/** Whatever is done meanwhile was done so many days ago. */
export function daysAgo(days: number, act: () => void) {
  passed = days
  act()
  passed = 0
}

/** Sorts what was done last to the top. */
export const latestFirst = (one: { createTime: string }, other: { createTime: string }) =>
  other.createTime.localeCompare(one.createTime)

/** A day counted from today, so that the demonstration never grows old. */
export const day = (fromToday = 0) => dayjs().add(fromToday, 'day').format('YYYY-MM-DD')

/** The first moment after a day that is included. */
export const upTo = (day?: string) => day && `${day} 24`

/** Whether a moment lies in a range; an empty end leaves it open, the other one is the first moment after it. */
export const isWithin = (time: string, first = '', next = '') => time >= first && time < (next || '9')
