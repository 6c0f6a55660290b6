/*
 * Lets the receiver accept a delivery's counted pieces, hold them for the factory to check, or
 * give them a position. The receiving and holding actions first join the typed counts with what is
 * stored, then look for faults, ask where needed and send. Counts are settled only after the
 * sending has succeeded, and `posting` is given `renew` for the list behind the page.
 */
import { saveDepot } from '@/api/production/feiApi'
import { productionHang, receivGoods } from '@/api/production/productionApi'
import { parsePosition } from '@/api/scannedCodes'
import { isTailReceiveDepot } from '@/api/warehouse/depotApi'
import { agreesToChange } from '@/components/actions/agrees'
import { scanText } from '@/components/scan/scanCode'
import { sumBy } from '@/domain/arithmetic'
import { asCounts, countsText, totalOf } from '@/domain/deliveries/receiving/counting'
import { countFault, isAgreed, notAgreed } from '@/domain/deliveries/receiving/receipt'
import {
  signStatuses,
  type DeliverySku,
  type HoldLine,
  type ReceiptLine,
  type ReceivingFlow,
} from '@/domain/deliveries/receiving/receivingFlow'
import { isTyped, isWhole } from '@/domain/numberRules'
import { ask, toast, toastSuccess } from '@/utils/messages'
import { posting } from '@/utils/sending/posting'
import { sendOnce } from '@/utils/sending/sendOnce'
import { fitsPurchase } from './excess'
import { held, received } from './skusNow'
import type { ReceiverCounts } from './useTypedCounts'

const otherPlace = '只支持扫尾部收货设置的默认仓库的仓位二维码'

/** What the receiver decides about the counted pieces of a delivery. */
export function useReceipt(delivery: () => ReceivingFlow, counts: ReceiverCounts, renew: () => unknown) {
  // The position is checked before it is saved: one outside the default depot for finishing
  // receipts ends with a message, and nothing is stored.
  const lieAt = posting({ renew }, async ({ deliveryId }: DeliverySku, depotDetailId: string) => {
    if (Number(await isTailReceiveDepot({ depotDetailId })) !== 1) return toast(otherPlace)
    await saveDepot({ deliveryIds: deliveryId, depotDetailId })
    toastSuccess('确认位置成功')
  })

  // Looked up at each call, so the same helper gives the old counts before a join and the new ones
  // after it.
  const typedOf = (sku: DeliverySku) => counts.of(sku, delivery())
  const toldOf = (sku: DeliverySku) => [sku.code, countsText(typedOf(sku))] as const
  // Held SKUs are still open; only received ones drop out.
  const open = () => delivery().detail.filter(({ signStatus }) => signStatus !== signStatuses.received)

  // Empty fields are passed over, so a SKU with just its good pieces typed is fine. Returns
  // undefined when there is no fault.
  function numberFault(skus: DeliverySku[]) {
    const typed = skus.flatMap((sku) => Object.values(typedOf(sku)))
    if (!typed.filter(isTyped).every(isWhole)) return isWhole.message
  }

  /** A colleague may have counted again since the receiver has read it. */
  async function agreesToCounts(skus: DeliverySku[]) {
    // Must be taken before the join. Read afterwards, both sides would hold the new counts and a
    // colleague's change would go unnoticed.
    const shown = skus.map(toldOf)
    return (await counts.join(delivery())) && agreesToChange(shown, skus.map(toldOf))
  }

  // Shared end of both ways to receive. The purchase limit comes before the confirmation, so
  // nobody is asked about a receipt that would be refused; when either says no, nothing is sent
  // and the typed counts stay.
  async function receive(skus: DeliverySku[], confirms: (goesToFinishing: boolean) => Promise<boolean>) {
    const { outBatchId, endStepNumber } = delivery()
    const lines = skus.map((sku): ReceiptLine => {
      const { quantity, inferiorQuantity, reworkQuantity } = asCounts(typedOf(sku))
      return {
        flowId: sku.flowId,
        skuId: sku.skuId,
        number: totalOf(typedOf(sku)),
        qualifiedQuantity: quantity,
        inferiorQuantity,
        reworkQuantity,
        outBatchId: outBatchId || '',
      }
    })
    const pieces = sumBy(lines, 'number')
    if (!(await fitsPurchase(delivery(), pieces, skus.length === 1))) return
    // With `endStepNumber` 2 the delivery goes to finishing and `type` is 0; with 0 it goes to
    // quality inspection and `type` is 1.
    const goesToFinishing = endStepNumber > 0
    if (!(await confirms(goesToFinishing))) return
    const sent = { jsonStr: JSON.stringify(lines), type: goesToFinishing ? (0 as const) : (1 as const) }
    // After a lost answer, the lines found received by now are compared with those sent. `type`
    // can't be read back that way, so it is named as untold.
    await sendOnce(receivGoods, sent, async ({ jsonStr }) => [{ jsonStr: await received(JSON.parse(jsonStr)) }], {
      untold: ['type'],
    })
    counts.settle(skus, delivery())
    toastSuccess('确认收货成功')
  }

  return {
    /** All that is still open, once the factory has agreed to the receiver's counts. */
    receiveAll: posting({ renew }, async () => {
      if (!(await agreesToCounts(open()))) return
      // Unless the delivery is marked as agreed, a single open SKU without the factory's agreement
      // stops the whole receipt.
      if (!delivery().isAgreement && !open().every(({ confirmStatus }) => isAgreed(confirmStatus)))
        return toast(notAgreed)
      const fault = numberFault(open())
      if (fault) return toast(fault)
      // SKUs without pieces are left out unless they are held. Of three open ones with 5, 0 and 0
      // pieces, the last one held, the first and the last are received.
      const counted = open().filter((sku) => totalOf(typedOf(sku)) || sku.signStatus === signStatuses.held)
      if (!counted.length) return toast('确认时,请输入数据')
      await receive(counted, (goesToFinishing) =>
        ask(
          goesToFinishing ? '您外发时有未外发的尾部工序,确认收货后该订单将自动转收尾' : '确认收货后该订单将自动转质检',
        ),
      )
    }),

    receiveSku: posting({ renew }, async (sku: DeliverySku) => {
      if (!(await agreesToCounts([sku]))) return
      // The check against the SKU itself runs only once the numbers are known to be whole.
      const fault = numberFault([sku]) ?? countFault(sku, asCounts(typedOf(sku)), delivery().isAgreement)
      if (fault) return toast(fault)
      // A single SKU needs no further question, so the confirmation is answered at once.
      await receive([sku], async () => true)
    }),

    /** The factory has to check the counts of all that is open. */
    hold: posting({ renew }, async () => {
      // Only joins the counts; unlike receiving, holding does not ask about what a colleague has
      // changed.
      if (!(await counts.join(delivery()))) return
      const skus = open()
      const isMissing = (sku: DeliverySku) => !totalOf(typedOf(sku))
      if (delivery().detail.every(isMissing)) return toast('收货不能为0')
      const fault = numberFault(skus)
      if (fault) return toast(fault)
      // SKUs without pieces are listed in the question. If the user agrees, they are sent along
      // with the others, so the factory sees that they are missing.
      const missing = skus.filter(isMissing).map(({ code }) => [code, '收货0件'] as const)
      if (missing.length && !(await ask('是否确认没有收到？', undefined, { about: missing }))) return
      const lines = skus.map((sku): HoldLine => {
        const { quantity, inferiorQuantity, reworkQuantity } = asCounts(typedOf(sku))
        return {
          flowId: sku.flowId,
          skuId: sku.skuId,
          signQualifiedQuantity: quantity,
          signInferiorQuantity: inferiorQuantity,
          signReworkQuantity: reworkQuantity,
          outBatchId: delivery().outBatchId || '',
        }
      })
      // After a lost answer, a line counts as held only while the factory has not responded to it.
      await sendOnce(productionHang, { jsonStr: JSON.stringify(lines) }, async ({ jsonStr }) => [
        { jsonStr: await held(JSON.parse(jsonStr)) },
      ])
      counts.settle(skus, delivery())
      toastSuccess('挂起成功')
    }),

    /** Asks for the position's label. */
    async place(sku: DeliverySku) {
      // A label that yields no position id gets the same message as a position in another depot.
      const { id } = parsePosition({ result: await scanText() })
      return id ? lieAt(sku, id) : toast(otherPlace)
    },
  }
}
