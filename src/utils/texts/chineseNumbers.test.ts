/*
 * Pins how amounts and plain counts are written in Chinese, including inner zeros, missing cents
 * and negative amounts.
 */
import { expect, test } from 'vitest'
import { digitUppercase, numberToChinese } from './chineseNumbers'

test.each([
  [0, '零元整'],
  [0.5, '伍角'],
  [1.15, '壹元壹角伍分'],
  ['1.5', '壹元伍角'],
  [100, '壹佰元整'],
  [1001, '壹仟零壹元整'],
  [10000.05, '壹万元伍分'],
  [101010.1, '壹拾万壹仟零壹拾元壹角'],
  [400006300, '肆亿零陆仟叁佰元整'],
  [-3, '欠叁元整'],
])('%s is written %s', (amount, text) => {
  // Runs of zeros collapse: 10000.05 keeps no 零 before 伍分.
  expect(digitUppercase(amount)).toBe(text)
})

test('levels are counted in Chinese', () => {
  expect([1, 10, 12, 20, 105].map(numberToChinese)).toEqual(['一', '十', '十二', '二十', '一百零五'])
})
