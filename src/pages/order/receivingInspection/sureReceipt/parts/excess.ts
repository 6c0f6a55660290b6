/*
 * Checks a receipt against the most that its purchase order allows. The limit and the purchase are
 * fetched together, the new pieces are added to those already received, and a sum above the
 * maximum is explained to the user before the answer is false.
 */
import { outDiveryByPurchase, productionOvercharge } from '@/api/production/productionApi'
import { accAdd } from '@/domain/arithmetic'
import { withExcess } from '@/domain/deliveries/receiving/receipt'
import type { ReceivingFlow } from '@/domain/deliveries/receiving/receivingFlow'
import { isSameCode } from '@/domain/options'
import { purchaseKinds } from '@/domain/warehouse/purchases/purchaseOrder'
import { ask } from '@/utils/messages'

/** False when a purchase from outside takes no more pieces than that: the user has read how many. */
export async function fitsPurchase(
  { purchaseOrderType, purchaseOrderId }: ReceivingFlow,
  pieces: number,
  oneSku: boolean,
) {
  // Other kinds of order have no such maximum and pass without a request.
  if (!isSameCode(purchaseOrderType, purchaseKinds.outsourced)) return true
  const [limit, purchase] = await Promise.all([productionOvercharge(), outDiveryByPurchase({ purchaseOrderId })])
  const { outQuantity, receivedQuantity } = purchase
  const after = accAdd(pieces, receivedQuantity)
  const most = withExcess(outQuantity, limit)
  // Exactly the maximum still passes: with 110 allowed and 80 received, 30 more fit and 31 do not.
  if (after <= most) return true

  const sum = `当前确认收货的数量+采购单实际已收货总数`
  // The sum is spelled out only for a single SKU. The dialog has no way to decline, and its result
  // does not matter: the receipt is refused either way.
  await ask(
    `(${oneSku ? `${sum}=${after}` : sum})已经超过采购单外发数量，超过的部分不能大于采购单外发数量的[${limit.value1 || 0}%],\n` +
      `目前采购单允许实际收货最大数量为[${most}] 件`,
    `当前采购单外发数量为${outQuantity}件,采购单实际已收货总数为${receivedQuantity}件`,
    { no: false, yes: '知道了' },
  )
  return false
}
