/*
 * Pins when pieces may leave a position: 510.5 passes because it is all that lies there, while
 * 12.5 does not.
 */
import { expect, test } from 'vitest'
import { faultInPieces } from './offShelf'

test.each([
  ['2', 510.5, undefined],
  ['007', 510.5, undefined],
  ['510.5', 510.5, undefined],
  ['12.5', 510.5, '请输入正整数'],
  ['0', 510.5, '请输入正整数'],
  ['', 510.5, '请输入正整数'],
  ['511', 510.5, '下架数量不能大于仓位数量'],
])('%j of %d pieces come off a position, or the keeper is told why not', (typed, there, fault) =>
  expect(faultInPieces(typed, there)).toBe(fault),
)
