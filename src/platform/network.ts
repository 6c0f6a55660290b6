/** False when nothing that is sent now leaves the phone. */
export const isOnline = () => globalThis.navigator?.onLine !== false

/** The phone's public address as an outside service tells it; empty when it does not. */
export async function publicAddress(service: string) {
  try {
    const text = await (await fetch(service, { method: 'POST' })).text()
    return /\b\d{1,3}(?:\.\d{1,3}){3}\b/.exec(text)?.[0] ?? ''
  } catch {
    return ''
  }
}

interface Connection {
  saveData?: boolean
  type?: string
}

/** The user pays for what is fetched, as far as the browser tells. */
export function isMetered() {
  const { connection } = navigator as { connection?: Connection }
  return !!connection && (!!connection.saveData || connection.type === 'cellular')
}

let requests = 0

/** Answers how to tell that it is over. */
export function requestBegins() {
  requests++
  return () => void requests--
}

export const isBusy = () => requests > 0
