// How far an order has been delivered.
import { sumBy } from '@/domain/arithmetic'
import type { DeliveryTotals } from '@/domain/deliveries/deliveryFlow'
import type { Order } from '../production/orders/orders'
import { returnedFrom } from './defects/returns'
import { booked, linesOf, receivedOf } from './deliveries'

/** Cut pieces and crafts go on to the next factory: nobody delivers them to the company. */
export const isDelivered = ({ productionType }: Order) => !['0', '3'].includes(productionType)

const linesFor = (id: number) =>
  booked(({ orderId, returned }) => orderId === id && !returned).flatMap((delivery) => linesOf(delivery.id))

/** What the company has received of an order, or of one of its SKUs, and not sent back. */
export function keptOf(orderId: number, skuId?: number) {
  const lines = linesFor(orderId).filter((line) => !skuId || line.skuId === skuId)
  return receivedOf(lines) - sumBy(lines, (line) => returnedFrom(line))
}

export function deliveryTotals({ id, deliveryFinished }: Order): DeliveryTotals {
  const lines = linesFor(id)
  const confirmedTotal = receivedOf(lines)
  return {
    deliveryStatus: deliveryFinished ? 4 : confirmedTotal ? 2 : 0,
    isNeedReview: lines.some(({ signStatus, confirmStatus }) => signStatus === 2 && confirmStatus === '') ? 1 : 0,
    confirmedTotal,
    returnQuantity: sumBy(lines, (line) => returnedFrom(line)),
  }
}
