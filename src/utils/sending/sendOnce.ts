// For what adds a record or turns a state. It names where that can be read, for the case that no answer comes:
//
//   const addOnce = onceOnly(addSupplier, ({ name }) => supplierList({ name }))
//   await addOnce({ name: '锦河染整', phone: '13600000099' })
//
// If there is a supplier by then who says all that was sent, the caller goes on as if the answer had come.
import { isSameCode, type Code } from '@/domain/options'
import { earliest, recordOf } from './equalRecords'
import { contentOf, openRequests, type Request } from './requests'
import { saysSame } from './saysSame'

interface Options<Sent, Found, Answer> {
  /** What the records don't tell. */
  untold?: (keyof Sent)[]
  /** What the server would have answered, for a caller who goes on with it. */
  answer?: (found: Found) => Answer
}

/** What the server holds of a request: what takes the place of its answer, and how to correct it. */
export interface Held {
  data?: unknown
  change?: () => Promise<unknown>
  /** Only the figures tell it: they have moved by as much, perhaps by a colleague's request. */
  byFigures?: boolean
}

interface Search {
  find(request: Request): Promise<{ record: object; data?: unknown } | undefined>
  change?(record: object): Promise<unknown>
}

/** By the address of an action; and by what was sent, as long as no answer has come: the page may say something else by then. */
const searches = new Map<string, Search>()

export const isSearched = (url: string) => searches.has(url)

/** Null where the server doesn't hold it, nothing where that can't be told. */
export async function findHeld(request: Request): Promise<Held | null | undefined> {
  const [latest, own] = [searches.get(request.url), searches.get(request.url + request.content)]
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
type Correct<Found> = (found: Found) => Promise<unknown>

/**
 * For a form; called in its setup, so that what has left before a restart is looked for, too. `read` gets what was sent, and
 * answers the latest records under the same names, with their `createTime`: without it an older one like it passes for this
 * one. What they don't tell stands in `untold`, else the record is never found.
 */
export function onceOnly<Sent extends object, Found extends object, Answer>(
  action: Action<Sent, Answer>,
  read: Read<Sent, Found>,
  { untold = [], answer }: Options<Sent, Found, Answer> = {},
) {
  async function find(request: Request) {
    const sent = JSON.parse(request.content) as Sent & { id?: Code; createTime?: string }
    const told = Object.fromEntries(Object.entries(sent).filter(([name]) => !untold.includes(name as keyof Sent)))
    const records = (await read(sent, earliest(request))) ?? []
    const same = records.filter(
      (record: { id?: Code }) => (!sent.id || isSameCode(sent.id, record.id!)) && saysSame(told, record, !!sent.id),
    )
    const record = sent.id || sent.createTime ? same[0] : recordOf(request, same)
    return record && { record, data: answer?.(record) }
  }
  searches.set(action.url, { find })

  /** `change` makes the stored record say what is sent now: the user has corrected what he took for lost. */
  return async (sent: Sent, change?: Correct<Found>) => {
    const search: Search = { find, change: change as Search['change'] }
    const own = action.url + contentOf({ params: sent })
    searches.set(action.url, search).set(own, search)
    const answered = await action(sent)
    searches.delete(own)
    return answered
  }
}

/** The same for what is sent without a form. */
export const sendOnce = <Sent extends object, Found extends object, Answer>(
  action: Action<Sent, Answer>,
  sent: Sent,
  read: Read<Sent, Found>,
  { change, ...options }: Options<Sent, Found, Answer> & { change?: Correct<Found> } = {},
) => onceOnly(action, read, options)(sent, change)
