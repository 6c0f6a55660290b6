// What the client knows of the phone that it runs on.
import { ref } from 'vue'
import { storage } from './storage'

/** What the phone is known by; stays when everything else that is stored is cleared. */
export const identityNames = ['uuid', 'aaid', 'pushClientId']

export const deviceCode = () => storage.get<string>('uuid') || storage.get<string>('aaid') || ''

/** Gives the phone its code at the first start, since a server lets no unnamed phone in. */
export function nameDevice() {
  if (!deviceCode()) storage.set('uuid', 'uuid' + randomId())
}

/** The id under which the push service knows this phone. */
export function pushClientId() {
  const known = storage.get<string>('pushClientId') ?? randomId()
  storage.set('pushClientId', known)
  return known
}

const randomId = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join('')

/** False while the app is in the background. */
export const appShown = ref(!document.hidden)
document.addEventListener('visibilitychange', () => (appShown.value = !document.hidden))

/** Where the user allows what he has refused; in a browser he has to find it himself. */
export const openSettings = () => (window as { openSettings?: () => void }).openSettings?.()

export const restartApp = () => location.reload()

/** The same from the first page on. */
export function startOver() {
  history.replaceState(null, '', location.pathname)
  restartApp()
}

/** In a browser the newest version is what the server hands out. */
export const updateApp = restartApp
