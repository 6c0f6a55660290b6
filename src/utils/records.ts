/** A copy down to the last list and record, to be changed without touching what it was made from. */
export function copyOf<Value>(value: Value): Value {
  if (Array.isArray(value)) return value.map(copyOf) as Value
  if (Object.prototype.toString.call(value) !== '[object Object]') return value
  return Object.fromEntries(Object.entries(value as object).map(([name, member]) => [name, copyOf(member)])) as Value
}

/** The record without its empty members. */
export const filled = <Fields extends object>(record: Fields) =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => String(value ?? '') !== '')) as Partial<Fields>

/** These members of a record, and none that it carries beside them. */
export const picked = <Fields extends object, Name extends keyof Fields>(record: Fields, names: readonly Name[]) =>
  Object.fromEntries(names.map((name) => [name, record[name]])) as Pick<Fields, Name>
