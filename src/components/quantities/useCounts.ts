import { reactive } from 'vue'
import type { Quantity } from '@/domain/arithmetic'

type Key = string | number

/**
 * A count for each row: what is typed, and until then what is proposed. Once something of a row was registered, its field
 * waits for the user: nobody books the rest by a second tap. `typed` can be given to a draft.
 */
export function useCounts<Row>(
  keyOf: (row: Row) => Key,
  proposed: (row: Row) => Quantity = () => '',
  typed: Record<Key, Quantity> = reactive({}),
) {
  const registered = reactive(new Set<Key>())
  return {
    of: (row: Row) => typed[keyOf(row)] ?? (registered.has(keyOf(row)) ? '' : proposed(row)),
    type: (row: Row, count: Quantity) => void (typed[keyOf(row)] = count),
    registered(row: Row) {
      delete typed[keyOf(row)]
      registered.add(keyOf(row))
    },
  }
}
