import { shallowReactive, watch } from 'vue'
import { debounce } from '@/utils/debounce'

/**
 * What the server tells of the lines of a form: the stock of each SKU, the materials of each order. `nameOf` says what it is
 * asked for; lines of the same name share one answer. What did not come is asked for again with the next new name.
 * Where names are typed, `pause` waits for the typing.
 */
export function useKnown<Line, Name extends object, Answer>(
  lines: () => readonly Line[],
  nameOf: (line: Line) => Name | '' | 0,
  ask: (name: Name) => Promise<Answer>,
  pause = 0,
) {
  const known = shallowReactive(new Map<string, Answer>())
  const asked = new Set<string>()

  function keyOf(line: Line) {
    const name = nameOf(line)
    return name ? JSON.stringify(name) : ''
  }

  async function askFor(key: string) {
    asked.add(key)
    try {
      known.set(key, await ask(JSON.parse(key)))
    } catch (reason) {
      asked.delete(key)
      if (reason instanceof Error) throw reason // a refusal of the server has been shown already
    }
  }

  const askForNew = () => new Set(lines().map(keyOf)).forEach((key) => key && !asked.has(key) && void askFor(key))
  watch(() => lines().map(keyOf).join(), pause ? debounce(askForNew, pause) : askForNew, { immediate: true })

  /** Nothing until it has come. */
  return (line: Line) => known.get(keyOf(line))
}
