// Computations on rows.
import { isSameCode, type Code } from '@/domain/options'

type Row = object
const member = (row: Row, key: string) => (row as Record<string, unknown>)[key]

/** Orders rows by one of their members; Chinese texts in the order of their sounds. */
export const sortBy =
  (key: string, rising = true) =>
  (one: Row, other: Row) => {
    const [a, b] = [member(one, key), member(other, key)]
    const order =
      typeof a === 'number' && typeof b === 'number' ? a - b : String(a ?? '').localeCompare(String(b ?? ''), 'zh')
    return rising ? order : -order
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
