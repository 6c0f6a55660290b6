// How many pieces were cut: on fei tickets, or counted by hand.
import { sumBy } from '@/domain/arithmetic'
import { deliveryTypes } from '@/domain/deliveries/deliveryFlow'
import { kept, received } from '../../deliveries/deliveredFigures'
import { orderLinesOf, piecesOf } from '../orders/orderLines'
import { ordersOfBatch, type Order } from '../orders/orders'
import { takenOver } from '../pieceWork/passingOn'
import { outBatches } from '../puttingOut/outBatches'
import { orderTickets } from './tickets'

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

const isCounted = (outBatchId: number, skuId: number) =>
  cutInBundles(outBatchId, skuId) > 0 || skuId in outBatches.get(outBatchId).cutNums

/** All cut pieces of an order were counted, or as many have come as were put out. */
export const isCutKnown = ({ id, outBatchId }: Pick<Order, 'id' | 'outBatchId'>) =>
  orderLinesOf(id).every(
    ({ skuId, quantity }) => isCounted(outBatchId, skuId) || cutAtLeast(outBatchId, skuId) >= quantity,
  )

/** The cut pieces of a whole putting-out; 0 while nobody knows them. */
export function cutOfBatch(outBatchId: number, skuIds: number[]) {
  if (!skuIds.some((id) => isCounted(outBatchId, id)) && !ordersOfBatch(outBatchId).every(isCutKnown)) return 0
  return sumBy(skuIds, (id) => cutOf(outBatchId, id))
}

/** What is to come of a SKU in all: what was cut, or what was put out while nobody has counted it. */
export const awaitedOf = (outBatchId: number, skuId: number) =>
  Math.max(cutOf(outBatchId, skuId), isCounted(outBatchId, skuId) ? 0 : piecesOf(outBatchId, skuId))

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
