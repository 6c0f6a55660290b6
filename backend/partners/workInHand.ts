// What factories have in hand: putting-outs that are still to be delivered.
import * as api from '@/api/partners/processingFactoryApi'
import { sumBy } from '@/domain/arithmetic'
import { allInHand, deliveredOf, type StyleInHand, type WorkInHand } from '@/domain/partners/workInHand'
import { amountOf, cut, lastOrderOf, putOut, received, sentBack, type PieceEvent } from '../deliveries/figures'
import { cutFor } from '../production/cutting/cutPieces'
import { orderLinesOf } from '../production/orders/orderLines'
import { isCraftOrder, orders, type Order } from '../production/orders/orders'
import { givenOn } from '../production/orders/progress'
import { heirsOf, isDelivered, isPassedOn } from '../production/orders/successors'
import { outBatches } from '../production/puttingOut/outBatches'
import { answer } from '../server'
import { styles } from '../styles/styles'

/** A SKU of a putting-out. */
export interface PutOutSku {
  order: Order
  skuId: number
  /**
   * Pieces by figure. Goods to deliver and goods to pass on are both brought into this shape, so
   * that workOf can add them up together.
   */
  pieces: Record<'hand' | 'cut' | 'delivered' | 'rework', number>
}

/**
 * The last entry of the style's classes stands for the style. Asking for categoryId alone lets the
 * style figures below call this without an order.
 */
export const classOf = ({ categoryId }: Pick<Order, 'categoryId'>) => styles.get(categoryId).classes.at(-1)!

/**
 * Either end is enough to take the work out of hand: the order's delivery is finished, or its
 * whole batch is closed.
 */
const isInHand = (order: Order) => !order.deliveryFinished && !outBatches.get(order.outBatchId).closed

/** Several orders of a factory may carry the same pieces: it delivers them once. */
function toDeliver(factoryId: number): PutOutSku[] {
  // The keys must be those of PutOutSku's pieces, because the cast further down keeps the compiler
  // from noticing a wrong one.
  const figures = { hand: putOut, cut, delivered: received, rework: sentBack }
  // Each figure is fetched once for the whole factory and then narrowed down per SKU.
  const events = Object.entries(figures).map(([name, figure]) => [name, figure({ factoryId })] as const)
  return putOut({ factoryId })
    .map(({ outBatchId, skuId }) => ({ order: lastOrderOf(outBatchId, skuId), skuId }))
    .filter(({ order }) => isDelivered(order) && isInHand(order))
    .map(({ order, skuId }) => {
      // Compares batch and SKU, not the order, since the events of one batch may belong to several
      // orders. Two events of 30 and 20 pieces for the same batch and SKU make 50.
      const isOwn = (event: PieceEvent) => event.outBatchId === order.outBatchId && event.skuId === skuId
      const pieces = events.map(([name, all]) => [name, sumBy(all.filter(isOwn), 'quantity')])
      return { order, skuId, pieces: Object.fromEntries(pieces) as PutOutSku['pieces'] }
    })
}

/** It cuts, or sews, for another one. */
const toPassOn = (factoryId: number): PutOutSku[] =>
  orders
    .inOrder((order) => order.factoryId === factoryId && !isCraftOrder(order) && isInHand(order))
    .flatMap((order) => orderLinesOf(order.id).map(({ skuId, quantity }) => ({ order, skuId, quantity })))
    .filter(({ order, skuId }) => isPassedOn(order, skuId))
    .filter(({ order, skuId }) => !heirsOf(order, skuId).some((heir) => heir.factoryId === factoryId))
    .map(({ order, skuId, quantity }) => {
      // Here the whole line of the order is in hand, and delivered means given on to the next one.
      // Rework does not arise in this list, so it is 0.
      const pieces = { hand: quantity, cut: cutFor(order, skuId), delivered: givenOn(order, skuId), rework: 0 }
      return { order, skuId, pieces }
    })

/**
 * The first list holds what the factory delivers itself, the second what it gives on. A SKU whose
 * next order lies with the same factory is left out of the second, as it has not left the house.
 */
export const goodsInHand = (factoryId: number) => [...toDeliver(factoryId), ...toPassOn(factoryId)]

/**
 * Adds up any selection of goods: the whole factory, one class or one style.
 */
export function workOf(goods: PutOutSku[]): WorkInHand {
  const quantity = (name: keyof PutOutSku['pieces']) => sumBy(goods, ({ pieces }) => pieces[name])
  // Money is worked out per order and SKU before adding, because prices can differ. With 10 pieces
  // at 2 and 5 at 3 the sum is 35, which the total of 15 pieces alone could not tell.
  const amount = (name: keyof PutOutSku['pieces']) =>
    sumBy(goods, ({ order, skuId, pieces }) => amountOf(order, skuId, pieces[name]))
  return {
    handQuantity: quantity('hand'),
    handAmount: amount('hand'),
    cutNum: quantity('cut'),
    cutNumAmount: amount('cut'),
    handDeliveredQuantity: quantity('delivered'),
    handDeliveryAmount: amount('delivered'),
    reworkQuantity: quantity('rework'),
    reworkAmount: amount('rework'),
  }
}

/** By class, or by style. */
function groupedBy(keyOf: (order: Order) => number, factoryId: string) {
  // Fetched once, so that all groups are cut from the same goods.
  const goods = goodsInHand(Number(factoryId))
  // The set drops repeated keys and keeps the order of first appearance: 4, 7, 4 gives 4, 7. Keys
  // come from the goods themselves, so no group is empty, and a factory without work gets an empty
  // list.
  const keys = [...new Set(goods.map(({ order }) => keyOf(order)))]
  return keys.map((key) => ({ key, work: workOf(goods.filter(({ order }) => keyOf(order) === key)) }))
}

/**
 * Makes a handler from a function that picks the figures to tell. The answers below differ only in
 * that function.
 */
const byClass =
  <Told>(tell: (work: WorkInHand) => Told) =>
  ({ factoryId }: { factoryId: string }) =>
    groupedBy(classOf, factoryId).map(({ key, work }) => ({ classId: key, ...tell(work) }))

const right = 'factoryStatisticsList'

answer(api.handQuantityDetail, byClass(allInHand), right)
answer(api.handDeliveredDetail, byClass(deliveredOf), right)
answer(
  api.cutNumQuantityDetail,
  byClass(({ cutNum, cutNumAmount }) => ({ quantity: cutNum, amount: cutNumAmount })),
  right,
)
answer(
  api.deliveredAndReworkDetail,
  byClass(({ handDeliveredQuantity, handDeliveryAmount, reworkQuantity, reworkAmount }) => {
    return { handDeliveredQuantity, handDeliveryAmount, reworkQuantity, reworkAmount }
  }),
  right,
)
answer(
  api.factoryStatisticsDetail,
  ({ factoryId }) =>
    groupedBy(({ categoryId }) => categoryId, factoryId).map(({ key, work }): StyleInHand => {
      // The key is the style's id here, as the grouping was done by categoryId.
      const { categoryNum, img } = styles.get(key)
      return { categoryNum, img, classId: classOf({ categoryId: key }), ...work }
    }),
  right,
)
