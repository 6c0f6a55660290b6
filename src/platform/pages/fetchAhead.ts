import { watch } from 'vue'
import { isBusy, isMetered, isOnline } from '../network'
import { fetchPage, opening } from './navigation'
import { usePage } from './page'

const pause = (time: number) => new Promise((resolve) => setTimeout(resolve, time))

/** What the page itself asks for is on its way by then. */
const headStart = 300

/**
 * While the page is shown, the code of pages that it leads to comes, one after the other. With the first one comes what all
 * of them share, so it comes soon, and also to those who pay for it. The others wait until the network is idle.
 */
export function useFetchAhead(paths: () => string[]) {
  if (import.meta.env.DEV) return // there a page is hundreds of files
  const page = usePage()
  let turn = 0
  const follow = async () => {
    const mine = ++turn
    const goesOn = () => mine === turn && page.shown
    for (const [place, path] of paths().entries()) {
      do await pause(place ? 1000 : headStart)
      while (goesOn() && (opening.value || !isOnline() || (place && isBusy())))
      if (!goesOn() || (place && isMetered())) return
      await fetchPage(path).catch(() => undefined)
    }
  }
  watch([() => page.shown, paths], follow, { immediate: true })
}
