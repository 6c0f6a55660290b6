// What a list tells of rows that something was done with: whether they are there by now, and wait for it still.
import { nextTick } from 'vue'
import { toast } from '@/utils/messages'

/** The list that the rows stand in, and how it is read again. */
export interface List<Row> {
  /** None where something else tells what became of an action: its `books`, or `sendOnce`. */
  readonly rows: readonly Row[] | (() => readonly Row[] | undefined)
  /** Answers false when the rows did not come. */
  renew(pause?: number, ticked?: boolean): unknown
  /** Reads the rows alone, where `renew` does more. */
  reread?(pause?: number, ticked?: boolean): unknown
  /** Where it comes page by page: whether that was the last one. */
  readonly status?: string
}

const idOf = (row: object) => (row as { id?: unknown }).id || undefined
const textOf = (row: object) => JSON.stringify({ ...row, checked: undefined })

export function standingIn<Row extends object>(
  list: List<Row>,
  { fits = () => true }: { fits?: (row: Row) => boolean },
) {
  const rowsNow = () => (typeof list.rows === 'function' ? (list.rows() ?? []) : list.rows)
  const isSame = (row: Row) => (other: Row) => idOf(row) !== undefined && idOf(row) === idOf(other)
  const find = (row: Row) => rowsNow().find(isSame(row))
  const readRows = () => (list.reread ?? list.renew)(0, true)
  let before: readonly Row[] = []

  /** It was there, and has not just moved to the next page of the list. */
  function isGone(row: Row) {
    const place = before.findIndex(isSame(row))
    const isWhole = !list.status || list.status === 'nomore'
    return place >= 0 && !find(row) && (isWhole || before.slice(place + 1).some(find))
  }
  function isTakenBack(row: Row) {
    const now = find(row)
    return !!now && !fits(now)
  }

  return {
    /** Before something is done. The list may just be read after what the user has done before. */
    async look() {
      if (list.status === 'loading') await readRows()
      before = [...rowsNow()]
    },

    /** None of the rows waits for the action any more, whoever has seen to it. */
    isOver: (rows: Row[]) => rows.every((row) => isGone(row) || isTakenBack(row)),

    /**
     * The rows as the server holds them now; nothing where they did not come, or don't wait for the action any more. Some
     * actions want them `asShown` when they began.
     */
    async reread(rows: Row[], asShown = false) {
      if (rows.some((row) => idOf(row) === undefined)) return rows // nobody could find them again
      if ((await readRows()) === false) return // the user has been told
      await nextTick() // a card has its newest record from its list
      const now = rows.flatMap((row) => find(row) ?? [])
      const isAsShown = (row: Row) => textOf(row) === textOf(before.find(isSame(row)) ?? row)
      if (now.length === rows.length && now.every(fits) && (!asShown || now.every(isAsShown))) return now
      toast('数据刚才有变化，请核对后重试')
    },
  }
}
