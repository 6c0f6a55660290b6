/*
 * Checks the conversion between garments and material in both directions, and the amount proposed
 * for a purchase.
 */
import { expect, test } from 'vitest'
import { calculateSuggestNumJs, orderNoticeDoNumber, orderNoticeTotalNum } from './materialNeed'

test.each([
  ['metres', 1, 120, 100],
  ['yards', 2, 130, 99],
  ['kilograms', 3, 25, 77],
  ['pieces', 5, 240, 200],
])('an order in %s makes garments, and these need no more than it', (_name, unit, totalNum, doNumber) => {
  const material = { consumption: 1.2, outNumber: 3.7 }
  expect(orderNoticeDoNumber({ ...material, totalNum }, unit)).toBe(doNumber)
  // 77 garments take 92.4 metres, which is 24.973 kg at 3.7 metres each. Rounded up to 24.98 this
  // stays below the 25 kg ordered and still makes 77.
  const needed = orderNoticeTotalNum({ ...material, doNumber }, unit)
  expect(needed).toBeLessThanOrEqual(totalNum)
  expect(orderNoticeDoNumber({ ...material, totalNum: needed }, unit)).toBe(doNumber)
})

test.each([
  ['weighed strips', 0, { count: 195.2, stripNum: 3, spaceDifference: 0.8 }, 100],
  ['usable metres', 1, { count: 97, spaceDifference: 0.97 }, 200],
  ['yards', 2, { count: 45.72 }, 100],
  ['a fabric that shrinks', 1, { count: 95, shrinkRate: 5 }, 200],
  ['buttons', 5, { count: 95, shrinkRate: 5 }, 190],
])('what to buy of %s', (_name, unit, line, suggested) => {
  // For the weighed strips, 195.2 × 2 / 4 gives 97.6 kg, and 3 × 0.8 on top makes 100. Buttons
  // ignore the shrinkage: 95 × 2 stays 190.
  const usual = { consumption: 2, outNumber: 4, stripNum: 0, spaceDifference: 0, shrinkRate: '' }
  expect(calculateSuggestNumJs({ ...usual, ...line }, unit)).toBe(suggested)
})
