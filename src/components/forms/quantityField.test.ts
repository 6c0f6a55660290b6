/*
 * Drives the field by its buttons, by the keyboard and by filling in text, and reads what arrives
 * at the host. Typed text is passed on as text, while the buttons give numbers.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { isWhole } from '@/domain/numberRules'
import '@/platform/figureFields'
import { press, showWidget } from '../../../tests/widget'
import QuantityField from './quantityField.vue'

const field = page.getByRole('spinbutton', { name: '数量' })

/**
 * Plays the host: each update is written back into the given props, so that the next step starts
 * from the new value.
 */
function showField(given: object) {
  const shown = showWidget(QuantityField, {
    label: '数量',
    'onUpdate:modelValue': (quantity: unknown) => void (shown.given.modelValue = quantity),
    ...given,
  })
  return shown.given
}

test('a quantity is counted up to the largest amount and down to nothing, on its decimals', async () => {
  const given = showField({ modelValue: '0.2', most: 1.5, unit: '米' })
  await press('增加')
  expect(given.modelValue).toBe(1.2)
  await press('增加')
  // 1.2 + 1 would be 2.2, so it stops at 1.5. On the way down, 1.5 gives 0.5 and then 0, not -0.5.
  expect(given.modelValue).toBe(1.5)
  await expect.element(page.getByRole('button', { name: '增加' })).toBeDisabled()
  await press('减少')
  await press('减少')
  expect(given.modelValue).toBe(0)
  await expect.element(page.getByRole('button', { name: '减少' })).toBeDisabled()
})

test('a tap selects what stands there, and the next one places the cursor', async () => {
  const given = showField({ modelValue: '10' })
  await field.click()
  // The 3 replaces the selected 10. After the second tap nothing is selected, so the 5 is added
  // behind it.
  await userEvent.keyboard('3')
  expect(given.modelValue).toBe('3')
  await field.click()
  await userEvent.keyboard('{End}5')
  expect(given.modelValue).toBe('35')
})

test.each([
  ['12', false],
  ['', false],
  ['121', true],
  ['1.5', true],
  ['十二', true],
])('what is typed stays, and shows when it is wrong: "%s"', async (typed, wrong) => {
  const given = showField({ modelValue: '1', most: 120, rule: isWhole })
  await field.fill(typed)
  expect(given.modelValue).toBe(typed)
  await expect.element(field).toHaveAttribute('aria-invalid', String(wrong))
})
