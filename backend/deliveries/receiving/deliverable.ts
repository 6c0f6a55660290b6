// What a factory can still deliver of its orders.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { deliveryTypes } from '@/domain/deliveries/deliveryFlow'
import type { DeliverableSku } from '@/domain/deliveries/receiving/deliveryNote'
import { withExcess } from '@/domain/deliveries/receiving/receipt'
import { stepTypes, type LaterStage } from '@/domain/production/order'
import { completedBatch } from '@/domain/production/puttingOut/outBatch'
import { company, factoryOf } from '../../partners/factories'
import { orderTickets } from '../../production/cutting/tickets'
import { orderedOf, orderLines, orderLinesOf, type OrderLine } from '../../production/orders/orderLines'
import { orders, seenOrder, type Order } from '../../production/orders/orders'
import { finishedIn } from '../../production/orders/progress'
import { covers, isDelivered, isPassedOn, predecessorsOf } from '../../production/orders/successors'
import { handedTo } from '../../production/pieceWork/handovers'
import { takenOver } from '../../production/pieceWork/passingOn'
import { deliveredBefore, faultyLeft, goodDelivered, mayHave, piecesOf } from '../../production/pieceWork/whereabouts'
import { outBatches } from '../../production/puttingOut/outBatches'
import { pageOf } from '../../records'
import { answerPartners } from '../../server'
import { skus } from '../../styles/styles'
import { settingOf } from '../../warehouse/businessSettings'
import { backAtFactory, returnedFrom } from '../defects/returns'
import { booked, lineOf, linesOf, type DeliveryLine } from '../deliveries'
import { goodsOf } from '../lists'

/** Fei tickets, or the own workshop's hand-overs, tell the pieces of an order. */
const isFollowed = (order: Order) =>
  orderTickets(order.id).length > 0 || (order.factoryId === company && !covers(order, stepTypes.cutting))

/** Where nobody registers them, as many pieces are made as were cut, or have come from others. A little more may have. */
function madeOf(order: Order, skuId: number, isLimit = false): number {
  const first = covers(order, stepTypes.workshop) ? stepTypes.workshop : stepTypes.tail
  const givers = predecessorsOf(order, first, skuId)
  const untold = givers.filter((giver) => giver.factoryId !== company && !isFollowed(giver))
  const come = takenOver(order.id, skuId)
  const ordered = orderedOf(order, skuId)
  const most = Math.floor(withExcess(ordered, settingOf('productionOvercharge')))
  if (givers.length && !untold.length)
    return isLimit ? Math.min(Math.max(come, most), mayHave(order, first, skuId)) : come
  const isCutThere = covers(order, stepTypes.cutting) && order.factoryId !== company
  const cut = isCutThere ? ordered : sumBy(untold, (giver) => madeOf(giver, skuId) - goodDelivered(giver.id, skuId))
  return come + Math.min(outBatches.get(order.outBatchId).cutNums[skuId] || cut, most)
}

/** Whoever has finished the stage has counted its pieces last. */
function countedIn(stage: LaterStage, order: Order, line: OrderLine) {
  const all = finishedIn(stage, line)
  const counted = stage === stepTypes.tail ? line.tailFinishQuantity : line.carFinishQuantity
  return order.finished.includes(stage) ? Math.min(all, counted ?? all) : all
}

/** What a stage has finished of a SKU, and nobody else goes on with; or the most that it can have finished. */
function finishedBy(stage: LaterStage, order: Order, line: OrderLine, isLimit = false) {
  if (isPassedOn(order, line.skuId)) return 0
  if (!isFollowed(order)) return madeOf(order, line.skuId, isLimit)
  if (covers(order, stepTypes.tail)) return countedIn(stage, order, line)
  return countedIn(stepTypes.workshop, order, line) - handedTo(stepTypes.tail, order.id, line.skuId)
}

/** How many of some faulty pieces need no more than rework: the defects are delivered first. */
export function reworkAmong(faulty: number, orderId: number, skuId: number) {
  const { rework, all } = faultyLeft(orderId, skuId)
  return Math.min(Math.max(faulty - (all - rework), 0), Math.max(rework, 0))
}

/** The most good pieces that the factory can still deliver of a SKU. */
export function goodLeft(order: Order, skuId: number, isLimit = true) {
  const line = orderLines.find((each) => each.orderId === order.id && each.skuId === skuId)!
  return finishedBy(stepTypes.tail, order, line, isLimit) - goodDelivered(order.id, skuId)
}

/** And with the spoilt ones. */
const withFactory = (order: Order, skuId: number, isLimit = true) =>
  goodLeft(order, skuId, isLimit) + faultyLeft(order.id, skuId).all

const notesOf = ({ id }: Order) => booked(({ orderId, returned }) => orderId === id && !returned)

/** What went back to the factory of a SKU, and has not come again. It may have come as new: the factory has no more then. */
function reworkToCome(order: Order, skuId: number) {
  const back = notesOf(order).map(({ id, deliveryType }) => {
    const line = lineOf(id, skuId)
    return line ? backAtFactory(line) - (deliveryType === deliveryTypes.rework ? piecesOf(line) : 0) : 0
  })
  return Math.max(Math.min(sumBy(back, Number), withFactory(order, skuId)), 0)
}

export const isClosed = ({ outBatchId }: Order) => outBatches.get(outBatchId).closed

/** Of a putting-out that is complete, only what went back is delivered. */
export const leftToDeliver = (order: Order, skuId: number, isLimit = true) =>
  isClosed(order) ? reworkToCome(order, skuId) : withFactory(order, skuId, isLimit)

const isGoingBack = (line: DeliveryLine) => returnedFrom(line) > backAtFactory(line)

/** The factory delivers no more of the whole putting-out. */
export const isBatchOver = (order: Order) =>
  isClosed(order) &&
  !orderLinesOf(order.id).some(({ skuId }) => reworkToCome(order, skuId)) &&
  !notesOf(order).some(({ id }) => linesOf(id).some(isGoingBack))

function deliverable(order: Order): DeliverableSku[] {
  return orderLinesOf(order.id).map((line) => {
    const { skuId, quantity: deliveryQuantity } = line
    const { code, color, size } = skus.get(skuId)
    const deliveryTotalQuantity = deliveredBefore(order.id, skuId)
    const returnQuantity = reworkToCome(order, skuId)
    const sku = { skuId, code, color, size, deliveryQuantity, deliveryTotalQuantity, returnQuantity }
    if (isClosed(order)) {
      const finished = deliveryTotalQuantity + returnQuantity
      return { ...sku, carFinishQuantity: finished, tailFinishQuantity: finished, inferiorQuantity: '' }
    }
    const faulty = faultyLeft(order.id, skuId)
    return {
      ...sku,
      carFinishQuantity: finishedBy(stepTypes.workshop, order, line),
      // Faulty pieces count among the delivered ones, too.
      tailFinishQuantity: finishedBy(stepTypes.tail, order, line) + faulty.delivered,
      inferiorQuantity: Math.max(Math.min(faulty.all, withFactory(order, skuId)), 0) || '',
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
        .all((each) => each.factoryId === factoryOf(caller) && isDelivered(each) && !each.deliveryFinished)
        .filter((each) => goodsOf(each).orderId.includes(orderId) && goodsOf(each).categoryNum.includes(categoryNum))
        .map((order) => ({
          batchNum: order.batchNum,
          orderId: goodsOf(order).orderId,
          categoryNum: goodsOf(order).categoryNum,
          sourceTenant: 1,
          outBatchStatus: isBatchOver(order) ? completedBatch : 0,
          detail: deliverable(order).map((sku) => ({ ...sku, productionOrderId: order.id })),
        })),
      paging,
    ),
  'packDelivery',
)
