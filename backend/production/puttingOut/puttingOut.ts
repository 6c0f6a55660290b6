// Giving the production of purchase orders to factories: what has been put out, and how it is done.
import { sumBy } from '@/domain/arithmetic'
import { stepTypes } from '@/domain/production/order'
import { outOrderStatuses } from '@/domain/production/puttingOut/puttingOut'
import { purchaseKinds, type PurchaseOrder } from '@/domain/warehouse/purchases/purchaseOrder'
import { deliveries, deliveryLines, linesOf as linesOfDelivery } from '../../deliveries/deliveries'
import * as figures from '../../deliveries/figures'
import { acting } from '../../people/acting'
import type { Caller } from '../../people/sessions'
import { Records } from '../../records'
import { Refusal } from '../../refusal'
import { skus } from '../../styles/styles'
import { tellOfMaterials } from '../../warehouse/outOrders/materialTurns'
import { isIssued, linesOf, outLines, outOrders, putOutMaterials } from '../../warehouse/outOrders/outOrders'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { cutOf, isAllCut } from '../cutting/cutPieces'
import { orderedOf, orderLines, piecesOf } from '../orders/orderLines'
import { newOrder, orders, ordersOfBatch, type Order } from '../orders/orders'
import { orderSteps, type StepCopy } from '../orders/orderSteps'
import { covers, laterStages } from '../orders/successors'
import { deliverMore, endTurnOf, tellLaterStages, tellStage } from '../orders/turns'
import { feiSteps } from '../pieceWork/feiSteps'
import { handoverLines, handovers } from '../pieceWork/handovers'
import { passOnWaiting } from '../pieceWork/passingOn'
import { isRegistered, removeShares } from '../pieceWork/shares'
import { deliveredBefore } from '../pieceWork/whereabouts'
import { deliveriesOf } from './course'
import { endNotices } from './notices'
import { newBatch, outBatches, type OutBatch } from './outBatches'
import { recordedPrices, type StoredPrice } from './recordedPrices'

/** Whether a purchase order may be put out. */
interface State {
  id: number
  purchaseOrderId: number
  /** Everybody sees it, not only those who plan ahead. */
  released: boolean
  /** The style wasn't ordered for long: somebody has to look at it first. */
  locked: boolean
  /** Since when all is put out that will be. */
  completedTime: string
  invalid: boolean
  memo: string
  sampleClothTime: string
  provideClothTime: string
  productionSampleTime: string
  /** The running number that its newest production order got. */
  lastOrder: number
}

const state = (purchaseOrderId: number, more: Partial<State> = {}): Omit<State, 'id'> => ({
  purchaseOrderId,
  released: true,
  locked: false,
  completedTime: '',
  invalid: false,
  memo: '',
  sampleClothTime: '',
  provideClothTime: '',
  productionSampleTime: '',
  lastOrder: 0,
  ...more,
})

const states = new Records<State>(() => [
  ...[1, 2, 3, 4].map((id) => state(id)),
  state(5, { memo: '先做米白色' }),
  state(6, { locked: true }),
  state(7, { invalid: true, memo: '面料停产' }),
])

export const stateOf = (purchaseOrderId: number) =>
  states.find((each) => each.purchaseOrderId === purchaseOrderId) ?? states.add(state(purchaseOrderId))

/** A code of `outOrderStatus`. */
export function progressOfPurchase(purchaseOrderId: number) {
  if (stateOf(purchaseOrderId).completedTime) return outOrderStatuses.finished
  return outBatches.find((batch) => batch.purchaseOrderId === purchaseOrderId)
    ? outOrderStatuses.underWay
    : outOrderStatuses.notBegun
}

/** While only cutting was put out, the workshop is still to follow. */
const isMade = ({ productionType }: Order) => /[12]/.test(`${productionType}`)

/** Its style was never ordered before. */
export const isFirstPurchase = ({ id, categoryId }: Pick<PurchaseOrder, 'id' | 'categoryId'>) =>
  !purchaseOrders.find((each) => each.categoryId === categoryId && each.id < id)

const madeOf = ({ outBatchId, skuId, quantity }: figures.PieceEvent) =>
  Math.min(quantity, piecesOf(outBatchId, skuId, isMade))

/** The pieces of a purchase order, or of one of its SKUs, that have been put out. */
export const putOutOf = (purchaseOrderId: number, skuId?: number) =>
  sumBy(figures.putOut({ purchaseOrderId, ...(skuId && { skuId }) }), madeOf)

const isCut = (order: Order) => covers(order, stepTypes.cutting)

/** What was completed before anything came of it leaves its cut pieces to others. */
const keepsPieces = ({ outBatchId }: figures.PieceEvent) =>
  !outBatches.get(outBatchId).closed || deliveriesOf(outBatchId).length > 0

/** The pieces of a SKU that a putting-out cuts. Others get none of what it sews itself, however much is cut. */
function cutIn(outBatchId: number, skuId: number) {
  const given = piecesOf(outBatchId, skuId, isCut)
  if (!given || piecesOf(outBatchId, skuId, isMade)) return given
  return Math.max(cutOf(outBatchId, skuId), isAllCut(outBatchId, skuId) ? 0 : given)
}

/** The pieces that are cut, or will be, and that nobody has been given to sew; below 0 if there are too few. */
export function unsewnOf(purchaseOrderId: number, skuId: number) {
  const all = figures.putOut({ purchaseOrderId, skuId })
  return sumBy(all, ({ outBatchId }) => cutIn(outBatchId, skuId)) - sumBy(all.filter(keepsPieces), madeOf)
}

const isSewn = (order: Order) => covers(order, stepTypes.workshop)
const isFinished = (order: Order) => covers(order, stepTypes.tail)

/** The pieces that are sewn, or will be, and that nobody has been given to finish. Delivered ones are finished by the company. */
export function unfinishedOf(purchaseOrderId: number, skuId: number) {
  const own = orders.all((order) => order.purchaseOrderId === purchaseOrderId && isSewn(order) !== isFinished(order))
  return sumBy(own, (order) => {
    if (isFinished(order)) return -orderedOf(order, skuId)
    return outBatches.get(order.outBatchId).closed ? 0 : orderedOf(order, skuId) - deliveredBefore(order.id, skuId)
  })
}

/** Once cutting is put out, nobody sews more than was cut, or given to somebody to cut. */
export function demandCut({ id, purchaseOrderId }: OutBatch) {
  if (!orders.find((order) => order.purchaseOrderId === purchaseOrderId && isCut(order))) return
  const tooMany = figures
    .skusOfBatch(id)
    .filter((skuId) => piecesOf(id, skuId, isSewn) && !piecesOf(id, skuId, isCut))
    .flatMap((skuId) => {
      const left = unsewnOf(purchaseOrderId, skuId)
      return left < 0 ? `${skus.get(skuId).code}最多${Math.max(piecesOf(id, skuId) + left, 0)}件` : []
    })
  if (tooMany.length) throw new Refusal(`外发数量不能大于已裁或已外发裁床的数量：${tooMany.join('，')}`)
}

export interface OrderToMake extends Partial<Pick<Order, 'memo' | 'wages' | 'examined' | 'createTime'>> {
  factoryId: number
  productionType: string
  steps: StepCopy[]
  lines: { skuId: number; quantity: number }[]
  prices: Pick<StoredPrice, 'color' | 'price' | 'taxedPrice'>[]
}

const made: number[] = [purchaseKinds.ownProduction, purchaseKinds.outsourced]

/** Only what the company has made can be put out, and only while nothing speaks against it. */
export function demandOpen(purchaseOrderId: number) {
  const { invalid, locked, completedTime } = stateOf(purchaseOrderId)
  if (!made.includes(purchaseOrders.get(purchaseOrderId).type)) throw new Refusal('该采购单不能外发')
  if (invalid) throw new Refusal('采购单已作废，不能外发')
  if (completedTime) throw new Refusal('采购单已外发完成，不能再外发')
  if (locked) throw new Refusal('采购单已锁单，请先解锁')
}

/** One putting-out, with an order for each factory. */
export function putOut(purchaseOrderId: number, told: Partial<OutBatch>, toMake: OrderToMake[]) {
  const { categoryId } = purchaseOrders.get(purchaseOrderId)
  const batch = outBatches.add(newBatch(purchaseOrderId, told))
  for (const { steps, lines, prices, ...more } of toMake) {
    const order = orders.add(
      newOrder(
        { batchNum: nextNumber(purchaseOrderId), purchaseOrderId, outBatchId: batch.id, categoryId },
        { deliveryDate: batch.deliveryDate, merchandiserId: batch.merchandiserId, ...more },
      ),
    )
    lines.forEach((line) => orderLines.add({ ...line, orderId: order.id }))
    steps.forEach((step) => orderSteps.add({ ...step, orderId: order.id }))
    prices.forEach((price) => recordedPrices.add({ ...price, orderId: order.id, outBatchId: batch.id }))
    putOutMaterials(order.id, acting(batch.createUserId))
  }
  passOnWaiting()
  return batch
}

/** A revoked order's number isn't given again: its papers may still lie about. */
function nextNumber(purchaseOrderId: number) {
  const start = `${purchaseOrders.get(purchaseOrderId).orderId.replace('CG', 'SC')}-`
  const numbers = orders.all(({ batchNum }) => batchNum.startsWith(start)).map(({ batchNum }) => batchNum)
  const given = stateOf(purchaseOrderId)
  given.lastOrder = Math.max(given.lastOrder, ...numbers.map((each) => Number(each.slice(start.length)))) + 1
  return start + given.lastOrder
}

/** As if they had never been put out, with the putting-out once it has no other orders. */
export function revokeOrders(revoked: Order[], caller: Caller) {
  const own = revoked.map(({ id }) => id)
  const isOwn = ({ orderId }: { orderId: number }) => own.includes(orderId)
  const steps = orderSteps.all(isOwn).map(({ id }) => id)
  const papers = outOrders.all(({ productionOrderId }) => own.includes(productionOrderId!))
  const materials = papers.flatMap(({ id }) => linesOf(id))
  if (materials.some(isIssued)) throw new Refusal('物料已出库，不能撤单')
  const takenOver = handoverLines.all(isOwn)
  if (takenOver.some(({ takeNumber }) => takeNumber)) throw new Refusal('已接收裁片，不能撤单')
  const shares = feiSteps.all(({ type, stepId }) => type !== stepTypes.rework && steps.includes(stepId))
  if (shares.some(isRegistered)) throw new Refusal('工人已登记完工，请先清除完工记录再撤单')
  removeShares(shares)
  for (const records of [recordedPrices, orderSteps, orderLines])
    records.all(isOwn).forEach(({ id }) => records.remove(id))
  materials.forEach(({ id }) => outLines.remove(id))
  revoked.forEach((order) => tellOfMaterials(order, caller))
  papers.forEach(({ id }) => outOrders.remove(id))
  const notes = deliveries.all(isOwn)
  notes.flatMap(({ id }) => linesOfDelivery(id)).forEach(({ id }) => deliveryLines.remove(id))
  notes.forEach(({ id }) => deliveries.remove(id))
  takenOver.forEach((line) => (line.orderId = 0))
  for (const order of revoked) {
    endTurnOf(order, caller)
    laterStages.forEach((stage) => tellStage(stage, order, caller))
    orders.remove(order.id)
  }
  for (const id of new Set(revoked.map(({ outBatchId }) => outBatchId)))
    if (!ordersOfBatch(id).length) {
      endNotices(id, caller)
      outBatches.remove(id)
    }
  passOnWaiting()
  // Bundles wait for another order; SKUs for a tail that nobody has are with their workshop again.
  for (const { id, flowId } of takenOver.filter(({ orderId }) => !orderId)) {
    const { to, orderId } = handovers.get(flowId)
    if (to !== stepTypes.tail) continue
    handoverLines.remove(id)
    deliverMore(orders.get(orderId), caller)
  }
  tellLaterStages(revoked[0], caller)
}
