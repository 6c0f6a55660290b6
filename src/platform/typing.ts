// One-line fields take what a Chinese keyboard, a paste or a spoken word brings as it was meant.
import { isFigure } from './figureFields'

const isLine = (part: EventTarget | null): part is HTMLInputElement =>
  part instanceof HTMLInputElement && /^(text|search|tel|password)$/.test(part.type)

function write(field: HTMLInputElement, text: string) {
  if (field.value === text) return false
  const cursor = Math.max(text.length - field.value.length + (field.selectionEnd ?? 0), 0)
  field.value = text
  field.setSelectionRange(cursor, cursor)
  return true
}

const narrow = (wide: string) => String.fromCharCode(wide.charCodeAt(0) - 0xfee0)

// Before the page reads it: wide letters and digits; in figures and phone numbers also blanks, and "。" for the point.
document.addEventListener(
  'input',
  (event) => {
    const field = event.target
    if ((event as InputEvent).isComposing || !isLine(field)) return
    const text = field.value.replace(/[－-９Ａ-Ｚａ-ｚ]/g, narrow)
    const isNumber = field.type === 'tel' || isFigure(field)
    write(field, isNumber ? text.replace(/\s|^\+86(?=\s*1)/g, '').replace(/。/g, '.') : text)
  },
  { capture: true },
)

/** Blanks around it belong to no text, nor does the full stop behind a spoken search. */
function end({ target: field }: Event) {
  if (!isLine(field)) return
  const text = field.value.trim()
  if (write(field, field.type === 'search' ? text.replace(/。$/, '') : text))
    field.dispatchEvent(new Event('input', { bubbles: true }))
}
document.addEventListener('change', end, { capture: true })
document.addEventListener('keydown', (event) => event.key === 'Enter' && !event.isComposing && end(event), {
  capture: true,
})
