import { expect, test } from 'vitest'
import { faultInTicked, type OutLineRow } from './issuing'
import { offered, spread, type PositionEntry } from './outPlaces'
import { lineRules, type LineType } from './outRules'
import type { OutStrip } from './outStrips'

const place = (depotId: number, quantity: number, more: Partial<PositionEntry> = {}) =>
  ({
    depotId,
    depotDetailId: depotId,
    purchaseRecordId: 7,
    quantity,
    id: 'a',
    goodsStockId: 3,
    ...more,
  }) as PositionEntry
const numberStr = JSON.stringify([place(-1, 4), place(2, 8)])
const strips = [
  { id: 5, outStatus: 3, quantity: 6 },
  { id: 6, outStatus: 2, quantity: 6 },
] as OutStrip[]

const counted: OutLineRow = { id: 1, receiveWay: 1, status: 0, returnStatus: 0, useableNumber: 20, numberStr }
const inStrips: OutLineRow = { ...counted, receiveWay: 0, numberStr: '', selectedTripIds: '5,6,5', selectedTripNum: 2 }

test.each<[type: LineType, what: string, line: OutLineRow, fault?: string]>([
  [0, 'put out by strips', { ...inStrips, outSourceNumber: 12, storingNum: 12, storageStrips: strips }],
  [0, 'without a quantity', { ...counted, storingNum: 20 }, '的数据没有外发数量'],
  [0, 'more than there is', { ...counted, outSourceNumber: 9, storingNum: 10 }, '的数据外发数量不能大于可用库存'],
  [0, 'issued before', { ...counted, status: 1 }, '的数据已确认出库'],
  [1, 'chosen from places', counted],
  [1, 'nothing chosen', { ...counted, numberStr: '' }, '的数据没有确定退货数'],
  [1, '12 yards of 11 metres', { ...counted, unit: 2, useableNumber: 11 }],
  [1, '12 yards of 10 metres', { ...counted, unit: 2, useableNumber: 10 }, '的数据【退货数】不能大于【可用库存】'],
  [12, 'more than there is', { ...counted, refundNumber: 21 }, '的数据【补发数】不能大于【可用库存】'],
  [13, 'without places', { ...counted, refundNumber: 9, numberStr: '' }, '请选择仓库'],
  [13, 'without strips', { ...inStrips, refundNumber: 9, selectedTripIds: '' }, '请选择出库条数'],
  [14, 'nobody asked', { ...counted, refundNumber: 9 }, '的数据没有领用数'],
  [14, 'asked and chosen', { ...counted, refundNumber: 12, addNumber: 12 }],
  [2, 'more than there is', { ...counted, outSourceNumber: 50, storingNum: 20 }, '的数据外发数量不能大于实际库存数'],
  [5, 'returned before', { ...counted, returnStatus: 1 }, '的数据已出库'],
  [9, 'without places', { ...counted, numberStr: '' }, '的数据外发数量不正确!'],
  [11, 'without places', { ...counted, numberStr: '' }, '请选择出库数'],
])('an order of type %s: a line %s', (type, _what, line, fault) => {
  expect(lineRules[type].faultInIssue(line)).toBe(fault)
})

test.each<[type: LineType, line: OutLineRow, fault?: string]>([
  [0, { ...counted, outSourceNumber: '' as never }, '请填写外发数量'],
  [0, { ...counted, outSourceNumber: 9, numberStr: '' }, '请填写仓库数量'],
  [1, { ...counted, unit: 2, useableNumber: 11 }],
  [1, { ...counted, returnStatus: 1 }, '的数据已出库，不能修改退货数'],
  [14, { ...counted, addNumber: 21 }, '【领用数】不能大于【可用库存】'],
  [14, { ...counted, addNumber: -5 }, '请输入领用数'],
  [9, { ...counted, addQuantity: -5 }, '数量不能小于0'],
  [9, { ...counted, numberStr: '' }],
])('an order of type %s: %j is saved or not', (type, line, fault) => {
  expect(lineRules[type].faultInSave?.(line)).toBe(fault)
})

const places = [
  { depotId: -1, purchaseRecordId: 7, depotDetailId: -1, number: 4 },
  { depotId: 2, purchaseRecordId: 7, depotDetailId: 2, shelvesNumber: 8 },
]

test.each<[type: LineType, line: OutLineRow, entry: object]>([
  [1, counted, { ids: 1, outOrderId: 3, stripIds: '', outType: 0, numberStr: places }],
  [1, inStrips, { ids: 1, outOrderId: 3, stripIds: '5,6', outType: 1, numberStr: '' }],
  [0, { ...inStrips, storageStrips: strips }, { stripIds: '5', outType: 1 }],
  [
    0,
    { ...counted, getType: 1, purchaseOrderId: 8, detailId: 9 },
    { numberStr: places.map((each) => expect.objectContaining({ ...each, isLock: 1, type: 4, purchaseOrderId: 8 })) },
  ],
  [12, counted, { numberStr: JSON.stringify(places) }],
  [2, counted, { id: 1, outOrderId: 3, numberStr: places }],
  [9, { ...counted, refId: 4 }, { id: 1, refId: 4, quantity: 12, numberStr: places }],
  [11, { ...counted, materialId: 4 }, { materialId: 4, quantity: 12, numberStr: [{ ...places[0], quantity: 4 }, {}] }],
])('an order of type %s is issued with what its line has', (type, line, entry) => {
  expect(lineRules[type].issueEntry(3, line)).toMatchObject(entry)
})

test('the first line with a fault is named by its place in the list', () => {
  const lines = ['good', 'bad', 'worse']
  const faultIn = (line: string) => ({ bad: '的数据已出库', worse: '请选择仓库' })[line]
  expect(faultInTicked(lines, lines, faultIn)).toBe('序号为2的数据已出库')
  expect(faultInTicked(lines, ['good', 'worse'], faultIn)).toBe('序号为3：请选择仓库')
  expect(faultInTicked(lines, ['good'], faultIn)).toBeUndefined()
})

const shelved = (shelvesNumber: number, quantity = 0) => place(2, quantity, { number: 0, shelvesNumber })

test('what is wanted is spread over the places in their order', () => {
  const spreadOut = spread(10, offered([shelved(4), shelved(0), shelved(8), shelved(9)]))
  expect(spreadOut.map(({ quantity }) => quantity)).toEqual([4, '', 6, ''])
})

test.each<[type: LineType, quantities: number[], line: OutLineRow, fault?: string]>([
  [1, [], {}, '请先勾选数据'],
  [12, [3, 0], {}, '请填写数量'],
  [9, [3, -2], {}, '请填写数量'],
  [1, [3, 3], { purchaseNumber: 5 }, '所选数量不能大于采购数量'],
  [2, [3, 3], { outSourceNumber: 5 }, '所选数量不能大于外发数量'],
  [2, [], { outSourceNumber: 5 }],
  [9, [3, 5], {}, '数量不能大于可用数量'],
  [9, [2.5], { unit: 5 }, '只能输入正整数，且不为0，不为空格'],
  [9, [2.5], { unit: 0 }],
])('an order of type %s: %j from places of 4', (type, quantities, line, fault) => {
  expect(lineRules[type].faultInPlaces(line, offered(quantities.map((quantity) => shelved(4, quantity))))).toBe(fault)
})
