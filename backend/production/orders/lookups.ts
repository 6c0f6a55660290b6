// What other pages look up of purchase and production orders.
import { findByOrderId } from '@/api/approvals/applicationApi'
import * as fei from '@/api/production/feiApi'
import * as api from '@/api/production/productionApi'
import { findByCategory as ordersOfStyle } from '@/api/styles/styleApi'
import { stepTypes } from '@/domain/production/order'
import { brands } from '../../brands'
import { booked, deliveries } from '../../deliveries/deliveries'
import { factoryNamed } from '../../partners/factories'
import { nameOf } from '../../people/accounts'
import { numbered, pageOf } from '../../records'
import { answer, answerPartners, toAll } from '../../server'
import { skus, styles } from '../../styles/styles'
import { orderedStyle, purchaseOrders, purchaseSkus } from '../../warehouse/purchases/purchases'
import { cutFor } from '../cutting/cutPieces'
import { sharesOfFlow } from '../pieceWork/deliveredWork'
import { doneAt } from '../pieceWork/registers'
import { orderLinesOf } from './orderLines'
import { orders, seenOrder } from './orders'

// Ids are sent as text and stored as numbers; without `Number` the strict comparison would find
// nothing. The same holds for the other lookups here.
answer(
  ordersOfStyle,
  ({ categoryId }) =>
    orders.all((order) => order.categoryId === Number(categoryId)).map(({ id, batchNum }) => ({ id, batchNum })),
  'feiDistribution',
)

// `value` is the purchase number that people read, `id` the key that `findByPurchase` then takes
// to list the production orders.
answer(
  api.findByCategory,
  ({ categoryId }) =>
    purchaseOrders
      .all((order) => order.categoryId === Number(categoryId))
      .map(({ id, orderId }) => ({ id, value: orderId })),
  ['deliveryQualityWorkbench', 'deliveryInferiorList', 'extraFeeFollow', 'problemRegister', 'productionFollowList'],
)

answer(
  api.findByPurchase,
  ({ purchaseOrderId }) =>
    orders
      .all((order) => order.purchaseOrderId === Number(purchaseOrderId))
      .map(({ id, batchNum, factoryId }) => ({ id, name: batchNum, factoryName: factoryNamed(factoryId) })),
  ['deliveryQualityWorkbench', 'deliveryInferiorList', 'extraFeeFollow', 'problemRegister', 'productionFollowList'],
)

/**
 * An empty or missing text is part of every number, so a search without input offers all purchase
 * orders.
 */
const purchasesNamed = (num = '') => purchaseOrders.all(({ orderId }) => orderId.includes(num))

answer(
  api.purchaseOrderSimpleList,
  ({ name, ...paging }) =>
    pageOf(
      purchasesNamed(name).map(({ id, orderId }) => ({ id, name: orderId })),
      paging,
    ),
  ['updateJst', 'patrolCheck', 'stockProductEntryList'],
)

// The same search as for the list above, but this page sends and expects the number as `orderId`
// instead of `name`.
answer(
  fei.purchaseOrderSimpleList,
  ({ orderId, ...paging }) =>
    pageOf(
      purchasesNamed(orderId).map((order) => ({ id: order.id, orderId: order.orderId })),
      paging,
    ),
  'productionPointReceipt',
)

/** Several numbers are found as they stand, one also by a part of it. */
answer(
  findByOrderId,
  ({ orderId: typed, ...paging }) => {
    // A comma alone switches to exact search: "A1" also finds "A12", while "A1," splits into "A1"
    // and an empty text and finds just "A1".
    const numbers = typed.split(',')
    const named =
      numbers.length > 1 ? purchaseOrders.all(({ orderId }) => numbers.includes(orderId)) : purchasesNamed(typed)
    // Purchase orders without a style drop out here, before paging, so they leave no gaps on a
    // page.
    const found = named.flatMap((order) => {
      const style = orderedStyle(order)
      if (!style) return []
      const { id, orderId, categoryNum } = order
      const skuList = purchaseSkus
        .inOrder(({ purchaseOrderId }) => purchaseOrderId === id)
        .map(({ skuId, quantity }) => {
          // Code and colour come from the SKU, the quantity from the line of the purchase order.
          const { code, color } = skus.get(skuId)
          return { skuId, code, color, quantity }
        })
      const brand = brands.get(style.brandId).name
      return [{ purchaseOrderId: id, orderId, categoryId: style.id, categoryNum, brand, skuList }]
    })
    return pageOf(found, paging)
  },
  toAll,
)

/**
 * `code` is the SKU's own, `num` the number of its style. The lookups below pick from this one
 * shape, so a renamed field reaches all of them.
 */
function skuOf(skuId: number) {
  const { code, categoryId } = skus.get(skuId)
  return { skuId, code, categoryId, num: styles.get(categoryId).categoryNum }
}

answer(
  api.findByPurchaseOrderId,
  ({ purchaseOrderId }) =>
    purchaseSkus.inOrder((line) => line.purchaseOrderId === Number(purchaseOrderId)).map(({ skuId }) => skuOf(skuId)),
  ['patrolCheck', 'stockProductEntryList'],
)

answer(
  api.getCategory,
  ({ skuId }) => {
    // The page knows the style's key as `id`, hence the renaming.
    const { categoryId: id, num } = skuOf(Number(skuId))
    return { id, num }
  },
  ['patrolCheck', 'stockProductEntryList'],
)

answer(
  api.simpleSkuList,
  ({ productionOrderId }) =>
    orderLinesOf(productionOrderId).map(({ skuId }) => ({ skuId, code: skus.get(skuId).code })),
  ['productionOrderList', 'productionMaintain'],
)

// The same lines as in `simpleSkuList`, with the SKU's key sent as `id` instead of `skuId`.
answer(
  api.productionDetailList,
  ({ productionOrderId }) =>
    orderLinesOf(productionOrderId).map(({ skuId }) => ({ id: skuId, code: skus.get(skuId).code })),
  ['productionPuttingList', 'productionFollowList'],
)

answerPartners(
  api.cutNumDetail,
  ({ productionOrderId }, caller) => {
    // Has to come before the lines are read: it refuses callers who may not see the order's
    // factory, and `orderLinesOf` does not ask who is calling.
    const order = seenOrder(productionOrderId, caller)
    return orderLinesOf(productionOrderId).map(({ skuId }) => ({
      code: skus.get(skuId).code,
      cutNum: cutFor(order, skuId),
    }))
  },
  'productionOrderList',
)

/** The purchase that a scanned delivery was made for. */
answer(
  api.findPurchaseById,
  ({ flowId, skuId }) => {
    // The scan names only the delivery, so the way leads from the delivery to its production order
    // and from there to the purchase order. The SKU is looked up separately and is not compared
    // with the delivery.
    const { purchaseOrderId } = orders.get(deliveries.get(flowId).orderId)
    const { num, code, categoryId } = skuOf(Number(skuId))
    return { num, code, categoryId, purchaseOrderId, orderId: purchaseOrders.get(purchaseOrderId).orderId }
  },
  ['patrolCheck', 'stockProductEntryList'],
)

// A delivery knows only its production order, so each one's order is looked up to compare the
// purchase order.
answer(
  fei.findFlowByPurchaseId,
  ({ purchaseOrderId }) =>
    booked(({ orderId }) => orders.get(orderId).purchaseOrderId === Number(purchaseOrderId)).map(
      ({ id, deliveryType }) => ({
        flowId: id,
        deliveryNum: numbered('SH', id),
        deliveryType,
      }),
    ),
  'productionPointReceipt',
)

/** The last step of an inspection, SKU by SKU. */
answer(
  fei.lastRegisterDetail,
  ({ deliveryFlowId }) => {
    // The last share decides which step counts as the last, so the result depends on the order in
    // which `sharesOfFlow` returns them. With no shares the filter never runs its test, `at(-1)`
    // is never read and the answer is an empty list.
    const shares = sharesOfFlow(stepTypes.inspection, Number(deliveryFlowId))
    const last = shares.filter(({ stepId }) => stepId === shares.at(-1)!.stepId)
    // Several people may share a SKU at this step. The Set makes one row of them, with their work
    // put together by `doneAt` and their names joined.
    return [...new Set(last.map(({ refId }) => refId))].map((skuId) => {
      const own = last.filter(({ refId }) => refId === skuId)
      const { code, color, size, categoryId } = skus.get(skuId)
      return {
        code,
        color,
        size,
        img: styles.get(categoryId).img,
        quantity: doneAt(...own).quantity,
        username: own.map(({ userId }) => nameOf(userId)).join(','),
      }
    })
  },
  'productionPointReceipt',
)
