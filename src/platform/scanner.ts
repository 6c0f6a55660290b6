// The codes that the handheld terminal's built-in scanner reads.
import { isFigure } from './figureFields'
import { meansNew } from './taps'

/** Answers whether it has taken the code. */
type Listener = (text: string) => boolean

const listeners = new Set<Listener>()
let lastPassedOn = -Infinity

/** Hears every scanned code; answers how to stop that. */
export function listenToScanner(listener: Listener) {
  listeners.add(listener)
  return () => listeners.delete(listener)
}

/** Hands a code on, unless it is an echo of the last one. False when nobody wants it. */
function passOn(text: unknown) {
  const now = performance.now()
  if (typeof text !== 'string' || !text) return false
  if (now - lastPassedOn < 150) return true
  lastPassedOn = now
  meansNew()
  return [...listeners].filter((listener) => listener(text)).length > 0
}

// The Android app around the client repeats the terminal's broadcast as an event of the same name.
window.addEventListener('com.android.server.scannerservice.broadcast', (event) =>
  passOn((event as CustomEvent<{ scannerdata?: string }>).detail?.scannerdata),
)

// Other scanners type: keys that follow each other faster than fingers, and Enter at the end.
let typed = ''
let lastKey = 0
let putBack = () => {}
/** The character that was typed last has come with its key. */
let hasKey = false
/** The key that ended a code is still down: for the page it was never pressed. */
let isEnding = false
document.addEventListener(
  'keydown',
  (event) => {
    const field = (event.target as HTMLElement).closest?.<HTMLElement>('input, textarea, [contenteditable]')
    if (event.timeStamp - lastKey > 50) {
      typed = ''
      putBack = memoryOf(field)
    }
    lastKey = event.timeStamp
    isEnding = false
    hasKey = event.key.length === 1 && !event.altKey // with Alt, digits write a character that has no key
    if (/^(Enter|Tab)$/.test(event.key) && typed.length > 3) {
      if (passOn(typed) || isFigure(field)) {
        isEnding = true
        event.preventDefault()
        event.stopPropagation()
        putBack()
      }
      typed = ''
    } else if (hasKey) {
      if (typed && !field) event.preventDefault() // a blank would press the button that was tapped last
      typed += event.key
    }
  },
  { capture: true },
)

/** Chinese characters have no keys: they come as text alone. */
function addText(text: string | null, time: number) {
  if (hasKey || !typed || !text || time - lastKey > 50) return
  typed += text
  lastKey = time
}

document.addEventListener(
  'keypress',
  ({ key, timeStamp }) => {
    addText(key.length === 1 ? key : '', timeStamp)
    hasKey = true
  },
  { capture: true },
)

document.addEventListener(
  'input',
  (event) => {
    addText((event as InputEvent).data, event.timeStamp)
    hasKey = false
  },
  { capture: true },
)

document.addEventListener('keyup', (event) => isEnding && event.key === 'Enter' && event.stopPropagation(), {
  capture: true,
})

/** Answers how to take back what is typed into a field from now on. */
function memoryOf(field?: HTMLElement | null) {
  if (!field) return () => {}
  const part = field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement ? 'value' : 'innerHTML'
  const before = (field as HTMLInputElement)[part]
  return () => {
    ;(field as HTMLInputElement)[part] = before
    field.dispatchEvent(new Event('input', { bubbles: true }))
  }
}
