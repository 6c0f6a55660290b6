// How far an order has been delivered.
import { sumBy } from '@/domain/arithmetic'
import { orderDeliveries, type DeliveryTotals } from '@/domain/deliveries/orderDeliveries'
import { signStatuses } from '@/domain/deliveries/receiving/receivingFlow'
import type { Order } from '../production/orders/orders'
import { received, sentBack } from './deliveredFigures'
import { booked, linesOf } from './deliveries'
import { isBatchOver } from './receiving/deliverable'

/**
 * Returned bookings are left out here, because what went back is summed separately as
 * returnQuantity.
 */
const linesFor = (id: number) =>
  booked(({ orderId, returned }) => orderId === id && !returned).flatMap((delivery) => linesOf(delivery.id))

export function deliveryTotals(order: Order): DeliveryTotals {
  const { id } = order
  const lines = linesFor(id)
  const confirmedTotal = sumBy(received({ orderId: id }), 'quantity')
  // One held line without a confirmation is enough to ask for a review.
  const isNeedReview = lines.some(
    ({ signStatus, confirmStatus }) => signStatus === signStatuses.held && confirmStatus === '',
  )
  // An order marked as finished is finished even while a line waits for review. Otherwise a held
  // line keeps a batch open that isBatchOver would already close.
  const isOver = order.deliveryFinished || (isBatchOver(order) && !isNeedReview)
  // Only received pieces count as a beginning: with lines booked but a confirmedTotal of 0 the
  // order has not begun.
  const begun = confirmedTotal ? orderDeliveries.underWay : orderDeliveries.notBegun
  return {
    deliveryStatus: isOver ? orderDeliveries.finished : begun,
    isNeedReview: isNeedReview ? 1 : 0,
    confirmedTotal,
    returnQuantity: sumBy(sentBack({ orderId: id }), 'quantity'),
  }
}
