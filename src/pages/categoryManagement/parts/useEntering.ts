import { shallowRef } from 'vue'
import type { NewlyListed } from '@/domain/samples/shoots/newTerm'

/** Styles of a list on their way into a shop's term, by `<batch-add-goods>`. */
export function useEntering(list: { reload(): unknown }) {
  const entered = shallowRef<readonly NewlyListed[]>()

  function stopEntering(saved?: boolean) {
    entered.value = undefined
    if (saved) void list.reload()
  }

  return { entered, stopEntering }
}
