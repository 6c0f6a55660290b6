/*
 * Mounts the floating button in a browser and drives it by its accessible names. One test follows
 * what the host is told, the other which entries are offered. Both end by changing `given.content`
 * on the mounted widget, so the button must react to new entries without being mounted again.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { keepMenu } from '@/utils/permission'
import { showWidget } from '../../../tests/widget'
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
  // Opening tells true and closing false: the first pair ends by going back, the second by
  // choosing the entry.
  expect(onFabClick.mock.calls.flat()).toEqual([true, false, true, false])

  given.content = []
  await button.click()
  await expect.element(page.getByRole('menu')).not.toBeInTheDocument()
})

test('an entry can do its work by itself; a user who may choose none sees no button', async () => {
  // With no rights kept, the entry that names a `right` is left out, while the one without stays.
  keepMenu([])
  const run = vi.fn()
  const merge = { text: '库存合并', right: 'goodsStockMajorMerge', run }
  const { given } = showWidget(FloatingButton, { content: [merge, { text: '打印贴标', run }] })
  const button = page.getByRole('button', { name: '更多' })
  await button.click()
  await expect.element(page.getByText('库存合并')).not.toBeInTheDocument()
  await page.getByRole('menuitem', { name: '打印贴标' }).click()
  expect(run).toHaveBeenCalledOnce()

  given.content = [merge]
  await expect.element(button).not.toBeInTheDocument()
})
