// The lines that the sheets of all orders have, as on paper.
import { accAdd, sumBy } from '../../arithmetic'
import { listIn } from '../../options'
import { measuresIn } from '../../styles/form/sizeChart'
import { compositionsIn, printedCompositions } from '../../styles/materials/inspectionNotes'
import { unitList } from '../../warehouse/units'
import { typeListFun } from '../options'
import { stageNames } from '../order'
import { coloursIn, type AnySheet, type SheetMaterial, type SheetStyle } from './orderSheet'

type Text = string | number | undefined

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
export const table = (columns: string[], rows: Text[][]): SheetRow[] =>
  rows.length ? [{ table: { columns, rows } }] : []
/**
 * The rows are built by the caller before `isEmpty` is looked at, so building them must also work
 * with the empty value.
 */
export const unless = (isEmpty: boolean, ...rows: SheetRow[]) => (isEmpty ? [] : rows)

/**
 * Answers '' when no factory has a stage to name; `factories` relies on that to leave out its row.
 */
function factoryNames({ factoryVoList }: AnySheet) {
  const named = (factoryVoList ?? []).flatMap(({ factoryName, productionType }) => {
    // A stage is kept when its index in `stageNames`, as text, is in the factory's list: with "0"
    // and "2" in it, the first and third names stay.
    const stages = stageNames.filter((_name, type) => listIn(String(productionType)).includes(String(type)))
    // The empty array makes `flatMap` drop a factory without a matching stage, so no stray "、" is
    // joined in.
    return stages.length ? `（${stages.join('、')}）-${factoryName}` : []
  })
  return named.join('、')
}

/**
 * What the materials yield goes first, as one row with a cell for each part. Only when they yield
 * nothing are the order's own two texts used, in a row each.
 */
export function compositions(sheet: AnySheet, { materials }: SheetStyle): SheetRow[] {
  const printed = printedCompositions(materials)
  if (printed.length) return [{ cells: printed.map(({ part, text }) => [`${part}：`, text]) }]
  // A label with a "：" starts a new line, any other follows after a space, and the first has
  // nothing before it: "A：x", "y", "B：z" become "A：x y", then "B：z" on the next line.
  const labelsOf = (text: string) =>
    compositionsIn(text, ...coloursIn(sheet)).reduce(
      (all, label) => all + (all && (label.includes('：') ? '\n' : ' ')) + label,
      '',
    )
  return [{ cells: [['面料成分:', labelsOf(sheet.minor)]] }, { cells: [['里料成分:', labelsOf(sheet.ingredients)]] }]
}

export function quantities(sheet: AnySheet, sizes: string[]): SheetRow[] {
  // Adds up whatever the colour holds, not just the sizes that have a column. S 3 and M 5 give 8;
  // with a second colour of 4 the total below is 12.
  const sumOf = (color: string) => Object.values(sheet.producOrderDetailList[color]).reduce<number>(accAdd, 0)
  // The cells must keep the order of the headings below: colour, sizes, sum.
  const rows = coloursIn(sheet).map((color) => [
    color,
    ...sizes.map((size) => sheet.producOrderDetailList[color][size]),
    sumOf(color),
  ])
  const total = sumBy(coloursIn(sheet), sumOf)
  // Without colours the table falls away, but the row with the total stays.
  return [...table(['下单颜色', ...sizes, '每色合计'], rows), { cells: [['总下单数:', total]], strong: true }]
}

export const memos = ({ orderMemo, purchaseMemo }: AnySheet): SheetRow[] => [
  { cells: [['下单备注:', orderMemo]], strong: true },
  ...unless(!purchaseMemo, { cells: [['采购备注：', purchaseMemo]] }),
]

/** What a garment measures, by size; and the order in which that is told. */
export function measured({ sizes }: AnySheet) {
  const { bySize, inOrder } = measuresIn(sizes)
  // Without a given order, names come as they are first met from size to size, each once: a, b in
  // one size and b, c in the next give a, b, c.
  return { bySize, names: inOrder.length ? inOrder : [...new Set([...bySize.values()].flatMap(Object.keys))] }
}

/**
 * Cells match the headings by position only, so both lists have to change together. The caller
 * decides through `colourOf` what stands under 物料颜色.
 */
export const materialRows = (materials: SheetMaterial[], colourOf: (material: SheetMaterial) => string) =>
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
 * The type is compared strictly; one that the list doesn't have leaves its cell empty, and the
 * craft is still listed.
 */
export const craftRows = ({ crafts }: SheetStyle) =>
  table(
    ['工艺类别', '工艺名称', '备注'],
    crafts.map(({ type, name, technical }) => [
      typeListFun().find(({ value }) => value === type)?.title,
      name,
      technical,
    ]),
  )

/**
 * The cell holds just the caption, as the note itself carries markup and goes in `html`.
 */
export const keyPoints = ({ pointToNote }: AnySheet) =>
  unless(!pointToNote, { cells: [['[重点/风险]：']], strong: true, html: pointToNote })

export const factories = (sheet: AnySheet) =>
  unless(!factoryNames(sheet), { cells: [['外发加工厂：', factoryNames(sheet)]] })

export const sheetTitle = ({ brand }: AnySheet) => `${brand || ''}大货生产制单表`
