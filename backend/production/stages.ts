// How far an order has come through cutting, workshop and tail. Cutting ends in its own file: its workers are paid then.
import * as api from '@/api/productionApi'
import { isPositive } from '@/domain/numberRules'
import { stages } from '@/domain/production/order'
import { Refusal } from '../refusal'
import { answer } from '../server'
import { skus } from '../styles/styles'
import { openOrder } from './cutting'
import { orderLines, orders, orderSteps, orderTickets, feiSteps, pieces } from './floor'
import { arrived } from './orders'
import { doneAt } from './work'

// The three statuses are read off by position, so this relies on stages listing cutting, workshop
// and tail in that order.
answer(api.finishStatus, ({ productionOrderId }) => {
  const order = orders.get(productionOrderId)
  const [bed, car, tail] = stages.map((stage) => (order.finished.includes(stage) ? 4 : 0))
  return {
    bedFinishStatus: bed,
    carFinishStatus: car,
    tailFinishStatus: tail,
    carReceiveStatus: arrived(order, 1) ? 2 : 0,
    tailReceiveStatus: arrived(order, 2) ? 2 : 0,
  }
})

/** The good pieces of a SKU that have left the tail's last step. */
function throughTail(orderId: number, skuId: number) {
  // The first hit counts as the last step, so this leans on the order in which orderSteps is
  // searched. An order without tail steps has no hit; then no share matches and the sum is taken
  // over an empty list.
  const last = orderSteps.find((step) => step.orderId === orderId && step.type === 2)
  const own = feiSteps.all(({ stepId, refId }) => stepId === last?.id && refId === skuId)
  return pieces(own.map(doneAt))
}

// The number of a SKU comes from its tickets, not from the order line, and a line whose tickets
// add up to 0 is left out.
answer(api.productionOrderSkuList, ({ productionOrderId }) =>
  orderLines
    .all(({ orderId }) => orderId === Number(productionOrderId))
    .reverse()
    .map(({ id, orderId, skuId }) => ({
      id,
      code: skus.get(skuId).code,
      number: pieces(orderTickets(orderId).filter((ticket) => ticket.skuId === skuId)),
      tailRegisterQuantity: throughTail(orderId, skuId),
    }))
    .filter(({ number }) => number),
)

const finishStage =
  (stage: 1 | 2, field: 'carFinishQuantity' | 'tailFinishQuantity') => (sent: { id: string; finish: string }) => {
    const order = openOrder(sent.id, stage)
    const rows = JSON.parse(sent.finish) as { id: number; [name: string]: number | string }[]
    // All rows are checked before one is written, so a single bad quantity, or a line of another
    // order, leaves every line as it was.
    if (!rows.every((row) => isPositive(row[field]) && orderLines.get(row.id).orderId === order.id))
      throw new Refusal('请输入正整数和正小数，且不为0，不为空格')
    rows.forEach((row) => (orderLines.get(row.id)[field] = Number(row[field])))
    // From here on finishStatus reports 4 for this stage.
    order.finished.push(stage)
    return null
  }

const reopen =
  (stage: 1 | 2) =>
  ({ id }: { id: string }) => {
    const order = orders.get(id)
    // This removes the stage however often it was pushed. The quantities on the order lines stay
    // until the stage is finished again and overwrites them.
    order.finished = order.finished.filter((each) => each !== stage)
    return null
  }

answer(api.carConfirm, finishStage(1, 'carFinishQuantity'), 'productionCarFinish')
answer(api.tailConfirm, finishStage(2, 'tailFinishQuantity'), 'productionTailFinish')
answer(api.carCancelFinish, reopen(1), 'carCancelFinish')
answer(api.tailCancelFinish, reopen(2), 'tailCancelFinish')
