/*
 * Pins the borders of `dueDay` for unfinished orders: 3 days left is already soon, and -2 gives 2
 * days over.
 */
import { expect, test } from 'vitest'
import { dueDay } from './outBatch'

test.each([
  [4, { status: 0, days: 4 }],
  [3, { status: 2, days: 3 }],
  [0, { status: 1, days: 0 }],
  [-2, { status: 3, days: 2 }],
])('%s days before its day of delivery an order is %j', (daysLeft, due) => {
  expect(dueDay(daysLeft)).toEqual(due)
})
