// The sheet that tells the makers of an order all that it asks of them, laid out as on paper: for what the company has
// made in its own name, and for what one factory makes as a whole.
import { accAdd, sumBy } from '../arithmetic'
import { labelsIn, listIn } from '../options'
import { measuresIn, tolerance } from '../styles/form/sizeChart'
import { compositionsIn, printedCompositions } from '../styles/materials/inspectionNotes'
import { cuttingBedList, fabricResilienceList, packingMethod, shrinkageProductionList } from '../styles/options'
import type { ShownCraft } from '../styles/steps'
import type { PrintedMaterial, UsedLogo } from '../styles/styleDetail'
import { unitList } from '../warehouse/units'
import { typeListFun } from './options'

/**
 * A material line as either sheet prints it. `supplierName` is never printed; it only helps to
 * tell one line from the next when repeats are dropped.
 */
interface SheetMaterial {
  part: string
  orderColor: string
  templateName: string
  majorColor: string
  color: string
  unit: number
  outNumber: number | ''
  consumption: number | ''
  /** Joined by ",". */
  stepName: string
  memo: string
  supplierName?: string
}

/**
 * What both sheets share. The lists of factories, colours, sizes and materials are typed as
 * present, yet the code below reads them with an empty fallback, so a missing one yields no lines
 * instead of an exception.
 */
interface AnySheet {
  brand: string
  createTime: string
  categoryNum: string
  /** The purchase order's number. */
  orderId: string
  deliveryDate: string
  /** Codes of `packingMethod`, joined by ",". */
  packingMethod: string
  factoryVoList: { factoryName: string; productionType: string }[]
  img: string
  categoryMemo: string
  /** Pieces by colour and size. */
  producOrderDetailList: Record<string, Record<string, number>>
  orderMemo: string
  purchaseMemo: string
  /** Those of the style's size group. */
  sizeGroup: string[]
  /** JSON: see `StyleExtension`. */
  sizes: string
  majorList: SheetMaterial[]
  minor: string
  ingredients: string
  crafts: string
  pointToNote: string
  categoryId: number
  /** The style that this one was copied from. */
  sourceCategoryId: number | ''
  classId: number | ''
  brandId: number | ''
}

/**
 * `size` chooses the columns of the quantities and the lines of the size chart. While it is empty,
 * the quantities fall back to `sizeGroup` and the chart to every measured size.
 */
export interface OrderSheet extends AnySheet {
  /** The order's own sizes, joined by ",". */
  size: string
  /** JSON lists of codes. */
  shrinkageProduction: string
  cuttingBed: string
  /** Codes, joined by ",". */
  fabricResilience: string
  remainClothMemo: string
  productionUserVo: { createUser: string; typographer: string; designer: string }
}

export interface BatchSheet extends AnySheet {
  outBatchNum: string
  factoryName: string
  selfMerchandiser: string
  /** Grams. */
  netWeight: number | string
  measureMethodImg: string
  /** What was bought for the order. */
  listMemo: { part: string; categoryColor: string; specInfo: string; unit: number; memo: string }[]
  recentDeliveryDate: string
}

/** What the style itself tells. */
export interface SheetStyle {
  crafts: ShownCraft[]
  /** With markup; it goes before the order's. */
  demands: string
  materials: PrintedMaterial[]
}

type Text = string | number | undefined

/**
 * Cells belong to columns by position alone, so a change to the columns needs the same change in
 * the rows.
 */
interface SheetTable {
  columns: string[]
  rows: Text[][]
}

/** One line of the paper: some of these, from top to bottom. */
export interface SheetRow {
  /** Side by side, after a small picture. */
  cells?: (readonly [caption: string, text?: Text])[]
  img?: string
  /** In full width. */
  picture?: string
  strong?: boolean
  ticks?: { label: string; isOn: boolean }[]
  table?: SheetTable
  /** With markup. */
  html?: string
}

/** Only what has a row is drawn. */
const table = (columns: string[], rows: Text[][]): SheetRow[] => (rows.length ? [{ table: { columns, rows } }] : [])
/**
 * The rows are arguments and so are built even when they are then dropped; the expressions passed
 * in have to cope with the empty value too.
 */
const unless = (isEmpty: boolean, ...rows: SheetRow[]) => (isEmpty ? [] : rows)

/**
 * Keeps what stands before the first space: "2026-12-31 08:00:00" becomes "2026-12-31", and a
 * missing time becomes an empty text.
 */
const dayOf = (time?: string) => (time ?? '').split(' ')[0]
/**
 * The position of a name is its code in `productionType`: 0, 1, 2. Another order here would rename
 * the stages of existing orders.
 */
const stageNames = ['裁床', '车间', '尾部']

function factoryNames({ factoryVoList }: AnySheet) {
  const named = (factoryVoList ?? []).flatMap(({ factoryName, productionType }) => {
    // The codes are compared as whole texts, and the names come out in the order of `stageNames`,
    // not of the codes. With "2,0" the factory is told as （裁床、尾部）-name; with no known code it is
    // left out altogether.
    const stages = stageNames.filter((_name, type) => listIn(String(productionType)).includes(String(type)))
    return stages.length ? `（${stages.join('、')}）-${factoryName}` : []
  })
  return named.join('、')
}

/**
 * The keys of the quantities are the order's colours. A missing record gives none, which also
 * keeps `quantities` from indexing into it.
 */
const coloursIn = ({ producOrderDetailList }: AnySheet) => Object.keys(producOrderDetailList ?? {})

function compositions(sheet: AnySheet, { materials }: SheetStyle): SheetRow[] {
  const printed = printedCompositions(materials)
  // Compositions that come from the style's materials win, side by side on one line. Only without
  // them are the sheet's own two texts, for fabric and for lining, taken apart.
  if (printed.length) return [{ cells: printed.map(({ part, text }) => [`${part}：`, text]) }]
  // A label with a "：" starts a new line and the others follow after a space, so "A：", "x", "B：",
  // "y" become "A： x" above "B： y". The first label gets no separator, because the text before it
  // is still empty.
  const labelsOf = (text: string) =>
    compositionsIn(text, ...coloursIn(sheet)).reduce(
      (all, label) => all + (all && (label.includes('：') ? '\n' : ' ')) + label,
      '',
    )
  return [{ cells: [['面料成分:', labelsOf(sheet.minor)]] }, { cells: [['里料成分:', labelsOf(sheet.ingredients)]] }]
}

function quantities(sheet: AnySheet, sizes: string[]): SheetRow[] {
  // Adds up all sizes recorded for the colour, whether or not they have a column. With S: 2 and M:
  // 3 for red and S: 1 for blue, the rows end in 5 and 1, and the total below is 6.
  const sumOf = (color: string) => Object.values(sheet.producOrderDetailList[color]).reduce<number>(accAdd, 0)
  const rows = coloursIn(sheet).map((color) => [
    color,
    ...sizes.map((size) => sheet.producOrderDetailList[color][size]),
    sumOf(color),
  ])
  const total = sumBy(coloursIn(sheet), sumOf)
  // The table disappears when no colour is ordered, but the line with the total stays.
  return [...table(['下单颜色', ...sizes, '每色合计'], rows), { cells: [['总下单数:', total]], strong: true }]
}

/**
 * The order's memo keeps its line even when empty; the purchase memo has one only when there is
 * something to tell.
 */
const memos = ({ orderMemo, purchaseMemo }: AnySheet): SheetRow[] => [
  { cells: [['下单备注:', orderMemo]], strong: true },
  ...unless(!purchaseMemo, { cells: [['采购备注：', purchaseMemo]] }),
]

/** What a garment measures, by size; and the order in which that is told. */
function measured({ sizes }: AnySheet) {
  const { bySize, inOrder } = measuresIn(sizes)
  // Without a stated order, the measures of the first size set it, in the order of their keys.
  // With no sizes at all the list is empty.
  return { bySize, names: inOrder.length ? inOrder : Object.keys([...bySize.values()][0] ?? {}) }
}

/** A line for each size. */
function sizeChart(sheet: OrderSheet) {
  const { bySize, names } = measured(sheet)
  // Sizes that were never measured are dropped here, which is what lets the lookup below assume
  // that each size is in `bySize`.
  const sizes = sheet.size ? listIn(sheet.size).filter((size) => bySize.has(size)) : [...bySize.keys()]
  // The first column already has this heading, so a measure of that name would be printed twice.
  // When no measure is left, one column with a blank heading stands beside the sizes.
  const parts = names.filter((name) => name !== '规格')
  return table(
    ['规格', ...(parts.length ? parts : [''])],
    sizes.map((size) => [size, ...parts.map((name) => bySize.get(size)![name])]),
  )
}

/** A line for each measure. */
function measureChart(sheet: BatchSheet) {
  const { bySize, names } = measured(sheet)
  // The tolerance is looked up in `bySize` under its own key, just like a size, and so becomes the
  // last column. A size without measures keeps its column with empty cells.
  const columns = [...(sheet.sizeGroup ?? []), tolerance]
  return table(
    ['部位', ...columns],
    names.map((name) => [name, ...columns.map((size) => bySize.get(size)?.[name])]),
  )
}

/**
 * The caller picks the colour, since the sheets differ: the order sheet falls back from
 * `majorColor` to `color`, the batch sheet prints `majorColor` only.
 */
const materialRows = (materials: SheetMaterial[], colourOf: (material: SheetMaterial) => string) =>
  table(
    ['部位', '下单颜色', '品名/编码', '物料颜色', '计量单位', '出的米数', '用量', '面料工艺', '备注'],
    materials.map((material) => [
      material.part,
      material.orderColor,
      material.templateName,
      colourOf(material),
      unitList[material.unit],
      material.outNumber,
      material.consumption,
      listIn(material.stepName).join('、'),
      material.memo,
    ]),
  )

/**
 * The type is matched strictly against the list; a craft of an unknown type keeps its row, with
 * the first cell empty.
 */
const craftRows = ({ crafts }: SheetStyle) =>
  table(
    ['工艺类别', '工艺名称', '备注'],
    crafts.map(({ type, name, technical }) => [
      typeListFun().find(({ value }) => value === type)?.title,
      name,
      technical,
    ]),
  )

/**
 * Every option is listed, ticked or not, so the paper also shows what was not asked for. `codes`
 * must be texts, as the values of the options are.
 */
const ticks = (caption: string, options: { value: string; label: string }[], codes: string[]): SheetRow => ({
  cells: [[caption]],
  strong: true,
  ticks: options.map(({ value, label }) => ({ label, isOn: codes.includes(value) })),
})

/**
 * The list may mix numbers and texts: [1,"3"] becomes "1" and "3", without which the strict
 * comparison in `ticks` would miss the 1. Empty input counts as an empty list; text that is not
 * JSON throws, and then no sheet is built.
 */
const codesIn = (json: string) => (JSON.parse(json || '[]') as (string | number)[]).map(String)

const keyPoints = ({ pointToNote }: AnySheet) =>
  unless(!pointToNote, { cells: [['[重点/风险]：']], strong: true, html: pointToNote })

const factories = (sheet: AnySheet) => unless(!factoryNames(sheet), { cells: [['外发加工厂：', factoryNames(sheet)]] })

export const sheetTitle = ({ brand }: AnySheet) => `${brand || ''}大货生产制单表`

/**
 * The order of the array is the order on paper. Helpers that may have nothing to tell return an
 * empty list, which spreads into no line at all.
 */
export function orderSheetRows(sheet: OrderSheet, style: SheetStyle): SheetRow[] {
  // Without these users the captions at the foot are still printed, with no names after them.
  const { createUser, typographer, designer } = sheet.productionUserVo ?? {}
  const materials = sheet.majorList ?? []
  const resilience = listIn(sheet.fabricResilience)
  return [
    { cells: [['生产下单日期：', sheet.createTime]] },
    ...compositions(sheet, style),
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
    ...factories(sheet),
    { img: sheet.img, cells: [['款式备注：', sheet.categoryMemo]] },
    ...quantities(sheet, sheet.size ? listIn(sheet.size) : (sheet.sizeGroup ?? [])),
    ...memos(sheet),
    ...sizeChart(sheet),
    ...materialRows(materials, ({ majorColor, color }) => majorColor || color),
    ...craftRows(style),
    { cells: [['[工艺要求]：']], strong: true, html: style.demands || sheet.crafts },
    ticks('[版面料缩水生产参考]：', shrinkageProductionList, codesIn(sheet.shrinkageProduction)),
    ticks('[面料裁床要求]：', cuttingBedList, codesIn(sheet.cuttingBed)),
    ...unless(!resilience.length, ticks('[面料弹力]：', fabricResilienceList, resilience)),
    ...unless(!sheet.remainClothMemo, { cells: [['[留布说明]：', sheet.remainClothMemo]], strong: true }),
    ...keyPoints(sheet),
    {
      cells: [
        ['制单：', createUser],
        ['版师：', typographer],
      ],
    },
    { cells: [['设计师：', designer], ['采购主管：']] },
  ]
}

/** Material that follows itself is told once. */
const withoutRepeats = (materials: SheetMaterial[]) => {
  // The fields that make two lines the same. Order colour and amounts are not among them, so lines
  // that differ only there count as a repeat.
  const key = ({ part, color, supplierName, templateName }: SheetMaterial) =>
    JSON.stringify([part + color, supplierName, templateName])
  // Each line is compared with the one directly before it: A, A, B, A becomes A, B, A. The first
  // line is kept without a comparison, as it has none before it.
  return materials.filter((material, place) => !place || key(material) !== key(materials[place - 1]))
}

/** `isPurchase`: the sheet of the purchase order, not of one production order. */
export function batchSheetRows(sheet: BatchSheet, style: SheetStyle, isPurchase: boolean): SheetRow[] {
  // `isPurchase` changes two things below: which delivery date is printed, and whether repeated
  // material is dropped. A net weight of 350 is printed as "350g", while an empty or zero one
  // passes through without the unit.
  const { netWeight, majorList, listMemo } = sheet
  const materials = majorList ?? []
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
    ...compositions(sheet, style),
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
    ...factories(sheet),
    { img: sheet.img, cells: [['款式备注：', sheet.categoryMemo]] },
    ...quantities(sheet, sheet.sizeGroup ?? []),
    ...memos(sheet),
    { cells: [['大货验收测量示意图：']], picture: sheet.measureMethodImg },
    ...measureChart(sheet),
    ...materialRows(isPurchase ? withoutRepeats(materials) : materials, ({ majorColor }) => majorColor),
    ...table(
      ['部位', '款式颜色', '物料名称/颜色/规格大小', '单位', '备注'],
      (listMemo ?? []).map(({ part, categoryColor, specInfo, unit, memo }) => [
        part,
        categoryColor,
        specInfo,
        unitList[unit],
        memo,
      ]),
    ),
    ...craftRows(style),
    { cells: [['[生产要求]：']], strong: true, html: style.demands || sheet.crafts },
    ...keyPoints(sheet),
  ]
}

/** The colours that are ordered, or that material was ordered for. */
export const sheetColours = (sheet: AnySheet) => [
  ...new Set([...(sheet.majorList ?? []).map(({ orderColor }) => orderColor), ...coloursIn(sheet)]),
]

/** Each logo once, with all its colours. */
export function logosFor(colours: string[], used: UsedLogo[]) {
  // Narrowed to the wanted colours first, so a logo used only in other colours does not appear,
  // nor do those colours under a logo that does.
  const own = used.filter(({ color }) => colours.includes(color))
  // The set keeps the order in which logos first occur: L1 red, L2 red, L1 blue gives L1 with red
  // and blue, then L2 with red.
  return [...new Set(own.map(({ refId }) => refId))].map((id) => {
    const same = own.filter(({ refId }) => refId === id)
    // There is always a first entry, because the id was taken from `own`. It supplies the name and
    // picture for all entries of that logo.
    const [{ logoName, logoImg }] = same
    return { id, logoName, logoImg, colors: same.map(({ color }) => color) }
  })
}
