// Small values that outlive the app, kept as JSON under their names.

function get<Value>(name: string): Value | undefined {
  try {
    return JSON.parse(localStorage.getItem(name) ?? 'null') ?? undefined
  } catch {
    return undefined // broken: as if nothing had been stored
  }
}

function set(name: string, value: unknown) {
  if (value === undefined) return remove(name)
  try {
    localStorage.setItem(name, JSON.stringify(value))
  } catch {
    console.warn(`${name} could not be stored`) // no room left: the running app goes on without it
  }
}

const remove = (...names: string[]) => names.forEach((name) => localStorage.removeItem(name))

/** Empties the storage but for the named values. */
function clear(...kept: string[]) {
  remove(...Object.keys(localStorage).filter((name) => !kept.includes(name)))
}

const sizeInKb = () =>
  Math.ceil(
    Object.entries(localStorage).reduce((size, [name, value]) => size + name.length + String(value).length, 0) / 1024,
  )

export const storage = { get, set, remove, clear, sizeInKb }
