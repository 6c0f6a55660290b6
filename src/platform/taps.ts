// A hurried tap is meant for what its place held before, be it the page below a dialog that is gone, a card that has left
// its list, or the question before this one: it must not reach what has come there since.

/** Between two taps on one place; between two places that are one for a thumb. So soon nobody has looked at what has come. */
const hurry = 600
const reach = 24
/** So long after something was done the thumb may still mean that. */
const afterthought = 1500

const controlOf = (part: Element | null) =>
  part?.closest('button, a, label, article, [role]:not([role=dialog])') ?? part

let last = { time: -hurry, x: 0, y: 0, control: null as Element | null }
/** Where something was done, and what stood there. */
let done = { ...last, time: -Infinity, text: '' }

/** Something leaves by the last touch. Answers what to call when it is done and all figures have been read again. */
export function touchDoes() {
  const touch = { ...last, text: last.control?.textContent ?? '' }
  return () => void (done = { ...touch, time: performance.now() })
}

/** The last touch came right after that, at the same place; and what asks follows from it at once. */
export const isAfterthought = (patience = Infinity) =>
  last.time > done.time &&
  last.time - done.time < afterthought &&
  isNear(done, last.x, last.y) &&
  performance.now() - last.time < patience

const showRing = (control: Element) =>
  (control.closest('article') ?? control).animate(
    { boxShadow: ['0 0 0 3px var(--van-primary-color)', '0 0 0 3px transparent'] },
    hurry,
  )

const isNear = (place: typeof last, x: number, y: number) => Math.hypot(x - place.x, y - place.y) < reach

/** Where something was just done, anything else that lies there by now shows itself first; a further tap presses it. */
function wantsLook(control: Element | null, x: number, y: number, time: number) {
  if (!control || control.matches('input, textarea') || time - done.time >= afterthought || !isNear(done, x, y)) return
  const isSame = control === done.control && control.textContent === done.text
  return !isSame && !(control === last.control && time - last.time > hurry)
}

window.addEventListener(
  'touchend',
  (event) => {
    const [touch] = event.changedTouches
    if (!touch) return
    const { clientX: x, clientY: y } = touch
    const time = event.timeStamp
    const control = controlOf(event.target as Element)
    const isRepeated = time - last.time < hurry && isNear(last, x, y)
    const hasLeft = () => controlOf(document.elementFromPoint(last.x, last.y)) !== last.control
    const isLate = isRepeated && control !== last.control && hasLeft()
    const isNew = wantsLook(control, x, y, time)
    if (isLate || isNew) {
      event.preventDefault() // no click follows
      event.stopPropagation() // a preview that the first tap has opened would close at once
      if (control) showRing(control)
    }
    last = { time, x, y, control: isLate ? last.control : control } // who taps on and on has not looked yet
  },
  { capture: true, passive: false },
)

/** The card whose button was pressed last. */
export const touchedCard = () => document.activeElement?.closest('article')

const settling = new WeakMap<Element, { until: number; latest: number }>()

/** What lies in it has just come or moved: for a moment no touch there presses anything. */
export function letSettle(part: Element, moment = hurry) {
  const now = performance.now()
  settling.set(part, { until: now + moment, latest: now + afterthought })
}

/** The part around the target that still settles. */
function settlingAround(target: Element, time: number) {
  let part: Element | null = target
  while (part && time >= (settling.get(part)?.until ?? 0)) part = part.parentElement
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
    const rest = settling.get(part)!
    rest.until = Math.min(Math.max(rest.until, time + 500), rest.latest) // who taps on and on has not looked yet
    event.preventDefault()
    event.stopImmediatePropagation()
    showRing(controlOf(target)!)
  },
  { capture: true },
)
