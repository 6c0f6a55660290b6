// Fields of figures: a tap selects what stands there, and the next key replaces it. What is no figure stays, in red.

/** Less than nothing is a figure only where `data-signed` says so, on the field or around it. */
const mark = (field: HTMLInputElement) =>
  void (field.pattern = `${field.closest('[data-signed]') ? '[+\\-]?' : ''}\\d+(\\.\\d*)?`)

export const isFigure = (field: unknown): field is HTMLInputElement =>
  field instanceof HTMLInputElement && /decimal|numeric/.test(field.inputMode) && field.type !== 'search'

let entered: EventTarget | null = null

document.addEventListener('focusin', ({ target }) => {
  entered = target
  if (!isFigure(target)) return
  mark(target)
  target.select()
})

// The tap that has brought the cursor also places it. The next one may mend a digit.
document.addEventListener('click', ({ target }) => {
  if (target === entered && isFigure(target)) target.select()
  entered = null
})

/** The card, sheet or page whose button was pressed last. */
export const pressedForm = () => document.activeElement?.closest('article, .van-popup, .page')

/** What stands there in red, and is meant. */
export function wrongFigure(form?: Element | null, isMeant = (_text: string) => true) {
  const figures = [...(form?.querySelectorAll('input') ?? [])].filter(isFigure)
  figures.forEach(mark) // nobody has entered those of a draft
  return figures.find((field) => field.offsetParent && field.matches(':invalid') && isMeant(field.value))
}
