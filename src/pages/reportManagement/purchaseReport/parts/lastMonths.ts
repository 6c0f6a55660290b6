import { getDayth, timeFormat } from '@/utils/dates/dates'
import { sentRange } from '@/utils/dates/dayRange'
import { now } from '@/utils/dates/serverClock'

/** Three months up to today. A day that the first one lacks falls into the next: 31 May reaches back to 3 March. */
export function lastMonths() {
  const today = new Date(now())
  const first = new Date(today.getFullYear(), today.getMonth() - 3, today.getDate())
  return sentRange([timeFormat(first), getDayth()])
}
