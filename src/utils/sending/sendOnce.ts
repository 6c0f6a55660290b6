// What was sent is there if the server holds a record that says the same:
//
//   await sendOnce(supplierAdd, sent, ({ name }) => supplierList({ name }))
//
// The records are read only when no answer came; then the caller goes on as if it had come.
import { isSameCode, type Code } from '@/domain/options'
import { serverTime } from '../dates/serverClock'
import { timeFormat } from '../dates/timeFormat'
import { forgetRequests, noteTaken, openRequests, timesTaken, type Request } from './requests'
import { saysSame } from './saysSame'

interface Options<Sent, Found, Answer> {
  /** What the records don't tell. */
  untold?: (keyof Sent)[]
  /** What the server would have answered, for a caller who goes on with it. */
  answer?: (found: Found) => Answer
  /** Makes the stored record say what the user has typed by now: he has corrected what he took for lost. */
  change?: (found: Found) => Promise<unknown>
}

/** What takes the place of the answer, and how to correct what is stored. */
export interface Held {
  data?: unknown
  change?: () => Promise<unknown>
}

interface Search {
  find(request: Request): Promise<{ record: object; data?: unknown } | undefined>
  change?(record: object): Promise<unknown>
}

/** By the action that was called last, and by the id of a request that got lost. */
const searches = new Map<string, Search>()

export const isSearched = (url: string) => searches.has(url)

/** What comes next may be something else: this one is still looked for by what it was sent with. */
export function keepSearch({ id, url }: Request) {
  const search = searches.get(url)
  if (search) searches.set(id, search)
}

/** Whether the server holds what was sent then. It is corrected to what is sent now. */
export async function findHeld(request: Request): Promise<Held | undefined> {
  const latest = searches.get(request.url)
  const found = await (searches.get(request.id) ?? latest)?.find(request)
  return found && { data: found.data, change: latest?.change && (() => latest.change!(found.record)) }
}

/** Whether the server holds all that has left a form without an answer. Then the user need not think of it any more. */
export async function hasArrived(place: string) {
  const sent = openRequests().filter(({ form }) => form === place)
  const found = await Promise.all(sent.map((request) => findHeld(request).catch(() => undefined)))
  if (!sent.length || !found.every(Boolean)) return false
  sent.forEach(noteTaken)
  forgetRequests(sent)
  return true
}

/** `read` gets what was sent, and answers the latest records in its words: all that was sent has to be there. */
export async function sendOnce<Sent extends object, Found extends object, Answer>(
  action: { url: string; takes?: Sent } & ((sent: Sent) => Promise<Answer>),
  sent: Sent,
  read: (sent: Sent, since: string) => Promise<Found[] | null>,
  { untold = [], answer, change }: Options<Sent, Found, Answer> = {},
) {
  async function find(request: Request) {
    const former = JSON.parse(request.content) as Sent & { id?: Code; createTime?: string }
    const told = Object.fromEntries(Object.entries(former).filter(([name]) => !untold.includes(name as keyof Sent)))
    const { time, error } = serverTime(request.time)
    const records = (await read(former, timeText(time - 4 * error))) ?? []
    const same = records.filter(
      (record: { id?: Code }) =>
        (!former.id || isSameCode(former.id, record.id!)) && saysSame(told, record, !!former.id),
    )
    const record = former.id || former.createTime ? same[0] : madeBy(request, same)
    return record && { record, data: answer?.(record) }
  }
  searches.set(action.url, { find, change: change as Search['change'] })
  return action(sent)
}

const timeText = (moment: number) => timeFormat(moment, 'YYYY-MM-DD HH:mm:ss')

/** Of equal records one that is as young as the request, and that no other request has made. */
function madeBy<Found extends { createTime?: string }>(request: Request, records: readonly Found[]) {
  const length = records[0]?.createTime?.length
  if (!length) return records[0] // a state tells no time
  const { error } = serverTime(request.time)
  /** Some records tell the day only. */
  const clock = (moment: number, shift = 0) => timeText(serverTime(moment).time + shift).slice(0, length)
  const left = [...records].sort((one, other) => (one.createTime! < other.createTime! ? -1 : 1))
  const takeFrom = (moment: number) => left.findIndex(({ createTime }) => createTime! >= clock(moment, -error))
  const others = timesTaken(request).filter((moment) => clock(moment) >= clock(request.time, -3 * error))
  for (const moment of others.sort((one, other) => one - other)) {
    const place = takeFrom(moment)
    if (place >= 0) left.splice(place, 1)
  }
  return left[takeFrom(request.time)] as Found | undefined
}
