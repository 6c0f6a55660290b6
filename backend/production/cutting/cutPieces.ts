// How many pieces were cut: on fei tickets, or counted by hand.
import { sumBy } from '@/domain/arithmetic'
import { deliveryTypes } from '@/domain/deliveries/deliveryFlow'
import { stepTypes } from '@/domain/production/order'
import { kept, received } from '../../deliveries/deliveredFigures'
import { orderedOf, piecesOf } from '../orders/orderLines'
import { orders, ordersOfBatch, type Order } from '../orders/orders'
import { covers } from '../orders/successors'
import { takenOver } from '../pieceWork/passingOn'
import { outBatches } from '../puttingOut/outBatches'
import { orderBundles, orderTickets } from './tickets'

/**
 * The cut pieces of a SKU that a putting-out has: on its fei tickets, or handed over by another one. Factories have no
 * tickets: there they are counted by hand, or are at least what was delivered.
 */
export function cutOf(outBatchId: number, skuId: number) {
  return cutInBundles(outBatchId, skuId) || (outBatches.get(outBatchId).cutNums[skuId] ?? cutAtLeast(outBatchId, skuId))
}

/** What has been delivered was cut, and not anew when it comes again after rework. */
export function cutAtLeast(outBatchId: number, skuId: number) {
  const own = { outBatchId, skuId }
  return Math.max(kept(own), sumBy(received({ ...own, deliveryType: deliveryTypes.ordered }), 'quantity'))
}

/** Whoever cuts a SKU is through with it: in the same putting-out, or in others that this one goes on with. */
function isCuttingOver(outBatchId: number, skuId: number) {
  const { purchaseOrderId } = outBatches.get(outBatchId)
  const all = orders.all(
    (order) =>
      order.purchaseOrderId === purchaseOrderId && covers(order, stepTypes.cutting) && orderedOf(order, skuId) > 0,
  )
  const own = all.filter((order) => order.outBatchId === outBatchId)
  const cutters = own.length ? own : all
  return cutters.length > 0 && cutters.every(({ finished }) => finished.includes(stepTypes.cutting))
}

/** Or somebody has counted them by hand. */
export const isAllCut = (outBatchId: number, skuId: number) =>
  skuId in outBatches.get(outBatchId).cutNums || isCuttingOver(outBatchId, skuId)

const isCounted = (outBatchId: number, skuId: number) =>
  cutInBundles(outBatchId, skuId) > 0 || isAllCut(outBatchId, skuId)

/** The cut pieces of a putting-out; 0 while nobody has counted any, and not all have come. */
export function cutOfBatch(outBatchId: number, skuIds: number[]) {
  const isKnown =
    skuIds.some((id) => isCounted(outBatchId, id)) ||
    skuIds.every((id) => cutAtLeast(outBatchId, id) >= piecesOf(outBatchId, id))
  return isKnown ? sumBy(skuIds, (id) => cutOf(outBatchId, id)) : 0
}

/** What is to come of a SKU in all: what was cut, or what was put out while nobody has counted it. */
export const awaitedOf = (outBatchId: number, skuId: number) =>
  Math.max(cutOf(outBatchId, skuId), isCounted(outBatchId, skuId) ? 0 : piecesOf(outBatchId, skuId))

/** Without what others have handed to it. */
export const cutOnItsOwn = (outBatchId: number) =>
  sumBy(
    ordersOfBatch(outBatchId).flatMap(({ id }) => orderBundles(id)),
    'quantity',
  ) + sumBy(Object.values(outBatches.get(outBatchId).cutNums), Number)

export function cutInBundles(outBatchId: number, skuId: number) {
  const own = ordersOfBatch(outBatchId).map(({ id }) => id)
  const bundles = own.flatMap((id) => orderTickets(id)).filter((ticket) => ticket.skuId === skuId)
  return sumBy(bundles, 'quantity') + sumBy(own, (id) => takenOver(id, skuId, own))
}

/** The same for one of its orders, which tells its own fei tickets where it has any. */
export function cutFor({ id, outBatchId }: Pick<Order, 'id' | 'outBatchId'>, skuId: number) {
  const own = orderTickets(id)
  const ofSku = own.filter((ticket) => ticket.skuId === skuId)
  return own.length ? sumBy(ofSku, 'quantity') : cutOf(outBatchId, skuId)
}
