/*
 * Fixes what a style's printed label and its table of materials say, each from a small bill of
 * materials.
 */
import { expect, test } from 'vitest'
import type { ShownCraft } from './steps'
import { billColumns, labelLines } from './styleSheet'

test('the label names colours in one line for a part, and materials that are the same for all in their own', () => {
  const printed = (part: string, minor: string, supplierColor: string, printType?: 0 | 1) =>
    ({ part, minor, supplierColor, printType, isMinorPrint: 1 }) as const
  const bill = [
    printed('大身', '55%亚麻, 45%polyester', '红', 1),
    printed('大身', '棉', '黑', 1),
    printed('里布', '棉,氨纶', '红'),
    { ...printed('袖口', '棉', '红'), isMinorPrint: 0 as const },
  ]
  // Commas part the colours of a merged line, so the one within "55%亚麻, 45%polyester" is dropped.
  // 里布 has no `printType`: it keeps its comma and goes without its colour. 袖口 gets no line, as its
  // `isMinorPrint` is 0.
  expect(labelLines(bill)).toEqual([
    { part: '大身', text: '红：55%亚麻45%polyester,黑：棉' },
    { part: '里布', text: '棉,氨纶' },
  ])
})

test('what the company keeps of its materials has columns; crafts are named, whether by id or name', () => {
  const crafts = [
    { id: 4, name: '印花' },
    { id: 14, name: '磨毛' },
    { id: 5, name: '印花' },
  ] as ShownCraft[]
  // "4,磨毛" mixes an id with a name; 印花 comes out once though craft 5 has that name, too.
  const bill = [{ majorsDetail: '{"克重":180,"key":1}', stepId: '4,磨毛' }, { isEnable: 2 as const }]
  const columns = billColumns(bill, { crafts, supplierNames: () => '' })
  const cell = (title: string, row: number) => columns.find((column) => column.title === title)!.text!(bill[row])
  // 克重 from the JSON becomes a column between 品名 and 图片; `key` beside it doesn't.
  expect(columns.map(({ title }) => title).slice(5, 8)).toEqual(['品名', '克重', '图片'])
  expect([cell('克重', 0), cell('克重', 1), cell('工艺工序', 0), cell('是否启用', 1)]).toEqual([
    180,
    undefined,
    '印花、磨毛',
    '备用',
  ])
})
