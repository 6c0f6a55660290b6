// After a lost answer: whoever adds a record or turns a state says where that can be read. If a record there says all that was
// sent, he goes on as if the answer had come.
import { isSameCode, type Code } from '@/domain/options'
import { earliest, recordOf } from './equalRecords'
import type { Request } from './requests'
import { saysSame } from './saysSame'

interface Look<Untold, Found, Answer> {
  /** What the records don't tell. */
  untold?: readonly Untold[]
  /** What the server would have answered, for who goes on with it. */
  answer?: (found: Found) => Answer
}

/** How to look for what is on its way, by the address of its action. */
const searches = new Map<string, (request: Request) => Promise<{ data?: unknown } | undefined>>()

/** What the server holds of it: `data` takes the place of its answer. */
export const findHeld = async (request: Request) => searches.get(request.url)?.(request)

/**
 * `read` gets what was sent, numbers as text, and answers the latest records under the same names, with their `createTime`:
 * without it an older one like it passes for this one. The compiler names each sent field that they lack: either they tell it by
 * another name, or it belongs into `untold`.
 */
export async function sendOnce<
  const Sent extends object,
  Found extends Record<Exclude<keyof Sent, keyof Found | Untold>, unknown>,
  Answer,
  Untold extends keyof Sent = never,
>(
  action: { url: string } & ((sent: Sent) => Promise<Answer>),
  sent: Sent,
  read: (sent: Sent, since: string) => Promise<Found[] | null>,
  { untold = [], answer }: Look<Untold, Found, Answer> = {},
) {
  searches.set(action.url, async (request) => {
    const asked = JSON.parse(request.content) as Sent & { id?: Code; createTime?: string }
    const told = Object.fromEntries(Object.entries(asked).filter(([name]) => !untold.includes(name as Untold)))
    const records = (await read(asked, earliest(request))) ?? []
    const same = records.filter(
      (record: { id?: Code }) => (!asked.id || isSameCode(asked.id, record.id!)) && saysSame(told, record, !!asked.id),
    )
    const isOnly = asked.id || asked.createTime
    const record = isOnly ? same[0] : recordOf(request, same)
    return record && { data: answer?.(record) }
  })
  return action(sent).finally(() => searches.delete(action.url))
}
