// Of many rows, only those near the screen are drawn; what lies above and below them keeps its place.
import { computed, onBeforeUnmount, onMounted, onUpdated, ref, type Ref } from 'vue'

/**
 * `box` holds an element as high as the rows above, the drawn rows, and one as high as those below. They may differ in
 * height; `least` is that of a row that has not been drawn yet.
 */
export function useVisiblePart<Row>(
  box: Readonly<Ref<HTMLElement | undefined>>,
  rows: () => readonly Row[],
  least: () => number,
) {
  const extras: number[] = [] // by how much the rows that have been drawn are higher
  const placeOf = (row: number) => row * least() + extras.slice(0, row).reduce((sum, extra) => sum + extra, 0)

  function rowAt(place: number) {
    let row = 0
    while (row < rows().length && (place -= least() + (extras[row] ?? 0)) >= 0) row++
    return row
  }

  const step = screen.height / 2
  const passed = ref(0) // steps scrolled

  const part = computed(() => {
    const first = rowAt((passed.value - 1) * step)
    const end = Math.min(rowAt((passed.value + 3) * step) + 1, rows().length)
    return {
      first,
      drawn: rows().slice(first, end),
      above: placeOf(first),
      below: placeOf(rows().length) - placeOf(end),
    }
  })

  function measure() {
    const { first, drawn } = part.value
    const { children } = box.value!
    drawn.forEach((_, place) => {
      extras[first + place] = ((children[place + 1] as HTMLElement).offsetHeight || least()) - least()
    })
  }
  onMounted(measure)
  onUpdated(measure)

  /** A sheet that still comes up from below the screen has passed nothing. */
  const look = () =>
    void (passed.value = Math.max(0, Math.floor(-box.value!.children[0].getBoundingClientRect().top / step)))
  const everything = { capture: true, passive: true } // whatever scrolls: the rows themselves, a sheet, the page
  onMounted(() => addEventListener('scroll', look, everything))
  onBeforeUnmount(() => removeEventListener('scroll', look, everything))

  return part
}
