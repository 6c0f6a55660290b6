import { showLoading } from '@/utils/messages'
import { areAsSeen } from '@/utils/sending/bookings'
import type { Options } from '@/utils/sending/options'
import { posting } from '@/utils/sending/posting'
import { useScan } from './useScan'

interface Work<Code> extends Options {
  /** What a scanned text means. */
  read: (text: string) => Code | Promise<Code>
  take: (code: Code) => Promise<unknown>
  /** Checks, asks and sends what the station shows. */
  send: () => Promise<unknown>
}

/**
 * The two things that happen at a station: codes are scanned, and what has come of them is confirmed. What is scanned
 * while the last confirmation is on its way counts for the next one. `wait` is for what the user chooses in place of a
 * scan: the next one comes after it.
 */
export function useStation<Code>({ read, take, send, ...options }: Work<Code>) {
  let last: Promise<unknown> = Promise.resolve()

  const post = posting(options, async () => (await areAsSeen(options)) && send())
  function start() {
    if (post.state.busy) return last
    return (last = post())
  }
  const confirm = Object.assign(start, { state: post.state })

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
