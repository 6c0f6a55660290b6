import { getCurrentInstance, onBeforeUnmount, onMounted } from 'vue'
import { usePage } from '@/platform/pages/page'
import { listenToScanner } from '@/platform/scanner'
import { hush, isWarning, question, showLoading, toast } from '@/utils/messages'
import { scanText } from './scanCode'

interface Subscriber {
  isOpen: () => boolean
  isCovered: () => boolean
  handle: (text: string) => Promise<void>
}

const subscribers: Subscriber[] = []

/** False when nobody takes scans now. */
function hand(text: string) {
  const subscriber = subscribers.findLast(({ isOpen }) => isOpen())
  if (question.value)
    toast('请先确认或取消') // the question is about what the page shows
  else if (subscriber?.isCovered()) toast('请先关闭打开的窗口')
  else void subscriber?.handle(text).then() // a fault in it is reported only so: `last` below has caught it already
  return !!subscriber || !!question.value
}
listenToScanner(hand)

/** For codes that mean nothing to a page. */
export const refuseCode = () => toast('此标签与本页无关')

/** Scans with the camera for the part that would get the terminal's scans now: for a title bar over tabs that scan. */
export const scanForPage = async () => void hand(await scanText())

/**
 * Takes the terminal's scans while its page is shown. A part that opens later takes them until it closes.
 * One code is handled after the other. Answers how to scan with the camera instead.
 */
export function useScan<Code = string>(
  take: (code: Code) => unknown,
  read = (text: string): Code | Promise<Code> => text as Code,
) {
  const page = usePage()
  const part = getCurrentInstance()!
  let last: Promise<unknown> = Promise.resolve()

  /** False on a page that lies below, in a closed dialog and in a tab that is not chosen. */
  function isOpen() {
    const { el } = part.vnode
    const place: Element | null = el instanceof Element ? el : (el?.parentElement ?? null)
    return page.shown && !!place?.getClientRects().length
  }

  /** A dialog that was opened later, and has no part that scans, is about what lies under it. */
  let own = [...page.covers]
  onMounted(() => (own = [...page.covers]))
  const isCovered = () => page.covers.some((cover) => !own.includes(cover))

  function handle(text: string) {
    const handled = last.then(async () => {
      if (!isWarning()) hush() // it was about the code before
      const code = await Promise.resolve(read(text)).finally(showLoading())
      if (isOpen() && !isCovered()) await take(code)
    })
    last = handled.catch(() => undefined)
    return handled
  }

  const subscriber = { isOpen, isCovered, handle }
  subscribers.push(subscriber)
  onBeforeUnmount(() => void subscribers.splice(subscribers.indexOf(subscriber), 1))

  return async () => handle(await scanText())
}

/** For a page that people open to scan: the camera opens by itself. Answers how to open it again after a moment. */
export function useCameraAtOnce(scan: () => unknown) {
  let opening: ReturnType<typeof setTimeout>
  const open = (pause: number) => void (opening = setTimeout(scan, pause))
  onMounted(() => open(300))
  onBeforeUnmount(() => clearTimeout(opening))
  return open
}
