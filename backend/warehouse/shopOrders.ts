// What the shop system outside wants of the company's garments.
import { updateOrderStatus } from '@/api/production/productionApi'
import { jstClothesCheck, orderStatus } from '@/api/warehouse/depotApi'
import { isSameCode } from '@/domain/options'
import { purchaseKinds, type PurchaseOrder } from '@/domain/warehouse/purchases/purchaseOrder'
import { shopChanges } from '@/domain/warehouse/purchases/shopOrder'
import { Records } from '../records'
import { Refusal } from '../refusal'
import { answer } from '../server'
import { purchaseOrders } from './purchases/purchases'

/** How many pieces customers have ordered of a SKU. */
const wanted: Record<string, number> = { 'JY2044-Q卡其S': 1, 'JY2044-Q卡其M': 4, 'JY2031-C米白M': 2 }

/**
 * A code missing from the table counts as zero wanted pieces, so callers can compute with the
 * result without checking for undefined.
 */
export const wantedPieces = (skuCode: string) => wanted[skuCode] ?? 0

answer(
  jstClothesCheck,
  ({ skuCode }) => {
    const pieces = wantedPieces(skuCode)
    // The type is 1 for exactly one wanted piece and 2 for every other count, zero included.
    // 'JY2044-Q卡其S' with 1 piece gives 1 and 1, 'JY2044-Q卡其M' with 4 gives 1 and 2, an unlisted
    // code gives 0 and 2.
    return { haveStock: pieces ? 1 : 0, type: pieces === 1 ? 1 : 2 }
  },
  'jstClothesCheck',
)

/** The shop system knows only orders of garments. */
const isKnown = ({ type }: PurchaseOrder) => type !== purchaseKinds.spareMaterials && type !== purchaseKinds.packaging

const changed = new Records<{ id: number; purchaseOrderId: number; status: string }>()

answer(
  orderStatus,
  ({ purchaseOrderId }) => {
    const order = purchaseOrders.get(purchaseOrderId)
    // An order without a recorded change is reported as 'Confirmed'.
    const status = changed.find((each) => each.purchaseOrderId === order.id)?.status ?? 'Confirmed'
    // An empty status marks an order the shop system does not have, while its creation time and
    // type are sent all the same.
    return { status: isKnown(order) ? status : '', created: order.createTime, type: Number(order.type) }
  },
  ['updateJst', 'purchaseProductEntry', 'productionReceiptByOrder', 'productionPointReceipt'],
)

answer(
  updateOrderStatus,
  ({ orderId, status }) => {
    const order = purchaseOrders.find((each) => each.orderId === orderId)
    if (!order) throw new Refusal('请选择采购单号')
    if (!isKnown(order)) throw new Refusal('聚水潭没有该采购单')
    // The request is matched by the value of a change, but what gets recorded is the status it
    // gives, because the orderStatus answer hands that back unaltered.
    const next = shopChanges.find(({ value }) => isSameCode(value, status))
    if (!next) throw new Refusal('请选择更改后的状态')
    changed.add({ purchaseOrderId: order.id, status: next.gives })
  },
  'updateJst',
)
