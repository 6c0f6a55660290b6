import { written } from '../changes/merging'
import { hasAnsweredSince } from '../messages'
import type { Draft, Read } from './options'

/**
 * Conflict: an action runs on the newest record, and `join` puts what the user has typed over it. Colleagues go on while a
 * question lies there. What they change meanwhile is joined, too, and the user is asked again about what holds now.
 */
export function onNewest<Result>(act: () => Promise<Result>, newest?: Read, join?: Draft['join']) {
  if (!newest || !join) return { run: act, mayBegin: async () => {} }
  let [seen, moment, isOutdated] = ['', 0, false]

  async function read() {
    const now = await newest!()
    ;[seen, moment] = [written(now), performance.now()]
    return now
  }
  async function run(): Promise<Result | undefined> {
    isOutdated = false
    if (!(await join!(read))) return
    return act().catch((reason) => {
      if (isOutdated) return run()
      throw reason
    })
  }
  /** Before anything is sent. */
  async function mayBegin() {
    isOutdated = hasAnsweredSince(moment) && written(await newest!()) !== seen
    if (isOutdated) throw undefined
  }
  return { run, mayBegin }
}
