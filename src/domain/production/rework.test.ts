/*
 * Rework lines are proposed from the steps of a bundle and then checked twice: as a whole before
 * ordering, and field by field while typing. The cases fix which fault is told first when several
 * apply.
 */
import { expect, test } from 'vitest'
import { faultInReworkSteps, priceHint, quantityHint, reworkSteps } from './rework'

/**
 * Spelled out here, not imported, so changing the exported text makes these cases fail.
 */
const tooMuch = '请输入少于1000且最多保留两位的数'

test('a step goes back to the first worker who holds it', () => {
  const worker = { registerUser: 2, distributQuantity: 20 } as never
  const lines = reworkSteps({
    step: [
      { id: 1, name: '合肩', type: 1, registerUser: [worker] },
      { id: 2, name: '上领', type: 1, registerUser: [] },
    ],
  })
  expect(lines).toMatchObject([
    { stepName: '合肩', price: 0, quantity: 20, registerUser: 2 },
    { stepName: '上领', price: 0, quantity: '', registerUser: '' },
  ])
  // The proposed price is 0, which doesn't count as an amount, so a fresh line can't be ordered
  // until somebody types a price.
  expect(faultInReworkSteps(lines)).toBe('工序:(合肩)，请输入最多保留两位小数的值')
  expect(faultInReworkSteps(lines.slice(1))).toBe('工序:(上领)，没有分配人')
})

test.each([
  [{ price: '12.34' }, undefined],
  [{ price: '12.345' }, '工序:(合肩)，请输入最多保留两位小数的值'],
  [{ price: '1000' }, tooMuch],
  [{ price: '1', quantity: '0' }, '工序:(合肩)，没有输入数量'],
])('rework with %j: %s', (change, fault) => {
  const line = { stepName: '合肩', quantity: 20, registerUser: 2, memo: '', ...change }
  expect(faultInReworkSteps([line])).toBe(fault)
})

test.each([
  ['', '请输入价格', '请输入数量'],
  ['1000', tooMuch, tooMuch],
  ['-1000', '请输入大于-1000且最多保留两位的数', '请输入大于-1000且最多保留两位的数'],
  ['1.5', undefined, '只能输入正整数，且不为0，不为空格'],
  ['1.555', '只能输入正整数和正小数，不为空格', '只能输入正整数，且不为0，不为空格'],
  ['20', undefined, undefined],
])('while %j is typed', (typed, price, quantity) => {
  // Both limits are exclusive and are tested before the form of the number, so '1000' gets the
  // same answer from both hints although it is a whole number.
  expect(priceHint(typed)).toBe(price)
  expect(quantityHint(typed)).toBe(quantity)
})
