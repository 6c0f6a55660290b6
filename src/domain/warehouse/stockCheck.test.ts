/*
 * Checks which counts are refused, first for a single quantity and then for rolls, whose entries
 * pass from one list of strips into the next.
 */
import { expect, test } from 'vitest'
import { countedStrips, faultInCount, faultInCountedStrips, stripsToCount } from './stockCheck'
import { units } from './units'

// Counts are compared as numbers, so "12.0" against 12 is no change; the unit decides whether a
// fraction such as 5.5 passes.
test.each([
  { counted: '', stored: 0, fault: '请填写正确数量' },
  { counted: '-1', stored: 5, fault: '请填写正确数量' },
  { counted: '12.0', stored: 12, fault: '请修改盘点数量' },
  { counted: '0', stored: 5, fault: undefined },
  { counted: 5.5, stored: 0, fault: undefined },
  { counted: 5.5, stored: 0, unit: units.pieces, fault: '请填写正确数量' },
  { counted: 12.5, stored: 0, unit: units.kilograms, fault: undefined },
])('a count of "$counted" where $stored were booked: $fault', ({ counted, stored, unit, fault }) =>
  expect(faultInCount(counted, stored, unit)).toBe(fault),
)

test('what was entered of a roll outlives new figures, and a missing one is told as such', () => {
  const roll = (id: number, number: number) => ({ id, majorStripId: id, num: `${id}`, number, orderId: '' })
  const first = stripsToCount([roll(6, 92), roll(7, 88), roll(8, 95)])
  expect(faultInCountedStrips(first)).toBe('请修改盘点数量')
  Object.assign(first[0], { number: 90, edited: true })
  // Being gone counts as a change by itself, without an edited number.
  first[1].gone = true
  expect(faultInCountedStrips(first)).toBeUndefined()

  // Matched by id, roll 6 keeps its 90 against the new 91, while the unedited roll 8 follows the
  // stock to 94.
  const again = stripsToCount([roll(6, 91), roll(7, 88), roll(8, 94)], first)
  expect(countedStrips(again)).toEqual([
    { id: 6, majorStripId: 6, beforeQuantity: 91, afterQuantity: 90, status: 0 },
    { id: 7, majorStripId: 7, beforeQuantity: 88, afterQuantity: 0, status: 1 },
    { id: 8, majorStripId: 8, beforeQuantity: 94, afterQuantity: 94, status: 0 },
  ])
  // Roll 6 is still marked as edited from the first list; otherwise its number would not be
  // checked.
  again[0].number = -1
  expect(faultInCountedStrips(again)).toBe('请填写正确数量')
})
