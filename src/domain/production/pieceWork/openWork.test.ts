/*
 * Replays typed counts in order on one piece of work with 4 open pieces, then checks which good
 * count is left.
 */
import { expect, test } from 'vitest'
import type { TypedWork } from './feiStep'
import { openWork, typeCount } from './openWork'

const open = 4

// The typed '2' stays a string, as 1 + 1 leave room for 2. Defective 1 with rework 5 exceeds 4, so
// the earlier 3 stands.
test.each<[typed: [keyof TypedWork, string][], good: unknown]>([
  [[], 4],
  [[['inferiorQuantity', '1']], 3],
  [
    [
      ['inferiorQuantity', '1'],
      ['reworkQuantity', '5'],
    ],
    3,
  ],
  [
    [
      ['quantity', '2'],
      ['inferiorQuantity', '1'],
      ['reworkQuantity', '1'],
    ],
    '2',
  ],
  [
    [
      ['quantity', '4'],
      ['inferiorQuantity', '1'],
    ],
    3,
  ],
  [
    [
      ['quantity', ''],
      ['inferiorQuantity', '1'],
    ],
    '',
  ],
  [
    [
      ['inferiorQuantity', '1'],
      ['inferiorQuantity', ''],
    ],
    4,
  ],
])('after %j the good pieces are %j', (typed, good) => {
  const work = openWork(open)
  typed.forEach(([field, text]) => typeCount(work, open, field, text))
  expect(work.quantity).toBe(good)
})
