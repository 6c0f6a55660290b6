// Fields of figures: a tap selects what stands there, and the next key replaces it. What is no figure stays, in red.

/** Thousands may be set off: 1,200.50. */
const figure = '[+\\-]?(\\d+|\\d{1,3}(,\\d{3})+)(\\.\\d*)?'

export const isFigure = (field: unknown): field is HTMLInputElement =>
  field instanceof HTMLInputElement && /decimal|numeric/.test(field.inputMode) && field.type !== 'search'

let entered: EventTarget | null = null

document.addEventListener('focusin', ({ target }) => {
  entered = target
  if (!isFigure(target)) return
  target.pattern = figure
  target.select()
})

// The tap that has brought the cursor also places it. The next one may mend a digit.
document.addEventListener('click', ({ target }) => {
  if (target === entered && isFigure(target)) target.select()
  entered = null
})

/** What stands in red in the card, sheet or page whose button was pressed last. */
export function wrongFigure() {
  const form = document.activeElement?.closest('article, .van-popup, .page')
  const figures = [...(form?.querySelectorAll('input') ?? [])].filter(isFigure)
  figures.forEach((field) => (field.pattern = figure)) // nobody has entered those of a draft
  return figures.find((field) => field.offsetParent && field.matches(':invalid'))
}
