/*
 * Types figures into a field and asks the browser whether it is `:invalid`, which the pattern set
 * by `mark` decides. Importing `./figureFields` is enough, since its listeners sit on the
 * document.
 */
import { Field } from 'vant'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import './figureFields'
import { showWidget } from '../../tests/widget'

test.each([
  ['45.80', {}, false],
  ['45,80', {}, true],
  ['1,200', {}, true],
  ['-5', {}, true],
  ['-5', { 'data-signed': '' }, false],
  ['1.5', { inputmode: 'numeric' }, true],
])('%s in a field %j', async (typed, given, isWrong) => {
  showWidget(Field, { label: '单价', inputmode: 'decimal', ...given })
  const field = page.getByLabelText('单价')
  await field.fill(typed)
  expect(field.element().matches(':invalid')).toBe(isWrong)
})

// Nothing focuses this field, so the pattern can only come from the `animationstart` listener,
// some time after mounting; hence the poll.
test('what comes back with a draft is red before anybody taps it', async () => {
  showWidget(Field, { label: '单价', inputmode: 'decimal', modelValue: '12,5' })
  await expect.poll(() => page.getByLabelText('单价').element().matches(':invalid')).toBe(true)
})
