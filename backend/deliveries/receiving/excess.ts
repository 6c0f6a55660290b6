// How much of a purchase is received: a little more than was put out for it, where it comes from outside.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { withExcess } from '@/domain/deliveries/receiving/receipt'
import { purchaseKinds } from '@/domain/warehouse/purchases/purchaseOrder'
import { orders } from '../../production/orders/orders'
import { putOutOf } from '../../production/puttingOut/puttingOut'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { settingOf } from '../../warehouse/businessSettings'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { backAtFactory } from '../defects/returns'
import { booked, linesOf, receivedOf } from '../deliveries'

/** What the company has of a purchase: what went back to its factories to be done again doesn't count. */
function receivedFor(purchaseOrderId: number) {
  const lines = booked(({ orderId }) => orders.get(orderId).purchaseOrderId === purchaseOrderId).flatMap(({ id }) =>
    linesOf(id),
  )
  return receivedOf(lines) - sumBy(lines, backAtFactory)
}

answer(
  api.outDiveryByPurchase,
  ({ purchaseOrderId }) => ({
    outQuantity: putOutOf(Number(purchaseOrderId)),
    receivedQuantity: receivedFor(Number(purchaseOrderId)),
  }),
  'deliveryReceiveWorkbench',
)

answer(api.productionOvercharge, () => settingOf('productionOvercharge'), 'deliveryReceiveWorkbench')

/** A purchase from outside takes little more than was put out for it. */
export function checkExcess(purchaseOrderId: number, pieces: number) {
  if (pieces <= 0 || purchaseOrders.get(purchaseOrderId).type !== purchaseKinds.outsourced) return
  const most = withExcess(putOutOf(purchaseOrderId), settingOf('productionOvercharge'))
  if (receivedFor(purchaseOrderId) + pieces > most) throw new Refusal(`采购单允许实际收货最大数量为${most}件`)
}
