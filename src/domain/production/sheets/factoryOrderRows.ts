// The sheet of what one factory makes as a whole.
import { dayOf } from '../../days'
import { labelsIn } from '../../options'
import { tolerance } from '../../styles/form/sizeChart'
import { packingMethod } from '../../styles/options'
import { unitList } from '../../warehouse/units'
import type { BatchSheet, SheetMaterial, SheetStyle } from './orderSheet'
import * as parts from './sheetRows'

/** A line for each measure. */
function measureChart(sheet: BatchSheet) {
  // `bySize` holds the measures under each size, while `names` lists the measures that become the
  // lines here.
  const { bySize, names } = parts.measured(sheet)
  // The tolerance is kept in `bySize` like one more size, so adding its key as the last column is
  // enough to show it.
  const columns = [...(sheet.sizeGroup ?? []), tolerance]
  // A size that wasn't measured leaves its cell undefined: with S, M and L in the group but only S
  // and M measured, 衣长 gives 62, 64, undefined and then the tolerance 1.
  return parts.table(
    ['部位', ...columns],
    names.map((name) => [name, ...columns.map((size) => bySize.get(size)?.[name])]),
  )
}

/** Material that follows itself is told once. */
const withoutRepeats = (materials: SheetMaterial[]) => {
  // The key has to be a string, since two arrays with equal contents would still differ under
  // `!==`. Consumption, memo and the other fields play no part in it.
  const key = ({ part, color, supplierName, templateName }: SheetMaterial) =>
    JSON.stringify([part + color, supplierName, templateName])
  // Only direct neighbours are compared, so A, A, B, A becomes A, B, A. The first entry has no
  // predecessor and stays; the comparison runs on the unfiltered list, so a run of three also
  // shrinks to one.
  return materials.filter((material, place) => !place || key(material) !== key(materials[place - 1]))
}

/** `isPurchase`: the sheet of the purchase order, not of one production order. */
export function batchSheetRows(sheet: BatchSheet, style: SheetStyle, isPurchase: boolean): parts.SheetRow[] {
  const { netWeight, majorList, listMemo } = sheet
  // The list can be absent in the data although its type doesn't say so, and `withoutRepeats`
  // calls `filter` on it.
  const materials = majorList ?? []
  // Rows are printed in the order of this array, and a spread part may add none. `isPurchase`
  // changes two things only: which delivery day is shown and whether repeated material is dropped.
  // An empty net weight is passed on as it is, so no lone "g" appears, and the style's demands
  // take the place of the order's crafts whenever there are any.
  return [
    {
      cells: [
        ['外发批次：', sheet.outBatchNum],
        ['生产工厂：', sheet.factoryName],
      ],
    },
    {
      cells: [
        ['采购单号：', sheet.orderId],
        ['款号：', sheet.categoryNum],
      ],
    },
    ...parts.compositions(sheet, style),
    { cells: [['生产下单日期：', sheet.createTime]] },
    {
      cells: [
        ['交货日期：', dayOf(isPurchase ? sheet.recentDeliveryDate : sheet.deliveryDate)],
        ['跟单员：', sheet.selfMerchandiser],
      ],
    },
    {
      cells: [
        ['包装方式：', labelsIn(packingMethod, sheet.packingMethod).join()],
        ['衣服净重：', netWeight && `${netWeight}g`],
      ],
    },
    ...parts.factories(sheet),
    { img: sheet.img, cells: [['款式备注：', sheet.categoryMemo]] },
    ...parts.quantities(sheet, sheet.sizeGroup ?? []),
    ...parts.memos(sheet),
    { cells: [['大货验收测量示意图：']], picture: sheet.measureMethodImg },
    ...measureChart(sheet),
    ...parts.materialRows(isPurchase ? withoutRepeats(materials) : materials, ({ majorColor }) => majorColor),
    ...parts.table(
      ['部位', '款式颜色', '物料名称/颜色/规格大小', '单位', '备注'],
      (listMemo ?? []).map(({ part, categoryColor, specInfo, unit, memo }) => [
        part,
        categoryColor,
        specInfo,
        unitList[unit],
        memo,
      ]),
    ),
    ...parts.craftRows(style),
    { cells: [['[生产要求]：']], strong: true, html: style.demands || sheet.crafts },
    ...parts.keyPoints(sheet),
  ]
}
