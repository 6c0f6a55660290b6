/*
 * Checks that tapping chips selects and deselects them, for single and multiple choice.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { showWidget } from '../../../tests/widget'
import ChipChoice from './chipChoice.vue'

const options = ['待审核', '已审核', '已删除'].map((label, value) => ({ value, label }))

test.each([
  [{ multiple: false, modelValue: '1' }, ['已删除', '已删除', '待审核'], [2, '', 0]],
  [{ multiple: true, modelValue: '1' }, ['待审核', '已审核', '待审核'], ['1,0', '0', '']],
])('a second tap takes a choice back: %o', async (start, taps, result) => {
  // Starting from '1', multiple choice appends 0 for '1,0', drops 1 for '0' and ends at ''. Single
  // choice goes to 2, back to '' and on to 0.
  const told: unknown[] = []
  const { given } = showWidget(ChipChoice, {
    ...start,
    options,
    'onUpdate:modelValue': (chosen: unknown) => told.push((given.modelValue = chosen)),
  })
  await expect.element(page.getByRole('button', { pressed: true })).toHaveTextContent('已审核')
  for (const name of taps) await page.getByRole('button', { name }).click()
  expect(told).toEqual(result)
})
