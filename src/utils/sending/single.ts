import { reactive } from 'vue'

type Act<Given extends unknown[], Result> = (...given: Given) => Promise<Result>

/** A second tap does nothing until the first is through. For what changes nothing at the server; else see `posting`. */
export function single<Given extends unknown[], Result>(act: Act<Given, Result>) {
  const state = reactive({ busy: false })
  async function run(...given: Given) {
    if (state.busy) return
    state.busy = true
    return act(...given).finally(() => (state.busy = false))
  }
  return Object.assign(run, { state })
}
