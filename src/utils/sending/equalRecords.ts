// Two boxes of the same goods are booked one after the other, and the answer to the second gets lost. That the server holds
// such a booking proves nothing: it may be the first one's. So the phone remembers for a day what the server has taken, and
// each request gets a record of its own.
import type { LoginRecord } from '@/domain/people/login'
import { storage } from '@/platform/storage'
import { serverTime } from '../dates/serverClock'
import { timeFormat } from '../dates/timeFormat'
import type { Request } from './requests'

type Taken = [print: number, time: number]

const oneDay = 24 * 60 * 60 * 1000
const isRecent = (time: number) => Date.now() - time < oneDay

const place = () => `taken ${storage.get<LoginRecord>('user')?.id}`
const taken = () => (storage.get<Taken[]>(place()) ?? []).filter(([, time]) => isRecent(time))

/** Equal requests have the same number. */
const printOf = ({ url, content }: Request) =>
  [...(url + content)].reduce((print, letter) => (Math.imul(print, 31) + letter.codePointAt(0)!) | 0, 0)

export const noteTaken = (request: Request) => storage.set(place(), [...taken(), [printOf(request), request.time]])

export const forgetTaken = () => storage.remove(place())

/** The server's clock at a moment of the phone's. */
const clock = (moment: number, shift = 0) => timeFormat(serverTime(moment).time + shift, 'YYYY-MM-DD HH:mm:ss')

/** What a request has made is not older than this. */
export const earliest = ({ time }: Request) => clock(time, -4 * serverTime(time).error)

/** Of equal records the one that this request has made, if it is there. */
export function recordOf<Found extends { createTime?: string }>(request: Request, records: readonly Found[]) {
  const length = records[0]?.createTime?.length // some tell the day only
  if (!length) return records[0] // a state tells no time
  const { error } = serverTime(request.time)
  const left = [...records].sort((one, other) => (one.createTime! < other.createTime! ? -1 : 1))

  /** The first one that is as young as what was sent at that moment. */
  function take(moment: number) {
    const found = left.findIndex(({ createTime }) => createTime! >= clock(moment, -error).slice(0, length))
    return found < 0 ? undefined : left.splice(found, 1)[0]
  }
  const print = printOf(request)
  const others = taken().flatMap(([other, time]) => (other === print ? time : []))
  const isLate = (moment: number) => clock(moment).slice(0, length) >= clock(request.time, -3 * error).slice(0, length)
  others
    .filter(isLate)
    .sort((one, other) => one - other)
    .forEach(take)
  return take(request.time)
}
