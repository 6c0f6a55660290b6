/*
 * Drives real input fields in a browser and compares what the page reads with what was typed.
 * Importing ./typing registers the document listeners that are tested here. The first test sends
 * each text through typed, while the second keeps one field and sends the key and composition
 * events itself.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { h, ref } from 'vue'
import { showWidget } from '../../tests/widget'
import './typing'

/** Types it at once, as a paste does, and leaves the field; answers what the page has got. */
async function typed(text: string, given: object = {}) {
  const got = ref('')
  const field = () =>
    h('input', {
      ...given,
      'aria-label': 'field',
      onInput: (event: Event) => (got.value = (event.target as HTMLInputElement).value),
    })
  showWidget(field, {})
  await page.getByLabelText('field').click()
  document.execCommand('insertText', false, text)
  // Tab fires the change event, on which blanks are trimmed; the mended value reaches got through
  // the second input event sent then.
  await userEvent.tab()
  return got.value
}

test('wide letters, digits and blanks around a text are taken as they were meant', async () => {
  expect(await typed(' ＪＹ２０４４－Ｑ ')).toBe('JY2044-Q')
  expect(await typed('锦云（一）厂，好。')).toBe('锦云（一）厂，好。')
  expect(await typed('CG1001。', { type: 'search' })).toBe('CG1001')
  expect(await typed('４５。８０', { inputmode: 'decimal' })).toBe('45.80')
  expect(await typed('12 5，0', { inputmode: 'decimal' })).toBe('12 5，0')
  // 1，200.5 has three digits behind the comma and loses it; 45,80 has two, and 12 5，0 a blank and
  // one digit, so both keep theirs.
  expect(await typed('1，200.5', { inputmode: 'decimal' })).toBe('1200.5')
  expect(await typed('45,80', { inputmode: 'decimal' })).toBe('45,80')
  expect(await typed('+86 138 0000 0001', { type: 'tel' })).toBe('13800000001')
  expect(await typed(' ｐａｓｓ 1 ', { type: 'password' })).toBe(' ｐａｓｓ 1 ')
})

test('who types in the middle goes on there, and nothing moves while a keyboard still composes', async () => {
  showWidget(() => h('input', { 'aria-label': 'field' }), {})
  const field = page.getByLabelText('field').element() as HTMLInputElement
  field.focus()
  field.value = 'JY44-Q '
  field.setSelectionRange(2, 2)
  document.execCommand('insertText', false, '２０')
  // The cursor is measured on the mended text before it: JY20| is 5 long, less the mark 4.
  expect([field.value, field.selectionStart]).toEqual(['JY2044-Q ', 4])
  field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }))
  expect([field.value, field.selectionStart]).toEqual(['JY2044-Q', 4])

  field.value = 'ＪＹ '
  field.dispatchEvent(new InputEvent('input', { bubbles: true, isComposing: true }))
  field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, isComposing: true }))
  expect(field.value).toBe('ＪＹ ')
})
