// How far an order has been delivered.
import type { DeliveryTotals } from '@/domain/deliveries/deliveryFlow'
import { sum, type Order } from '../production/floor'
import { booked, linesOf, receivedOf } from './flows'
import { returnedFrom } from './returns'

/** Cut pieces and crafts go on to the next factory: nobody delivers them to the company. */
export const isDelivered = ({ productionType }: Order) => !['0', '3'].includes(productionType)

export function deliveryTotals({ id, deliveryFinished }: Order): DeliveryTotals {
  const lines = booked(({ orderId, returned }) => orderId === id && !returned).flatMap((delivery) =>
    linesOf(delivery.id),
  )
  const confirmedTotal = receivedOf(lines)
  return {
    deliveryStatus: deliveryFinished ? 4 : confirmedTotal ? 2 : 0,
    isNeedReview: lines.some(({ signStatus, confirmStatus }) => signStatus === 2 && confirmStatus === '') ? 1 : 0,
    confirmedTotal,
    returnQuantity: sum(lines.map((line) => returnedFrom(line))),
  }
}
