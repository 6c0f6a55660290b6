// The material of a purchase order whose crafts are paid by its quantity.
import { craftFeePurchasList } from '@/api/production/productionApi'
import { accDiv, accSub, keepTwoDecimal, sumBy } from '@/domain/arithmetic'
import { dueQuantity } from '@/domain/warehouse/purchases/receipt'
import { isKilograms, isLength, metresPerYard } from '@/domain/warehouse/units'
import { answer } from '../../server'
import { billOf } from '../../styles/materials/billsOfMaterials'
import { materials } from '../../styles/materials/materials'
import { crafts } from '../../styles/steps/crafts'
import { purchaseLines, purchaseOrders, recordsOf } from '../../warehouse/purchases/purchases'

answer(
  craftFeePurchasList,
  ({ purchaseOrderId }) => {
    const { id, categoryId } = purchaseOrders.get(purchaseOrderId)
    // Only materials that are tied to a step count here; the rest of the bill is dropped.
    const bill = billOf(categoryId).filter(({ stepId }) => stepId)
    return purchaseLines
      .all((line) => line.purchaseOrderId === id)
      .flatMap((line) => {
        // Template and colour must both agree, and the first such entry of the bill gives the part
        // and the steps. A purchase line without one yields an empty list, which flatMap leaves
        // out.
        const needed = bill.find((each) => each.templateId === line.templateId && each.supplierColor === line.color)
        if (!needed) return []
        const { templateName, img, type, unit } = materials.get(line.templateId)
        const records = recordsOf(line)
        // What went back is taken off first, in quantity and in strips: 100 received and 8
        // returned count as 92. The actualNum below remains the 100.
        const due = dueQuantity({
          unit,
          spaceDifference: line.spaceDifference,
          quantity: accSub(sumBy(records, 'quantity'), sumBy(records, 'backNumber')),
          strips: accSub(sumBy(records, 'stripNum'), sumBy(records, 'backStrip')),
        })
        // The due quantity is shown as metres or as kilograms depending on the unit, with 0 in the
        // other; a unit that is neither shows 0 in both. Yards are worked out from the metres
        // already rounded.
        const metres = isLength(unit) ? keepTwoDecimal(due) : 0
        return {
          img,
          part: needed.part,
          type,
          color: line.color,
          unit,
          templateName,
          actualNum: sumBy(records, 'quantity'),
          shouldEntryMeter: metres,
          shouldEntryMa: keepTwoDecimal(accDiv(metres, metresPerYard)),
          shouldEntryKg: isKilograms(unit) ? keepTwoDecimal(due) : 0,
          stepName: needed.stepId
            .split(',')
            .map((craft) => crafts.get(craft).name)
            .join(),
        }
      })
  },
  'productionPuttingList',
)
