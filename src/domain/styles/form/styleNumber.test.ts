/*
 * Checks how style numbers are composed, cleaned and cut down to their digits.
 */
import { expect, test } from 'vitest'
import { cleanNumber, composedNumber, digitsOf } from './styleNumber'

// Letters follow the order of the seasons' table, not of the choice: 秋, 春 gives CQ.
test.each([
  [{ identifer: 'AB', identifiCode: 'T', serial: 1024, season: ['秋', '春'] }, 'ABT1024-CQ'],
  [{ serial: 1024, season: ['冬', '春'] }, '1024-CD'],
  [{ season: [] }, '****-'],
])('a style number is composed in one order', (parts, number) => {
  expect(composedNumber(parts)).toBe(number)
})

test.each([
  ['JY 2031（新）-C', 'JY2031-C'],
  ['A.B_1—2\\', 'A.B12'],
])('%s is cleaned to %s', (typed, cleaned) => {
  expect(cleanNumber(typed)).toBe(cleaned)
})

test('prices are kept by the digits of a number', () => {
  // Only the first run of digits counts, so the 2 of A2 is left out.
  expect(['JY2031-C', 'MS3007-A2', '无'].map(digitsOf)).toEqual(['2031', '3007', ''])
})
