/*
 * Checks the search line above a list, whose further fields either open in a sheet or unfold below
 * it. `showHead` gives it a list with a real reactive filter but mocked `search` and `reset`, so
 * the tests see when these are called while nothing is loaded or cleared.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h, reactive, type VNodeChild } from 'vue'
import { press, showWidget } from '../../../tests/widget'
import ListHead from './listHead.vue'

/**
 * Typed text goes back into `modelValue` and into `filter.num`, as a page with `v-model` would do
 * it.
 */
function showHead(sheet: boolean, field: VNodeChild = '加工厂') {
  const list = { filter: reactive({ num: '', days: '7' }) as Record<string, string>, search: vi.fn(), reset: vi.fn() }
  const { given } = showWidget(
    ListHead,
    {
      list,
      sheet,
      placeholder: '款式编号',
      modelValue: '',
      'onUpdate:modelValue': (text: string) => void (given.modelValue = list.filter.num = text),
    },
    { default: () => field },
  )
  return list
}

test('the sheet with further fields leaves what was typed, and closes when it searches', async () => {
  const list = showHead(true)
  await page.getByPlaceholder('款式编号').fill('CK')
  await press('筛选')
  await press('重置')
  expect(list.reset).toHaveBeenCalledOnce()
  await press('筛选')
  await press('查询')
  expect(list.search).toHaveBeenCalledOnce()
  await expect.element(page.getByText('加工厂')).not.toBeVisible()
  // `reset` is a mock here, so the text could only have been lost through the head itself.
  expect(list.filter.num).toBe('CK')
})

// The first press unfolds the fields and must not search; the second folds them and does.
test('a field that is folded away counts', async () => {
  const list = showHead(false)
  await press('高级搜索')
  expect(list.search).not.toHaveBeenCalled()
  await press('高级搜索')
  expect(list.search).toHaveBeenCalledOnce()
})

// 6,5 is no number, so the search is held back until the field says 6.5. This must hold in the
// sheet and in the unfolded fields alike.
test.each([true, false])('nobody searches by a figure that is none: sheet %s', async (sheet) => {
  const list = showHead(sheet, h('input', { inputmode: 'decimal', 'aria-label': '单价' }))
  await press(sheet ? '筛选' : '高级搜索')
  const price = page.getByLabelText('单价')
  await price.fill('6,5')
  await press('查询')
  expect(list.search).not.toHaveBeenCalled()
  await price.fill('6.5')
  await press('查询')
  expect(list.search).toHaveBeenCalledOnce()
})

// `kind` is set while the fields are folded and gives no sign. `days` goes from 7 to 30 while they
// are open and does; emptied, it narrows nothing and the sign goes, although it began as 7.
test('the line tells when a folded field narrows the list', async () => {
  const { filter } = showHead(false)
  const sign = page.getByRole('img', { name: '已设条件' })
  await page.getByPlaceholder('款式编号').fill('CK')
  await expect.element(sign).not.toBeInTheDocument()
  filter.kind = '1' // in sight, beside the line
  await press('高级搜索')
  await expect.element(sign).not.toBeInTheDocument()
  filter.days = '30'
  await press(/高级搜索/)
  await expect.element(sign).toBeVisible()
  filter.days = ''
  await expect.element(sign).not.toBeInTheDocument()
})
