import { mobileDeliveryList } from '@/api/production/productionApi'
import { signStatuses, type DeliverySku } from '@/domain/deliveries/receiving/receivingFlow'

type Line = Pick<DeliverySku, 'flowId' | 'skuId'>

/** Some SKUs as they stand at the receipt: after a lost answer that tells whether their counts have arrived. */
async function skusNow(lines: readonly Line[], isMeant: (sku: DeliverySku) => boolean) {
  const ids = [...new Set(lines.map(({ flowId }) => flowId))]
  const flows = await Promise.all(ids.map((flowId) => mobileDeliveryList({ flowId, currentPage: 1, pageSize: 1 })))
  const skus = flows.flatMap(({ data }) => data).flatMap(({ detail }) => detail)
  return skus.filter(
    (sku) => lines.some(({ flowId, skuId }) => sku.flowId === flowId && sku.skuId === skuId) && isMeant(sku),
  )
}

export const received = (lines: readonly Line[]) =>
  skusNow(lines, ({ signStatus }) => signStatus === signStatuses.received)

/** The factory has not answered yet. */
export const held = (lines: readonly Line[]) =>
  skusNow(lines, ({ signStatus, confirmStatus }) => signStatus === signStatuses.held && confirmStatus === '')

export const signed = (lines: readonly Line[]) =>
  skusNow(lines, ({ signStatus }) => signStatus !== signStatuses.unsigned)
