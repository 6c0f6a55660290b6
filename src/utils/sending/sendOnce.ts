// What was sent is there if the server holds a record that says the same:
//
//   await sendOnce(supplierAdd, sent, ({ name }) => supplierList({ name }))
//
// The records are read only when no answer came; then the caller goes on as if it had come.
import { isSameCode, type Code } from '@/domain/options'
import { serverTime } from '../dates/serverClock'
import { timeFormat } from '../dates/timeFormat'
import { timesTaken, type Request } from './requests'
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

const searches = new Map<string, (request: Request) => Promise<Held | undefined>>()

/** Whether the server holds what was sent then, as whoever has sent the like last looks for it. */
export const findHeld = async (request: Request) => searches.get(request.url)?.(request)

/** `read` gets what was sent, and answers the latest records in its words: all that was sent has to be there. */
export async function sendOnce<Sent extends object, Found extends object, Answer>(
  action: { url: string; takes?: Sent } & ((sent: Sent) => Promise<Answer>),
  sent: Sent,
  read: (sent: Sent, since: string) => Promise<Found[] | null>,
  { untold = [], answer, change }: Options<Sent, Found, Answer> = {},
) {
  async function search(request: Request): Promise<Held | undefined> {
    const former = JSON.parse(request.content) as Sent & { id?: Code; createTime?: string }
    const told = Object.fromEntries(Object.entries(former).filter(([name]) => !untold.includes(name as keyof Sent)))
    const { time, error } = serverTime(request.time)
    const oldest = timeFormat(time - error, 'YYYY-MM-DD HH:mm:ss')
    const isIts = (record: { id?: Code; createTime?: string }) =>
      former.id
        ? isSameCode(former.id, record.id!)
        : !!former.createTime || !record.createTime || isLater(record.createTime, oldest)
    const same = (await read(former, oldest))?.filter((record) => isIts(record) && saysSame(told, record)) ?? []
    const [found] = same as (Found & { createTime?: string })[]
    if (!found) return
    /** Equal records are as young as this one since then: some tell the day only. */
    const earliest =
      found.createTime?.length === 10 ? new Date(request.time).setHours(0, 0, 0, 0) : request.time - 2 * error
    if (found.createTime && same.length <= timesTaken(request, earliest)) return
    return { data: answer?.(found), change: change && (() => change(found)) }
  }
  searches.set(action.url, search)
  return action(sent)
}

/** Some records tell the day only. */
const isLater = (time: string, oldest: string) => time >= oldest.slice(0, time.length)
