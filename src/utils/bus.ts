// Events that concern pages which do not know each other. A page's answer to its opener is no event: see `openPage`.

type Listener = (given?: unknown) => void
const listeners = new Map<string, Set<Listener>>()

export const bus = {
  on(name: string, listener: Listener) {
    listeners.set(name, (listeners.get(name) ?? new Set()).add(listener))
  },
  off(name: string, listener: Listener) {
    listeners.get(name)?.delete(listener)
  },
  emit(name: string, given?: unknown) {
    listeners.get(name)?.forEach((listener) => listener(given))
  },
}
