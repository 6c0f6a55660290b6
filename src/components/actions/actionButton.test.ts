/*
 * Checks that a button which has just appeared ignores a tap that closely follows the one before.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { touch } from '../../../tests/thumb'
import { showWidget } from '../../../tests/widget'
import ActionButton from './actionButton.vue'

test('the second tap on what has brought the button does not press it', async () => {
  const run = vi.fn()
  const before = performance.now()
  touch(document.body, before, [9, 9])
  showWidget(ActionButton, { action: { text: '支付', run } })
  const pay = page.getByRole('button', { name: '支付' })
  await expect.element(pay).toBeVisible()
  // The time is handed over, not waited for: 500 ms after the first touch, at the same spot.
  touch(pay.element(), before + 500, [9, 9])
  expect(run).not.toHaveBeenCalled()
  touch(pay.element(), performance.now() + 3000, [9, 9])
  expect(run).toHaveBeenCalledOnce()
})
