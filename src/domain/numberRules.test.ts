/*
 * Runs one list of typed strings through the number rules and compares what each lets pass, so
 * that the differences between similar rules show side by side. Numbers, bounds and messages have
 * tests of their own.
 */
import { expect, test } from 'vitest'
import * as rules from './numberRules'

/**
 * The odd forms tell the rules apart: "1." passes only as a quantity above 0, " 5" only as a
 * percentage, and "1e3" nowhere. A new entry here can change several of the expected lists.
 */
const typed = ['', ' ', '0', '007', '5', '0.5', '0.0', '1.', '12.34', '12.345', '1,200', '-3', '+3', '1e3', ' 5']

test.each([
  ['a count from 1', rules.isPositiveWhole, ['5']],
  ['a count from 0', rules.isWhole, ['0', '5']],
  ['a count that may begin with zeros', rules.isPositiveDigits, ['007', '5']],
  ['a quantity above 0', rules.isPositive, ['5', '0.5', '1.', '12.34', '12.345']],
  ['a price above 0', rules.isPositiveAmount, ['5', '0.5', '12.34']],
  ['a quantity from 0', rules.isUnsigned, ['0', '007', '5', '0.5', '0.0', '12.34', '12.345']],
  ['a quantity above 0 that may begin with zeros', rules.isSome, ['007', '5', '0.5', '12.34', '12.345']],
  ['an amount', rules.isAmount, ['0', '007', '5', '0.5', '0.0', '12.34']],
  ['an amount with thousands set off', rules.isGroupedAmount, ['0', '007', '5', '0.5', '0.0', '12.34', '1,200']],
  ['an amount below 0, too', rules.isSignedAmount, ['0', '007', '5', '0.5', '0.0', '12.34', '1,200', '-3']],
  ['a corrected piece rate', rules.isRateCorrection, ['5', '12.34', '-3']],
  ['percent, up or down', rules.isPercentChange, ['0', '5', '0.5', '0.0', '12.34', '-3', '+3', ' 5']],
])('%s', (_meaning, rule, accepted) => {
  expect(typed.filter(rule)).toEqual(accepted)
})

test('numbers count as they are written, and nothing is none', () => {
  // Null and undefined are tested as an empty string, which the pattern refuses.
  expect([12, 0, 1.5, undefined, null].map(rules.isPositiveWhole)).toEqual([true, false, false, false, false])
})

test('both bounds are allowed', () => {
  // The empty string and "x" fail as figures before any bound is compared.
  const widths = ['0.2', 2, '0.1', '2.01', '', 'x']
  expect(widths.filter((width) => rules.isBetween(width, 0.2, 2))).toEqual(['0.2', 2])
})

test('who types something else is told what is wanted, and where', () => {
  expect(rules.faultInNumber(rules.isPositiveWhole, '0', '次品数')).toBe('次品数只能输入正整数，且不为0，不为空格')
  expect(rules.faultInNumber(rules.isPositiveWhole, '5')).toBeUndefined()
})
