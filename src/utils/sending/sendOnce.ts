// Retry: what adds a record or turns a state names where that can be read, for the case that no answer comes. If a record says
// all that was sent, the caller goes on as if the answer had come.
import { isSameCode, type Code } from '@/domain/options'
import { earliest, recordOf } from './equalRecords'
import type { Request } from './requests'
import { saysSame } from './saysSame'

interface Options<Sent, Found, Answer> {
  /** What the records don't tell. */
  untold?: (keyof Sent)[]
  /** What the server would have answered, for who goes on with it. */
  answer?: (found: Found) => Answer
}

/** How to look for what is on its way, by the address of its action. */
const searches = new Map<string, (request: Request) => Promise<{ data?: unknown } | undefined>>()

/** What the server holds of it: `data` takes the place of its answer. */
export const findHeld = async (request: Request) => searches.get(request.url)?.(request)

/**
 * `read` gets what was sent, numbers as text, and answers the latest records under the same names, with their `createTime`:
 * without it an older one like it passes for this one. What they don't tell stands in `untold`, else none is ever found.
 */
export async function sendOnce<Sent extends object, Found extends object, Answer>(
  action: { url: string; takes?: Sent } & ((sent: Sent) => Promise<Answer>),
  sent: Sent,
  read: (sent: Sent, since: string) => Promise<Found[] | null>,
  { untold = [], answer }: Options<Sent, Found, Answer> = {},
) {
  searches.set(action.url, async (request) => {
    const asked = JSON.parse(request.content) as Sent & { id?: Code; createTime?: string }
    const told = Object.fromEntries(Object.entries(asked).filter(([name]) => !untold.includes(name as keyof Sent)))
    const records = (await read(asked, earliest(request))) ?? []
    const same = records.filter(
      (record: { id?: Code }) => (!asked.id || isSameCode(asked.id, record.id!)) && saysSame(told, record, !!asked.id),
    )
    const record = asked.id || asked.createTime ? same[0] : recordOf(request, same)
    return record && { data: answer?.(record) }
  })
  return action(sent).finally(() => searches.delete(action.url))
}
