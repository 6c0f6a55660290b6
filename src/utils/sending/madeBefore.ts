import { written } from '../changes/typedChanges'
import { timeFormat } from '../dates/timeFormat'
import { tellOutcome } from '../request/outcomes'
import { settle, unansweredSince } from './doubts'

/** The phone's clock and the server's. */
const clocksDiffer = 60_000

/**
 * For a form that creates a record, inside its `posting`: the record, if it is there already because the last answer got
 * lost. It is looked for among what `find` reads, by the fields that the user has typed. The form goes on from it. What is
 * older than the lost answer is another one, as far as the records tell their age.
 */
export async function madeBefore<Sent extends object, Found extends object>(
  create: { url: string; takes?: Sent },
  sent: Sent,
  typed: (keyof Sent & keyof Found)[],
  find: (since: string) => Promise<Found[] | null>,
) {
  const change = { url: create.url, params: sent }
  const since = unansweredSince(change)
  if (!since) return
  const oldest = timeFormat(since - clocksDiffer, 'YYYY-MM-DD HH:mm:ss')
  /** Some records tell the day only. */
  const isOlder = ({ createTime }: { createTime?: string }) =>
    !!createTime && createTime < oldest.slice(0, createTime.length)
  const found = (await find(oldest))?.find(
    (record) => typed.every((name) => written(record[name]) === written(sent[name])) && !isOlder(record),
  )
  if (!found) return
  settle(change)
  tellOutcome(change, 'accepted')
  return found
}

/** Creates the record, unless it is there already. */
export async function makeOnce<Sent extends object, Found extends object>(
  create: { url: string; takes?: Sent } & ((sent: Sent) => Promise<unknown>),
  sent: Sent,
  typed: (keyof Sent & keyof Found)[],
  find: (since: string) => Promise<Found[] | null>,
) {
  if (!(await madeBefore(create, sent, typed, find))) await create(sent)
}
