// The fields of a form, what stood there before (`base`), and what was typed.
import { copyOf } from '../records'
import { isRecord, merged, typedOver, written, type Fields } from './merging'

const isEmpty = (value: unknown) => ['""', '[]', '{}'].includes(written(value))

/** What was typed comes back over the form. A field that is still to be filled waits for that with what stood there before. */
export function putOver(shown: Fields, base: Fields, typed: Fields, former: Fields) {
  for (const [name, mine] of Object.entries(typed)) {
    const [there, old] = [shown[name], former[name]]
    if (isRecord(mine) && 'rowsBy' in mine) continue // lists as the last version kept them
    if (isRecord(mine) && isRecord(old) && isRecord(there)) putOver(there, base[name] as Fields, mine, old)
    else if (!isEmpty(there)) shown[name] = merged(copyOf(mine), old, there, typedOver)
    else {
      shown[name] = copyOf(mine)
      if (name in former) base[name] = old
    }
  }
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
