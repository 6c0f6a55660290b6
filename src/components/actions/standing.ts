import { keyOf } from '@/components/lists/usePagedList'
import type { Bookings } from '@/utils/sending/bookings'

interface Action<Row> {
  text: string
  fits?: (row: Row) => boolean
}

/**
 * For an action that takes back or deletes: what stands goes from 1 to 0. So the list tells whether it was done, if its answer
 * got lost.
 */
export function standingIn<Row extends object>(
  list: { rows?: readonly object[]; status?: string },
  { text, fits }: Action<Row>,
) {
  const find = (row: object) => list.rows?.find((each) => keyOf(each) === keyOf(row)) as Row | undefined
  let below: readonly object[] = []

  /** It has not just moved to the next page of the list. */
  function isDeleted(row: Row) {
    const now = find(row)
    if (now) below = list.rows!.slice(list.rows!.indexOf(now) + 1)
    return !now && (list.status === 'nomore' || below.some(find))
  }
  function isTakenBack(row: Row) {
    const now = find(row)
    return !!now && !!fits && !fits(now)
  }
  const isDone = /删|作废/.test(text) ? isDeleted : isTakenBack

  return (rows: Row[]): Bookings =>
    Object.fromEntries(rows.map((row) => [`${text} ${keyOf(row)}`, [isDone(row) ? 0 : 1, -1] as const]))
}
