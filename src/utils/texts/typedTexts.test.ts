/*
 * Checks that inner blanks, line breaks and the ideographic space go too.
 */
import { expect, test } from 'vitest'
import { Trim } from './typedTexts'

test('no blank is left', () => {
  expect(Trim(' A 1\u3000B\n', 'g')).toBe('A1B')
})
