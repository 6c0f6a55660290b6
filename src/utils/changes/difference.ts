import { isRecord, written, type Fields } from './merging'

export const isSecret = (name: string) => /pass|pwd/i.test(name)

/** What differs between two states of a form, down to the members of its records, as it is now and as it was; no secrets. */
export function difference(now: Fields, before: Fields) {
  const typed: Fields = {}
  const former: Fields = {}
  for (const [name, value] of Object.entries(now)) {
    const old = before[name]
    if (isSecret(name) || written(value) === written(old)) continue
    const inner = isRecord(value) && isRecord(old) ? difference(value, old) : { typed: value, former: old }
    if (!inner) continue
    typed[name] = inner.typed
    former[name] = inner.former
  }
  return Object.keys(typed).length ? { typed, former } : undefined
}
