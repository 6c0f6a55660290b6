/*
 * Taps a tick field twice and checks the codes it hands out.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { showWidget } from '../../../tests/widget'
import TickField from './tickField.vue'

// Without codes of its own the field tells 1 and undefined. In the last row '1' counts as ticked,
// so the first tap gives 0 and the second the number 1.
test.each([
  [{ modelValue: undefined }, [1, undefined]],
  [{ modelValue: 'true', yes: 'true', no: 'false' }, ['false', 'true']],
  [{ modelValue: '1', no: 0 }, [0, 1]],
])('a tick is kept as the codes of the page: %o', async (start, codes) => {
  const told: unknown[] = []
  const { given } = showWidget(
    TickField,
    { ...start, 'onUpdate:modelValue': (code: unknown) => told.push((given.modelValue = code)) },
    { default: () => '只查缺货' },
  )
  await page.getByText('只查缺货').click()
  await page.getByText('只查缺货').click()
  expect(told).toEqual(codes)
})
