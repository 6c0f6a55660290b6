// What becomes of the requests that change something at the server. Whoever has sent one can't learn it from a rejection:
// that looks the same when only the figures that are read afterwards do not come.
import type { Call } from './req'

/** "lost": no answer came, and nobody knows whether it was done. */
export type Outcome = 'accepted' | 'refused' | 'lost'

const followers = new Set<(outcome: Outcome) => void>()

/** Hears every outcome; answers how to stop that. */
export function followChanges(follower: (outcome: Outcome) => void) {
  followers.add(follower)
  return () => void followers.delete(follower)
}

/** Many lists are read by POST, too; their names tell. A login can be repeated at will. */
const onlyReads = /\/(?!clear|getBack)(\w*list|(get|find|query|list)\w*|\w*login)$/i

export function tellOutcome({ url, method = 'POST' }: Pick<Call, 'url'> & { method?: string }, outcome: Outcome) {
  if (method !== 'GET' && !onlyReads.test(`/${url}`)) followers.forEach((follower) => follower(outcome))
}
