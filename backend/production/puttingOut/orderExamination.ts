// The orders of a putting-out, as the company examines them: who makes them, by which steps, at which prices.
import * as api from '@/api/production/outBatchApi'
import * as productionApi from '@/api/production/productionApi'
import { isAmount } from '@/domain/numberRules'
import type { FollowedCraft, FollowedOrder } from '@/domain/production/puttingOut/outBatch'
import { outOrderStatuses } from '@/domain/production/puttingOut/puttingOut'
import { openOrDone } from '@/domain/states'
import { isCraft } from '@/domain/styles/steps'
import { factoryNamed } from '../../partners/factories'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { Refusal } from '../../refusal'
import { answer, byRecord } from '../../server'
import { seesPutOutPrices } from '../../styles/rights'
import { ratesOf } from '../../styles/steps/styleSteps'
import { now } from '../../time'
import { outLines, outOrders } from '../../warehouse/outOrders/outOrders'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { feesOf } from '../orders/extraFees'
import { isCraftOrder, orders, ordersOfBatch, type Order } from '../orders/orders'
import { orderSteps } from '../orders/orderSteps'
import { recordedPrices, type StoredPrice } from './recordedPrices'

/**
 * Shared by the list of orders and the list of crafts. It reads the order alone, so two crafts of
 * one order show the same state, examiner, memo and extra fees.
 */
const examination = ({ examined, examineUserId, examineTime = '', memo, id }: Order) =>
  ({
    status: examined ? openOrDone.done : openOrDone.open,
    examineUser: nameOf(examineUserId),
    examineTime,
    memo,
    extraFee: feesOf(id),
  }) as const

/** How far the order's materials have left the warehouse: a code of `outOrderStatus`. */
function materialsOf(orderId: number) {
  // Lines know their out order but not the production order, so the way leads over the ids of the
  // order's out orders.
  const heads = outOrders.all((each) => each.productionOrderId === orderId).map(({ id }) => id)
  const lines = outLines.all(({ outOrderId }) => heads.includes(outOrderId))
  // A line counts as issued as soon as it has one booking. Of three lines, none issued gives
  // `notBegun`, two give `underWay`, three give `finished`. The test for any issued line has to
  // come first: an order without lines would otherwise pass as finished, since 0 equals 0.
  const issued = lines.filter(({ bookingIds }) => bookingIds.length)
  return issued.length
    ? issued.length === lines.length
      ? outOrderStatuses.finished
      : outOrderStatuses.underWay
    : outOrderStatuses.notBegun
}

/**
 * The pages know the order's id as `productionOrderId`; all other fields pass unchanged.
 */
const asPrice = ({ orderId, ...price }: StoredPrice) => ({ ...price, productionOrderId: orderId })

/**
 * The comparison is strict, so an id that arrives as text must be made a number first, or nothing
 * is found.
 */
const pricesOf = (orderId: number) => recordedPrices.inOrder((price) => price.orderId === orderId)

/**
 * Without the right to see prices the row keeps its shape, but wages, style rates and the price
 * list come out empty. Callers work out the right, so it has to be passed truthfully.
 */
function asFollowed(order: Order, seesPrices: boolean): FollowedOrder {
  const { id, batchNum, factoryId, productionType, wages, categoryId, purchaseOrderId } = order
  // Only steps of a type below 3 are told as the working procedure; an order's other steps don't
  // show in this row.
  const steps = orderSteps.inOrder((step) => step.orderId === id && step.type < 3)
  return {
    id,
    batchNum,
    factoryId,
    factoryName: factoryNamed(factoryId),
    productionType,
    wages: seesPrices ? wages : '',
    workingProcedure: steps.map((step) => ({
      id: step.id,
      name: step.name,
      type: step.type,
    })),
    purchaseOrderType: Number(purchaseOrders.get(purchaseOrderId).type),
    priceDetail: seesPrices ? pricesOf(id).map(asPrice) : [],
    categoryWages: (seesPrices && ratesOf(categoryId)?.wages) || '',
    outOrderStatus: materialsOf(id),
    sourceCategoryId: categoryId,
    categoryId,
    purchaseOrderId,
    ...examination(order),
  }
}

/** They are told one by one; an order without has one price for all that it does. */
const hasCrafts = (order: Order) => isCraftOrder(order) && !!orderSteps.find(({ orderId }) => orderId === order.id)

// Leaves out craft orders that have steps, as `craftsOf` tells those craft by craft. A craft order
// without any step stays in this list, because `craftsOf` would yield no row for it.
answer(
  api.personlOrderBatchDetail,
  ({ outBatchId }, caller) =>
    ordersOfBatch(outBatchId)
      .filter((order) => !hasCrafts(order))
      .map((order) => asFollowed(order, seesPutOutPrices(caller))),
  'productionFollowList',
)

/**
 * Gives one row for each craft step. An order with three crafts yields three rows with the same
 * `id`, so only `productionStepId` tells them apart, and it is the key for saving a price. The
 * price is the step's own, not one of the recorded prices by colour.
 */
const craftsOf = ({ outBatchId }: { outBatchId: string }, caller: Caller): FollowedCraft[] =>
  ordersOfBatch(outBatchId)
    .filter(isCraftOrder)
    .flatMap((order) =>
      orderSteps
        .inOrder((step) => step.orderId === order.id && isCraft(step.type))
        .map(({ id, type, name, price, craft }) => ({
          id: order.id,
          productionStepId: id,
          purchaseOrderId: order.purchaseOrderId,
          batchNum: order.batchNum,
          type,
          stepName: name,
          price: seesPutOutPrices(caller) ? price : '',
          part: craft?.part ?? '',
          categoryColor: craft?.categoryColor ?? '',
          unit: craft?.unit ?? 6,
          quantity: craft?.quantity ?? '',
          factoryId: order.factoryId,
          factoryName: factoryNamed(order.factoryId),
          ...examination(order),
        })),
    )

answer(api.personlOrderBatchDetailCraft, craftsOf, 'productionFollowList')
answer(productionApi.personlOrderBatchDetailCraft, craftsOf, 'productionFollowList')

/**
 * Makes both handlers, so that examining and its cancelling write the same fields and can't drift
 * apart. The memo isn't touched by either.
 */
const examine =
  (examined: boolean) =>
  ({ id }: { id: string }, { member }: Caller) => {
    // The emptied fields are named on purpose: `Object.assign` overwrites only keys that are
    // present, so leaving them out would keep the former examiner on an order that is open again.
    const done = examined
      ? { examineUserId: member!.id, examineTime: now() }
      : { examineUserId: undefined, examineTime: '' }
    Object.assign(orders.get(id), { examined, ...done })
  }

answer(api.productionOrderExamine, examine(true), 'productionOrderExamine')
answer(api.cancelExamine, examine(false), 'productionOrderExamine')

answer(
  api.updateMemo,
  ({ id, memo }) => {
    orders.get(id).memo = memo
  },
  'productionFollowList',
)

answer(
  api.productionStepSavePrice,
  ({ productionStepId, price }) => {
    // Checked before the conversion, so a refused price leaves the step as it was.
    if (!isAmount(price)) throw new Refusal('请输入最多两位小数的工价')
    orderSteps.get(productionStepId).price = Number(price)
  },
  'productionStepSavePrice',
)

// Whoever may not see prices gets an empty list and no refusal, so a page that asks for them still
// works.
answer(
  productionApi.findByProductionOrder,
  ({ productionOrderId }, caller) => (seesPutOutPrices(caller) ? pricesOf(Number(productionOrderId)).map(asPrice) : []),
  byRecord,
)
