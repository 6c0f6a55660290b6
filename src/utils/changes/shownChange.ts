import type { Subject } from '../messages'

const textIn = (field: HTMLElement) => (field as HTMLInputElement).value ?? field.textContent!.trim()
const choiceIn = (field: HTMLElement) => field.closest<HTMLElement>('[data-value]')?.dataset.value
const labelOf = (field: HTMLElement) =>
  field.getAttribute('aria-label') ??
  field.closest('.van-field')?.querySelector('.van-field__label')?.textContent ??
  field.closest('label')?.firstChild?.textContent?.replace(':', '').trim()

/** Of many alike, as the sizes of a delivery. */
const partOf = (field: HTMLElement) => field.closest('section[aria-label]')?.getAttribute('aria-label')
const only = (names: (string | null | undefined)[]) => (new Set(names).size === 1 && names[0]) || ''

/**
 * For a question about a conflict: what was typed, and what in place of it, as the form calls the field (`known`) or the screen
 * does. Ids are told by the names that were chosen; other codes say nothing, nor do whole rows.
 */
export function shownChange(
  typed: unknown,
  other: unknown,
  words: readonly [typed: string, other: string],
  known?: string,
): Subject[] {
  const [own, former] = [typed, other].map((value) => (typeof (value ?? '') === 'object' ? '[' : String(value ?? '')))
  if ([own, former].some((text) => /^[[{]/.test(text))) return []
  if (known) return [[known, `${words[1]} ${former || '空'}，${words[0]} ${own || '空'}`]]
  const all = [...document.querySelectorAll<HTMLElement>('input, textarea, [role=combobox]')]
  const fields = own ? all.filter(({ offsetParent }) => offsetParent) : []
  const holding = fields.filter((field) => textIn(field) === own)
  if (!holding.length && /^[\d,]*$/.test(own || former)) {
    const choice = fields.find((field) => choiceIn(field) === own)
    return choice ? [[labelOf(choice) ?? '', `${words[0]} ${textIn(choice)}`]] : []
  }
  const label = `${only(holding.map(partOf))} ${only(holding.map(labelOf))}`.trim()
  return [[label, `${words[1]} ${former || '空'}，${words[0]} ${own || '空'}`]]
}
