// What differs between two states of a form, down to the single cell: everything else may be newer the next time.

export type Fields = Record<string, unknown>

/** What was changed in a list whose rows are known again by some of their fields. */
interface RowChanges {
  rowsBy: string[]
  cells: Record<string, Fields>
  added: Fields[]
  gone: string[]
  /** The rows as the user has put them; added ones by their place among these. */
  order: (string | number)[]
}

export const isRecord = (value: unknown): value is Fields => Object.prototype.toString.call(value) === '[object Object]'
export const isRows = (value: unknown): value is Fields[] =>
  Array.isArray(value) && value.length > 0 && value.every(isRecord)
const isRowChanges = (value: unknown): value is RowChanges => isRecord(value) && 'rowsBy' in value
const isSecret = (name: string) => /pass|pwd/i.test(name)

/** Fields write 2 as "2", and nothing in many ways. */
export const written = (value: unknown) =>
  JSON.stringify(value ?? '', (_name, member) => (typeof member === 'number' ? String(member) : (member ?? '')))

export function changesIn(now: Fields, before: Fields): Fields | undefined {
  const changes: Fields = {}
  for (const [name, value] of Object.entries(now)) {
    const former = before[name]
    if (isSecret(name) || written(value) === written(former)) continue
    changes[name] =
      isRecord(value) && isRecord(former)
        ? changesIn(value, former)
        : isRows(value) && isRows(former)
          ? (changesInRows(value, former) ?? value)
          : value
  }
  return Object.keys(changes).length ? changes : undefined
}

/** Puts changes over what is there now. */
export function applyChanges(fields: Fields, changes: Fields) {
  for (const [name, value] of Object.entries(changes)) {
    const there = fields[name]
    if (isRowChanges(value)) fields[name] = withChanges(Array.isArray(there) ? there : [], value)
    else if (isRecord(value) && isRecord(there)) applyChanges(there, value)
    else fields[name] = value
  }
}

export const keyOf = (row: Fields, names: string[]) =>
  names
    .map((name) => row[name] ?? '')
    .join(' ')
    .trim()

function changesInRows(now: Fields[], before: Fields[]): RowChanges | undefined {
  const rowsBy = namesOfRows(now, before)
  if (!rowsBy) return
  const known = new Map(before.map((row) => [keyOf(row, rowsBy), row]))
  const changes: RowChanges = { rowsBy, cells: {}, added: [], gone: [], order: [] }
  for (const row of now) {
    const key = keyOf(row, rowsBy)
    const former = known.get(key)
    const cells = former && changesIn(row, former)
    if (cells) changes.cells[key] = cells
    changes.order.push(former ? key : changes.added.push(row) - 1)
  }
  changes.gone = [...known.keys()].filter((key) => !changes.order.includes(key))
  return changes
}

/** The fields by which rows are told apart, and which nobody types. */
export function namesOfRows(now: Fields[], before: Fields[]) {
  const names = Object.keys(before[0])
  const ids = names.filter((name) => name.endsWith('Id'))
  const candidates = [
    ['id'],
    ['key'],
    ['skuId'],
    ...ids.map((id) => [id]),
    ['code'],
    ['color', 'size'],
    ['color'],
    ['name'],
  ]
  const areApart = (rows: Fields[], by: string[]) => {
    const keys = rows.map((row) => keyOf(row, by)).filter(Boolean)
    return new Set(keys).size === keys.length
  }
  return candidates.find((by) => before.every((row) => keyOf(row, by)) && areApart(before, by) && areApart(now, by))
}

/** By what rows are told apart that have no id yet. */
const namings = [
  ['type', 'name'],
  ['name', 'taxedAmount'],
  ['orderId', 'skuCode'],
  ['categoryId', 'skuCode'],
  ['color', 'size'],
  ['color'],
]

/** Whether another row is the same new one, stored without an answer or by somebody else. */
export function isLike(row: Fields) {
  const names = namings.find((each) => each.every((name) => row[name])) ?? []
  return (other: Fields) => names.length > 0 && keyOf(row, names) === keyOf(other, names)
}

function withChanges(rows: Fields[], { rowsBy, cells, added, gone, order }: RowChanges) {
  const left = new Map(rows.map((row) => [keyOf(row, rowsBy), row]))
  gone.forEach((key) => left.delete(key))
  for (const [key, row] of left) if (cells[key]) applyChanges(row, cells[key])
  const others = [...left].filter(([key]) => !order.includes(key)).map(([, row]) => row)
  const ordered = order.flatMap((key) => {
    if (typeof key === 'number') return storedAs(added[key]) ? [] : added[key]
    const row = left.get(key)
    left.delete(key)
    return row ?? []
  })
  return [...ordered, ...left.values()]

  function storedAs(row: Fields) {
    const key = keyOf(row, rowsBy)
    const same = key ? left.get(key) : others.find(isLike(row))
    if (same && !key) for (const name of Object.keys(same)) same[name] = row[name] || same[name]
    return same
  }
}
