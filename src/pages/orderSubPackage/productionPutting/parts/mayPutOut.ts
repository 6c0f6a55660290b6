// What speaks against putting a purchase order out.
import { categoryWages, lockStatusQuery, priceIsZero } from '@/api/production/productionApi'
import { isSameCode } from '@/domain/options'
import type { UsualRates } from '@/domain/production/puttingOut/division'
import type { OrderLock, PurchaseToPutOut } from '@/domain/production/puttingOut/puttingOut'
import { purchaseKinds } from '@/domain/warehouse/purchases/purchaseOrder'

export type LockedOrder = OrderLock & PurchaseToPutOut

/** The order with its lock; nothing when it isn't locked. */
export async function lockOf(order: PurchaseToPutOut): Promise<LockedOrder | undefined> {
  const lock = await lockStatusQuery({ purchaseOrderId: order.id })
  if (lock?.lockStatus === 1) return { ...lock, ...order }
}

/** What the server tells of the style's costs, where it is made in-house. */
export async function costsOf({ type, categoryId }: PurchaseToPutOut) {
  if (!isSameCode(type, purchaseKinds.ownProduction)) return
  const [unpriced, rates] = await Promise.all([priceIsZero({ categoryId }), categoryWages({ id: categoryId })])
  return { unpriced, rates }
}

type Costs = Awaited<ReturnType<typeof costsOf>>

export function faultInCosts(costs: Costs) {
  if (!costs) return
  if (costs.unpriced > 0) return '当前订单中的款式中裁床、尾部和质检环节的工序存在单价为0的情况，请打好价格再继续外发!'
  const { wages, bedWages, carTailWages, wagesStatus } = costs.rates ?? {}
  if (!wagesStatus || [wages, bedWages, carTailWages].some((rate) => !(Number(rate) > 0)))
    return '请在款式价格-自主生产价格页面设置该款式的外发总工价、裁床价格、（车间+尾部)价格并且已审核'
}

/** What the style may cost step by step. */
export function ratesFrom(costs: Costs): UsualRates {
  if (!costs?.rates) return {}
  const { wages, bedWages, carTailWages, carWages, bedCarWages } = costs.rates
  return { wages, bedWages, carTailWages, carWages: carWages || 0, bedCarWages: bedCarWages || 0 }
}
