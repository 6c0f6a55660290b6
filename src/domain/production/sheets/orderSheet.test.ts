/*
 * The rows of both sheets, the company's own and that of one factory, are built from one shared
 * blank order, with each test overriding only the fields it is about. Small finders then pick a
 * table by its heading or a text by its caption, so the tests don't depend on the position of a
 * row. Only the logos are tested without building a sheet.
 */
import { expect, test } from 'vitest'
import { batchSheetRows } from './factoryOrderRows'
import { logosFor, type BatchSheet, type OrderSheet, type SheetStyle } from './orderSheet'
import { orderSheetRows } from './ownOrderRows'

/**
 * The data is uneven on purpose of the cases below: XL is ordered but missing from the size group,
 * L is in the group but neither ordered nor measured, and the measures of S are JSON within JSON.
 */
const blank = {
  producOrderDetailList: { 红: { S: 2, M: 3, XL: 1 }, 白: { M: 4 } },
  size: '',
  sizeGroup: ['S', 'M', 'L'],
  sizes: JSON.stringify({ M: { 衣长: 64 }, S: JSON.stringify({ 衣长: 62 }), '大货验收误差接受+/-': { 衣长: 1 } }),
  packingMethod: '',
  minor: '',
  ingredients: '',
  majorList: [],
} as unknown as OrderSheet & BatchSheet
const style: SheetStyle = { crafts: [], demands: '', materials: [] }

const orderRows = (more: object, told: Partial<SheetStyle> = {}) =>
  orderSheetRows({ ...blank, ...more }, { ...style, ...told })
const batchRows = (more: object, isPurchase = false) => batchSheetRows({ ...blank, ...more }, style, isPurchase)

/**
 * The first table with this heading wins, which matters because 部位 heads more than one table of
 * the factory's sheet.
 */
const tableOf = (rows: ReturnType<typeof orderRows>, column: string) =>
  rows.find(({ table }) => table?.columns[0] === column)?.table
/**
 * Undefined comes back both for a caption that isn't there and for one without a text.
 */
const textOf = (rows: ReturnType<typeof orderRows>, caption: string) =>
  rows.flatMap(({ cells = [] }) => cells).find(([each]) => each === caption)?.[1]

test('a colour counts all its pieces, also those of a size without a column', () => {
  // 红 has 2 + 3 + 1 = 6 pieces; the XL piece has no column but is in the sum, and so also in the
  // total of 6 + 4 = 10.
  const rows = orderRows({})
  expect(tableOf(rows, '下单颜色')).toEqual({
    columns: ['下单颜色', 'S', 'M', 'L', '每色合计'],
    rows: [
      ['红', 2, 3, undefined, 6],
      ['白', undefined, 4, undefined, 4],
    ],
  })
  expect(textOf(rows, '总下单数:')).toBe(10)
})

test('what a garment measures is told by size, or by measure with the tolerance', () => {
  // L is among the order's sizes but has no measures, so it gets no line.
  expect(tableOf(orderRows({ size: 'S,M,L' }), '规格')).toEqual({
    columns: ['规格', '衣长'],
    rows: [
      ['S', 62],
      ['M', 64],
    ],
  })
  const unmeasured = { size: 'S', sizes: JSON.stringify({ XS: {}, S: { 衣长: 62 } }) } // the first size wasn't measured
  expect(tableOf(orderRows(unmeasured), '规格')!.columns).toEqual(['规格', '衣长'])
  expect(tableOf(batchRows({}), '部位')!.rows).toEqual([['衣长', 62, 64, undefined, 1]])
  expect(tableOf(batchRows({ sizes: '' }), '部位')).toBeUndefined()
})

test('compositions are those of the ordered colours, unless the materials print their own', () => {
  // 蓝 isn't ordered, so its composition is left out.
  expect(textOf(orderRows({ minor: '红：棉,蓝：麻,白：丝' }), '面料成分:')).toBe('红：棉\n白：丝')
  const materials = [{ part: '主面料', minor: '棉', isMinorPrint: 1, supplierColor: '红' }] as SheetStyle['materials']
  const rows = orderRows({ minor: '麻' }, { materials })
  expect([textOf(rows, '主面料：'), textOf(rows, '面料成分:')]).toEqual(['棉', undefined])
})

test('factories are named with their stages; who only does crafts is not', () => {
  const factoryVoList = [
    { factoryName: '甲', productionType: '0,2' },
    { factoryName: '乙', productionType: '3' },
  ]
  // 甲 is shown with both of its stages, while 乙, with code 3 alone, is dropped.
  expect(textOf(orderRows({ factoryVoList }), '外发加工厂：')).toBe('（裁床、尾部）-甲')
})

test('the purchase order tells material once that follows itself, and its own delivery day', () => {
  const material = { part: '领口', color: '红', templateName: '罗纹', majorColor: '', unit: 1, stepName: '印花,水洗' }
  const sheet = {
    majorList: [material, material, { ...material, part: '袖口' }],
    deliveryDate: '2027-01-05 00:00:00',
    recentDeliveryDate: '2027-01-09 00:00:00',
  }
  expect(tableOf(batchRows(sheet), '部位')).toBeDefined()
  // Found by a column that belongs to the material table, since the measure chart also begins with
  // 部位.
  const materialsOf = (rows: ReturnType<typeof batchRows>) =>
    rows.find(({ table }) => table?.columns.includes('面料工艺'))!.table!.rows
  expect(materialsOf(batchRows(sheet))).toHaveLength(3)
  expect(materialsOf(batchRows(sheet, true))).toHaveLength(2)
  // `majorColor` is empty here, so the company's own sheet falls back to `color`, 红.
  expect(materialsOf(orderRows(sheet))[0].slice(3)).toEqual(['红', '米', undefined, undefined, '印花、水洗', undefined])
  expect(textOf(batchRows(sheet, true), '交货日期：')).toBe('2027-01-09')
})

test('a logo stands once, with all ordered colours that carry it', () => {
  // The colours come out in the order of this list, not in that of the ordered colours: 红 before
  // 白.
  const used = ['红', '蓝', '白'].map((color) => ({ color, refId: 1, logoName: '织唛', logoImg: '' }))
  expect(logosFor(['白', '红'], used)).toMatchObject([{ id: 1, colors: ['红', '白'] }])
})
