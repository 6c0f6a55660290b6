// How far an order has been delivered.
import { sumBy } from '@/domain/arithmetic'
import { orderDeliveries, type DeliveryTotals } from '@/domain/deliveries/orderDeliveries'
import { signStatuses } from '@/domain/deliveries/receiving/receivingFlow'
import { orderLinesOf } from '../production/orders/orderLines'
import { isCraftOrder, type Order } from '../production/orders/orders'
import { isPassedOn } from '../production/orders/successors'
import { kept, received, sentBack } from './deliveredFigures'
import { booked, linesOf } from './deliveries'

/** Crafts, and what another order goes on with, don't come to the company. */
export const isDelivered = (order: Order) =>
  !isCraftOrder(order) && !orderLinesOf(order.id).every(({ skuId }) => isPassedOn(order, skuId))

const linesFor = (id: number) =>
  booked(({ orderId, returned }) => orderId === id && !returned).flatMap((delivery) => linesOf(delivery.id))

/** What the company has received of an order, and not sent back. */
export const keptOf = (orderId: number) => kept({ orderId })

export function deliveryTotals({ id, deliveryFinished }: Order): DeliveryTotals {
  const lines = linesFor(id)
  const confirmedTotal = sumBy(received({ orderId: id }), 'quantity')
  const begun = confirmedTotal ? orderDeliveries.underWay : orderDeliveries.notBegun
  return {
    deliveryStatus: deliveryFinished ? orderDeliveries.finished : begun,
    isNeedReview: lines.some(
      ({ signStatus, confirmStatus }) => signStatus === signStatuses.held && confirmStatus === '',
    )
      ? 1
      : 0,
    confirmedTotal,
    returnQuantity: sumBy(sentBack({ orderId: id }), 'quantity'),
  }
}
