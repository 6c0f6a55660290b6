import { reactive } from 'vue'

type Act<Given extends unknown[], Result> = (...given: Given) => Promise<Result>

/**
 * A second tap does nothing until the first is through. For what changes nothing at the server; else see `posting`. `of` tells
 * what it is done with: another thing need not wait.
 */
export function single<Given extends unknown[], Result>(
  act: Act<Given, Result>,
  of = (..._given: Given): unknown => '',
) {
  const running = reactive(new Set<unknown>())
  async function run(...given: Given) {
    const thing = of(...given)
    if (running.has(thing)) return
    running.add(thing)
    return act(...given).finally(() => running.delete(thing))
  }
  const state = {
    get busy() {
      return running.size > 0
    },
  }
  return Object.assign(run, { state })
}
