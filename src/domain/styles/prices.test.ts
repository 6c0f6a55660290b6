/*
 * Checks three pricing rules by calling plain functions: how steps group and add up, how invoice
 * terms turn a price into a taxed one, and which prices a colour falls back to.
 */
import { expect, test } from 'vitest'
import { priceOfColour, taxedPrice } from './factoryPrices'
import { numberedSteps, stepGroups, stepsPrice } from './steps'

test('steps are grouped in the order of the work, and their sums agree', () => {
  const steps = [
    { name: '剪线头', type: 2, price: 0.15 },
    { name: '上领', type: 1, price: 0.125 },
    { name: '锁边', type: 1, price: 0.125 },
    { name: '水洗', type: 6, price: 3 },
  ]
  // Type 6 has no group, so its 3 is missing from the sum: 0.125 + 0.125 + 0.15 = 0.4.
  const groups = stepGroups(steps)
  expect(groups.map(({ type, money }) => [type, money])).toEqual([
    [0, '0'],
    [1, '0.25'],
    [7, '0'],
    [8, '0'],
    [2, '0.15'],
    [3, '0'],
  ])
  expect(stepsPrice(groups.flatMap(({ list }) => list))).toBe(0.4)
  expect(numberedSteps(steps).map(({ name, sort }) => name + sort)).toEqual(['上领1', '锁边2', '剪线头1'])
})

test.each([
  ['0', 106],
  ['1', 106.383],
])('invoice terms of type "%s" make %s of 100', (taxPointType, taxed) => {
  expect(taxedPrice(100, { taxPoint: '6', taxPointType })).toBeCloseTo(taxed, 3)
})

test('a colour without prices of its own has those for any', () => {
  const prices = [{ color: '-1' }, { color: '黑色' }]
  expect(['黑色', '白色'].map((color) => priceOfColour(prices, color)?.color)).toEqual(['黑色', '-1'])
})
