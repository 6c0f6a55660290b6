// A record or list that two people have changed since it was read: both count.
import { isLike, isRecord, isRows, keyOf, namesOfRows, written, type Fields } from './typedChanges'

/** Where both have changed the same, it answers whose holds. A row that one of them took away is missing. */
type Choice = (mine: unknown, theirs: unknown, name: string) => unknown

export function merged(mine: unknown, before: unknown, theirs: unknown, choose: Choice, field = ''): unknown {
  if (written(mine) === written(before) || written(mine) === written(theirs)) return theirs
  if (written(theirs) === written(before)) return mine
  if (isRecord(mine) && isRecord(theirs)) {
    const former = isRecord(before) ? before : {}
    const names = Object.keys({ ...theirs, ...mine })
    return Object.fromEntries(names.map((name) => [name, merged(mine[name], former[name], theirs[name], choose, name)]))
  }
  const lists = [mine, before, theirs]
  if (!lists.every(Array.isArray)) return choose(mine, theirs, field)
  const [own, old, now] = lists as unknown[][]
  if (![...own, ...old, ...now].some(isRecord)) return mergedNames(own, old, now)
  return mergedRows(own as Fields[], old as Fields[], now as Fields[], choose) ?? choose(mine, theirs, field)
}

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
    const both = merged(row, former ?? untyped(row), current, choose) as Fields | undefined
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
