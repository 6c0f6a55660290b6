import { expect, test } from 'vitest'
import type { TypedWork, WorkbenchStep } from './feiStep'
import { openWork, typeCount } from './openWork'

/** 10 pieces received, 6 of them registered. */
const step = {
  receivedQuantity: 10,
  registerQuantity: 5,
  registerInferiorQuantity: 1,
  registerReworkQuantity: 0,
} as WorkbenchStep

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
    ],
    1,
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
  const work = openWork(step)
  typed.forEach(([field, text]) => typeCount(work, field, text))
  expect(work.quantity).toBe(good)
})
