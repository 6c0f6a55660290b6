// The course of a putting-out: when its pieces came, and how long cutting and rework took.
import dayjs from 'dayjs'
import { accDiv, sumBy } from '@/domain/arithmetic'
import { deliveryTypes } from '@/domain/deliveries/deliveryFlow'
import { stepTypes } from '@/domain/production/order'
import { faultLines } from '../../deliveries/defects/faults'
import { received } from '../../deliveries/deliveredFigures'
import { booked } from '../../deliveries/deliveries'
import { orders, ordersOfBatch } from '../orders/orders'
import { orderStepsOf } from '../orders/orderSteps'
import { progressOfFlow, sharesOfFlow } from '../pieceWork/deliveredWork'
import { feiSteps, type FeiStep } from '../pieceWork/feiSteps'
import { registersOf } from '../pieceWork/registers'
import type { OutBatch } from './outBatches'

export const deliveriesOf = (batchId: number) =>
  booked(({ orderId, returned }) => !returned && orders.get(orderId).outBatchId === batchId)

const lastDay = (events: { createTime: string }[]) =>
  events
    .map(({ createTime }) => createTime.slice(0, 10))
    .sort()
    .at(-1)

const workOn = (shares: FeiStep[]) => shares.flatMap(registersOf)

/** The day on which the last pieces came. */
export const lastReceipt = ({ id }: OutBatch) => lastDay(received({ outBatchId: id }))

/** The day on which the company had finished what it finishes itself; nothing before that. */
export function lastFinishing(batch: OutBatch) {
  const flows = deliveriesOf(batch.id).filter(({ finishing }) => finishing)
  if (!flows.every((flow) => progressOfFlow(stepTypes.finishing, flow.id).isThrough)) return
  return lastDay(workOn(flows.flatMap((flow) => sharesOfFlow(stepTypes.finishing, flow.id)))) ?? lastReceipt(batch)
}

/** Days from the putting-out to the end of its cutting, where fei tickets tell it. */
export function cuttingDays({ id, createTime }: OutBatch) {
  const cut = ordersOfBatch(id).filter(({ finished }) => finished.includes(stepTypes.cutting))
  const steps = cut.flatMap((order) => orderStepsOf(order.id, stepTypes.cutting)).map((step) => step.id)
  const end = lastDay(workOn(feiSteps.all(({ type, stepId }) => type === stepTypes.cutting && steps.includes(stepId))))
  return end ? dayjs(end).diff(createTime.slice(0, 10), 'day') : ''
}

/** Since when the oldest rework is waited for, in steps of 60 ms. What has come home was found first. */
export function reworkTime({ id }: OutBatch) {
  const flows = deliveriesOf(id).map((flow) => flow.id)
  let home = sumBy(received({ outBatchId: id, deliveryType: deliveryTypes.rework }), 'quantity')
  const found = faultLines.inOrder(({ kind, flowId }) => kind === 'rework' && flows.includes(flowId))
  const waiting = found.find(({ quantity }) => (home -= quantity) < 0)
  return waiting ? Math.floor(accDiv(dayjs().diff(waiting.createTime), 60)) : ''
}
