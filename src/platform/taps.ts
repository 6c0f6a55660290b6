// A hurried tap is meant for what its place held before, be it the page below a dialog that is gone, a card that has left
// its list, or the question before this one: it must not reach what has come there since.

/** Between two taps on one place; between two places that are one for a thumb. */
const hurry = 500
const reach = 24
/** So soon nobody has looked at what has come. */
const glance = 600

const controlOf = (part: Element | null) =>
  part?.closest('button, a, label, article, [role]:not([role=dialog])') ?? part

let last = { time: -hurry, x: 0, y: 0, control: null as Element | null }

window.addEventListener(
  'touchend',
  (event) => {
    const [touch] = event.changedTouches
    if (!touch) return
    const { clientX: x, clientY: y } = touch
    const time = event.timeStamp
    const control = controlOf(event.target as Element)
    const isRepeated = time - last.time < hurry && Math.hypot(x - last.x, y - last.y) < reach
    const hasLeft = () => controlOf(document.elementFromPoint(last.x, last.y)) !== last.control
    if (isRepeated && control !== last.control && hasLeft()) {
      event.preventDefault() // no click follows
      event.stopPropagation() // a preview that the first tap has opened would close at once
      last.time = time // who taps on and on has not looked yet
    } else last = { time, x, y, control }
  },
  { capture: true, passive: false },
)

/** The card whose button was pressed last. */
export const touchedCard = () => document.activeElement?.closest('article')

const settling = new WeakMap<Element, number>()

/** What lies in it has just come or moved: for a moment no touch there presses anything. */
export const letSettle = (part: Element, moment = glance) => void settling.set(part, performance.now() + moment)

/** The part around the target that still settles. */
function settlingAround(target: Element, time: number) {
  let part: Element | null = target
  while (part && time >= (settling.get(part) ?? 0)) part = part.parentElement
  return part
}

window.addEventListener(
  'click',
  (event) => {
    const target = event.target as Element
    const time = event.timeStamp
    const isTouch = time - last.time < 1000
    const part = isTouch && !target.matches('input, textarea') && settlingAround(target, time)
    if (!part) return
    settling.set(part, Math.max(settling.get(part)!, time + hurry)) // who taps on and on has not looked yet
    event.preventDefault()
    event.stopImmediatePropagation()
  },
  { capture: true },
)
