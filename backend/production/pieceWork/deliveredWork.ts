// The company's own work on delivered pieces: finishing, that is the tail steps that no factory got, and inspection.
import { sumBy } from '@/domain/arithmetic'
import type { Counts } from '@/domain/deliveries/receiving/receipt'
import { stepTypes } from '@/domain/production/order'
import { now } from '../../time'
import { orders, type Order } from '../orders/orders'
import { orderSteps, orderStepsOf, type StepCopy } from '../orders/orderSteps'
import { outBatches } from '../puttingOut/outBatches'
import { stepsOfStyle } from '../puttingOut/stepCopies'
import { feiSteps, type FeiStep } from './feiSteps'
import { doneAt } from './registers'
import { addRegister, finishShare, isRegistered, isThrough, removeShares } from './shares'
import { firstSkilled } from './stepUsers'

export type DeliveredWork = (typeof stepTypes)['finishing' | 'inspection']

/** Where a style says nothing else. */
const usualInspection = (): StepCopy[] =>
  ['查货', '包装'].map((name, place) => ({
    type: stepTypes.inspection,
    name,
    price: 0.1,
    technical: '',
    sort: place + 1,
    miPrice: '',
    isOpen: 0,
    isCount: 0,
    time: '',
  }))

function stepsToCome({ categoryId, outBatchId }: Order, type: DeliveredWork) {
  if (type === stepTypes.finishing) return outBatches.get(outBatchId).stepsAtHome
  const own = stepsOfStyle(categoryId, [stepTypes.inspection])
  return own.length ? own : usualInspection()
}

/** The steps that an order's delivered pieces pass; the first delivery brings them to the order. */
export function stepsOnDelivery(orderId: number, type: DeliveredWork) {
  const own = () => orderStepsOf(orderId, type)
  if (own().length) return own()
  stepsToCome(orders.get(orderId), type).forEach((step) => orderSteps.add({ ...step, orderId, type }))
  return own()
}

/** Gives the pieces of a delivery flow to the first worker named for each step. */
export function shareOut(
  type: DeliveredWork,
  orderId: number,
  flowId: number,
  goods: { skuId: number; quantity: number }[],
) {
  const steps = stepsOnDelivery(orderId, type)
  for (const { skuId, quantity } of goods)
    for (const { id, name } of steps)
      feiSteps.add({
        type,
        stepId: id,
        userId: firstSkilled(name),
        flowId,
        refId: skuId,
        distributQuantity: quantity,
        receiveQuantity: 0,
        finished: false,
        createTime: now(),
      })
}

/** The shares of a flow in their order; of one SKU, if named. */
export const sharesOfFlow = (type: DeliveredWork, flowId: number, skuId?: number) =>
  feiSteps.inOrder((each) => each.type === type && each.flowId === flowId && (!skuId || each.refId === skuId))

/** Takes all shares of a flow back, as long as nobody has registered any work. */
export const withdrawShares = (type: DeliveredWork, flowId: number) => removeShares(sharesOfFlow(type, flowId))

/** Where the work on a flow, or on one SKU of it, stands. */
export function progressOfFlow(type: DeliveredWork, flowId: number, skuId?: number) {
  const shares = sharesOfFlow(type, flowId, skuId)
  const { inferiorQuantity, reworkQuantity } = doneAt(...shares)
  const lastStep = shares.at(-1)?.stepId
  return {
    /** Good at the last step. */
    quantity: doneAt(...shares.filter(({ stepId }) => stepId === lastStep)).quantity,
    /** Found at any step. */
    inferiorQuantity,
    reworkQuantity,
    isBegun: shares.some(isRegistered),
    isThrough: shares.length > 0 && shares.every(isThrough),
  }
}

/** The worker takes what has reached him, registers it and, if that was all, is through. */
export function work(share: FeiStep, counts: Partial<Counts>, isLast = false) {
  const pieces = sumBy(Object.values(counts), (count) => count)
  share.receiveQuantity += pieces
  addRegister(share, counts)
  if (isLast) finishShare(share)
}
