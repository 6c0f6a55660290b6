// What was sent is there if the server holds a record that says the same:
//
//   const addOnce = onceOnly(supplierAdd, ({ name }) => supplierList({ name }))
//   await addOnce(sent)
//
// The records are read only when no answer came; then the caller goes on as if it had come.
import { isSameCode, type Code } from '@/domain/options'
import { serverTime } from '../dates/serverClock'
import { timeFormat } from '../dates/timeFormat'
import { openRequests, timesTaken, type Request } from './requests'
import { saysSame } from './saysSame'

interface Options<Sent, Found, Answer> {
  /** What the records don't tell. */
  untold?: (keyof Sent)[]
  /** What the server would have answered, for a caller who goes on with it. */
  answer?: (found: Found) => Answer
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

/** By the action's address, as who has sent by it last or could do so; and of each request that is not over by its id. */
const searches = new Map<string, Search>()

export const isSearched = (url: string) => searches.has(url)

/** It leaves: whatever comes next, it is looked for by what it was sent with. */
export function keepSearch({ id, url }: Request) {
  const search = searches.get(url)
  if (search) searches.set(id, search)
}
export const dropSearch = ({ id }: Request) => void searches.delete(id)

/** What the server holds of what was sent then; null where it is not there, and nothing where that can't be told. */
export async function findHeld(request: Request): Promise<Held | null | undefined> {
  const [latest, own] = [searches.get(request.url), searches.get(request.id)]
  const found = await (own ?? latest)?.find(request)
  if (!found) return own && null // after a restart the latest may look for something else
  return { data: found.data, change: latest?.change && (() => latest.change!(found.record)) }
}

/** What has left a form without an answer, if the server holds all of it. */
export async function arrivedFrom(place: string) {
  const sent = openRequests().filter(({ form }) => form === place)
  const found = await Promise.all(sent.map((request) => findHeld(request).catch(() => undefined)))
  return sent.length && found.every(Boolean) ? sent : undefined
}

type Action<Sent, Answer> = { url: string; takes?: Sent } & ((sent: Sent) => Promise<Answer>)
type Read<Sent, Found> = (sent: Sent, since: string) => Promise<Found[] | null>

/**
 * For a form. `read` gets what was sent, and answers the latest records in its words: all that was sent has to be there. It is
 * known as soon as the form is open, so what has left before a restart is looked for, too.
 */
export function onceOnly<Sent extends object, Found extends object, Answer>(
  action: Action<Sent, Answer>,
  read: Read<Sent, Found>,
  { untold = [], answer }: Options<Sent, Found, Answer> = {},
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
  searches.set(action.url, { find })

  /** `change` makes the stored record say what is sent now: the user has corrected what he took for lost. */
  return (sent: Sent, change?: (found: Found) => Promise<unknown>) => {
    searches.set(action.url, { find, change: change as Search['change'] })
    return action(sent)
  }
}

/** The same for what is sent without a form. */
export const sendOnce = <Sent extends object, Found extends object, Answer>(
  action: Action<Sent, Answer>,
  sent: Sent,
  read: Read<Sent, Found>,
  { change, ...options }: Options<Sent, Found, Answer> & { change?: (found: Found) => Promise<unknown> } = {},
) => onceOnly(action, read, options)(sent, change)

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
