// Which rows of a long list lie in one box. They keep it when others come or go: what is typed in them stays.
import { toRaw } from 'vue'

export const rowsInBox = 3

export interface Box {
  name: number
  /** The place of its first row in the list. */
  start: number
  keys: Key[]
}

type Key = string | number

const names = new WeakMap<object, string>()
let lastName = 0

/** By what a row is known while the list shows it. */
export function boxKeyOf(row: object): Key {
  const { id } = row as { id?: Key }
  if (id) return id
  const record = toRaw(row)
  const name = names.get(record) ?? `row ${++lastName}`
  names.set(record, name)
  return name
}

let lastBox = 0

export function inBoxes(rows: readonly object[], former: readonly Box[] = []): Box[] {
  const homes = new Map(former.flatMap(({ name, keys }) => keys.map((key) => [key, name])))
  const boxes = new Map<number, Box>()
  let last: Box | undefined
  rows.map(boxKeyOf).forEach((key, start) => {
    const home = homes.get(key)
    if (last && last.keys.length < rowsInBox && (!home || home === last.name)) return void last.keys.push(key)
    const name = home && !boxes.has(home) ? home : ++lastBox
    boxes.set(name, (last = { name, start, keys: [key] }))
  })
  return [...boxes.values()]
}
