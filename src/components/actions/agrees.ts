import { nextTick } from 'vue'
import { ask, toast, type Looks } from '@/utils/messages'

interface Booking {
  /** Why it can't be booked by now. */
  fault?: () => string | undefined
  /** What will be booked. */
  looks: () => Looks
  renew: () => unknown
}

/** Names what will be booked, and asks again if that has changed by the time of the answer. */
export async function agrees(question: string, booking: Booking): Promise<boolean> {
  const { fault = () => undefined, looks, renew } = booking
  const wrong = fault()
  if (wrong) {
    toast(wrong)
    return false
  }
  const named = looks()
  if (!(await ask(question, undefined, named))) return false
  await renew()
  await nextTick() // dialogs and cards have their record
  const holds = !fault() && JSON.stringify(looks()) === JSON.stringify(named)
  return holds || agrees(question, booking)
}
