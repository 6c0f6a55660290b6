import { shallowRef } from 'vue'
import { debounce } from '@/utils/debounce'

/** Rows that are looked up while the user types: after a pause, and only those for what he typed last. */
export function useLookup<Row>(look: (word: string) => Promise<Row[]>, pause = 300) {
  const rows = shallowRef<Row[]>()
  let last = ''

  const ask = debounce(async (word: string) => {
    const found = word ? await look(word) : undefined
    if (word === last) rows.value = found
  }, pause)

  return { rows, find: (word: string) => ask((last = word)) }
}
