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

/** Sends a file, however slow the network is, as long as something moves; tells how much is through, in percent. */
export const postFile = (address: string, { body, headers, signal }: RequestInit, moved: (percent: number) => void) =>
  new Promise<Response>((resolve, reject) => {
    const request = new XMLHttpRequest() // `fetch` can't tell
    let patience: ReturnType<typeof setTimeout>
    function wait(time: number) {
      clearTimeout(patience)
      patience = setTimeout(() => request.abort(), time)
    }
    request.upload.onprogress = ({ loaded, total }) => {
      wait(30_000)
      moved(Math.floor((99 * loaded) / total)) // the answer is still to come
    }
    request.upload.onload = () => wait(120_000)
    request.onload = () => resolve(new Response(request.responseText, { status: request.status }))
    request.onerror = request.onabort = reject
    request.onloadend = () => clearTimeout(patience)
    if (signal?.aborted) return reject()
    signal?.addEventListener('abort', () => request.abort())
    request.open('POST', address)
    new Headers(headers).forEach((value, name) => request.setRequestHeader(name, value))
    request.send(body as FormData)
    wait(30_000)
  })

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
