// For tests: finds what undoes a colleague's change without having seen it. Each record knows who has read it and who has
// written each of its fields; a figure that was sent over a newer one is refused.
import { Refusal } from './refusal'

/** A field that a request has changed, and its new value. */
export type FieldChange = [record: object, name: string, value: unknown]

const watch = { isOn: false, reader: '', turn: 0 }
const seen = new WeakMap<object, Map<string, number>>()
const written = new WeakMap<object, Map<string, { by: string; turn: number }>>()

export const refuseBlindChanges = () => void (watch.isOn = true)

const noteIn = <Note>(notes: WeakMap<object, Map<string, Note>>, record: object, name: string, note: Note) =>
  void (notes.get(record) ?? notes.set(record, new Map()).get(record)!).set(name, note)

/** A record that is read for somebody he has seen as it is now. */
export function see<Row extends object>(record: Row) {
  if (watch.reader) noteIn(seen, record, watch.reader, watch.turn)
  return record
}

export function readFor<Result>(who: string, read: () => Result) {
  if (!watch.isOn) return read()
  Object.assign(watch, { reader: who, turn: watch.turn + 1 })
  try {
    return read()
  } finally {
    watch.reader = ''
  }
}

const leavesOf = (value: unknown): unknown[] =>
  typeof value === 'object' && value ? Object.values(value).flatMap(leavesOf) : [value]

/** `sent` is all that the request holds: what the server works out by itself overwrites nobody. */
export function refuseBlind(who: string, sent: string, changes: () => FieldChange[]) {
  if (!watch.isOn || !who) return
  const turn = ++watch.turn
  const made = changes()
  for (const [record, name, value] of made) {
    const last = written.get(record)?.get(name)
    const isNews = last && last.by !== who && last.turn > (seen.get(record)?.get(who) ?? Infinity)
    if (isNews && leavesOf(value).every((leaf) => sent.includes(String(leaf))))
      throw new Refusal(`同事刚才修改过这条数据，请核对后重试 (${name})`)
  }
  for (const [record, name] of made) noteIn(written, record, name, { by: who, turn })
}
