// The sheet of what the company has made in its own name.
import { dayOf } from '../../days'
import { labelsIn, listIn } from '../../options'
import { cuttingBedList, fabricResilienceList, packingMethod, shrinkageProductionList } from '../../styles/options'
import type { OrderSheet, SheetStyle } from './orderSheet'
import * as parts from './sheetRows'

/** A line for each size. */
function sizeChart(sheet: OrderSheet) {
  const { bySize, names } = parts.measured(sheet)
  // Sizes without measures are dropped here, and the `!` further down relies on that: with S,M,L
  // ordered and only S and M measured, two lines remain. An order without sizes of its own gets a
  // line for each key of `bySize`.
  const sizes = sheet.size ? listIn(sheet.size).filter((size) => bySize.has(size)) : [...bySize.keys()]
  // 规格 already heads the column of sizes, so a measure of that name would appear as a second
  // column with the same heading.
  const measures = names.filter((name) => name !== '规格')
  // Without measures one column with an empty heading stands beside the sizes.
  return parts.table(
    ['规格', ...(measures.length ? measures : [''])],
    sizes.map((size) => [size, ...measures.map((name) => bySize.get(size)![name])]),
  )
}

/**
 * Every option is printed, ticked or not. `includes` compares strictly, so the codes must be
 * strings like the option values.
 */
const ticks = (caption: string, options: { value: string; label: string }[], codes: string[]): parts.SheetRow => ({
  cells: [[caption]],
  strong: true,
  ticks: options.map(({ value, label }) => ({ label, isOn: codes.includes(value) })),
})

/**
 * The stored list may mix numbers and strings; [1,"2"] becomes '1' and '2', ready for the
 * comparison in `ticks`. An empty text counts as an empty list, where `JSON.parse` alone would
 * throw.
 */
const codesIn = (json: string) => (JSON.parse(json || '[]') as (string | number)[]).map(String)

export function orderSheetRows(sheet: OrderSheet, style: SheetStyle): parts.SheetRow[] {
  // The fallback is needed because destructuring undefined throws; the names then simply stay
  // empty.
  const { createUser, typographer, designer } = sheet.productionUserVo ?? {}
  const materials = sheet.majorList ?? []
  // These codes are joined by commas, not kept as JSON, hence `listIn` and not `codesIn`. The list
  // is read up front because it also decides whether its row appears at all.
  const resilience = listIn(sheet.fabricResilience)
  // The array's order is the order on the sheet. Quantities take their columns from the order's
  // own sizes and fall back to the size group. The rows for shrinkage and cutting stay even when
  // nothing is ticked, whereas those for resilience and leftover cloth vanish when empty.
  return [
    { cells: [['生产下单日期：', sheet.createTime]] },
    ...parts.compositions(sheet, style),
    {
      cells: [
        ['款号：', sheet.categoryNum],
        ['采购单号：', sheet.orderId],
      ],
    },
    {
      cells: [
        ['交货日期：', dayOf(sheet.deliveryDate)],
        ['包装方式：', labelsIn(packingMethod, sheet.packingMethod).join()],
      ],
    },
    ...parts.factories(sheet),
    { img: sheet.img, cells: [['款式备注：', sheet.categoryMemo]] },
    ...parts.quantities(sheet, sheet.size ? listIn(sheet.size) : (sheet.sizeGroup ?? [])),
    ...parts.memos(sheet),
    ...sizeChart(sheet),
    ...parts.materialRows(materials, ({ majorColor, color }) => majorColor || color),
    ...parts.craftRows(style),
    { cells: [['[工艺要求]：']], strong: true, html: style.demands || sheet.crafts },
    ticks('[版面料缩水生产参考]：', shrinkageProductionList, codesIn(sheet.shrinkageProduction)),
    ticks('[面料裁床要求]：', cuttingBedList, codesIn(sheet.cuttingBed)),
    ...parts.unless(!resilience.length, ticks('[面料弹力]：', fabricResilienceList, resilience)),
    ...parts.unless(!sheet.remainClothMemo, { cells: [['[留布说明]：', sheet.remainClothMemo]], strong: true }),
    ...parts.keyPoints(sheet),
    {
      cells: [
        ['制单：', createUser],
        ['版师：', typographer],
      ],
    },
    { cells: [['设计师：', designer], ['采购主管：']] },
  ]
}
