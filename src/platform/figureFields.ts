// Fields of figures: a tap selects what stands there, and the next key replaces it.

export const isFigure = (field?: Element | null): field is HTMLInputElement =>
  field instanceof HTMLInputElement && /decimal|numeric/.test(field.inputMode) && field.type !== 'search'

let entered: EventTarget | null = null

document.addEventListener('focusin', ({ target }) => {
  entered = target
  if (isFigure(target as Element)) (target as HTMLInputElement).select()
})

// The tap that has brought the cursor also places it. The next one may mend a digit.
document.addEventListener('click', ({ target }) => {
  if (target === entered && isFigure(target as Element)) (target as HTMLInputElement).select()
  entered = null
})
