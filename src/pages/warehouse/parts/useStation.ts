import { useScan } from '@/components/scan/useScan'
import { showLoading } from '@/utils/messages'
import { posting } from '@/utils/posting'

interface Work<Code> {
  /** What a scanned text means. */
  read: (text: string) => Code | Promise<Code>
  take: (code: Code) => Promise<unknown>
  /** Checks, asks and sends what the station shows. */
  send: () => Promise<unknown>
  /** Reads its figures again; or where there are none, what has been counted. */
  renew: Parameters<typeof posting>[1]
}

/**
 * The two things that happen at a station: codes are scanned, and what has come of them is confirmed. What is scanned
 * while the last confirmation is on its way counts for the next one.
 */
export function useStation<Code>({ read, take, send, renew }: Work<Code>) {
  let sending: Promise<unknown> = Promise.resolve()
  const post = posting(send, renew)
  const confirm = Object.assign(() => (sending = post()), { state: post.state })

  const scan = useScan(async (code: Code) => {
    await sending
    await take(code).finally(showLoading())
  }, read)

  return { scan, confirm }
}
