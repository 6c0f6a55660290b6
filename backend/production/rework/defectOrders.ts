// Notes on pieces that were spoilt on the shop floor. They move no pieces.
import * as api from '@/api/production/productionApi'
import { isPositiveWhole } from '@/domain/numberRules'
import type { DefectOrder, DefectOrderFilter, SentDefectOrder } from '@/domain/production/defectOrder'
import { nameOf } from '../../people/accounts'
import { pageOf, Records, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { containing } from '../../search'
import { answer, type Sent } from '../../server'
import { skus, styles } from '../../styles/styles'
import { now } from '../../time'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { orderLines } from '../orders/orderLines'
import { orders } from '../orders/orders'
import { orderSteps } from '../orders/orderSteps'

/**
 * What is stored is mostly ids. Batch number, SKU code, step names and people's names are looked
 * up again whenever the list is asked for.
 */
interface Note {
  id: number
  orderId: number
  skuId: number
  stepIds: number[]
  quantity: number
  userId: number
  memo: string
  createUserId: number
  createTime: string
}

export const defectOrders = new Records<Note>()

/**
 * Turns a stored note into the row that the page shows; a note with id 12 gets the number
 * CP000012. The order, SKU, purchase order and style are fetched by their ids on each call.
 */
function asListed({ id, orderId, skuId, stepIds, userId, createUserId, ...told }: Note): DefectOrder {
  const { batchNum, purchaseOrderId, categoryId } = orders.get(orderId)
  const { code, color, size } = skus.get(skuId)
  // A step id that no longer finds its step adds no name here, while productionStepId still lists
  // that id, so the two lists can differ in length.
  const names = stepIds.flatMap((stepId) => orderSteps.find((step) => step.id === stepId)?.name ?? [])
  return {
    ...told,
    id,
    num: `CP${String(id).padStart(6, '0')}`,
    productionOrderId: orderId,
    orderId: purchaseOrders.get(purchaseOrderId).orderId,
    productionBatchNum: batchNum,
    categoryNum: styles.get(categoryId).categoryNum,
    skuId,
    code,
    color,
    size,
    productionStepId: stepIds.join(','),
    stepName: names.join(','),
    userId,
    userName: nameOf(userId),
    createUserName: nameOf(createUserId),
  }
}

// Rows are built before they are filtered, because num, categoryNum and the purchase order's
// orderId exist only on the listed form.
answer(
  api.inferiorOrderList,
  (sent: Partial<Sent<DefectOrderFilter>> & Paging) =>
    pageOf(
      defectOrders
        .all()
        .map(asListed)
        .filter(containing(sent, 'orderId', 'categoryNum', 'productionBatchNum', 'num')),
      sent,
    ),
  ['productionOrderList', 'productionMaintain'],
)

/**
 * Checks and converts a form for both adding and updating. It throws before anything is returned,
 * so a refused form neither adds a note nor changes one.
 */
function typedFields({ productionOrderId, skuId, productionStepId, quantity, userId, memo }: Sent<SentDefectOrder>) {
  const { id: orderId } = orders.get(productionOrderId)
  // The SKU must stand on a line of this very order. Form values may arrive as text, hence the
  // Number.
  if (!orderLines.find((line) => line.orderId === orderId && line.skuId === Number(skuId)))
    throw new Refusal('请选择sku')
  const stepIds = productionStepId.split(',').filter(Boolean).map(Number)
  // "4,,7" becomes [4, 7] and an empty text becomes [], which is refused, as is a step that
  // belongs to another order.
  if (!stepIds.length || stepIds.some((id) => orderSteps.get(id).orderId !== orderId)) throw new Refusal('请选择工序')
  // 1 to 999 pass.
  if (!isPositiveWhole(quantity) || Number(quantity) >= 1000) throw new Refusal('请输入少于1000的正整数')
  if (!userId) throw new Refusal('请选择负责人')
  return { orderId, skuId: Number(skuId), stepIds, quantity: Number(quantity), userId: Number(userId), memo }
}

answer(
  api.inferiorOrderAdd,
  (sent, { member }) => {
    defectOrders.add({ ...typedFields(sent), createUserId: member!.id, createTime: now() })
  },
  ['inferiorOrderAdd', 'feiAddinferiorOrder'],
)

answer(
  api.inferiorOrderUpdata,
  (sent) => {
    // Only the typed fields are overwritten; createUserId and createTime aren't among them and so
    // stay as they were.
    Object.assign(defectOrders.get(sent.id), typedFields(sent))
  },
  'inferiorOrderUpdate',
)

answer(api.inferiorOrderDelete, ({ id }) => defectOrders.remove(id), 'inferiorOrderDelete')
