// What a factory can still deliver of its orders.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import type { DeliverableSku } from '@/domain/deliveries/receiving/deliveryNote'
import { withExcess } from '@/domain/deliveries/receiving/receipt'
import { stepTypes, type LaterStage } from '@/domain/production/order'
import { completedBatch } from '@/domain/production/puttingOut/outBatch'
import { company, factoryOf } from '../../partners/factories'
import { orderTickets } from '../../production/cutting/tickets'
import { orderLines, orderLinesOf, type OrderLine } from '../../production/orders/orderLines'
import { orders, seenOrder, type Order } from '../../production/orders/orders'
import { finishedIn, foundInTail } from '../../production/orders/progress'
import { covers, isPassedOn, predecessorsOf } from '../../production/orders/successors'
import { handedTo } from '../../production/pieceWork/handovers'
import { takenOver } from '../../production/pieceWork/passingOn'
import { mayHave } from '../../production/pieceWork/whereabouts'
import { outBatches } from '../../production/puttingOut/outBatches'
import { pageOf } from '../../records'
import { answerPartners } from '../../server'
import { skus } from '../../styles/styles'
import { settingOf } from '../../warehouse/businessSettings'
import { backAtFactory } from '../defects/returns'
import { booked, deliveredOf, lineOf, receivedOf } from '../deliveries'
import { goodsOf } from '../lists'
import { isBatchOver, isDelivered, isDeliveryOver, reworkToCome } from '../totals'

const byOrder = (orderId: number) => booked((each) => each.orderId === orderId && !each.returned)

/** Fei tickets, or the own workshop's hand-overs, tell the pieces of an order. */
const isFollowed = (order: Order) =>
  orderTickets(order.id).length > 0 || (order.factoryId === company && !covers(order, stepTypes.cutting))

/** Where nobody registers them, as many pieces are made as have come, were cut or put out. A little more is taken. */
function madeOf(order: Order, { skuId, quantity }: OrderLine, isLimit: boolean) {
  const first = covers(order, stepTypes.workshop) ? stepTypes.workshop : stepTypes.tail
  const givers = predecessorsOf(order, first, skuId)
  const isCounted = givers.some((giver) => giver.factoryId === company || isFollowed(giver))
  const come = isLimit ? mayHave(order, first, skuId) : takenOver(order.id, skuId)
  const isCut = order.factoryId !== company && (covers(order, stepTypes.cutting) || givers.length > 0)
  const cut = outBatches.get(order.outBatchId).cutNums[skuId] || (isCut ? quantity : 0)
  return Math.min(Math.floor(withExcess(quantity, settingOf('productionOvercharge'))), isCounted ? come : cut)
}

/** What a stage has finished of a SKU, and nobody else goes on with; or the most that it can have finished. */
function finishedBy(stage: LaterStage, order: Order, line: OrderLine, isLimit = false) {
  if (isPassedOn(order, line.skuId)) return 0
  if (!isFollowed(order)) return madeOf(order, line, isLimit)
  if (covers(order, stepTypes.tail)) return finishedIn(stage, line)
  return finishedIn(stepTypes.workshop, line) - handedTo(stepTypes.tail, order.id, line.skuId)
}

/** Pieces of a SKU that have left the factory: as they were counted at the receipt, before that as it declares them. */
export const deliveredBefore = (orderId: number, skuId: number) =>
  sumBy(
    byOrder(orderId).flatMap(({ id }) => lineOf(id, skuId) ?? []),
    (line) => (line.received ? receivedOf([line]) : deliveredOf([line])) - backAtFactory(line),
  )

/** Faulty pieces that are still at the factory. */
export function faultyLeft(orderId: number, skuId: number) {
  const { inferiorQuantity, reworkQuantity } = foundInTail(orderId, skuId)
  const lines = byOrder(orderId).flatMap(({ id }) => lineOf(id, skuId) ?? [])
  const rework = reworkQuantity - sumBy(lines, 'rework')
  const all = inferiorQuantity + reworkQuantity
  const delivered = Math.min(sumBy(lines, 'inferior'), all)
  return { rework, delivered, all: all - delivered }
}

export const goodDelivered = (orderId: number, skuId: number) =>
  deliveredBefore(orderId, skuId) - faultyLeft(orderId, skuId).delivered

/** How many of some faulty pieces need no more than rework: the defects are delivered first. */
export function reworkAmong(faulty: number, orderId: number, skuId: number) {
  const { rework, all } = faultyLeft(orderId, skuId)
  return Math.min(Math.max(faulty - (all - rework), 0), Math.max(rework, 0))
}

/** The most that the factory can still deliver of a SKU, spoilt pieces too. */
export function leftToDeliver(order: Order, skuId: number) {
  const line = orderLines.find((each) => each.orderId === order.id && each.skuId === skuId)!
  return finishedBy(stepTypes.tail, order, line, true) - goodDelivered(order.id, skuId) + faultyLeft(order.id, skuId).all
}

function deliverable(order: Order): DeliverableSku[] {
  return orderLinesOf(order.id).map((line) => {
    const { code, color, size } = skus.get(line.skuId)
    const faulty = faultyLeft(order.id, line.skuId)
    return {
      skuId: line.skuId,
      productionOrderId: order.id,
      code,
      color,
      size,
      deliveryQuantity: line.quantity,
      carFinishQuantity: finishedBy(stepTypes.workshop, order, line),
      // Faulty pieces count among the delivered ones, too.
      tailFinishQuantity: finishedBy(stepTypes.tail, order, line) + faulty.delivered,
      deliveryTotalQuantity: deliveredBefore(order.id, line.skuId),
      returnQuantity: reworkToCome(order.id, line.skuId),
      inferiorQuantity: Math.max(Math.min(faulty.all, leftToDeliver(order, line.skuId)), 0) || '',
    }
  })
}

answerPartners(
  api.getSku,
  ({ productionOrder }, caller) => deliverable(seenOrder(productionOrder, caller)),
  'deliveryAdd',
)

answerPartners(
  api.mobileAppointDelivery,
  ({ orderId = '', categoryNum = '', ...paging }, caller) =>
    pageOf(
      orders
        .all((each) => each.factoryId === factoryOf(caller) && isDelivered(each) && !isDeliveryOver(each))
        .filter((each) => goodsOf(each).orderId.includes(orderId) && goodsOf(each).categoryNum.includes(categoryNum))
        .map((order) => ({
          batchNum: order.batchNum,
          orderId: goodsOf(order).orderId,
          categoryNum: goodsOf(order).categoryNum,
          sourceTenant: 1,
          outBatchStatus: isBatchOver(order) ? completedBatch : 0,
          detail: deliverable(order),
        })),
      paging,
    ),
  'packDelivery',
)
