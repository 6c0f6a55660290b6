import { expect, test } from 'vitest'
import { amountOf, digitsOf, Trim } from './typedTexts'

test.each([
  ['12.345', '12.34', '12345'],
  ['1.2.3', '1.23', '123'],
  ['..5', '5', '5'],
  ['-8元', '8', '8'],
  ['3.', '3.', '3'],
])('%s becomes the amount %s or the count %s', (text, amount, count) => {
  expect([amountOf(text), digitsOf(text)]).toEqual([amount, count])
})

test('no blank is left', () => {
  expect(Trim(' A 1\u3000B\n', 'g')).toBe('A1B')
})
