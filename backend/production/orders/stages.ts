// How far an order has come through cutting, workshop and tail. Cutting ends in its own file: its workers are paid then.
import * as api from '@/api/productionApi'
import { isPositive } from '@/domain/numberRules'
import { stages } from '@/domain/production/order'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { skus } from '../../styles/styles'
import { tickets } from '../cutting/tickets'
import { feiSteps, type FeiStep } from '../pieceWork/feiSteps'
import { handedOn } from '../pieceWork/handingOver'
import { doneAt } from '../pieceWork/registers'
import { orderLines, orderLinesOf, type OrderLine } from './orderLines'
import { arrived } from './orderLists'
import { openOrder, orders } from './orders'
import { orderSteps } from './orderSteps'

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

/** The good pieces of a SKU that have left the last step of a stage. */
function throughLastStep(orderId: number, skuId: number, stage: 1 | 2) {
  const last = orderSteps.find((step) => step.orderId === orderId && step.type === stage)?.id
  const isOfSku = ({ refId }: FeiStep) => (stage === 1 ? tickets.get(refId).skuId : refId) === skuId
  return doneAt(...feiSteps.all((share) => share.type === stage && share.stepId === last && isOfSku(share))).quantity
}

/** What the workshop has handed on was finished there, whether its last step is registered or not. */
export function finishedIn(stage: 1 | 2, { orderId, skuId }: OrderLine) {
  const registered = throughLastStep(orderId, skuId, stage)
  return stage === 1 ? Math.max(registered, handedOn(orderId, skuId)) : registered
}

answer(api.productionOrderSkuList, ({ productionOrderId }) =>
  orderLinesOf(productionOrderId)
    .map((line) => ({
      id: line.id,
      code: skus.get(line.skuId).code,
      number: finishedIn(1, line),
      tailRegisterQuantity: finishedIn(2, line),
    }))
    .filter(({ number, tailRegisterQuantity }) => number || tailRegisterQuantity),
)

const finishStage =
  (stage: 1 | 2, field: 'carFinishQuantity' | 'tailFinishQuantity') => (sent: { id: string; finish: string }) => {
    const order = openOrder(sent.id, stage)
    const rows = JSON.parse(sent.finish) as { id: number; [name: string]: number | string }[]
    for (const row of rows) {
      const line = orderLines.get(row.id)
      const { code } = skus.get(line.skuId)
      if (line.orderId !== order.id) throw new Refusal('订单没有该SKU')
      if (!isPositive(row[field])) throw new Refusal(`${code}：请输入正整数和正小数，且不为0，不为空格`)
      const most = finishedIn(stage, line)
      if (Number(row[field]) > most) throw new Refusal(`${code}的数量不能大于已完成数量(${most})`)
    }
    rows.forEach((row) => (orderLines.get(row.id)[field] = Number(row[field])))
    order.finished.push(stage)
  }

const reopen =
  (stage: 1 | 2) =>
  ({ id }: { id: string }) => {
    const order = orders.get(id)
    order.finished = order.finished.filter((each) => each !== stage)
  }

answer(api.carConfirm, finishStage(1, 'carFinishQuantity'), 'productionCarFinish')
answer(api.tailConfirm, finishStage(2, 'tailFinishQuantity'), 'productionTailFinish')
answer(api.carCancelFinish, reopen(1), 'carCancelFinish')
answer(api.tailCancelFinish, reopen(2), 'tailCancelFinish')
