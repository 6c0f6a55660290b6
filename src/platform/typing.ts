// One-line fields take what a Chinese keyboard, a paste or a spoken word brings as it was meant. Passwords stay as they are.
import { isFigure } from './figureFields'

const isLine = (part: EventTarget | null): part is HTMLInputElement =>
  part instanceof HTMLInputElement && /^(text|search|tel)$/.test(part.type)

const narrow = (wide: string) => String.fromCharCode(wide.charCodeAt(0) - 0xfee0)

/** Wide letters and digits; in figures "。" for the point, in phone numbers blanks and the country. */
function meant(text: string, field: HTMLInputElement) {
  const narrowed = text.replace(/[－-９Ａ-Ｚａ-ｚ]/g, narrow)
  if (field.type === 'tel') return narrowed.replace(/\s|^\+86(?=\s*1)/g, '')
  return isFigure(field) ? narrowed.replace(/。/g, '.') : narrowed
}

/** The cursor stays behind the character that was typed last. Answers false where nothing had to be mended. */
function mend(field: HTMLInputElement, mended: (text: string) => string) {
  const { value, selectionEnd } = field
  const text = mended(value)
  if (text === value) return false
  const cursor = mended(`${value.slice(0, selectionEnd ?? undefined)}|`).length - 1
  field.value = text
  field.setSelectionRange(cursor, cursor)
  return true
}

// Before the page reads it.
document.addEventListener(
  'input',
  (event) => {
    const field = event.target
    if (!(event as InputEvent).isComposing && isLine(field)) mend(field, (text) => meant(text, field))
  },
  { capture: true },
)

/** 1,200.50 */
const grouped = /^[+-]?\d{1,3}([,，]\d{3})+(\.\d*)?$/

/** Blanks around it belong to no text, nor does the full stop behind a spoken search. */
function end({ target: field }: Event) {
  if (!isLine(field)) return
  const lastStop = field.type === 'search' ? /。$/ : /$/
  const whole = (text: string) => {
    const said = meant(text, field).trim().replace(lastStop, '')
    return isFigure(field) && grouped.test(said) ? said.replace(/[,，]/g, '') : said
  }
  if (mend(field, whole)) field.dispatchEvent(new Event('input', { bubbles: true }))
}
document.addEventListener('change', end, { capture: true })
document.addEventListener('keydown', (event) => event.key === 'Enter' && !event.isComposing && end(event), {
  capture: true,
})
