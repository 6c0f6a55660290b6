// The hours of a day in which factories may deliver.

export const deliverySlots = [
  '09:00-10:00',
  '10:00-11:00',
  '11:00-12:00',
  '13:30-14:30',
  '14:30-15:30',
  '15:30-16:30',
  '16:30-18:30',
  '19:00-20:00',
  '20:00-21:00',
] as const

/** What is booked on a day, slot by slot. */
export interface BookedDay {
  time: string
  detail: { time: string; quantity: number }[]
}

/** The slot that a booked time, as "2024-05-06 13:30:00", begins. */
export const slotOf = (deliveryTime: string) =>
  deliverySlots.find((slot) => slot.startsWith(deliveryTime.slice(11, 16)))

/** When it ends. */
export function slotEnd(deliveryTime: string) {
  const end = slotOf(deliveryTime)?.slice(6)
  return end ? `${deliveryTime.slice(0, 10)} ${end}:00` : ''
}
