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

/** What a factory chooses. */
export interface DeliveryTime {
  /** As it reads: "5月6日", "13:30-14:30". */
  date: string
  time: string
  /** As it is sent: "2024-05-06", "13:30:00". */
  dateValue: string
  timeValue: string
}

export const sentTime = ({ dateValue, timeValue }: DeliveryTime) => `${dateValue} ${timeValue}`

/** Chosen earlier, it is over by now, which is written "2024-05-06 14:30". */
export const isPast = ({ dateValue, time }: DeliveryTime, now: string) => `${dateValue} ${time.split('-')[1]}` <= now

/** The parts of a day, and how many of its slots lie in each. */
export const dayParts = [
  ['上午', 0, 3],
  ['下午', 3, 7],
  ['晚上', 7, 9],
] as const

/** The slots of a day, each full when it holds so many pieces. */
export function slotsOn(day: string, booked: readonly BookedDay[], capacity: number) {
  const slots = booked.find(({ time }) => time === day)?.detail ?? deliverySlots.map((time) => ({ time, quantity: 0 }))
  return slots.map(({ time, quantity }) => ({ time, isFull: quantity >= capacity }))
}

/** It ends at this time, written "14:30", or has ended before. */
export const isOver = (slot: string, now: string) => slot.split('-')[1] <= now
