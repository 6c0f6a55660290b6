import { categoryShotTimeList } from '@/api/styleMaterialApi'
import type { PurchaseToPutOut } from '@/domain/production/puttingOut'

/** When the pictures of its style are taken; of several styles the earliest time. */
export type PurchaseWithShoot = PurchaseToPutOut & { shootTime?: string }

const stylesOf = ({ categoryId, categoryIds }: PurchaseToPutOut) => String(categoryId || categoryIds || '')

export async function withShootTimes(orders: PurchaseToPutOut[]): Promise<PurchaseWithShoot[]> {
  const styles = orders.map(stylesOf).filter(Boolean)
  if (!styles.length) return orders
  const { data: shoots } = await categoryShotTimeList({ categoryIds: styles.join() })
  return orders.map((order) => {
    const own = stylesOf(order).split(',')
    const times = (shoots || [])
      .filter(({ categoryId }) => own.includes(String(categoryId)))
      .map((each) => each.startTime)
    return { ...order, shootTime: times.filter(Boolean).sort()[0] }
  })
}
