/*
 * Checks the bounds of the cutting figures, and which missing one is named first.
 */
import { expect, test } from 'vitest'
import { blankCutInfo, missingCutInfo, wrongCutInfo } from './cutInfo'

test.each([
  ['cutBreadth', ['0.2', '2', ''], ['0.1', '2.1', 'x']],
  ['useRate', ['50', '100'], ['49.9', '101']],
  ['markerLength', ['0.1', '14'], ['0', '14.1']],
  ['usage', ['0.5', '3', '1.5'], ['0', '0.0', '01', '1.5x', ' ']],
])('%s', (name, right, wrong) => {
  // Only one field is filled; the blank others raise no fault, so a name returned can only be that
  // field's.
  const faultOf = (typed: string) => wrongCutInfo({ ...blankCutInfo, [name]: typed })?.name
  expect(right.map(faultOf)).toEqual(right.map(() => undefined))
  expect(wrong.map(faultOf)).toEqual(wrong.map(() => name))
})

// A rate of 0 counts as missing and precedes the empty marker length.
test('fei tickets wait for the first thing that is missing', () => {
  expect(missingCutInfo({ cutBreadth: 1.5, useRate: 0, markerLength: '', usage: 1 })?.label).toBe('利用率')
})
