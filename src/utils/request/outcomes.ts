// What becomes of the requests that change something at the server. Whoever has sent one can't learn it from a rejection:
// that looks the same when only the figures that are read afterwards do not come.
import type { Call } from './req'

/** "lost": no answer came, and nobody knows whether it was done. */
export type Outcome = 'accepted' | 'refused' | 'lost'

export type Change = Pick<Call, 'url' | 'params' | 'reads'> & { method?: string }

interface Follower {
  /** The same has been sent before and was done, and the user wants it once. */
  isDone?(change: Change): Promise<boolean>
  /** The change waits for it, and does not leave when it rejects. */
  leaves?(change: Change, isDone: boolean): Promise<unknown>
  ends(outcome: Outcome): void
}

const followers = new Set<Follower>()

/** Hears of every change; answers how to stop that. */
export function followChanges(follower: Follower) {
  followers.add(follower)
  return () => void followers.delete(follower)
}

const changes = ({ reads, method = 'POST' }: Change) => method !== 'GET' && !reads

/** Answers whether it has been done already: then it need not leave. */
export async function tellLeaving(change: Change) {
  if (!changes(change)) return false
  let isDone = false
  for (const follower of followers) isDone ||= !!(await follower.isDone?.(change))
  for (const follower of followers) await follower.leaves?.(change, isDone)
  return isDone
}

export function tellOutcome(change: Change, outcome: Outcome) {
  if (changes(change)) followers.forEach((follower) => follower.ends(outcome))
}
