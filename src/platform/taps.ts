// What a thumb can expect:
// - What has come, moved or changed in the last third of a second isn't pressed: the tap only shows it, by a ring.
// - Who taps at the same place again within a second still means the first tap. If that has sent something, or something
//   else has come there since, nothing happens. A button that has sent is pale as long.
// - Whoever has touched another place, typed or scanned meanwhile means something new.

/** Nobody sees and taps faster. */
const reaction = 350
/** So long somebody taps again who has not seen yet that it has worked. */
const afterthought = 1100
/** Places so near are one for a thumb. */
export const reach = 24

/** What can be pressed there, and what stands on it. */
function tapAt(x: number, y: number, time: number, part = document.elementFromPoint(x, y)) {
  const control = part?.closest('button, a, label, article, [role]:not([role=dialog])') ?? part
  return { x, y, time, control, text: control?.textContent, hasSent: false }
}
type Tap = ReturnType<typeof tapAt>

/** The last tap that was heard. */
let heard = tapAt(0, 0, -Infinity, null)
/** Until then another tap at its place means the same one. */
let restsUntil = -Infinity

const isThere = ({ x, y }: Pick<Tap, 'x' | 'y'>) => Math.hypot(x - heard.x, y - heard.y) < reach

const underThumb = () => tapAt(heard.x, heard.y, heard.time)

/** What was pressed then still lies there. */
function isUnchanged() {
  const { control, text } = underThumb()
  return control === heard.control && text === heard.text
}

const arrivals = new WeakMap<Element, number>()

/** What lies in it has just come, moved or changed. */
export const letSettle = (part: Element) => void arrivals.set(part, performance.now())

const arrivalOf = (part: Element | null): number =>
  part ? Math.max(arrivals.get(part) ?? -Infinity, arrivalOf(part.parentElement)) : -Infinity

let paleness: Animation | undefined

/** The button under the thumb can't be used yet. */
function turnPale() {
  const { control } = underThumb()
  paleness?.cancel()
  if (!control?.matches('button')) return
  paleness = control.animate({ opacity: [0.4, 0.4] }, restsUntil - performance.now())
}

/** Something leaves by that tap. Answers what to call when it is done and all figures have been read again. */
export function touchDoes() {
  const place = heard
  heard.hasSent = true
  return () => {
    if (!heard.hasSent || !isThere(place)) return
    restsUntil = Math.max(restsUntil, performance.now() + reaction) // he sees only now that it has worked
    turnPale()
  }
}

/** A page or sheet comes, or a sheet goes: all that can be touched is new. */
export const layerChanges = () => letSettle(document.documentElement)

/** Something was typed or scanned: the next tap is meant for that. */
export function meansNew() {
  heard.hasSent = false
  restsUntil = -Infinity
  paleness?.cancel()
}
window.addEventListener('input', meansNew, { capture: true })

/** Where the thumb was last. */
export const touchedAt = () => heard

/** The card whose button was pressed last. */
export const touchedCard = () => document.activeElement?.closest('article')

/** What that button belongs to, from the outside in: the card, and the named part of it. */
export function touchedNames(part = document.activeElement): string[] {
  const named = part?.closest('article, section[aria-label]')
  if (!named) return []
  const name = named.getAttribute('aria-label') ?? named.querySelector('h3')?.textContent
  return [...touchedNames(named.parentElement), ...(name ? [name] : [])]
}

function isTooSoon(tap: Tap, target: Element) {
  const came = arrivalOf(target)
  if (tap.time - came < reaction) return true
  const meansTheSame = isThere(tap) && tap.time < restsUntil
  if (!meansTheSame) return false
  const hasComeSince = came > heard.time
  const isReplacedUnseen = tap.time - heard.time < reaction && !isUnchanged()
  return heard.hasSent || hasComeSince || isReplacedUnseen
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
    const tap = tapAt(touch.clientX, touch.clientY, event.timeStamp, target)
    const isDrag = Math.hypot(tap.x - start.x, tap.y - start.y) >= reach
    const isAgain = !isDrag && heard.hasSent && isThere(tap) && isUnchanged()
    if (isDrag || target.matches('input:not([readonly]), textarea') || !isTooSoon(tap, target)) {
      if (!isAgain) paleness?.cancel()
      heard = { ...tap, hasSent: isAgain } // it may still be under way
      restsUntil = tap.time + afterthought
      return
    }
    event.preventDefault() // no click follows
    event.stopPropagation() // a preview that the first tap has opened would close at once
    if (isAgain) {
      restsUntil = tap.time + afterthought
      return turnPale()
    }
    const part = target.closest('article') ?? tap.control!
    part.animate({ boxShadow: ['0 0 0 3px var(--van-primary-color)', '0 0 0 3px transparent'] }, 600)
  },
  { capture: true, passive: false },
)
