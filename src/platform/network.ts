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
