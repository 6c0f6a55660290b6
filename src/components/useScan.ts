import { onBeforeUnmount } from 'vue'
import type { Page } from '@/platform/navigation'
import { usePage } from '@/platform/page'
import { listenToScanner } from '@/platform/scanner'

const subscribers: { page: Page; take: (text: string) => unknown }[] = []
listenToScanner((text) => void subscribers.findLast(({ page }) => page.shown)?.take(text))

/** Takes the terminal's scans while its page is shown. A part that opens later takes them until it is gone. */
export function useScan(take: (text: string) => unknown) {
  const subscriber = { page: usePage(), take }
  subscribers.push(subscriber)
  onBeforeUnmount(() => void subscribers.splice(subscribers.indexOf(subscriber), 1))
}
