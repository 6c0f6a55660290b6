// Secrets that outlive the app: encrypted with a key that no script can read out.
// Where the browser has no such key (an address without https) nothing is kept.

const available = () => window.isSecureContext && !!window.crypto?.subtle && !!window.indexedDB

const done = <Value>(request: IDBRequest<Value>) =>
  new Promise<Value>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

async function table(mode: IDBTransactionMode) {
  const opening = indexedDB.open('credentials', 1)
  opening.onupgradeneeded = () => opening.result.createObjectStore('entries')
  return (await done(opening)).transaction('entries', mode).objectStore('entries')
}

async function secretKey() {
  const kept = await done((await table('readonly')).get('key'))
  if (kept) return kept as CryptoKey
  const made = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
  await done((await table('readwrite')).put(made, 'key'))
  return made
}

// One after the other, so that what was asked for last is what stays. Some browsers never answer.
let last: Promise<unknown> = Promise.resolve()
function inTurn<Value>(work: () => Promise<Value>, otherwise: Value) {
  const answer = last.then(() => (available() ? work() : otherwise)).catch(() => otherwise)
  const late = new Promise<Value>((resolve) => setTimeout(resolve, 3000, otherwise))
  const result = Promise.race([answer, late])
  last = result
  return result
}

export const rememberSecret = (name: string, text: string) =>
  inTurn(async () => {
    const iv = crypto.getRandomValues(new Uint8Array(12))
    const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await secretKey(), new TextEncoder().encode(text))
    await done((await table('readwrite')).put({ iv, data }, name))
  }, undefined)

/** An empty text when there is none. */
export const recallSecret = (name: string) =>
  inTurn(async () => {
    const kept = await done((await table('readonly')).get(name))
    if (!kept) return ''
    const data = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: kept.iv }, await secretKey(), kept.data)
    return new TextDecoder().decode(data)
  }, '')

export const forgetSecret = (name: string) =>
  inTurn(async () => void (await done((await table('readwrite')).delete(name))), undefined)
