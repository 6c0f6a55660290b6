/*
 * Checks the lookups that turn stored codes into labels, and the lists offered for choosing. A
 * lookup given only a code answers one label; with `true` as second argument it hands out its
 * rows, so some functions are tested in both roles.
 */
import { expect, test } from 'vitest'
import { business } from './approvals/options'
import { tagStyleFun } from './office/options'
import { labelsIn, namedOptions } from './options'
import { typeListFun } from './production/options'
import { inquiryStatusFun } from './styles/options'
import { outStockType } from './warehouse/outOrders/outRules'
import { entryStatusFun, entryStatusFun2, payTypeFun, purchaseType } from './warehouse/purchases/options'

test.each([
  [entryStatusFun, '1', '全部入库'],
  [entryStatusFun, 9, '未入库'],
  [entryStatusFun2, 1, '部分入库'],
  [entryStatusFun2, '9', ''],
  [payTypeFun, '6', '尾款'],
  [payTypeFun, 6, '尾款'],
  [purchaseType, '3', '包材'],
  [purchaseType, 9, ''],
  [outStockType, 12, '工厂出钱补发'],
  [outStockType, '4', '采购换货'],
  [outStockType, 3, ''],
  [inquiryStatusFun, 4, '初步谈价'],
  [inquiryStatusFun, '5', ''],
  [tagStyleFun, 7, '急'],
])('%o reads %o as "%s"', (labelOf, code, label) => {
  expect(labelOf(code)).toBe(label)
})

// Labels follow the field, not the table: `[3,"1"]` gives 3 before 1. Code 9 matches no option and
// is dropped, so `2,9` leaves one label.
test('several codes are read as JSON or joined, in their own order', () => {
  const options = namedOptions([1, 2, 3])
  expect([labelsIn(options, '[3,"1"]'), labelsIn(options, '2,9'), labelsIn(options)]).toEqual([['3', '1'], ['2'], []])
})

test('a purchase offers no final payment', () => {
  expect(payTypeFun('', true, 'purchase').map(({ label }) => label)).toEqual(['预付款', '普通付款', '定金'])
  expect(payTypeFun('', true)).toHaveLength(4)
})

test('steps come in the order of the work, then the crafts', () => {
  expect(typeListFun().map(({ value }) => value)).toEqual([0, 1, 7, 8, 2, 3, 4, 5, 6])
})

// Labels are blanked in one result, then read from a fresh one: if calls shared row objects, both
// would come back as ''.
test('what a page does to its rows reaches no other page', () => {
  business()[0].label = ''
  purchaseType('', true)[0].label = ''
  expect([business()[0].label, purchaseType('0')]).toEqual(['报销审批', '档口成品'])
})
