/*
 * Checks which loss reasons are offered for given places, and which message comes first when a
 * registration lacks something. The form cases overlay a few fields on one that has a reason and a
 * counted SKU but neither order nor style number.
 */
import { expect, test } from 'vitest'
import { firstFault } from '../faults'
import type { Code } from '../options'
import { blankLostItem, fittingLinks, lostPlaces, lostReasons, missingInLostItem } from './lostItem'

// A place may come as text, like the "1" made by String(finishing), and must match its numeric
// code. 其他原因 fits both places, yet has to be offered once.
test('each place has reasons of its own, and 其他原因', () => {
  const { finishing, warehouse, factory } = lostPlaces
  const reasonsAt = (...links: Code[]) => fittingLinks(lostReasons('', true), links).map(({ label }) => label)
  expect(reasonsAt(warehouse)).toContain('物流掉件')
  expect(reasonsAt(factory)).not.toContain('物流掉件')
  const atTwo = reasonsAt(String(finishing), factory)
  expect(new Set(atTwo)).toEqual(new Set([...reasonsAt(finishing), ...reasonsAt(factory)]))
  expect(atTwo.filter((reason) => reason === '其他原因')).toHaveLength(1)
  expect(reasonsAt()).toEqual([])
})

// The blank form stands at finishing, so cases without a link need a purchase number.
test.each([
  ['nothing else', {}, '请输入采购单号'],
  ['a style, in the warehouse', { link: '2', categoryNum: 'JY2044-Q' }, undefined],
  ['a purchase, in the warehouse', { link: '2', orderId: 'CG1004' }, '请输入款式编号'],
  ['a purchase, of a delivery', { link: '2', orderId: 'CG1004', deliveryFlowId: 2001 }, undefined],
  ['no quantity', { orderId: 'CG1004', lines: [{ skuId: 9, quantity: '' }] }, '请输入数量'],
  ['no reason', { orderId: 'CG1004', reason: '' }, '请选择丢件原因'],
  ['no SKU at all', { orderId: 'CG1004', lines: [] }, undefined],
])('lost pieces are registered with %s: %s', (_name, typed, missing) => {
  const complete = { ...blankLostItem(), reason: '5', lines: [{ skuId: 9, quantity: 2 }] }
  expect(firstFault(missingInLostItem({ ...complete, ...typed }))).toBe(missing)
})
