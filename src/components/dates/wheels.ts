import { nextTick } from 'vue'
import type { DatePickerInstance, TimePickerInstance } from 'vant/es'

/** The years on the wheel: a lifetime around today, and further where the given day lies further. */
export function yearsAround([year]: readonly string[]) {
  const now = new Date().getFullYear()
  const given = Number(year) || now
  return { minDate: new Date(Math.min(given, now - 100), 0, 1), maxDate: new Date(Math.max(given, now + 50), 11, 31) }
}

/** Wheels that still turn stop where they would have come to rest, and tell it. */
export async function stopWheels(...wheels: (DatePickerInstance | TimePickerInstance | null | undefined)[]) {
  wheels.forEach((wheel) => wheel?.confirm())
  await nextTick()
}
