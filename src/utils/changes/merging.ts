// A record or list that was changed at two places since it was read, by two people or before and after a restart: both
// count, down to the single cell.

export type Fields = Record<string, unknown>

export const isRecord = (value: unknown): value is Fields => Object.prototype.toString.call(value) === '[object Object]'
const isRows = (value: unknown): value is Fields[] => Array.isArray(value) && value.length > 0 && value.every(isRecord)

/** Fields write 2 as "2", and nothing in many ways. */
export const written = (value: unknown) =>
  JSON.stringify(value ?? '', (_name, member) => (typeof member === 'number' ? String(member) : (member ?? '')))

/**
 * Where both have changed the same, it answers whose holds. A row that one of them took away is missing; one that both have
 * added is told.
 */
type Choice = (mine: unknown, theirs: unknown, name: string, isAdded?: boolean) => unknown

/** What the user has typed lies over what the server holds by now; what he has added is stored by now. */
export const typedOver: Choice = (mine, theirs, _name, isAdded) => (isAdded ? theirs : mine)

export function merged(mine: unknown, before: unknown, theirs: unknown, choose: Choice, field = ''): unknown {
  if (written(mine) === written(before) || written(mine) === written(theirs)) return theirs
  if (written(theirs) === written(before)) return mine
  if (isRecord(mine) && isRecord(theirs)) {
    const former = isRecord(before) ? before : {}
    const names = Object.keys({ ...theirs, ...mine })
    return Object.fromEntries(names.map((name) => [name, merged(mine[name], former[name], theirs[name], choose, name)]))
  }
  const lists = [mine, before ?? [], theirs]
  if (lists.every(Array.isArray)) {
    const [own, old, now] = lists as Fields[][]
    if (!lists.flat().some(isRecord)) return mergedNames(own, old, now)
    return mergedRows(own, old, now, choose) ?? choose(mine, theirs, field)
  }
  const [own, old, now] = lists.map((text) => (/Ids?$/.test(field) ? idsIn(text) : []))
  /** One in place of another is a choice between the two. */
  const areSeveral = [own, old, now].some(({ length }) => length > 1 || (!length && field.endsWith('Ids')))
  return areSeveral ? mergedNames(own, old, now).join() : choose(mine, theirs, field)
}

/** Several people or records are one text: "5,6". */
const idsIn = (text: unknown) =>
  String(text ?? '')
    .split(',')
    .filter(Boolean)

/** Whatever one of the two has added or taken away. */
export const mergedNames = <Name>(mine: Name[], before: Name[], theirs: Name[]) => [
  ...theirs.filter((name) => mine.includes(name) || !before.includes(name)),
  ...mine.filter((name) => !before.includes(name) && !theirs.includes(name)),
]

function mergedRows(mine: Fields[], before: Fields[], theirs: Fields[], choose: Choice) {
  const known = [before, theirs].find(isRows)
  const names = known && namesOfRows(mine, known)
  if (!names) return
  const byKey = (rows: Fields[]) => new Map(rows.map((row) => [keyOf(row, names), row]))
  const [old, now] = [byKey(before), byKey(theirs)]
  const added = theirs.filter((row) => !old.has(keyOf(row, names)))
  const left = new Set(theirs)

  const own = mine.flatMap((row) => {
    const key = keyOf(row, names)
    const former = old.get(key)
    const current = now.get(key) ?? (former ? undefined : added.find(isLike(row)))
    if (!former && !current) return row
    if (current) left.delete(current)
    const whose: Choice = former ? choose : (one, other, name) => choose(one, other, name, true)
    const both = merged(row, former ?? untyped(row), current, whose) as Fields | undefined
    return both ? { ...both, ...(!current && 'id' in both && { id: '' }) } : []
  })
  const others = [...left].flatMap((row) => merged(undefined, old.get(keyOf(row, names)), row, choose) ?? [])

  const all = [...own, ...others] as Fields[]
  if (isMoved(mine, before, names)) return all
  const order = [...now.keys()]
  const placeOf = (row: Fields) => order.indexOf(keyOf(row, names)) + 1 || order.length + 1
  return all.sort((one, other) => placeOf(one) - placeOf(other))
}

/** What is 0 or empty in a new row has been left as it was. */
const untyped = (row: Fields) => Object.fromEntries(Object.entries(row).filter(([, value]) => !value))

function isMoved(mine: Fields[], before: Fields[], names: string[]) {
  const keysOf = (rows: Fields[]) => rows.map((row) => keyOf(row, names))
  const [own, old] = [keysOf(mine), keysOf(before)]
  return String(own.filter((key) => old.includes(key))) !== String(old.filter((key) => own.includes(key)))
}

const keyOf = (row: Fields, names: string[]) =>
  names
    .map((name) => row[name] ?? '')
    .join(' ')
    .trim()

/** The fields by which rows are told apart, and which nobody types. */
function namesOfRows(now: Fields[], before: Fields[]) {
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
function isLike(row: Fields) {
  const names = namings.find((each) => each.every((name) => row[name])) ?? []
  return (other: Fields) => names.length > 0 && keyOf(row, names) === keyOf(other, names)
}
