/*
 * Feeds small made-up inputs to `faultInStepsAgain` and `returnedSkus` and compares the text or
 * the groups that come back.
 */
import { expect, test } from 'vitest'
import { faultInStepsAgain, returnedSkus } from './returnedGoods'
import type { ReturnLine } from './returnNote'

// Prices are tried as typed text; `undefined` means no fault. 999.99 passes and 1000 doesn't, as
// the limit itself is excluded.
test.for([
  ['0.5', undefined],
  ['999.99', undefined],
  ...['', '0', '-5', '05', '1,200', '12.345'].map((price) => [price, '请输入最多保留两位小数的值']),
  ['1000', '请输入少于1000且最多保留两位的数'],
])('a step that is done again for %s: %s', ([price, fault]) => {
  expect(faultInStepsAgain([[{ name: '锁边', price: price!, memo: '' }]])).toBe(fault)
})

test('every SKU needs a step', () => {
  expect(faultInStepsAgain([[{ name: '锁边', price: 1, memo: '' }], []])).toBe('选择工序，进行返工')
})

test('a SKU on two notes is one, with the pieces of both', () => {
  const line = (factorySkuId: number, returnQuantity: number) =>
    ({ code: `A${factorySkuId}`, factorySkuId, returnQuantity }) as ReturnLine
  // SKU 7 stays first because groups keep the order in which their keys first appear.
  const skus = returnedSkus([line(7, 2), line(3, 1), line(7, 4)], 'factorySkuId')
  expect(skus.map(({ code, quantity }) => [code, quantity])).toEqual([
    ['A7', 6],
    ['A3', 1],
  ])
})
