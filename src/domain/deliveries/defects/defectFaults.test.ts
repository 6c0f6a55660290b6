/*
 * Tries typed counts and reasons on a line of 5 defects with 2 confirmed, expecting one message
 * or, for a valid entry, undefined.
 */
import { expect, test } from 'vitest'
import { faultInConfirmation } from './defectFaults'

/**
 * The 3 is what stays open: 5 defects less 2 confirmed.
 */
const tooMany = '工厂确认次品数量+自己确认次品数量不能大于次品数-已确认次品数量(3)'

test.for([
  ['', '', '跳线', '请输入次品数'],
  ['05', '', '跳线', '只能输入正整数'],
  ['1', '1.5', '跳线', '只能输入正整数'],
  ['1', '', ' ', '请输入次品原因'],
  ['2', '2', '跳线', tooMany],
  ['2', '1', '跳线', undefined],
  ['', '3', '跳线', undefined],
  ['0', '0', '跳线', undefined],
])('of 3 open pieces "%s" are the factory\'s fault and "%s" our own: %s', ([factory, self, reason, fault]) => {
  const typed = { checked: true, factoryInferior: factory!, selfInferior: self!, reason: reason! }
  expect(faultInConfirmation({ inferiorQuantity: 5, confirmedInferior: 2 }, typed)).toBe(fault)
})
