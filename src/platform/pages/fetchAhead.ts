import { watch } from 'vue'
import { isBusy, isMetered, isOnline } from '../network'
import { fetchPage } from './navigation'
import { usePage } from './page'

const pause = () => new Promise((resolve) => setTimeout(resolve, 1000))

/** While the page is shown and the network idle, the code of pages that it leads to comes, one after the other. */
export function useFetchAhead(paths: () => string[]) {
  if (import.meta.env.DEV) return // there a page is hundreds of files
  const page = usePage()
  let turn = 0
  const follow = async () => {
    const mine = ++turn
    const goesOn = () => mine === turn && page.shown && !isMetered()
    for (const path of paths()) {
      do await pause()
      while (goesOn() && (isBusy() || !isOnline()))
      if (!goesOn()) return
      await fetchPage(path).catch(() => undefined)
    }
  }
  watch([() => page.shown, paths], follow, { immediate: true })
}
