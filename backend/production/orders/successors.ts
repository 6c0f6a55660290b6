// Orders go on with what others have made: one factory cuts, another one sews.
import { sumBy } from '@/domain/arithmetic'
import { isSameCode } from '@/domain/options'
import { stages, stepTypes, type LaterStage, type Stage } from '@/domain/production/order'
import { company } from '../../partners/factories'
import { linesTo, skuOfLine } from '../pieceWork/handovers'
import { outBatches } from '../puttingOut/outBatches'
import { orderedOf, orderLines, orderLinesOf } from './orderLines'
import { isCraftOrder, orders, ordersOfBatch, type Order } from './orders'

export const covers = ({ productionType }: Pick<Order, 'productionType'>, stage: Stage) =>
  String(productionType)
    .split(',')
    .some((type) => isSameCode(type, stage))

const before = { [stepTypes.workshop]: stepTypes.cutting, [stepTypes.tail]: stepTypes.workshop } as const

/** The order begins with this stage: its pieces come from elsewhere. */
const begins = (order: Order, stage: LaterStage) => covers(order, stage) && !covers(order, before[stage])

const makes = ({ id }: Order, skuId: number) => !!orderLines.find((line) => line.orderId === id && line.skuId === skuId)

/** What a factory cuts has no fei tickets, and what it sews it delivers: the own workshop gets nothing from it. */
const canServe = (giver: Order, taker: Order) => giver.factoryId === company || taker.factoryId !== company

/** Who gets what an order hands to a stage: itself, orders of the same putting-out, or those that wait for it in others. */
export function successorsOf(order: Order, stage: LaterStage, skuId: number) {
  if (covers(order, stage)) return [order]
  const others = orders.inOrder(
    (each) =>
      each.purchaseOrderId === order.purchaseOrderId &&
      begins(each, stage) &&
      makes(each, skuId) &&
      canServe(order, each),
  )
  const own = others.filter(({ outBatchId }) => outBatchId === order.outBatchId)
  const isServed = ({ outBatchId }: Order) =>
    !!orders.find((each) => each.outBatchId === outBatchId && covers(each, before[stage]) && makes(each, skuId))
  return own.length ? own : others.filter((each) => !isServed(each))
}

export const laterStages = [stepTypes.workshop, stepTypes.tail] as const

/** The other orders that go on with what an order makes. */
export const heirsOf = (order: Order, skuId: number) =>
  laterStages
    .filter((stage) => covers(order, before[stage]) && !covers(order, stage))
    .flatMap((stage) => successorsOf(order, stage, skuId))

/** Adds up a figure of some orders. Pieces that one of them has from another count once. */
export function countOnce(counted: Order[], count: (order: Order, skuId: number) => number) {
  /** Pieces of the later orders that no earlier one has been counted for. */
  const open = new Map<string, number>()
  function withoutHeirs(order: Order, skuId: number) {
    let left = count(order, skuId)
    for (const heir of heirsOf(order, skuId).filter((each) => counted.includes(each))) {
      const key = `${heir.id} ${skuId}`
      const most = open.get(key) ?? count(heir, skuId)
      const same = Math.min(left, most)
      open.set(key, most - same)
      left -= same
    }
    return left
  }
  const lines = counted.flatMap((order) => orderLinesOf(order.id).map(({ skuId }) => ({ order, skuId })))
  return sumBy(lines, ({ order, skuId }) => withoutHeirs(order, skuId))
}

/** The orders whose pieces an order gets in a stage that it begins with. */
export const predecessorsOf = (order: Order, stage: LaterStage, skuId: number) =>
  begins(order, stage)
    ? orders.all(
        (each) => covers(each, before[stage]) && makes(each, skuId) && successorsOf(each, stage, skuId).includes(order),
      )
    : []

/** Pieces of a SKU that a stage of an order has still to get. */
export function missingIn(order: Order, stage: LaterStage, skuId: number) {
  const got = linesTo(order.id, stage).filter((line) => skuOfLine(line) === skuId)
  return orderedOf(order, skuId) - sumBy(got, 'number')
}

/** A stage has all its pieces, or whoever hands them to it is through, or won't begin any more. */
export const getsNoMore = (order: Order, stage: LaterStage) =>
  orderLinesOf(order.id)
    .filter(({ skuId }) => missingIn(order, stage, skuId) > 0)
    .flatMap(({ skuId }) => (covers(order, before[stage]) ? order : predecessorsOf(order, stage, skuId)))
    .every(({ finished, outBatchId }) => finished.includes(before[stage]) || outBatches.get(outBatchId).closed)

/** The stage that an order of the own workshop begins with, if only a factory makes the pieces for it. */
export const waitsInVain = (order: Order) =>
  laterStages.find(
    (stage) =>
      begins(order, stage) &&
      orderLinesOf(order.id).some(({ skuId }) => {
        const isFree = (each: Order) =>
          each.purchaseOrderId === order.purchaseOrderId &&
          covers(each, before[stage]) &&
          makes(each, skuId) &&
          !successorsOf(each, stage, skuId).length
        return !predecessorsOf(order, stage, skuId).length && !!orders.find(isFree)
      }),
  )

/** Somebody has the tail of what the workshop makes. Else it is delivered as it is. */
export const hasTail = (order: Order, skuId: number) => successorsOf(order, stepTypes.tail, skuId).length > 0

/** Another order goes on with these pieces, or will: nobody delivers them to the company. */
export const isPassedOn = (order: Order, skuId: number) =>
  !covers(order, stepTypes.tail) && (!covers(order, stepTypes.workshop) || hasTail(order, skuId))

/** Crafts, and what another order goes on with, don't come to the company. */
export const isDelivered = (order: Order) =>
  !isCraftOrder(order) && !orderLinesOf(order.id).every(({ skuId }) => isPassedOn(order, skuId))

export const lastStage = (order: Order) => stages.findLast((stage) => covers(order, stage)) ?? -1

/** The order that a SKU leaves a putting-out with: of several that it passes, the last one. */
export function lastOrderOf(outBatchId: number, skuId: number) {
  const own = ordersOfBatch(outBatchId).filter((order) => makes(order, skuId))
  return own.sort((one, other) => lastStage(other) - lastStage(one))[0]
}

/** Other putting-outs that go on with a SKU. Crafts are done on pieces that others make. */
export function continuedBy(outBatchId: number, skuId: number) {
  const last = lastOrderOf(outBatchId, skuId)
  if (!last) return []
  const next = isCraftOrder(last)
    ? orders.all((each) => each.purchaseOrderId === last.purchaseOrderId && !isCraftOrder(each) && makes(each, skuId))
    : heirsOf(last, skuId)
  return [...new Set(next.map((order) => order.outBatchId))].filter((id) => id !== outBatchId)
}
