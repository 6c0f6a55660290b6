import { nextTick } from 'vue'
import { ask, toast, type Looks, type Subject } from '@/utils/messages'

interface Booking {
  title?: string
  /** Why it can't be booked by now. */
  fault?: () => string | undefined | Promise<string | undefined>
  /** What will be booked. */
  looks: () => Looks
  /** Answers false when the figures did not come. Missing where the question tells none. */
  renew?: () => unknown
}

/** Names what will be booked, and asks again if that has changed by the time of the answer. */
export async function agrees(question: string, booking: Booking): Promise<boolean> {
  const { title, fault = () => undefined, looks, renew } = booking
  const wrong = await fault()
  if (wrong) {
    toast(wrong)
    return false
  }
  const named = looks()
  if (!(await ask(question, title, named))) return false
  if (!renew) return true
  if ((await renew()) === false) return false // the user has been told
  await nextTick() // dialogs and cards have their record
  const holds = !(await fault()) && JSON.stringify(looks()) === JSON.stringify(named)
  return holds || agrees(question, booking)
}

/** Whoever has seen other figures before agrees to those that hold now. */
export async function agreesToChange(before: readonly Subject[], now: readonly Subject[]) {
  const about = now.flatMap((subject, place) => changeOf(before[place], subject))
  return !about.length || ask('内容已变更，确定按最新内容继续吗?', '提示', { about })
}

function changeOf(before: Subject, now: Subject): Subject[] {
  const told = (place: 0 | 1) => (before[place] === now[place] ? now[place] : `${before[place]} → ${now[place]}`)
  return before[0] === now[0] && before[1] === now[1] ? [] : [[String(told(0)), told(1)]]
}
