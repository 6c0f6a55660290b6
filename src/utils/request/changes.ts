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

/** Much is only read by POST, too: most names tell, the others have a flag. Logins and uploads can be repeated at will. */
const changesNothing =
  /\/(?!clear|getBack|set|save|\w*update)(\w*(list|detail|sum|info|query|exist|login|unsettledAmount|Repeat(ById)?)|(get|find|query|list|is|not(?!ify))\w*|upload)$/i

type Told = Pick<Call, 'url' | 'reads'> & { method?: string }

export function tellOutcome({ url, reads, method = 'POST' }: Told, outcome: Outcome) {
  if (method !== 'GET' && !reads && !changesNothing.test(`/${url}`)) followers.forEach((follower) => follower(outcome))
}
