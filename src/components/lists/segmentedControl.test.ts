/*
 * Checks which tabs are shown, what their clicks report, and how counts are written beside them.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { showWidget } from '../../../tests/widget'
import SegmentedControl from './segmentedControl.vue'

const tabs = page.getByRole('tab')

test('a tab without a text is hidden and keeps its place', async () => {
  const onClickItem = vi.fn()
  const { given } = showWidget(SegmentedControl, { values: ['待审核', '', '已审核'], onClickItem, disabled: true })
  await expect.poll(() => tabs.all().length).toBe(2)
  await page.getByText('已审核').click()
  given.disabled = false
  await page.getByText('待审核').click()
  await page.getByText('已审核').click()
  // One event for three clicks: the first met a disabled control, the second the tab that was
  // already chosen. The index is 2, not 1, since the hidden tab still counts.
  expect(onClickItem).toHaveBeenCalledExactlyOnceWith({ currentIndex: 2 })
  await expect.element(page.getByRole('tab', { selected: true })).toHaveTextContent('已审核')
})

// Entries may name their text `title` or `value`; a quantity of 0 shows as little as a missing
// one.
test.each([
  [
    {
      count: true,
      values: [
        { title: '待收货', quantity: 12 },
        { title: '待质检', quantity: 0 },
      ],
    },
    ['待收货 12', '待质检'],
  ],
  [{ values: [{ value: '未完成', quantity: 8 }, { value: '已完成' }] }, ['未完成 8', '已完成']],
])('counts stand beside the text, but for 0', async (given, expected) => {
  showWidget(SegmentedControl, given)
  expect(tabs.elements().map((tab) => tab.textContent!.trim().replace(/\s+/g, ' '))).toEqual(expected)
})
