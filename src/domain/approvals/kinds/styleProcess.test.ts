/*
 * Checks the faults that the two forms about ordered styles report, by the first one found.
 */
import { expect, test } from 'vitest'
import { firstFault } from '../../faults'
import { blankOrder, blankStyleBlock, faultsInCancellation, faultsInStyleProcess } from './styleProcess'

// An empty quantity passes, since the number rule is applied just to what has been typed.
test.each([
  ['', undefined],
  ['12', undefined],
  ['12x', '数量只能输入正整数'],
  ['-3', '数量只能输入正整数'],
])('%j pieces of a style: %s', (quantity, fault) => {
  const block = { ...blankStyleBlock, categoryId: 2, detail: [{ skuId: 1, skuCode: 'JY2044-Q卡其S', quantity }] }
  const typed = { businessType: 3, belongTitle: '起球', blocks: [block] }
  expect(firstFault(faultsInStyleProcess(typed))).toBe(fault)
})

test('a SKU is cancelled once', () => {
  const order = { ...blankOrder, purchaseOrderId: 1 }
  const lines = [1, 2].map((id) => ({ color: '卡其', id, quantity: 5 }))
  expect(firstFault(faultsInCancellation({ order, belongTitle: '', lines }))).toBeUndefined()
  // SKU 1 now stands twice, so both of its lines are counted 2 and get the fault.
  const twice = [...lines, lines[0]]
  expect(firstFault(faultsInCancellation({ order, belongTitle: '', lines: twice }))).toBe('该sku已添加')
})
