// Computations on rows.
import { isSameCode, type Code } from '@/domain/options'

type Row = object
const member = (row: Row, key: string) => (row as Record<string, unknown>)[key]

/** As most actions on several rows want them: "3,5,8". */
export const joinIds = (rows: readonly { id: unknown }[]) => rows.map(({ id }) => id).join()

/** Orders rows by one of their members; Chinese texts in the order of their sounds. */
export const sortBy =
  (key: string, rising = true) =>
  (one: Row, other: Row) => {
    const [a, b] = [member(one, key), member(other, key)]
    const order =
      typeof a === 'number' && typeof b === 'number' ? a - b : String(a ?? '').localeCompare(String(b ?? ''), 'zh')
    return rising ? order : -order
  }

/** Orders records as their ids stand in a list; those that it lacks come last. */
export function asIn(ids: readonly unknown[]) {
  const place = ({ id }: { id: unknown }) => (ids.includes(id) ? ids.indexOf(id) : ids.length)
  return (one: { id: unknown }, other: { id: unknown }) => place(one) - place(other)
}

/** What the row with a code says of it; nothing when there is no such row. */
export function idChangeStr(rows: Row[], code: Code, codeKey = 'key', labelKey = 'value') {
  const row = rows.find((each) => isSameCode(member(each, codeKey) as Code, code))
  return String((row && member(row, labelKey)) ?? '')
}

/** Keeps the first row of each value. */
export function dropDuplicate<Each extends Row>(rows: Each[], key: keyof Each) {
  const met = new Set<unknown>()
  return rows.filter((row) => !met.has(row[key]) && met.add(row[key]))
}

/** A record as it stands in a list now; as it was, when it has left the list. */
export const newestOf = <Row extends { id: Code }>(row: Row, rows: readonly Row[] = []) =>
  rows.find(({ id }) => isSameCode(id, row.id)) ?? row

/** The rows that are left without those of which this was sent; nothing where one isn't there as it was sent. */
export function without<Row>(rows: readonly Row[], sent: readonly unknown[], sentOf: (row: Row) => unknown) {
  const left = [...rows]
  for (const entry of sent) {
    const place = left.findIndex((row) => JSON.stringify(sentOf(row)) === JSON.stringify(entry))
    if (place < 0) return
    left.splice(place, 1)
  }
  return left
}

/** The new rows; those that say what they said before stay the same objects, so that nothing draws them again. */
export function keepSame<Each extends Row>(former: readonly Each[], rows: readonly Each[]) {
  const known = new Map(former.map((row) => [JSON.stringify(row), row]))
  return rows.map((row) => {
    const text = JSON.stringify(row)
    const same = known.get(text)
    known.delete(text) // the same record can stand in a list twice
    return same ?? row
  })
}

/** For whoever saves a whole list but knows only some of its rows: the others stay as they are. */
export const withOwn = <Row>(all: readonly Row[], isMine: (row: Row) => boolean, own: readonly Row[]) => [
  ...all.filter((row) => !isMine(row)),
  ...own,
]

/** Every row of a list, page after page: only one that isn't full proves that nothing follows. */
export async function everyRow<Row>(
  load: (paging: { currentPage: number; pageSize: number }) => Promise<Row[] | null>,
  pageSize = 1000,
) {
  const rows: Row[] = []
  for (let currentPage = 1; ; currentPage++) {
    const page = (await load({ currentPage, pageSize })) ?? []
    rows.push(...page)
    if (page.length !== pageSize) return rows
  }
}
