// Purchase orders that factories could still get.
import { statisticsOrderDetail } from '@/api/partners/processingFactoryApi'
import { putOutStatuses } from '@/domain/partners/factoryFigures'
import { outOrderStatuses, purchasesToMake } from '@/domain/production/puttingOut/puttingOut'
import type { PurchaseOrder } from '@/domain/warehouse/purchases/purchaseOrder'
import { progressOfPurchase, stateOf } from '../production/puttingOut/puttingOut'
import { isAmong } from '../search'
import { answer } from '../server'
import { styles } from '../styles/styles'
import { purchaseOrders } from '../warehouse/purchases/purchases'

/**
 * An order that is partly put out still waits; only a finished or an invalid one drops out, and so
 * does a type that is not among those to be made.
 */
const isWaiting = ({ id, type }: PurchaseOrder) =>
  isAmong(purchasesToMake, type) && !stateOf(id).invalid && progressOfPurchase(id) !== outOrderStatuses.finished

/** The newest first, each with the class of its style. */
export const waitingOrders = () =>
  purchaseOrders.all(isWaiting).map(({ orderId, categoryId, categoryNum }) => ({
    orderId,
    categoryNum,
    classId: styles.get(categoryId).classes.at(-1)!,
  }))

/**
 * Joined by commas, which is the form that the answer below splits again.
 */
export const numbersOf = (orders: ReturnType<typeof waitingOrders>) => orders.map(({ orderId }) => orderId).join()

// The list is split before comparing, so that '12' does not also find '123'. Numbers that no order
// has are left out silently. Finished and invalid orders are told too, as isWaiting is not asked
// here.
answer(
  statisticsOrderDetail,
  ({ ordeIds }) =>
    purchaseOrders
      .all(({ orderId }) => ordeIds.split(',').includes(orderId))
      .map(({ id, orderId }) => ({
        orderId,
        outOrderStatus: progressOfPurchase(id),
        isCanOut: stateOf(id).released ? putOutStatuses.released : putOutStatuses.held,
      })),
  'factoryStatisticsList',
)
