import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { showWidget } from '../../../tests/widget'
import AmountRange from './amountRange.vue'

test('only a figure gets in', async () => {
  const told: unknown[] = []
  showWidget(AmountRange, { label: '金额', 'onUpdate:least': (least: string) => told.push(least) })
  const least = page.getByLabelText('金额最低')
  await least.fill('abc')
  await expect.element(least).toHaveValue('')
  await least.fill('-12.5')
  expect(told).toEqual(['-12.5'])
})
