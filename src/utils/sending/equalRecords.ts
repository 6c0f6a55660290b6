// Two boxes of the same goods are booked one after the other, and the answer to the second gets lost. That the server holds
// such a booking proves nothing: it may be the first one's. So each request gets a record of its own.
import { clockError } from '../dates/serverClock'
import { timeFormat } from '../dates/timeFormat'
import { acceptedLike, type Request } from './requests'

const clock = (moment: number, shift = 0) => timeFormat(moment + shift, 'YYYY-MM-DD HH:mm:ss')

/** What a request has made is not older than this. */
export const earliest = ({ time }: Request) => clock(time, -4 * clockError())

/** Of equal records the one that this request has made, if it is there: those before it have taken the first as young as they. */
export function recordOf<Found extends { createTime?: string }>(request: Request, records: readonly Found[]) {
  const length = records[0]?.createTime?.length // some tell the day only
  if (!length) return acceptedLike(request).length ? undefined : records[0] // no time is told
  const error = clockError()
  const told = (moment: number, shift = 0) => clock(moment, shift).slice(0, length)
  const others = acceptedLike(request).filter((time) => told(time) >= told(request.time, -3 * error))
  const left = [...records].sort((one, other) => (one.createTime! < other.createTime! ? -1 : 1))
  let own: Found | undefined
  for (const moment of [...others, request.time]) {
    const place = left.findIndex(({ createTime }) => createTime! >= told(moment, -error))
    own = place < 0 ? undefined : left.splice(place, 1)[0]
  }
  return own
}
