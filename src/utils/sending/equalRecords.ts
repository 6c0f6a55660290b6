// Two boxes of the same goods are booked one after the other, and the answer to the second gets lost. That the server holds
// such a booking proves nothing: it may be the first one's. So each request gets a record of its own.
import { clockError } from '../dates/serverClock'
import { timeFormat } from '../dates/timeFormat'
import { acceptedLike, type Request } from './requests'

const written = (moment: number) => timeFormat(moment, 'YYYY-MM-DD HH:mm:ss')

/** What a request has made is not older than this. */
export const earliest = ({ time }: Request) => written(time - 4 * clockError())

/** Of equal records the one that this request has made, if it is there: each request before it has taken one of its own. */
export function recordOf<Found extends { createTime?: string }>(request: Request, records: readonly Found[]) {
  const others = acceptedLike(request)
  const length = records[0]?.createTime?.length // some tell the day only
  if (!length) return others.length ? undefined : records[0] // no time is told

  const error = clockError()
  const told = (moment: number) => written(moment).slice(0, length)
  const left = [...records].sort((one, other) => (one.createTime! < other.createTime! ? -1 : 1))
  /** The oldest that is left and can have been made then. */
  function take(sentAt: number) {
    const place = left.findIndex(({ createTime }) => createTime! >= told(sentAt - error))
    return place < 0 ? undefined : left.splice(place, 1)[0]
  }
  others.filter((sentAt) => told(sentAt) >= told(request.time - 3 * error)).forEach(take)
  return take(request.time)
}
