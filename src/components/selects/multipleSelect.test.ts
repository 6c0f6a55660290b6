/*
 * Opens the sheet through `value`, ticks rows with and without a search, and checks what is
 * confirmed and what a cancel leaves untold.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { press, showWidget } from '../../../tests/widget'
import MultipleSelect from './multipleSelect.vue'

const data = [
  { id: 1, name: '裁剪工' },
  { id: 2, name: '车缝工' },
  { id: 3, name: '质检员' },
]
const option = (name: string) => page.getByRole('option', { name })

test('rows are confirmed in their order, ticks outside of a search too', async () => {
  const onConfirm = vi.fn()
  const { given } = showWidget(MultipleSelect, {
    value: true,
    data,
    defaultSelected: ['3'],
    onConfirm,
    'onUpdate:value': (shown: boolean) => void (given.value = shown),
  })
  // The row's id is the number 3 and the default is the text '3': they count as the same.
  await expect.element(option('质检员')).toHaveAttribute('aria-selected', 'true')
  await page.getByPlaceholder('查询').fill('工')
  await expect.element(option('质检员')).not.toBeInTheDocument()
  await press('全选')
  await option('车缝工').click()
  await press('确定')
  // Row 3 was ticked but hidden by the search, 全选 adds the two found, and the click unticks row 2.
  // Rows 1 and 3 remain.
  expect(onConfirm).toHaveBeenCalledExactlyOnceWith([data[0], data[2]])
  expect(given.value).toBe(false)

  given.value = true
  await option('裁剪工').click()
  await press('取消')
  expect(given.value).toBe(false)
  expect(onConfirm).toHaveBeenCalledOnce()
  Object.assign(given, { data: [], value: true })
  await expect.element(page.getByText('暂无数据~')).toBeVisible()
})
