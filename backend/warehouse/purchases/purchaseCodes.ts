// The codes on the labels of what suppliers deliver, and what a scanned one names.
import { purchaseRecordGetScanInfo } from '@/api/warehouse/materialPurchaseApi'
import { fullPackagingCode, purchasedMaterialCode, purchasedStripCode } from '@/domain/codes/warehouseLabels'
import type { Strip } from '@/domain/warehouse/purchases/strip'
import { offerCodes } from '../../scannable'
import { answer, toAll } from '../../server'
import { materials } from '../../styles/materials/materials'
import { packagings } from '../../styles/materials/packaging'
import { isOfMaterial, purchaseLines, purchaseOf, purchaseOrders, purchaseRecords } from './purchases'
import { strips } from './strips'

/** The text on a label of the record: its own, or that of one of its strips. */
export function purchaseCode(recordId: number, strip?: Strip) {
  // Both kinds of code carry the order's type, which the record doesn't hold itself; purchaseOf
  // finds it by way of the line.
  const { type } = purchaseOf(recordId).order
  return strip ? purchasedStripCode(recordId, strip.num, type) : purchasedMaterialCode(recordId, type)
}

export function packagingPurchaseCode(recordId: number) {
  // Goes to the line directly, as purchaseOf would also look up a material, and packaging lines
  // have none: their templateId is 0.
  const { detailId } = purchaseRecords.get(recordId)
  return fullPackagingCode({ detailId, recordId, purchaseOrderId: purchaseLines.get(detailId).purchaseOrderId })
}

// Handed over as a function, so the codes are made from the records as they stand when it is
// called.
offerCodes(() =>
  purchaseRecords.all().flatMap((record) => {
    // Has to come before purchaseOf below, for the same lack of a material.
    if (!isOfMaterial(record)) {
      const { name } = packagings.get(purchaseLines.get(record.detailId).materialId)
      return [{ title: `到货 ${name}`, text: packagingPurchaseCode(record.id) }]
    }
    const { material } = purchaseOf(record.id)
    const own = strips.all((each) => each.purchaseRecordId === record.id)
    // A delivery with strips offers one code for each strip and none for the whole; only a
    // delivery without strips offers its own.
    if (!own.length) return [{ title: `到货 ${material.templateName}`, text: purchaseCode(record.id) }]
    return own.map((strip) => ({
      title: `条 ${strip.num} ${material.templateName}`,
      text: purchaseCode(record.id, strip),
    }))
  }),
)

answer(
  purchaseRecordGetScanInfo,
  ({ recordId }) => {
    const line = purchaseLines.get(purchaseRecords.get(recordId).detailId)
    const { id: purchaseOrderId, orderId } = purchaseOrders.get(line.purchaseOrderId)
    const ids = { detailId: line.id, purchaseOrderId, orderId }
    // Packaging has no template to name, so the answer ends with the three ids.
    if (!line.templateId) return ids
    return { ...ids, templateId: line.templateId, templateName: materials.get(line.templateId).templateName }
  },
  toAll,
)
