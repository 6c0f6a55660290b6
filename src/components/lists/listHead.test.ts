import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { showWidget } from '../../../tests/widget'
import ListHead from './listHead.vue'

test('the sheet with further fields leaves what was typed, and closes when it searches', async () => {
  const list = { search: vi.fn(), reset: vi.fn() }
  const { given } = showWidget(
    ListHead,
    {
      list,
      sheet: true,
      placeholder: '款式编号',
      modelValue: '',
      'onUpdate:modelValue': (text: string) => void (given.modelValue = text),
    },
    { default: () => '加工厂' },
  )
  await page.getByPlaceholder('款式编号').fill('CK')
  await page.getByRole('button', { name: '筛选', exact: true }).click()
  await page.getByRole('button', { name: '重置' }).click()
  expect(list.reset).toHaveBeenCalledOnce()
  await page.getByRole('button', { name: '查询' }).last().click()
  expect(list.search).toHaveBeenCalledOnce()
  await expect.element(page.getByText('加工厂')).not.toBeVisible()
  expect(given.modelValue).toBe('CK')
})
