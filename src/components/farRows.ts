/** Some rows of a long list, in the box around them, and how they look from afar: they keep their place, and are empty. */
function fromAfar({ target, boundingClientRect: { height } }: IntersectionObserverEntry) {
  const { firstElementChild: first, lastElementChild: last } = target
  if (!first || !height) return // the whole page is hidden
  const { marginTop } = getComputedStyle(first)
  return `height: ${height}px; margin: ${marginTop} 0 ${getComputedStyle(last!).marginBottom}`
}

/** Spares the browser the rows that are far from the screen: of the boxes that it observes it empties those. */
export function observeFarRows(list: Element) {
  let scroller: Element | null = list
  while (scroller && !/auto|scroll/.test(getComputedStyle(scroller).overflowY)) scroller = scroller.parentElement

  return new IntersectionObserver(
    (entries) => {
      const looks = entries.map((entry) => (entry.isIntersecting ? '' : fromAfar(entry)))
      entries.forEach(({ target, isIntersecting }, place) => {
        if (looks[place] === undefined) return
        ;(target as HTMLElement).style.cssText = looks[place]
        target.toggleAttribute('far', !isIntersecting)
      })
    },
    { root: scroller, rootMargin: '600px 0px' },
  )
}
