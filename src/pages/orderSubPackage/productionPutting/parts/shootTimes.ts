/*
 * Fetches when the styles on a batch of orders are photographed and keeps the times in one shared
 * map by style id. ask fills the map and timeOf reads it, so whatever rendered timeOf earlier
 * updates when an answer arrives. An order may name several styles, joined by commas.
 */
import { shallowReactive } from 'vue'
import { categoryShotTimeList } from '@/api/styles/styleMaterialApi'
import type { PurchaseToPutOut } from '@/domain/production/puttingOut/puttingOut'

const stylesOf = ({ categoryId, categoryIds }: PurchaseToPutOut) => String(categoryId || categoryIds || '')

/** When the pictures of styles are taken. No card waits for them: they join it. */
export function useShootTimes() {
  const times = shallowReactive(new Map<string, string>())

  async function ask(orders: PurchaseToPutOut[]) {
    const styles = orders.map(stylesOf).filter(Boolean)
    if (!styles.length) return
    const { data } = await categoryShotTimeList({ categoryIds: styles.join() })
    const asked = styles.join().split(',')
    // Old times go only once the answer is there, so a failed request leaves them standing.
    for (const style of asked) times.delete(style)
    for (const { categoryId, startTime } of data || []) {
      const known = times.get(String(categoryId))
      // Of several rows for one style the smallest time string stays, whatever order they come in.
      if (startTime && !(known && known < startTime)) times.set(String(categoryId), startTime)
    }
  }

  /** Of several styles the earliest time. */
  const timeOf = (order: PurchaseToPutOut) =>
    stylesOf(order)
      .split(',')
      .flatMap((style) => times.get(style) ?? [])
      .sort()[0]

  return { ask, timeOf }
}
