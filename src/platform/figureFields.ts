// Fields of figures: a tap selects what stands there, and the next key replaces it. What is no figure stays, in red.

/** Less than nothing is a figure only where `data-signed` says so, on the field or around it; a count is `numeric`. */
function mark(field: HTMLInputElement) {
  const sign = field.closest('[data-signed]') ? '[+\\-]?' : ''
  const decimals = field.inputMode === 'numeric' ? '' : '(\\.\\d*)?'
  field.pattern = `${sign}\\d+${decimals}`
}

export const isFigure = (field: unknown): field is HTMLInputElement =>
  field instanceof HTMLInputElement && /decimal|numeric/.test(field.inputMode) && field.type !== 'search'

// One that has just come may be filled already, as by a draft: see `arrive` in look.css.
document.addEventListener('animationstart', ({ target }) => isFigure(target) && mark(target))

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

/** What stands there in red. */
export const wrongFigures = (part?: Element | null) =>
  [...(part?.querySelectorAll('input') ?? [])]
    .filter(isFigure)
    .filter((field) => field.offsetParent && field.matches(':invalid'))

/** No limit needs to be asked then. */
export const isNoNumber = ({ value }: HTMLInputElement) => Number.isNaN(Number(value))

/** Why it can't be sent. */
export function faultInFigure(figure: HTMLInputElement) {
  if (isNoNumber(figure)) return '只能输入数字'
  return figure.inputMode === 'numeric' ? '只能输入正整数' : '不能小于0'
}
