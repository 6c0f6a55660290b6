import type { Subject } from '../messages'

const isShown = (field: HTMLElement) => !!field.offsetParent
const textIn = (field: HTMLElement) => (field as HTMLInputElement).value ?? field.textContent!.trim()
const labelOf = (field: HTMLElement) =>
  field.getAttribute('aria-label') ?? field.closest('.van-field')?.querySelector('.van-field__label')?.textContent

/**
 * For a question about what was typed in place of something else: both, as the field on the screen calls it. Codes and ids
 * say nothing, nor do whole rows.
 */
export function shownChange(typed: unknown, other: unknown, words: readonly [typed: string, other: string]): Subject[] {
  const [own, former] = [typed, other].map((value) => (typeof (value ?? '') === 'object' ? '[' : String(value ?? '')))
  if ([own, former].some((text) => /^[[{]/.test(text))) return []
  const fields = [...document.querySelectorAll<HTMLElement>('input, textarea, [role=combobox]')]
  const holding = fields.filter((field) => own && isShown(field) && textIn(field) === own)
  if (!holding.length && /^[\d,]*$/.test(own || former)) return []
  const labels = new Set(holding.map(labelOf))
  const label = (labels.size === 1 && [...labels][0]) || ''
  return [[label, `${words[1]} ${former || '空'}，${words[0]} ${own || '空'}`]]
}
