import { computed, reactive } from 'vue'

export type Act<Given extends unknown[], Result> = (...given: Given) => Promise<Result>

/** What an action is done with: what runs for one record doesn't hold up another. */
function thingIn([first]: unknown[]): unknown {
  if (Array.isArray(first)) return thingIn(first)
  const isRecord = typeof first === 'object' && first !== null && !(first instanceof Event)
  return isRecord ? ((first as { id?: unknown }).id ?? first) : ''
}

/** Double submit: a second tap does nothing until the first is through. What changes something is sent by `posting`. */
export function single<Given extends unknown[], Result>(act: Act<Given, Result>) {
  const running = reactive(new Set<unknown>())
  async function run(...given: Given) {
    const thing = thingIn(given)
    if (running.has(thing)) return
    running.add(thing)
    return act(...given).finally(() => running.delete(thing))
  }
  return Object.assign(run, { state: reactive({ busy: computed(() => running.size > 0) }) })
}
