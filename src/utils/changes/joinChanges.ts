import { ask, type Subject } from '../messages'
import { copyOf } from '../records'
import { merged, type RowNames } from './merging'
import { shownChange } from './shownChange'

/** What a form says of its fields where their names don't tell it. */
export interface Told {
  rows?: RowNames
  /** What a field is called in questions, by its name. Else its label is looked for on the screen, by what stands there. */
  labels?: Record<string, string>
}

/**
 * Conflict: what the user has changed in some fields since they were read (`before`), over what the server holds of them now. Where
 * somebody else has changed the same, he is asked: unless he agrees, he gets the other's to look at.
 */
export async function joinChanges<Fields extends object>(
  mine: Fields,
  before: Fields,
  now: Fields,
  { rows, labels }: Told = {},
) {
  const clashes: Subject[][] = []
  const mineHolds = (own: unknown, theirs: unknown, _before: unknown, field: string) => {
    clashes.push(shownChange(own, theirs, labels?.[field]))
    return own
  }
  const fields = merged(copyOf(mine), before, now, mineHolds, rows)
  const looks = { about: clashes.flat().slice(0, 3), yes: '以我的为准', no: '看同事改的', safe: true }
  const agrees = !clashes.length || (await ask('您修改的内容，同事刚才也修改过。以您填写的为准吗?', '', looks))
  return { agrees, fields: agrees ? fields : merged(copyOf(mine), before, now, (_own, theirs) => theirs, rows) }
}
