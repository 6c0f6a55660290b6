// What a thumb can expect:
// - What has lain under it all along can be tapped as fast as one likes.
// - What has come, moved or changed less than 0.3 s ago isn't pressed: the first tap only shows it, by a ring.
// - Where the thumb has pressed something else before, it may still mean that: there this holds for 1.5 s.
// - As soon as the ring has faded, the next tap presses it, however many came meanwhile.
// - Whoever taps on and on without a look, and so does something else than he began with, is asked before anything leaves.

/** A finger on its way can't turn any more. */
const reaction = 300
/** So soon nobody has looked at what has come to his thumb; so long a ring fades. */
const glance = 600
/** So long the thumb may still mean what it has done. */
const afterthought = 1500
/** Between taps that follow each other so fast nobody looks. */
const hurry = 1200
/** Places so near are one for a thumb. */
const reach = 24

/** When and where, what lay there, and what stood on it. */
const tapAt = (time: number, x: number, y: number, part = document.elementFromPoint(x, y)) => {
  const control = part?.closest('button, a, label, article, [role]:not([role=dialog])') ?? part
  return { time, x, y, control, text: control?.textContent }
}
type Tap = ReturnType<typeof tapAt>
type Place = Pick<Tap, 'x' | 'y'>

const none = tapAt(-Infinity, 0, 0, null)

/** What was pressed last. */
let last = none
/** By what something was done last, and when that was through. */
let done = none
/** What a ring shows. */
let ringed = none
/** By what something has left last. */
let acted = none
/** The latest tap, and the first one of those that have gone on there without a pause or a look. */
let [latest, first] = [none, none]

const isNear = (one: Place, other: Place) => Math.hypot(one.x - other.x, one.y - other.y) < reach
const isSame = (one: Tap, other: Tap) => one.control === other.control && one.text === other.text
const follows = (tap: Tap, former: Tap, patience: number) =>
  isNear(tap, former) && tap.time > former.time && tap.time - former.time < patience

/** Something leaves by the last touch. Answers what to call when it is done and all figures have been read again. */
export function touchDoes() {
  const tap = (acted = last)
  return () => void (done = { ...tap, time: performance.now() })
}

/** The last touch came right after that, at the same place; and what asks follows from it at once. */
export const isAfterthought = (patience = Infinity) =>
  follows(last, done, afterthought) && performance.now() - last.time < patience

/** What has just been pressed by somebody who taps on and on since he has done something else there. */
export function tappedOn() {
  const isOne = first.time <= acted.time && acted.time < last.time && !isSame(last, acted)
  return isOne && performance.now() - last.time < glance ? last.text?.trim() : undefined
}

/** The card whose button was pressed last. */
export const touchedCard = () => document.activeElement?.closest('article')

let opened = -Infinity

/** A page or sheet comes, perhaps over what was tapped last. */
export const layerOpens = () => void (opened = performance.now())

const arrivals = new WeakMap<Element, number>()

/** What lies in it has just come or moved. */
export const letSettle = (part: Element) => void arrivals.set(part, performance.now())

const arrivalOf = (part: Element | null): number =>
  part ? Math.max(arrivals.get(part) ?? -Infinity, arrivalOf(part.parentElement)) : -Infinity

/** Something else lies there by now than what was tapped before. */
const isLate = (tap: Tap, former: Tap, patience: number) =>
  follows(tap, former, patience) && !isSame(tap, former) && !isSame(tapAt(tap.time, former.x, former.y), former)

/** It lay there long enough before his thumb came. */
const wasSeen = (tap: Tap, target: Element) =>
  !isSame(tap, acted) && !isSame(tap, ringed) && tap.time - Math.max(arrivalOf(target), done.time) >= glance

/** What is new shows itself instead of being pressed. */
function showsItself(tap: Tap, target: Element) {
  const isCovered = last.time < opened && isNear(tap, last) && !isSame(tap, last)
  const arrival = Math.max(arrivalOf(target), isCovered ? opened : -Infinity)
  if (isSame(tap, ringed) && ringed.time > arrival) return tap.time - ringed.time < glance
  const patience = isNear(tap, last) && last.time < arrival ? afterthought : reaction
  const isNew = tap.time - arrival < patience || isLate(tap, last, glance) || isLate(tap, done, afterthought)
  if (!isNew) return false
  ringed = tap
  const part = target.closest('article') ?? tap.control!
  part.animate({ boxShadow: ['0 0 0 3px var(--van-primary-color)', '0 0 0 3px transparent'] }, glance)
  return true
}

let start = { x: 0, y: 0 }
window.addEventListener(
  'touchstart',
  ({ changedTouches: [touch] }) => void (touch && (start = { x: touch.clientX, y: touch.clientY })),
  { capture: true, passive: true },
)

window.addEventListener(
  'touchend',
  (event) => {
    const [touch] = event.changedTouches
    if (!touch) return
    const target = event.target as Element
    const tap = tapAt(event.timeStamp, touch.clientX, touch.clientY, target)
    if (!isNear(tap, start)) return // a drag
    if (!follows(tap, latest, hurry) || wasSeen(tap, target)) first = tap
    latest = tap
    if (!target.matches('input:not([readonly]), textarea') && showsItself(tap, target)) {
      event.preventDefault() // no click follows
      event.stopPropagation() // a preview that the first tap has opened would close at once
    } else {
      last = tap
      ringed = none
    }
  },
  { capture: true, passive: false },
)
