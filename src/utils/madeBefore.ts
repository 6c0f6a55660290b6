import { isUnanswered, settle } from './doubts'
import { tellOutcome } from './request/changes'
import { written } from './typedChanges'

/**
 * For a form that creates a record, inside its `posting`: the record, if it is there already because the last answer got
 * lost. It is looked for among what `find` reads, by the fields that the user has typed. The form goes on from it.
 */
export async function madeBefore<Sent extends object, Found extends object>(
  create: { url: string; takes?: Sent },
  sent: Sent,
  typed: (keyof Sent & keyof Found)[],
  find: () => Promise<Found[] | null>,
) {
  if (!isUnanswered(create.url)) return
  const found = (await find())?.find((record) => typed.every((name) => written(record[name]) === written(sent[name])))
  if (!found) return
  const change = { url: create.url, params: sent }
  settle(change)
  tellOutcome(change, 'accepted')
  return found
}
