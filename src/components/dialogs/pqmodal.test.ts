/*
 * Checks how the modal divides the work with its host: it reports wishes to close, and the host
 * decides through `visible`. The first two tests mount it alone and look at its events and its
 * height. The last one opens a real page first, because the question about typed text depends on
 * the requests noted for that page.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import { newRequest, noteRequest } from '@/utils/sending/requests'
import { openApp } from '../../../tests/app'
import { showWidget } from '../../../tests/widget'
import Pqmodal from './pqmodal.vue'

test('the host alone closes the modal; its body is there only as long', async () => {
  const onCancel = vi.fn()
  const onOk = vi.fn()
  const { given, back } = showWidget(
    Pqmodal,
    { title: '备注', visible: true, onCancel, onOk },
    { default: () => '内容' },
  )
  const body = page.getByText('内容')
  await body.click()
  await page.getByText('备注').click()
  expect(onCancel).not.toHaveBeenCalled()

  await page.getByRole('button', { name: '确认' }).click()
  expect(onOk).toHaveBeenCalledOnce()
  await page.getByRole('button', { name: 'X', exact: true }).click()
  document.querySelector<HTMLElement>('.van-overlay')!.click()
  back()
  // One call each from the X, the overlay and the back step. The body still stands afterwards, as
  // nobody has changed `visible` yet.
  expect(onCancel).toHaveBeenCalledTimes(3)
  await expect.element(body).toBeVisible()

  given.visible = false
  await expect.element(body).not.toBeInTheDocument()
})

test('without the footer the body is higher', async () => {
  const { given } = showWidget(Pqmodal, { footer: true as boolean | null })
  const height = () => document.querySelector('.pqmodal section')!.clientHeight
  const low = height()
  // In a window 800 high this expects 720 - 31 - 66 = 623, give or take less than 2.
  expect(Math.abs(low - (innerHeight * 0.9 - 31 - 66))).toBeLessThan(2)
  given.footer = null
  // The footer's 66 go to the body.
  await vi.waitFor(() => expect(height()).toBe(low + 66))
})

test('what may have arrived can be left without a question', async () => {
  await openApp('pages/profile/profile')
  const onCancel = vi.fn()
  const { page: host } = showWidget(Pqmodal, { onCancel, onOk: vi.fn() }, { default: () => h('input') })
  await page.getByRole('textbox').fill('早班')
  await page.getByRole('button', { name: 'X', exact: true }).click()
  await page.getByRole('button', { name: '取消' }).click()
  expect(onCancel).not.toHaveBeenCalled()
  noteRequest(newRequest({ url: 'memo/add' }, { page: host.name }))
  // Typing after the noted request brings the question back; only a request noted after the last
  // typing lets the X close at once.
  await page.getByRole('textbox').fill('晚班')
  await page.getByRole('button', { name: 'X', exact: true }).click()
  await page.getByRole('button', { name: '取消' }).click()
  expect(onCancel).not.toHaveBeenCalled()
  noteRequest(newRequest({ url: 'memo/add' }, { page: host.name }))
  await page.getByRole('button', { name: 'X', exact: true }).click()
  expect(onCancel).toHaveBeenCalledOnce()
})
