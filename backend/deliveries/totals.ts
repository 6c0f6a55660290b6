// How far an order has been delivered.
import { sumBy } from '@/domain/arithmetic'
import { deliveryTypes } from '@/domain/deliveries/deliveryFlow'
import { orderDeliveries, type DeliveryTotals } from '@/domain/deliveries/orderDeliveries'
import { signStatuses } from '@/domain/deliveries/receiving/receivingFlow'
import { orderLinesOf } from '../production/orders/orderLines'
import { isCraftOrder, type Order } from '../production/orders/orders'
import { isPassedOn } from '../production/orders/successors'
import { outBatches } from '../production/puttingOut/outBatches'
import { backAtFactory, returnedFrom } from './defects/returns'
import { kept, received, sentBack } from './deliveredFigures'
import { booked, deliveredOf, lineOf, linesOf } from './deliveries'

/** Crafts, and what another order goes on with, don't come to the company. */
export const isDelivered = (order: Order) =>
  !isCraftOrder(order) && !orderLinesOf(order.id).every(({ skuId }) => isPassedOn(order, skuId))

/** What went back to the factory of a SKU, and has not come again. */
export function reworkToCome(orderId: number, skuId: number, backOf = backAtFactory) {
  const back = booked((each) => each.orderId === orderId && !each.returned).map(({ id, deliveryType }) => {
    const line = lineOf(id, skuId)
    if (!line) return 0
    return backOf(line) - (deliveryType === deliveryTypes.rework ? deliveredOf([line]) : 0)
  })
  return Math.max(sumBy(back, Number), 0)
}

/** Whatever somebody has called complete, what goes back to be done again comes home, signed for or not. */
const isWaitedFor = ({ id }: Order) =>
  orderLinesOf(id).some(({ skuId }) => reworkToCome(id, skuId, (line) => returnedFrom(line)))

/** The factory delivers no more of an order, or of the whole putting-out. */
export const isDeliveryOver = (order: Order) => !!order.deliveryFinished && !isWaitedFor(order)
export const isBatchOver = (order: Order) => outBatches.get(order.outBatchId).closed && !isWaitedFor(order)

const linesFor = (id: number) =>
  booked(({ orderId, returned }) => orderId === id && !returned).flatMap((delivery) => linesOf(delivery.id))

/** What the company has received of an order, and not sent back. */
export const keptOf = (orderId: number) => kept({ orderId })

export function deliveryTotals(order: Order): DeliveryTotals {
  const { id } = order
  const lines = linesFor(id)
  const confirmedTotal = sumBy(received({ orderId: id }), 'quantity')
  const isNeedReview = lines.some(
    ({ signStatus, confirmStatus }) => signStatus === signStatuses.held && confirmStatus === '',
  )
  const isOver = isDeliveryOver(order) || (isBatchOver(order) && !isNeedReview)
  const begun = confirmedTotal ? orderDeliveries.underWay : orderDeliveries.notBegun
  return {
    deliveryStatus: isOver ? orderDeliveries.finished : begun,
    isNeedReview: isNeedReview ? 1 : 0,
    confirmedTotal,
    returnQuantity: sumBy(sentBack({ orderId: id }), 'quantity'),
  }
}
