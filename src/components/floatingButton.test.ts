/*
 * Opens the button's menu, leaves it by the back step and by a choice, and then takes its entries
 * away.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { showWidget } from '../../tests/widget'
import FloatingButton from './floatingButton.vue'

test('the host hears of the menu and of what was chosen there; without entries there is no menu', async () => {
  const onFabClick = vi.fn()
  const onTrigger = vi.fn()
  const entry = { text: '新增', icon: 'add-o' }
  const { given, back } = showWidget(FloatingButton, { shape: 'square', content: [entry], onFabClick, onTrigger })
  const button = page.getByRole('button', { name: '更多' })
  await button.click()
  back()
  await button.click()
  await page.getByRole('menuitem', { name: '新增' }).click()
  expect(onTrigger).toHaveBeenCalledExactlyOnceWith({ index: 0, item: entry })
  // Opening tells true and closing tells false: the back step gives the first false, the choice
  // the second.
  expect(onFabClick.mock.calls.flat()).toEqual([true, false, true, false])

  given.content = []
  await button.click()
  await expect.element(page.getByRole('menu')).not.toBeInTheDocument()
})
