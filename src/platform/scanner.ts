// The codes that the handheld terminal's built-in scanner reads.

const listeners = new Set<(text: string) => void>()
let lastPassedOn = -Infinity

/** Hears every scanned code; answers how to stop that. */
export function listenToScanner(listener: (text: string) => void) {
  listeners.add(listener)
  return () => listeners.delete(listener)
}

/** Hands a code on, unless it is an echo of the last one. */
function passOn(text: unknown) {
  const now = performance.now()
  if (typeof text !== 'string' || !text || now - lastPassedOn < 150) return
  lastPassedOn = now
  listeners.forEach((listener) => listener(text))
}

// The Android app around the client repeats the terminal's broadcast as an event of the same name.
window.addEventListener('com.android.server.scannerservice.broadcast', (event) =>
  passOn((event as CustomEvent<{ scannerdata?: string }>).detail?.scannerdata),
)

// Other scanners type: keys that follow each other faster than fingers, and Enter at the end.
let typed = ''
let lastKey = 0
document.addEventListener('keydown', (event) => {
  if ((event.target as HTMLElement).closest?.('input, textarea, [contenteditable]')) return
  if (event.timeStamp - lastKey > 50) typed = ''
  lastKey = event.timeStamp
  if (event.key === 'Enter' && typed.length > 3) {
    event.preventDefault()
    passOn(typed)
    typed = ''
  } else if (event.key.length === 1) typed += event.key
})
