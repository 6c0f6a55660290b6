// Keeps the screen moving while a long list grows: rows come one by one, and those far from the screen cost nothing.
import { computed, onBeforeUnmount, onMounted, ref, shallowRef, watch, type Ref } from 'vue'
import { rowsInBox } from './boxes'

const firstScreen = 10 // steps: it is there at once

/** `frame` holds the rows, in a few boxes that the `observer` is told of. While it is `making`, the last row is hidden. */
export function useLongRows(count: () => number, frame: Readonly<Ref<HTMLElement | null>>) {
  const steps = ref(0) // two for each row: it is made in one frame and shown in the next
  let nextStep = 0
  watch(
    [steps, () => count() * 2],
    ([step, last]) => {
      cancelAnimationFrame(nextStep)
      if (step > last) steps.value = last
      else if (!step) steps.value = Math.min(last, firstScreen)
      else if (step < last) nextStep = requestAnimationFrame(() => steps.value++)
    },
    { immediate: true },
  )
  watch(steps, (step) => frame.value?.toggleAttribute('making', step % 2 === 1), { flush: 'post' })

  const observer = shallowRef<RowsObserver>()
  onMounted(() => (observer.value = observeFarRows(frame.value!)))
  onBeforeUnmount(() => {
    cancelAnimationFrame(nextStep)
    observer.value!.disconnect()
  })

  return {
    drawn: computed(() => Math.ceil(steps.value / 2)),
    shown: computed(() => Math.floor(steps.value / 2)),
    growing: computed(() => steps.value < count() * 2),
    observer,
  }
}

export type RowsObserver = ReturnType<typeof observeFarRows>

/** How many boxes away from those in view rows are made again, and dropped. */
const reach = { made: 6, dropped: 9 }

/** Hides the boxes that are far from the screen, and tells those still farther to drop their rows. They keep their place. */
function observeFarRows(frame: Element) {
  let scroller: Element | null = frame
  while (scroller && !/auto|scroll/.test(getComputedStyle(scroller).overflowY)) scroller = scroller.parentElement

  const made = new Map<Element, Ref<number>>()

  function show(box: HTMLElement) {
    box.style.cssText = ''
    box.removeAttribute('far')
    made.get(box)!.value = rowsInBox
  }

  function hide(box: HTMLElement, look?: string) {
    if (!look) return
    box.style.cssText = look
    box.setAttribute('far', '')
  }

  let middle = 0 // of the boxes in view
  let nextRow = 0

  function dropFarthest() {
    ;[...frame.children].forEach((box, place) => {
      if (Math.abs(place - middle) > reach.dropped && box.hasAttribute('far')) made.get(box)!.value = 0
    })
  }

  /** One row in a frame, before the user gets there. */
  function makeAhead() {
    cancelAnimationFrame(nextRow)
    const near = [...frame.children].slice(Math.max(middle - reach.made, 0), middle + reach.made + 1)
    const rows = near.map((box) => made.get(box)).find((rows) => rows && rows.value < rowsInBox)
    if (!rows) return
    rows.value++
    nextRow = requestAnimationFrame(makeAhead)
  }

  const observer = new IntersectionObserver(
    (all) => {
      const entries = all.filter(({ target }) => made.has(target))
      const looks = entries.map((entry) => (entry.isIntersecting ? '' : fromAfar(entry)))
      entries.forEach(({ target, isIntersecting }, place) =>
        isIntersecting ? show(target as HTMLElement) : hide(target as HTMLElement, looks[place]),
      )
      const near = entries.find((entry) => entry.isIntersecting)
      if (!near) return
      middle = [...frame.children].indexOf(near.target)
      dropFarthest()
      makeAhead()
    },
    { root: scroller, rootMargin: '600px 0px' },
  )

  return {
    /** `rows` tells how many of its rows the box shall have. */
    observe(box: HTMLElement, rows: Ref<number>) {
      made.set(box, rows)
      observer.observe(box)
    },
    unobserve(box: HTMLElement) {
      observer.unobserve(box)
      if (made.has(box)) show(box)
      made.delete(box)
    },
    disconnect() {
      cancelAnimationFrame(nextRow)
      observer.disconnect()
    },
  }
}

function fromAfar({ target, boundingClientRect: { height } }: IntersectionObserverEntry) {
  const { firstElementChild: first, lastElementChild: last } = target
  if (!first || !height) return // the whole page is hidden
  return `height: ${height}px; margin: ${getComputedStyle(first).marginTop} 0 ${getComputedStyle(last!).marginBottom}`
}
