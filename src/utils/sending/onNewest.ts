import { written } from '../changes/merging'
import { hasAnsweredSince } from '../messages'
import type { Draft, Read } from './posting'

/**
 * Runs an action on the newest record: `join` puts what the user has typed over it. Colleagues go on while a question lies
 * there; what they change meanwhile is joined, too, and the user is asked again about what holds now.
 */
export function onNewest<Result>(act: () => Promise<Result>, newest?: Read, join?: Draft['join']) {
  if (!newest || !join) return { run: act, mayBegin: async () => {} }
  let seen = { text: '', moment: 0 }
  let isOutdated = false

  async function read() {
    const now = await newest!()
    seen = { text: written(now), moment: performance.now() }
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
    isOutdated = hasAnsweredSince(seen.moment) && written(await newest!()) !== seen.text
    if (isOutdated) throw undefined
  }
  return { run, mayBegin }
}
