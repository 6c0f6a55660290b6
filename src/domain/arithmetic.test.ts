/*
 * Pins down decimal arithmetic without binary remainders, and cutting that goes downwards; empty
 * or infinite input counts as 0.
 */
import { expect, test } from 'vitest'
import { accAdd, accDiv, accSub, keepTwoDecimal, Mul, roundingFun, showTwoDecimals, sumBy } from './arithmetic'

test.each([
  [accAdd(0.1, 0.2), 0.3],
  [accAdd('1.1', ''), 1.1],
  [accAdd(undefined, null), 0],
  [accSub(1000000000.1, 1000000000), 0.1],
  [Mul('0.57', 100), 57],
  [accDiv(Mul(19.9, 3), 100), 0.597],
  [accDiv(5, 0), 0],
  [sumBy([{ metres: 0.1 }, { metres: '0.2' }, { metres: '' }], 'metres'), 0.3],
  [sumBy([0.7, 0.1], (metres) => metres), 0.8],
])('%d is %d to the last digit', (result, expected) => {
  expect(result).toBe(expected)
})

test.each([
  [4.35, 4.35, '4.35'],
  [1.239, 1.23, '1.23'],
  [-1.231, -1.24, '-1.24'],
  ['2', 2, '2.00'],
  ['', 0, '0.00'],
  [accDiv(1, 3) * 300, 100, '100.00'],
  [1 / 0, 0, '0.00'],
])('%s is cut to %d and shown as %s', (amount, cut, shown) => {
  expect([keepTwoDecimal(amount), showTwoDecimals(amount)]).toEqual([cut, shown])
})

// A third times 30 comes out as 9.999999999999999; rounding to ten decimals before the cut makes
// it 10. Down means towards the smaller number, so -0.5 becomes -1, not 0.
test('whole pieces are never more than there are, and none is lost to a division', () => {
  expect([19.9, Mul(accDiv(1, 3), 30), '', -0.5].map(roundingFun)).toEqual([19, 10, 0, -1])
})
