/*
 * Tries to send a form with two faults, of which only the name has a field to stand under. The
 * first try tells the name's fault there, the second the phone's as a message, and the third goes
 * through.
 */
import { Field } from 'vant/es'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h, reactive } from 'vue'
import { showWidget } from '../../../tests/widget'
import { useFaults } from './useFaults'

test('what is wrong stands under its field from the first try until it is mended; the rest is said', async () => {
  const fields = reactive({ name: '', phone: '' })
  const sent: boolean[] = []
  showWidget(
    defineComponent(() => {
      const { wrong, isRight } = useFaults(() => ({
        name: !fields.name && '请输入名称',
        phone: !fields.phone && '请输入号码',
      }))
      return () => [
        h(Field, { label: '名称', errorMessage: wrong.value.name }),
        h('button', { onClick: () => sent.push(isRight()) }, '提交'),
      ]
    }),
    {},
  )
  const send = () => page.getByRole('button', { name: '提交' }).click()
  const message = (text: string) => page.getByText(text)
  await expect.element(message('请输入名称')).not.toBeInTheDocument()
  await send()
  await expect.element(message('请输入名称')).toBeVisible()
  // The fault found its field, so no toast repeats it. The phone's fault exists already but has to
  // wait, as one try tells only the first.
  expect(document.querySelector('[role=alert]')).toBeNull()
  // Mending is enough: the message goes without another try.
  fields.name = '兴隆纺织'
  await expect.element(message('请输入名称')).not.toBeInTheDocument()
  await send()
  await expect.element(message('请输入号码')).toBeVisible()
  fields.phone = '1'
  await send()
  expect(sent).toEqual([false, false, true])
})
