/*
 * Checks how strips are offered, ticked and turned into changes, and what a purchase return
 * accepts. The tests edit the offered rows as a keeper would; `isSelected` still holds the earlier
 * state, and the changes come from comparing the two. The `strip` helper gives a free strip on a
 * position, so each test names only what differs.
 */
import { expect, test } from 'vitest'
import { faultInReturn, returnableMaterials, type ReturnableGoods } from '../purchases/returns'
import { units } from '../units'
import { faultInStrips, offeredStrips, stripChanges, type OutStrip } from './outStrips'

const strip = (id: number, more: Partial<OutStrip> = {}) =>
  ({
    id,
    majorStripId: id,
    isSelected: 0,
    outStatus: 0,
    entryStatus: 4,
    cutNum: '',
    depotName: '',
    ...more,
  }) as OutStrip

test('of a return the strips that the line has are ticked; only changes are sent', () => {
  const strips = offeredStrips('stockReturn', { selectedTripIds: '3,14' }, [
    strip(1),
    strip(3, { isSelected: 1 }),
    strip(14, { isSelected: 1 }),
  ])
  // Ids are compared whole: strip 1 stays unticked although "14" contains its digit.
  expect(strips.map(({ checked }) => checked)).toEqual([false, true, true])
  expect(strips[0].depotName).toBe('进货仓')
  strips[0].checked = true
  strips[1].checked = false
  expect(stripChanges('stockReturn', strips)).toEqual([
    { id: 3, outStatus: 0 },
    { id: 1, outStatus: 1 },
  ])
})

test('a piece is cut from each ticked strip; one without a piece stays', () => {
  const line = { selectedTripIds: '5' }
  // For cutting, `majorStripId` replaces the row's id, so row 105 is offered as 5 and matches the
  // line.
  const strips = offeredStrips(
    'outStockCollect',
    line,
    [5, 6, 7].map((id) => strip(100 + id, { majorStripId: id })),
  )
  Object.assign(strips[0], { checked: false })
  Object.assign(strips[1], { checked: true, cutNum: '2.5' })
  Object.assign(strips[2], { checked: true, cutNum: '0' })
  // Strip 7 is ticked with a piece of 0 and was not the line's before, so it is neither taken nor
  // freed.
  expect(stripChanges('outStockCollect', strips)).toEqual([
    { id: 5, outStatus: 0, cutNum: 0 },
    { id: 6, outStatus: 1, cutNum: 2.5 },
  ])
})

test('strips that have gone, or that another order holds, are not taken', () => {
  expect(faultInStrips([strip(1, { entryStatus: 6 })])).toBe('已出库的条数不能操作')
  expect(faultInStrips([strip(1, { outStatus: 3 })])).toBe('勾选的条数已被其他出库单调用')
  // The same state passes when the asking line itself has chosen the strip.
  expect(faultInStrips([strip(1, { outStatus: 3, isSelected: 1 })])).toBeUndefined()
})

test('what can go back has come in; it is ordered by part, then by colour', () => {
  const line = (detailId: number, color: string, number = 1) => ({ id: detailId, detailId, color, number }) as never
  const goods = returnableMaterials([
    { colorList: [{ childMajors: [line(4, '黑'), line(3, '白'), line(2, '黑'), line(1, '白', 0)] }] },
    { colorList: [{ childMajors: [line(5, '白')] }] },
  ])
  expect(goods.map(({ id }) => id)).toEqual([3, 2, 4, 5])
})

// The limit itself is allowed, and an empty quantity is no fault.
test.each([
  [1.5, units.metres, undefined],
  [1.5, units.pieces, '只能输入正整数，且不为0，不为空格'],
  [10, units.pieces, undefined],
  [11, units.pieces, '退货数不能大于采购入库数'],
  ['', units.metres, undefined],
])('of 10 that came in %s can go back (unit %i): %s', (quantity, unit, fault) => {
  expect(faultInReturn({ number: 10, unit } as ReturnableGoods, quantity)).toBe(fault)
})
