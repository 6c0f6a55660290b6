/*
 * Checks that a quantity's fault depends on its unit.
 */
import { expect, test } from 'vitest'
import { faultInAmount } from './goods'
import { unitList } from './units'

// 10.005 comes twice: 个 must be whole, 公斤 may be split.
test.each([
  ['', '个', '缺少数量'],
  [0, '公斤', '缺少数量'],
  [10.005, '个', '只能输入正整数，且不为0，不为空格'],
  [12, '个', undefined],
  [10.005, '公斤', undefined],
  [0.5, '卷', undefined],
])('%s%s can come in, or else: %s', (quantity, unit, fault) => {
  expect(faultInAmount(quantity, '缺少数量', unitList.indexOf(unit))).toBe(fault)
})
