// What speaks against putting a purchase order out.
import { categoryWages, lockStatusQuery, priceIsZero } from '@/api/productionApi'
import type { OrderLock, PurchaseToPutOut } from '@/domain/production/puttingOut'
import { toast } from '@/utils/messages'

export type LockedOrder = OrderLock & PurchaseToPutOut

/** The order with its lock; nothing when it isn't locked. */
export async function lockOf(order: PurchaseToPutOut): Promise<LockedOrder | undefined> {
  const lock = await lockStatusQuery({ purchaseOrderId: order.id })
  if (lock.lockStatus === 1) return { ...lock, ...order }
}

/** What the style may cost step by step, where it is made in-house; nothing while that isn't settled. */
export async function ratesFor({ type, categoryId }: PurchaseToPutOut) {
  if (type !== 1) return {}
  if ((await priceIsZero({ categoryId })) > 0)
    return toast('当前订单中的款式中裁床、尾部和质检环节的工序存在单价为0的情况，请打好价格再继续外发!', 4000)
  const rates = await categoryWages({ id: categoryId })
  const { wages, bedWages, carTailWages, carWages, bedCarWages, wagesStatus } = rates ?? {}
  if (!wagesStatus || [wages, bedWages, carTailWages].some((rate) => !(Number(rate) > 0)))
    return toast('请在款式价格-自主生产价格页面设置该款式的外发总工价、裁床价格、（车间+尾部)价格并且已审核', 4000)
  return { wages, bedWages, carTailWages, carWages: carWages || 0, bedCarWages: bedCarWages || 0 }
}
