import { reactive } from 'vue'
import type { Quantity } from '@/domain/arithmetic'

type Key = string | number

/**
 * A count for each row: what is typed, and until then what is proposed. Once something of a row was registered, its field
 * waits for the user: nobody books the rest by a second tap. Where more can come, `cameOf` tells how much has: then the row is
 * proposed again. `typed` can be given to a draft.
 */
export function useCounts<Row>(
  keyOf: (row: Row) => Key,
  proposed: (row: Row) => Quantity = () => '',
  typed: Record<Key, Quantity> = reactive({}),
  cameOf: (row: Row) => Quantity = () => 0,
) {
  /** How much had come when a row was registered last. */
  const registered = reactive(new Map<Key, Quantity>())
  const waits = (row: Row) => registered.has(keyOf(row)) && registered.get(keyOf(row)) === cameOf(row)
  return {
    of: (row: Row) => typed[keyOf(row)] ?? (waits(row) ? '' : proposed(row)),
    type: (row: Row, count: Quantity) => void (typed[keyOf(row)] = count),
    registered(row: Row) {
      delete typed[keyOf(row)]
      registered.set(keyOf(row), cameOf(row))
    },
  }
}
