// Computations on rows.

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
