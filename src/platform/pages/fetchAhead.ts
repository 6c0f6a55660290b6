import { watch } from 'vue'
import { isBusy, isMetered, isOnline } from '../network'
import { fetchPage } from './navigation'
import { usePage } from './page'

const pause = () => new Promise((resolve) => setTimeout(resolve, 1000))

/**
 * While the page is shown and the network idle, the code of pages that it leads to comes, one after the other. Who pays for
 * it gets the first one only: with it comes what all of them share.
 */
export function useFetchAhead(paths: () => string[]) {
  if (import.meta.env.DEV) return // there a page is hundreds of files
  const page = usePage()
  let turn = 0
  const follow = async () => {
    const mine = ++turn
    const goesOn = () => mine === turn && page.shown
    for (const [place, path] of paths().entries()) {
      do await pause()
      while (goesOn() && (isBusy() || !isOnline()))
      if (!goesOn() || (place && isMetered())) return
      await fetchPage(path).catch(() => undefined)
    }
  }
  watch([() => page.shown, paths], follow, { immediate: true })
}
