// The fields of a form: what stands there, and what stood there before.
import { copyOf } from '../records'
import { isRecord, written, type Fields } from './merging'

const isEmpty = (value: unknown) => ['""', '[]', '{}'].includes(written(value))

/** What stands there; in fields that are still to be filled, what stood there before. */
export function filledOrFormer(there: unknown, before: unknown): unknown {
  if (isEmpty(there)) return before ?? there
  if (!isRecord(there) || !isRecord(before)) return there
  const fields = Object.entries(before).map(([name, old]) => [name, filledOrFormer(there[name], old)])
  return { ...there, ...Object.fromEntries(fields) }
}

/** As it was: what has been added is gone, too. */
export function putBack(fields: Fields, before: Fields) {
  for (const name of Object.keys(fields)) if (!(name in before)) delete fields[name]
  for (const [name, value] of Object.entries(before)) {
    const there = fields[name]
    if (isRecord(value) && isRecord(there)) putBack(there, value)
    else if (written(value) !== written(there)) fields[name] = copyOf(value)
  }
}
