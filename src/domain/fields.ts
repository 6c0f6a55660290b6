/** What a record says of the fields that `blank` names; those that it leaves empty are ''. */
export const fieldsIn = <Fields extends object>(record: { [Name in keyof Fields]: unknown }, blank: Fields) =>
  Object.fromEntries(Object.keys(blank).map((name) => [name, record[name as keyof Fields] ?? ''])) as Fields
