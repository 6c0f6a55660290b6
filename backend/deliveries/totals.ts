// How far an order has been delivered.
import { sumBy } from '@/domain/arithmetic'
import { orderDeliveries, signStatuses, type DeliveryTotals } from '@/domain/deliveries/deliveryFlow'
import { isSameCode } from '@/domain/options'
import { stepTypes } from '@/domain/production/order'
import { isCraftOrder, type Order } from '../production/orders/orders'
import { returnedFrom } from './defects/returns'
import { booked, linesOf, receivedOf } from './deliveries'

/** Cut pieces and crafts go on to the next factory: nobody delivers them to the company. */
export const isDelivered = ({ productionType }: Order) =>
  !isCraftOrder({ productionType }) && !isSameCode(productionType, stepTypes.cutting)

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
  const begun = confirmedTotal ? orderDeliveries.underWay : orderDeliveries.notBegun
  return {
    deliveryStatus: deliveryFinished ? orderDeliveries.finished : begun,
    isNeedReview: lines.some(
      ({ signStatus, confirmStatus }) => signStatus === signStatuses.held && confirmStatus === '',
    )
      ? 1
      : 0,
    confirmedTotal,
    returnQuantity: sumBy(lines, (line) => returnedFrom(line)),
  }
}
