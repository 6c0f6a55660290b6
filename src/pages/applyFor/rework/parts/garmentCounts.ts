// What is known of the garments in the lines of an application.
import { findBySkuId, getBilledInfo } from '@/api/approvals/applicationApi'
import { useKnown } from '@/components/forms/useKnown'
import type { GarmentLine } from '@/domain/approvals/kinds/offShelf'

/** The pieces in stock; nothing until they are known. */
export const useStock = (lines: () => readonly GarmentLine[]) =>
  useKnown(
    lines,
    ({ skuId }) => skuId && { skuId },
    async (sku) => (await findBySkuId(sku)) ?? 0,
  )

/** The pieces that the factory has been paid for. */
export function useSettled(lines: () => readonly GarmentLine[], factoryId: number | '') {
  const billOf = useKnown(lines, ({ skuId, orderId }) => skuId && { skuId, orderId, factoryId }, getBilledInfo)
  return (line: GarmentLine) => billOf(line)?.payQuantity || ''
}
