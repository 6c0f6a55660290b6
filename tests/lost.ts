import { onTestFinished, vi } from 'vitest'

/** The server does what it is asked next at this path, but its answer never arrives. Tells how often it was asked. */
export function loseAnswerOf(path: string) {
  const network = globalThis.fetch
  const asked = { times: 0 }
  const lossy = vi.spyOn(globalThis, 'fetch').mockImplementation(async (input, init) => {
    const answer = await network(input, init)
    if (String(input).includes(path) && !asked.times++) throw new TypeError('Failed to fetch')
    return answer
  })
  onTestFinished(() => void lossy.mockRestore())
  return asked
}
