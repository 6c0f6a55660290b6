/*
 * Checks which quantities the style form accepts: an empty text and plain digits pass, a letter or
 * a minus sign brings the fault about positive integers.
 */
import { expect, test } from 'vitest'
import { firstFault } from '../faults'
import { blankStyleBlock, faultsInStyleProcess } from './styleProcess'

test.each([
  ['', undefined],
  ['12', undefined],
  ['12x', '数量只能输入正整数'],
  ['-3', '数量只能输入正整数'],
])('%j pieces of a style: %s', (quantity, fault) => {
  const block = { ...blankStyleBlock, categoryId: 2, detail: [{ skuId: 1, skuCode: 'JY2044-Q卡其S', quantity }] }
  const typed = { businessType: '3', belongTitle: '起球', blocks: [block] }
  expect(firstFault(faultsInStyleProcess(typed))).toBe(fault)
})
