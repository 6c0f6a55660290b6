// The material of a purchase order whose crafts are paid by its quantity.
import { craftFeePurchasList } from '@/api/production/productionApi'
import { accDiv, Mul, sumBy } from '@/domain/arithmetic'
import { isKilograms, metresPerYard, units } from '@/domain/warehouse/units'
import { answer } from '../../server'
import { billOf } from '../../styles/materials/billsOfMaterials'
import { materials } from '../../styles/materials/materials'
import { crafts } from '../../styles/steps/crafts'
import { purchaseLines, purchaseOrders, purchaseRecords } from '../../warehouse/purchases/purchases'

answer(
  craftFeePurchasList,
  ({ purchaseOrderId }) => {
    const { id, categoryId } = purchaseOrders.get(purchaseOrderId)
    const bill = billOf(categoryId).filter(({ stepId }) => stepId)
    return purchaseLines
      .all((line) => line.purchaseOrderId === id)
      .flatMap((line) => {
        const needed = bill.find((each) => each.templateId === line.templateId && each.supplierColor === line.color)
        if (!needed) return []
        const { templateName, img, type, unit } = materials.get(line.templateId)
        const metres = unit === units.yards ? Mul(line.count, metresPerYard) : unit === units.metres ? line.count : 0
        return {
          img,
          part: needed.part,
          type,
          color: line.color,
          unit,
          templateName,
          actualNum: sumBy(
            purchaseRecords.all(({ detailId }) => detailId === line.id),
            'quantity',
          ),
          shouldEntryMeter: metres,
          shouldEntryMa: accDiv(metres, metresPerYard),
          shouldEntryKg: isKilograms(unit) ? line.count : 0,
          stepName: needed.stepId
            .split(',')
            .map((craft) => crafts.get(craft).name)
            .join(),
        }
      })
  },
  'productionPuttingList',
)
