/*
 * Checks which message a typed entry of finished work is answered with first. Each case changes a
 * few fields of one faultless entry, so an expected fault can only stem from that change;
 * undefined means that the entry passes.
 */
import { expect, test } from 'vitest'
import { firstFault } from '../../faults'
import { faultsInEnteredWork } from './enteredWork'

const right = {
  registerUser: 2,
  skuId: 1,
  name: '整烫',
  type: 2,
  qualifiedQuantity: '12',
  price: '0.3',
  receiveTime: '2026-12-31 08:00:00',
  registerTime: '2026-12-31 17:00:00',
}
/**
 * Count and price are answered with the same text.
 */
const notPositive = '只能输入正整数和正小数，且不为0，不为空格'

test.each([
  [{}, undefined],
  [{ price: '' }, undefined],
  [{ price: '999.99' }, undefined],
  [{ price: '1000' }, '请输入少于1000且最多保留两位的数'],
  [{ price: '-1000' }, '请输入大于-1000且最多保留两位的数'],
  [{ price: '12.345' }, '请输入最多保留两位小数的值'],
  [{ price: '0.00' }, notPositive],
  [{ price: '-5' }, notPositive],
  [{ qualifiedQuantity: '' }, '请输入件数'],
  [{ qualifiedQuantity: '0' }, notPositive],
  [{ qualifiedQuantity: '05' }, notPositive],
  [{ qualifiedQuantity: '1.5' }, notPositive],
  [{ registerUser: '', skuId: '' }, '请选择人员姓名'],
])('%j is answered with %s', (typed, fault) => {
  expect(firstFault(faultsInEnteredWork({ ...right, ...typed }))).toBe(fault)
})
