// Keeps the screen moving while a long list grows: rows come one by one, and those far from the screen cost nothing.
import { computed, onBeforeUnmount, onMounted, ref, shallowRef, watch, type Ref } from 'vue'

const firstScreen = 10 // steps: it is there at once

/** `frame` holds the rows, in a few boxes that the `observer` is told of. */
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
  watch(steps, (step) => frame.value?.lastElementChild?.lastElementChild?.toggleAttribute('making', step % 2 === 1), {
    flush: 'post',
  })

  const observer = shallowRef<IntersectionObserver>()
  onMounted(() => (observer.value = observeFarRows(frame.value!)))
  onBeforeUnmount(() => {
    cancelAnimationFrame(nextStep)
    observer.value!.disconnect()
  })

  return {
    drawn: computed(() => Math.ceil(steps.value / 2)),
    growing: computed(() => steps.value < count() * 2),
    observer,
  }
}

/** Empties the boxes that are far from the screen. They keep their place. */
function observeFarRows(frame: Element) {
  let scroller: Element | null = frame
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

function fromAfar({ target, boundingClientRect: { height } }: IntersectionObserverEntry) {
  const { firstElementChild: first, lastElementChild: last } = target
  if (!first || !height) return // the whole page is hidden
  return `height: ${height}px; margin: ${getComputedStyle(first).marginTop} 0 ${getComputedStyle(last!).marginBottom}`
}
