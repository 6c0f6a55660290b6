/*
 * Follows markup both ways between a page and the editor: what is stored is cleaned when shown,
 * and what is typed is reported as markup.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { showWidget } from '../../../tests/widget'
import RichEditor from './richEditor.vue'

test('the page gets the whole text as markup, can empty it, and shows a stored one without its dangers', async () => {
  const { given } = showWidget(RichEditor, {
    label: '奖惩规定',
    modelValue: '<b onclick="alert(1)">双线</b>',
    'onUpdate:modelValue': (markup: string) => void (given.modelValue = markup),
  })
  const editor = page.getByRole('textbox', { name: '奖惩规定' })
  await expect.poll(() => editor.element().innerHTML).toBe('<b>双线</b>')
  given.modelValue = ''
  await expect.element(editor).toHaveTextContent(/^$/)

  await editor.click()
  await page.getByRole('button', { name: '加粗' }).click()
  await userEvent.keyboard('罚款')
  // Bold was switched on before anything was typed, so the tag wraps the whole word.
  expect(given.modelValue).toBe('<b>罚款</b>')
  await userEvent.keyboard('{Backspace}{Backspace}')
  // Two Backspaces remove both characters, and the bold tag has to go with them.
  expect(given.modelValue).toBe('')
  await userEvent.keyboard('警告')
  // Emptying must also work right after typing, while the editor is in use.
  given.modelValue = ''
  await expect.element(editor).toHaveTextContent(/^$/)
})
