// How far an order has come through cutting, workshop and tail. Cutting ends in its own file: its workers are paid then.
import * as api from '@/api/production/productionApi'
import { isPositive } from '@/domain/numberRules'
import { stageMarks, stages, stepTypes, type LaterStage } from '@/domain/production/order'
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
  const [bed, car, tail] = stages.map((stage) => (order.finished.includes(stage) ? stageMarks.finished : 0))
  return {
    bedFinishStatus: bed,
    carFinishStatus: car,
    tailFinishStatus: tail,
    carReceiveStatus: arrived(order, stepTypes.workshop) ? stageMarks.received : 0,
    tailReceiveStatus: arrived(order, stepTypes.tail) ? stageMarks.received : 0,
  }
})

/** The good pieces of a SKU that have left the last step of a stage. */
function throughLastStep(orderId: number, skuId: number, stage: LaterStage) {
  const last = orderSteps.find((step) => step.orderId === orderId && step.type === stage)?.id
  const isOfSku = ({ refId }: FeiStep) => (stage === stepTypes.workshop ? tickets.get(refId).skuId : refId) === skuId
  return doneAt(...feiSteps.all((share) => share.type === stage && share.stepId === last && isOfSku(share))).quantity
}

/** What the workshop has handed on was finished there, whether its last step is registered or not. */
export function finishedIn(stage: LaterStage, { orderId, skuId }: OrderLine) {
  const registered = throughLastStep(orderId, skuId, stage)
  return stage === stepTypes.workshop ? Math.max(registered, handedOn(orderId, skuId)) : registered
}

answer(api.productionOrderSkuList, ({ productionOrderId }) =>
  orderLinesOf(productionOrderId)
    .map((line) => ({
      id: line.id,
      code: skus.get(line.skuId).code,
      number: finishedIn(stepTypes.workshop, line),
      tailRegisterQuantity: finishedIn(stepTypes.tail, line),
    }))
    .filter(({ number, tailRegisterQuantity }) => number || tailRegisterQuantity),
)

const finishStage =
  (stage: LaterStage, field: 'carFinishQuantity' | 'tailFinishQuantity') => (sent: { id: string; finish: string }) => {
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
  (stage: LaterStage) =>
  ({ id }: { id: string }) => {
    const order = orders.get(id)
    order.finished = order.finished.filter((each) => each !== stage)
  }

answer(api.carConfirm, finishStage(stepTypes.workshop, 'carFinishQuantity'), 'productionCarFinish')
answer(api.tailConfirm, finishStage(stepTypes.tail, 'tailFinishQuantity'), 'productionTailFinish')
answer(api.carCancelFinish, reopen(stepTypes.workshop), 'carCancelFinish')
answer(api.tailCancelFinish, reopen(stepTypes.tail), 'tailCancelFinish')
