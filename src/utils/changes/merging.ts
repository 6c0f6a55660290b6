// Three-way merge: a record or list that was changed at two places since it was read, by two people or before and after a
// restart. Both count, down to the single cell.

export type Fields = Record<string, unknown>

export const isRecord = (value: unknown): value is Fields => Object.prototype.toString.call(value) === '[object Object]'
const isRows = (value: unknown): value is Fields[] => Array.isArray(value) && value.length > 0 && value.every(isRecord)

/** Fields write 2 as "2", and nothing in many ways. */
export const written = (value: unknown) =>
  JSON.stringify(value ?? '', (_name, member) => (typeof member === 'number' ? String(member) : (member ?? '')))

/** Answers whose value holds, of the field with this name. A row that one of the two took away is missing. */
type Choice = (mine: unknown, theirs: unknown, before: unknown, field: string) => unknown

/** By the name of a list: the fields that tell its rows apart where they have no id yet. Missing where that is plain. */
export type RowNames = Record<string, readonly string[]>

interface Rules {
  rows?: RowNames
  /** Only I have changed it. */
  own: Choice
  both: Choice
  /** Both have added the row. */
  added: Choice
}

const mineHolds: Choice = (mine) => mine
const theirsHolds: Choice = (_mine, theirs) => theirs
const neitherHolds: Choice = (_mine, _theirs, before) => before

/** `choose` is asked where both have changed the same. */
export const merged = <Value>(mine: unknown, before: unknown, theirs: Value, choose: Choice, rows?: RowNames) =>
  join(mine, before, theirs, { rows, own: mineHolds, both: choose, added: choose }) as Value

/**
 * What the server holds by now, with what the user has typed in it. A row that he has added and that is there by now is his
 * own, stored meanwhile.
 */
export const withTyped = <Value>(typed: unknown, before: unknown, now: Value, rows?: RowNames) =>
  join(typed, before, now, { rows, own: mineHolds, both: mineHolds, added: theirsHolds }) as Value

/** The same without it: what he has typed over. Where others have changed the same, that is what he has seen there. */
export const withoutTyped = <Value>(typed: unknown, before: unknown, now: Value, rows?: RowNames) =>
  join(typed, before, now, { rows, own: theirsHolds, both: neitherHolds, added: theirsHolds }) as Value

function join(mine: unknown, before: unknown, theirs: unknown, rules: Rules, field = ''): unknown {
  if (written(mine) === written(before) || written(mine) === written(theirs)) return theirs
  if (written(theirs) === written(before)) return rules.own(mine, theirs, before, field)
  if (isRecord(mine) && isRecord(theirs)) {
    const former = isRecord(before) ? before : {}
    const names = Object.keys({ ...theirs, ...mine })
    return Object.fromEntries(names.map((name) => [name, join(mine[name], former[name], theirs[name], rules, name)]))
  }
  const lists = [mine, before ?? [], theirs]
  if (lists.every(Array.isArray)) {
    const [own, old, now] = lists as Fields[][]
    if (!lists.flat().some(isRecord)) return rules.own(mergedNames(own, old, now), now, old, field)
    return joinedRows(own, old, now, rules, field) ?? rules.both(mine, theirs, before, field)
  }
  const [own, old, now] = lists.map((text) => (/Ids?$/.test(field) ? idsIn(text) : []))
  /** One in place of another is a choice between the two. */
  const areSeveral = [own, old, now].some(({ length }) => length > 1 || (!length && field.endsWith('Ids')))
  return areSeveral
    ? rules.own(mergedNames(own, old, now).join(), theirs, before, field)
    : rules.both(mine, theirs, before, field)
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

/** Nothing where the rows can't be told apart. */
function joinedRows(mine: Fields[], before: Fields[], theirs: Fields[], rules: Rules, field: string) {
  const told = rules.rows?.[field]
  const known = [before, theirs].find(isRows)
  const names = known && namesOfRows(mine, known, told)
  if (!names) {
    const areInPlace = mine.length === before.length && mine.length === theirs.length
    return areInPlace ? mine.map((row, place) => join(row, before[place], theirs[place], rules)) : undefined
  }
  const byKey = (rows: Fields[]) => new Map(rows.map((row) => [keyOf(row, names), row]))
  const [old, now] = [byKey(before), byKey(theirs)]
  const added = theirs.filter((row) => !old.has(keyOf(row, names)))
  /** Those that I haven't got. */
  const left = new Set(theirs)

  const own = mine.flatMap((row) => {
    const key = keyOf(row, names)
    const former = old.get(key)
    const current = now.get(key) ?? (former ? undefined : added.find(isLike(row, told)))
    if (!former && !current) return rules.own(row, undefined, undefined, field) ?? []
    if (current) left.delete(current)
    const joined = former
      ? join(row, former, current, rules)
      : join(row, untyped(row), current, { ...rules, both: rules.added })
    if (!isRecord(joined)) return []
    const wasDeleted = !current && 'id' in joined
    return { ...joined, ...(wasDeleted && { id: '' }) } // it is stored anew
  })
  const others = [...left].flatMap((row) => join(undefined, old.get(keyOf(row, names)), row, rules) ?? [])

  const all = [...own, ...others] as Fields[]
  const order = [...now.keys()]
  const placeOf = (row: Fields) => order.indexOf(keyOf(row, names)) + 1 || order.length + 1
  const inOrder = [...all].sort((one, other) => placeOf(one) - placeOf(other))
  return isMoved(mine, before, names) ? rules.own(all, inOrder, before, field) : inOrder
}

/** What is 0 or empty in a new row has been left as it was. */
const untyped = (row: Fields) => Object.fromEntries(Object.entries(row).filter(([, value]) => !value))

function isMoved(mine: Fields[], before: Fields[], names: readonly string[]) {
  const keysOf = (rows: Fields[]) => rows.map((row) => keyOf(row, names))
  const [own, old] = [keysOf(mine), keysOf(before)]
  return String(own.filter((key) => old.includes(key))) !== String(old.filter((key) => own.includes(key)))
}

const keyOf = (row: Fields, names: readonly string[]) =>
  names
    .map((name) => row[name] ?? '')
    .join(' ')
    .trim()

/** The fields by which rows are told apart, and which nobody types. */
function namesOfRows(now: Fields[], before: Fields[], told: readonly string[] = []) {
  const names = Object.keys(before[0])
  const ids = names.filter((name) => name.endsWith('Id'))
  const candidates = [
    ['id'],
    told,
    ['key'],
    ['skuId'],
    ...ids.map((id) => [id]),
    ['code'],
    ['color', 'size'],
    ['color'],
    ['name'],
  ]
  const areApart = (rows: Fields[], by: readonly string[]) => {
    const keys = rows.map((row) => keyOf(row, by)).filter(Boolean)
    return new Set(keys).size === keys.length
  }
  return candidates.find((by) => before.every((row) => keyOf(row, by)) && areApart(before, by) && areApart(now, by))
}

/** By what rows are mostly told apart that have no id yet. */
const namings = [['type', 'name'], ['color', 'size'], ['color']]

/** Whether another row is the same new one, stored without an answer or by somebody else. */
function isLike(row: Fields, told?: readonly string[]) {
  const names = (told ? [told] : namings).find((each) => each.every((name) => row[name])) ?? []
  return (other: Fields) => names.length > 0 && keyOf(row, names) === keyOf(other, names)
}
