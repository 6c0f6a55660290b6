// What waits to be handed over, or to be received: bundles from cutting, SKUs from the workshop.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import type { WaitingBundle } from '@/domain/production/handover'
import { stepTypes } from '@/domain/production/order'
import { numbered } from '../../records'
import { answer } from '../../server'
import { skus } from '../../styles/styles'
import { orderTickets, tickets, type Ticket } from '../cutting/tickets'
import { orderLinesOf } from '../orders/orderLines'
import { orders } from '../orders/orders'
import { hasTail } from '../orders/successors'
import { handoverOf, handovers, linesOf, linesTo, type Handover, type StoredHandoverLine } from './handovers'
import { withWorkshop } from './whereabouts'

/**
 * The batch and purchase order are read from the order passed in, so a row shows those of whoever
 * goes on with the goods when the caller passes that order.
 */
function owners(orderId: number) {
  const { outBatchId, purchaseOrderId } = orders.get(orderId)
  return { productionOrderId: orderId, outBatchId, purchaseOrderId }
}

/**
 * Works for bundles before and after their hand-over. The pieces and order on the hand-over line
 * win over the ticket's own; the order uses || because 0 there means that no order goes on with
 * the bundle yet, and then the cutting order stands in.
 */
const waiting = ({ id, number, num, quantity, bed, orderId }: Ticket): WaitingBundle => {
  const handover = handoverOf(id)
  return {
    id,
    number,
    num,
    quantity: handover?.number ?? quantity,
    bed,
    ...owners(handover?.orderId || orderId),
  }
}

answer(
  api.notHandFei,
  ({ productionOrder }) =>
    orderTickets(productionOrder)
      .filter(({ id }) => !handoverOf(id))
      .map(waiting),
  'stepManage',
)

// Looked up by the order that goes on with the bundle, not the one that cut it. A bundle is
// received at once, so a takeNumber of 0 is enough to tell that it still waits.
answer(
  api.notReceiveFei,
  ({ productionOrder }) =>
    linesTo(Number(productionOrder), stepTypes.workshop)
      .filter(({ takeNumber }) => !takeNumber)
      .map(({ refId }) => waiting(tickets.get(refId))),
  'stepManage',
)

answer(
  api.carSkuList,
  ({ productionOrderId }) =>
    orderLinesOf(productionOrderId)
      .filter(({ skuId, orderId }) => hasTail(orders.get(orderId), skuId))
      .map(({ id, skuId, orderId }) => ({
        id,
        skuId,
        code: skus.get(skuId).code,
        quantity: withWorkshop(orderId, skuId),
        ...owners(orderId),
      }))
      .filter(({ quantity }) => quantity > 0),
  'stepManage',
)

// Unlike bundles, SKUs are received in parts, so a line stays listed until takeNumber reaches
// number: 5 of 20 still shows, 30 of 30 is gone. A hand-over without such lines drops out.
answer(
  api.tailSkuReceiveList,
  ({ outBatchId }) => {
    // The check of orderId comes first because 0 stands for no order, which can't be looked up for
    // its batch.
    const isComing = ({ orderId, number, takeNumber }: StoredHandoverLine) =>
      !!orderId && takeNumber < number && orders.get(orderId).outBatchId === Number(outBatchId)
    return handovers
      .inOrder(({ to }) => to === stepTypes.tail)
      .map(({ id, createTime }) => ({
        flowId: id,
        createTime,
        detail: linesOf(id)
          .filter(isComing)
          .map((line) => ({
            id: line.id,
            skuId: line.refId,
            code: skus.get(line.refId).code,
            number: line.number,
            takeNumber: line.takeNumber,
            batchNum: orders.get(line.orderId).batchNum,
            ...owners(line.orderId),
          })),
      }))
      .filter(({ detail }) => detail.length)
  },
  'stepManage',
)

/**
 * One row for each hand-over of which the order has received something, adding up only its own
 * lines. Lines of 30 and 5 received pieces in one hand-over make a row of 35; a hand-over with
 * nothing received yet has no row.
 */
function reached(to: Handover['to'], orderId: string) {
  const own = linesTo(Number(orderId), to).filter(({ takeNumber }) => takeNumber)
  return [...new Set(own.map(({ flowId }) => flowId))].map((flowId) => ({
    flowId,
    handoverNum: numbered('JH', flowId),
    quantity: sumBy(
      own.filter((line) => line.flowId === flowId),
      'takeNumber',
    ),
    createTime: handovers.get(flowId).createTime,
  }))
}

answer(api.handoverFlowCarFlow, ({ productionOrderId }) => reached(stepTypes.workshop, productionOrderId), 'stepManage')
answer(api.handoverFlowTailFlow, ({ productionOrderId }) => reached(stepTypes.tail, productionOrderId), 'stepManage')
