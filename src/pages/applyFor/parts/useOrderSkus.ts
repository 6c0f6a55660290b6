/*
 * Asks the API for what belongs to each order id, and picks the SKU list of one order and category
 * from the answer.
 */
import { findByOrderId } from '@/api/approvals/applicationApi'
import { useKnown } from '@/components/forms/useKnown'
import { isSameCode } from '@/domain/options'
import type { OrderOfStyle } from '@/domain/styles/styleLookup'

/** The SKUs that the purchase orders of a form buy. */
export function useOrderSkus(orders: () => readonly OrderOfStyle[]) {
  const stylesOf = useKnown(
    orders,
    ({ orderId }) => orderId && { orderId },
    ({ orderId }) => findByOrderId({ orderId, currentPage: 1, pageSize: 999 }),
  )
  // Undefined while nothing fitting is known, so callers must cope with a missing list.
  return (order: OrderOfStyle) =>
    stylesOf(order)?.find(
      ({ orderId, categoryId }) => orderId === order.orderId && isSameCode(categoryId, order.categoryId),
    )?.skuList
}
