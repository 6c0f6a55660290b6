import { useScan } from '@/components/scan/useScan'
import { ask, showLoading } from '@/utils/messages'
import { posting, sendAgain } from '@/utils/posting'
import { followChanges } from '@/utils/request/changes'

interface Work<Code> {
  /** What a scanned text means. */
  read: (text: string) => Code | Promise<Code>
  take: (code: Code) => Promise<unknown>
  /** Checks, asks and sends what the station shows. */
  send: () => Promise<unknown>
  /** Reads its figures again. A station that has none gives its draft. */
  renew: Parameters<typeof posting>[1]
  /** Where what was scanned outlives a reload, so does the doubt whether it has been sent. */
  draft?: { unsure: boolean }
}

/**
 * The two things that happen at a station: codes are scanned, and what has come of them is confirmed. What is scanned
 * while the last confirmation is on its way counts for the next one. `wait` is for what the user chooses in place of a
 * scan: the next one comes after it.
 */
export function useStation<Code>({ read, take, send, renew, draft = { unsure: false } }: Work<Code>) {
  let last: Promise<unknown> = Promise.resolve()

  /** Figures alone don't keep a part of what is there from being moved or counted twice. */
  async function sendOnce() {
    if (draft.unsure && !(await ask(sendAgain))) return
    const stop = followChanges((outcome) => (draft.unsure = outcome === 'lost'))
    await send().finally(stop)
  }
  const post = posting(typeof renew === 'function' ? sendOnce : send, renew) // a draft asks by itself
  const confirm = Object.assign(() => (post.state.busy ? last : (last = post())), { state: post.state })

  const scan = useScan(async (code: Code) => {
    await last
    await take(code).finally(showLoading())
  }, read)

  function wait(loading: Promise<unknown>) {
    last = loading.catch(() => undefined)
    return loading.finally(showLoading())
  }

  return { scan, confirm, wait }
}
