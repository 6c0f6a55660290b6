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
 * For a question about a conflict: what the user has typed, and what a colleague has put there, as the form calls the field
 * (`known`) or the screen does. Ids are told by the names that were chosen; other codes say nothing, nor do whole rows.
 */
export function shownChange(typed: unknown, theirs: unknown, known?: string): Subject[] {
  const isText = (value: unknown) => typeof (value ?? '') !== 'object' && !/^[[{]/.test(String(value))
  if (![typed, theirs].every(isText)) return []
  const [own, other] = [typed, theirs].map((value) => String(value ?? ''))
  const both = `同事 ${other || '空'}，您 ${own || '空'}`
  if (known) return [[known, both]]

  const all = [...document.querySelectorAll<HTMLElement>('input, textarea, [role=combobox]')]
  const fields = own ? all.filter(({ offsetParent }) => offsetParent) : []
  const holding = fields.filter((field) => textIn(field) === own)
  const isCode = !holding.length && /^[\d,]*$/.test(own || other)
  if (!isCode) return [[`${only(holding.map(partOf))} ${only(holding.map(labelOf))}`.trim(), both]]
  const choice = fields.find((field) => choiceIn(field) === own)
  return choice ? [[labelOf(choice) ?? '', `您 ${textIn(choice)}`]] : []
}
