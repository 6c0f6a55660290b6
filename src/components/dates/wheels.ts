import type { DatePickerInstance, TimePickerInstance } from 'vant/es'
import { nextTick } from 'vue'

/** The years on the wheel: a lifetime around today, and further where the given day lies further. */
export function yearsAround([year]: readonly string[]) {
  const now = new Date().getFullYear()
  const given = Number(year) || now
  return { minDate: new Date(Math.min(given, now - 100), 0, 1), maxDate: new Date(Math.max(given, now + 50), 11, 31) }
}

/** Wheels that still turn stop at what they show, as under a finger, and tell it. */
export async function stopWheels(...wheels: (DatePickerInstance | TimePickerInstance | null | undefined)[]) {
  for (const wheel of wheels) {
    wheel?.$el.querySelectorAll('.van-picker-column').forEach(touch)
    wheel?.confirm()
  }
  await nextTick()
}

function touch(column: Element) {
  const finger = { touches: [{ clientX: 0, clientY: 0 }], changedTouches: [] }
  const dispatch = (kind: string) => column.dispatchEvent(Object.assign(new Event(kind), finger))
  dispatch('touchstart')
  dispatch('touchend')
}
