/*
 * Sends a chosen range in each of the three ways and reads it back: with 'next', also the default,
 * 2024-02-29 travels as 2024-03-01.
 */
import { expect, test } from 'vitest'
import { chosenRange, sentRange } from './dayRange'

test.each([
  [undefined, ['2024-02-01', '2024-03-01']],
  ['same', ['2024-02-01', '2024-02-29']],
  ['time', ['2024-02-01 00:00:00', '2024-02-29 23:59:59']],
] as const)('a range sent as %s can be shown again as it was chosen', (sent, expected) => {
  expect(sentRange(['2024-02-01', '2024-02-29'], sent)).toEqual(expected)
  expect(chosenRange(expected, sent)).toEqual(['2024-02-01', '2024-02-29'])
  // Empty days must not become a bare time or an invalid date.
  expect(sentRange(['', ''], sent)).toEqual(['', ''])
  expect(chosenRange(['', ''], sent)).toEqual(['', ''])
})
