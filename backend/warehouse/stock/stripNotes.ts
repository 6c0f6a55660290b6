// What else is known of strips in stock: how they shrink, and which pre-printed code is on them.
import { queryPurchaseInfo } from '@/api/warehouse/depotApi'
import { purchaseOrderAddShrunk } from '@/api/warehouse/materialPurchaseApi'
import { stockedStripQuery, updateShrunkBreadth } from '@/api/warehouse/stockApi'
import type { Id } from '@/domain/id'
import { supplierNamed } from '../../partners/suppliers'
import { answer } from '../../server'
import { materials } from '../../styles/materials/materials'
import { purchaseOf, purchaseOrders } from '../purchases/purchases'
import { strips } from '../purchases/strips'
import { lying } from './stock'

// Starts from what lies in stock, so strips that are used up are left out, and a strip that lies
// in two lots gives two rows.
answer(
  stockedStripQuery,
  ({ orderId }) =>
    lying({}).flatMap(({ stripId, quantity }) => {
      const strip = stripId ? strips.get(stripId) : undefined
      // A strip need not come from a purchase; without one it has no order to compare.
      const order = strip?.purchaseRecordId ? purchaseOf(strip.purchaseRecordId).order : undefined
      // An empty list makes flatMap leave the lot out, whether it has no strip or belongs to
      // another order.
      if (!strip || order?.orderId !== orderId) return []
      const { templateName, color, unit } = materials.get(strip.templateId)
      // A strip that has not been measured is told with null, so the field is there in the answer.
      const { id, num, shrunkBreadth = null, shrunkMeter = null } = strip
      const thing = { id, num, templateName, color, unit, purchaseOrderId: order.id }
      return { ...thing, stockQuantity: quantity, shrunkBreadth, shrunkMeter }
    }),
  'majorsShrunk',
)

answer(
  updateShrunkBreadth,
  ({ strips: sent }) => {
    // The strips arrive as JSON text, and their figures may be text as well, so they are turned
    // into numbers before they are kept.
    const measured = JSON.parse(sent) as { id: Id; shrunkBreadth: Id; shrunkMeter: Id }[]
    for (const { id, shrunkBreadth, shrunkMeter } of measured)
      Object.assign(strips.get(id), {
        shrunkBreadth: Number(shrunkBreadth),
        shrunkMeter: Number(shrunkMeter),
      })
  },
  'majorsShrunk',
)

// Sets a mark on the order and nothing more; the measured figures are kept on the strips by the
// call above.
answer(
  purchaseOrderAddShrunk,
  ({ id }) => {
    purchaseOrders.get(id).shrinkageNoted = true
  },
  'majorsShrunk',
)

/** The purchase of the strip that a sequence code is stuck on. */
answer(
  queryPurchaseInfo,
  ({ num }) => {
    // Without a code no search is made, so strips that carry none cannot be found by accident.
    const strip = num ? strips.find(({ sequenceNum }) => sequenceNum === num) : undefined
    // An unknown code is answered with null and not refused.
    if (!strip) return null
    const { templateName, supplier, part, color } = materials.get(strip.templateId)
    const order = strip.purchaseRecordId ? purchaseOf(strip.purchaseRecordId).order : undefined
    // A strip without a purchase still has its material and supplier; order and style are then
    // told as empty text.
    return {
      id: strip.id,
      num,
      orderId: order?.orderId ?? '',
      categoryNum: order?.categoryNum ?? '',
      supplierName: supplierNamed(supplier),
      part,
      templateName,
      color,
      stockQuantity: strip.stockQuantity ?? '',
      stockWidth: strip.stockWidth,
    }
  },
  'printPurchaseInfo',
)
