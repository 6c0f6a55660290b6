/*
 * Types two texts into the lower field of an amount range: both reach the host unchanged, but only
 * '45,80', with its comma, makes the field match `:invalid`.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import '@/platform/figureFields'
import { showWidget } from '../../../tests/widget'
import AmountRange from './amountRange.vue'

test.each([
  ['-12.5', false],
  ['45,80', true],
])('what is typed stays, in red where it is no figure: %s', async (typed, isWrong) => {
  const told: unknown[] = []
  showWidget(AmountRange, { label: '金额', 'onUpdate:least': (least: string) => told.push(least) })
  const least = page.getByLabelText('金额最低')
  await least.fill(typed)
  expect(told).toEqual([typed])
  expect(least.element().matches(':invalid')).toBe(isWrong)
})
