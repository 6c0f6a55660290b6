// Small values that outlive the app, kept as JSON under their names.

function get<Value>(name: string): Value | undefined {
  try {
    return parsed(localStorage.getItem(name))
  } catch {
    return undefined // blocked: nothing lies there
  }
}

function parsed<Value>(text: string | null): Value | undefined {
  try {
    return JSON.parse(text ?? 'null') ?? undefined
  } catch {
    return undefined // broken: as if nothing had been stored
  }
}

/** False where no room is left: the running app goes on without it, and what lay there is no longer true. */
function set(name: string, value: unknown) {
  try {
    if (value !== undefined) localStorage.setItem(name, JSON.stringify(value))
    else remove(name)
    return true
  } catch {
    remove(name)
    return false
  }
}

function remove(...names: string[]) {
  try {
    names.forEach((name) => localStorage.removeItem(name))
  } catch {
    // blocked: nothing lies there
  }
}

/** Hears when another tab of this browser has changed a value, before and after; answers how to stop that. */
export function onStoredElsewhere<Value>(name: string, changed: (before?: Value, after?: Value) => void) {
  const hear = ({ key, oldValue, newValue }: StorageEvent) =>
    void ((key === name || key === null) && changed(parsed(oldValue), parsed(newValue)))
  window.addEventListener('storage', hear)
  return () => window.removeEventListener('storage', hear)
}

/** Empties the storage but for the named values. */
function clear(...kept: string[]) {
  remove(...names().filter((name) => !kept.includes(name)))
}

function names() {
  try {
    return Object.keys(localStorage)
  } catch {
    return []
  }
}

const sizeInKb = () =>
  Math.ceil(names().reduce((size, name) => size + name.length + (localStorage.getItem(name) ?? '').length, 0) / 1024)

export const storage = { get, set, remove, clear, names, sizeInKb }
