import type { Bookings } from '@/utils/sending/bookings'

interface Action<Row> {
  text: string
  fits?: (row: Row) => boolean
}

interface List {
  rows?: readonly unknown[]
  status?: string
}

const idOf = (row: unknown) => (row as { id?: unknown }).id ?? row
const finder =
  <Row>({ rows }: List) =>
  (row: unknown) =>
    rows?.find((each) => idOf(each) === idOf(row)) as Row | undefined

/** None of the rows waits for the action any more, whoever has seen to it. */
export const hasTurned = <Row>(list: List, { fits }: Action<Row>, rows: Row[]) =>
  !!list.rows &&
  rows.every((row) => {
    const now = finder<Row>(list)(row)
    return !now || (!!fits && !fits(now))
  })

/**
 * For an action that takes back or deletes: what stands goes from 1 to 0. So the list tells whether it was done, if its answer
 * got lost.
 */
export function standingIn<Row>(list: List, { text, fits }: Action<Row>) {
  const find = (row: unknown) => finder<Row>(list)(row)
  let below: readonly unknown[] = []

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
    Object.fromEntries(rows.map((row) => [`${text} ${idOf(row)}`, [isDone(row) ? 0 : 1, -1] as const]))
}
