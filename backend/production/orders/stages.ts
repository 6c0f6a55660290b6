// How far an order has come through cutting, workshop and tail. Cutting ends in its own file: its workers are paid then.
import * as api from '@/api/production/productionApi'
import { isPositive } from '@/domain/numberRules'
import { nothingFinished, stageMarks, stages, stepTypes, type LaterStage } from '@/domain/production/order'
import type { Caller } from '../../people/sessions'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { skus } from '../../styles/styles'
import { arrived } from '../pieceWork/handovers'
import { orderLines, orderLinesOf } from './orderLines'
import { finishedOrder, openOrder, orders } from './orders'
import { finishedIn } from './progress'
import { openAgain, tellDelivery, tellLaterStages, tellStage } from './turns'

// Each stage reports its finished mark or 0. Receipt is reported apart from it, since pieces can
// arrive in the workshop or tail long before that stage is finished.
answer(
  api.finishStatus,
  ({ productionOrderId }) => {
    const order = orders.get(productionOrderId)
    // Taken apart by position, so stages has to list cutting, workshop and tail in this order.
    const [bed, car, tail] = stages.map((stage) => (order.finished.includes(stage) ? stageMarks.finished : 0))
    return {
      bedFinishStatus: bed,
      carFinishStatus: car,
      tailFinishStatus: tail,
      carReceiveStatus: arrived(order.id, stepTypes.workshop) ? stageMarks.received : 0,
      tailReceiveStatus: arrived(order.id, stepTypes.tail) ? stageMarks.received : 0,
    }
  },
  'stepManage',
)

// A line is listed as soon as workshop or tail has finished a piece of it. With 0 from both it is
// dropped.
answer(
  api.productionOrderSkuList,
  ({ productionOrderId }) =>
    orderLinesOf(productionOrderId)
      .map((line) => ({
        id: line.id,
        code: skus.get(line.skuId).code,
        number: finishedIn(stepTypes.workshop, line),
        tailRegisterQuantity: finishedIn(stepTypes.tail, line),
      }))
      .filter(({ number, tailRegisterQuantity }) => number || tailRegisterQuantity),
  'stepManage',
)

/**
 * The stage and the field must belong together: the stage sets the limit, the field is both read
 * from the sent row and written to the order line.
 */
const finishStage =
  (stage: LaterStage, field: 'carFinishQuantity' | 'tailFinishQuantity') =>
  (sent: { id: string; finish: string }, caller: Caller) => {
    const order = openOrder(sent.id, stage)
    const rows = JSON.parse(sent.finish) as { id: number; [name: string]: number | string }[]
    if (!rows.length) throw new Refusal(nothingFinished)
    for (const row of rows) {
      const line = orderLines.get(row.id)
      const { code } = skus.get(line.skuId)
      if (line.orderId !== order.id) throw new Refusal('订单没有该SKU')
      if (!isPositive(row[field])) throw new Refusal(`${code}：请输入正整数和正小数，且不为0，不为空格`)
      // For the tail, 30 received with 2 inferior and 1 for rework allow 27 at most, or fewer if a
      // step has done fewer. The limit itself is accepted.
      const most = finishedIn(stage, line)
      if (Number(row[field]) > most) throw new Refusal(`${code}的数量不能大于已完成数量(${most})`)
    }
    // Written only after all rows have passed, so that a refusal at the third row leaves the first
    // two lines as they were.
    rows.forEach((row) => (orderLines.get(row.id)[field] = Number(row[field])))
    order.finished.push(stage)
    tellStage(stage, order, caller)
    tellDelivery(order, caller)
    tellLaterStages(order, caller)
  }

/**
 * Takes the order through finishedOrder, not openOrder as finishing does, and tells the stage once
 * it is open again.
 */
const reopen =
  (stage: LaterStage) =>
  ({ id }: { id: string }, caller: Caller) => {
    const order = finishedOrder(id, stage)
    openAgain(order, stage, caller)
    tellStage(stage, order, caller)
  }

answer(api.carConfirm, finishStage(stepTypes.workshop, 'carFinishQuantity'), 'productionCarFinish')
answer(api.tailConfirm, finishStage(stepTypes.tail, 'tailFinishQuantity'), 'productionTailFinish')
answer(api.carCancelFinish, reopen(stepTypes.workshop), 'carCancelFinish')
answer(api.tailCancelFinish, reopen(stepTypes.tail), 'tailCancelFinish')
