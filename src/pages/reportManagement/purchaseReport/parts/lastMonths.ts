import { getDayth, timeFormat } from '@/utils/dates/dates'
import { sentRange } from '@/utils/dates/dayRange'

/** Three months up to today. A day that the first one lacks falls into the next: 31 May reaches back to 3 March. */
export function lastMonths(today = new Date()) {
  const first = new Date(today.getFullYear(), today.getMonth() - 3, today.getDate())
  return sentRange([timeFormat(first), getDayth()])
}
