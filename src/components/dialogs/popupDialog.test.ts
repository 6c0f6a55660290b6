/*
 * Mounts the dialog alone and drives it through the operations that it exposes, once to show a
 * text and once to take an input.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { showWidget } from '../../../tests/widget'
import PopupDialog from './popupDialog.vue'

test('a text is shown as it is written, never as markup', async () => {
  const { operations } = showWidget(PopupDialog, { mode: 'customize', content: '工序<b>合肩缝</b>' })
  operations.open()
  await expect.element(page.getByText('工序<b>合肩缝</b>')).toBeVisible()
  await page.getByText('取消').click()
  await expect.element(page.getByText('工序<b>合肩缝</b>')).not.toBeVisible()
})

test('what was typed is confirmed; with `before-close` the page closes the dialog', async () => {
  const onConfirm = vi.fn()
  const { operations } = showWidget(PopupDialog, { mode: 'input', value: 12, beforeClose: true, onConfirm })
  operations.open()
  const field = page.getByRole('textbox')
  await expect.element(field).toHaveValue('12')
  await field.fill('15')
  await page.getByText('确定').click()
  expect(onConfirm).toHaveBeenCalledExactlyOnceWith('15')
  // With `beforeClose`, confirming only tells the host. The field has to stay until the host
  // itself calls `close`.
  await expect.element(field).toBeVisible()
  operations.close()
  await expect.element(field).not.toBeInTheDocument()
})
