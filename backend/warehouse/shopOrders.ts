// What the shop system outside wants of the company's garments.
import { jstClothesCheck, orderStatus } from '@/api/depotApi'
import { answer } from '../server'
import { purchaseOrders } from './purchases/purchases'

/** How many pieces customers have ordered of a SKU. */
const wanted: Record<string, number> = { 'JY2044-Q卡其S': 1, 'JY2044-Q卡其M': 4, 'JY2031-C米白M': 2 }

answer(
  jstClothesCheck,
  ({ skuCode }) => {
    const pieces = wanted[skuCode] ?? 0
    return { haveStock: pieces ? 1 : 0, type: pieces === 1 ? 1 : 2 }
  },
  'jstClothesCheck',
)

answer(orderStatus, ({ purchaseOrderId }) => {
  const { createTime: created, type } = purchaseOrders.get(purchaseOrderId)
  return { status: 'Confirmed', created, type: Number(type) }
})
