import { written } from '../changes/merging'
import { hasAnsweredSince } from '../messages'
import { nothingToTell } from '../nothingToTell'
import type { Draft, Read } from './options'

/**
 * Conflict: an action runs on the newest record, and `join` puts what the user has typed over it. Colleagues go on while a
 * question lies there. What they change meanwhile is joined, too, and the user is asked again about what holds now.
 */
export function onNewest<Result>(act: () => Promise<Result>, newest?: Read, join?: Draft['join']) {
  if (!newest || !join) return { run: act, mayBegin: async () => {} }
  /** The record as the action runs on it, and when it was read. */
  let known = ''
  let readAt = 0
  let isOutdated = false

  async function read() {
    const record = await newest!()
    known = written(record)
    readAt = performance.now()
    return record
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
    isOutdated = hasAnsweredSince(readAt) && written(await newest!()) !== known
    if (isOutdated) throw nothingToTell // it runs anew
  }
  return { run, mayBegin }
}
