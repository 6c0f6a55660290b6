import { expect, test } from 'vitest'
import { firstFault } from '../faults'
import { blankLostItem, fittingLinks, lostReasons, lostResults, missingInLostItem } from './lostItem'

test.each([
  { where: 'the tail', links: [1], reasons: '1 2 3 4 5', results: '1 2' },
  { where: 'a factory', links: ['3'], reasons: '13 14 15 5', results: '3 4 2' },
  { where: 'the tail or a factory', links: ['1', '3'], reasons: '1 2 3 4 13 14 15 5', results: '1 3 4 2' },
  { where: 'nowhere', links: [], reasons: '', results: '' },
])('what is lost in $where has reasons and results of its own', ({ links, reasons, results }) => {
  const values = (rows: { value: number }[]) => rows.map(({ value }) => value).join(' ')
  expect(values(fittingLinks(lostReasons('', true), links))).toBe(reasons)
  expect(values(fittingLinks(lostResults('', true), links))).toBe(results)
})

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
