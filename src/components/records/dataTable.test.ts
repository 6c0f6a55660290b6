/*
 * Ticks rows in a real browser and compares what the table reports to the page. showTable collects
 * each report as a list of ids, of which `last` gives the newest, and assigning to `given` plays
 * the page that hands in new rows or ticks. The first checkbox is the one for the whole list, so
 * checkbox n belongs to the nth row.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import { showWidget } from '../../../tests/widget'
import DataTable from './dataTable.vue'

interface Row {
  id: number
}
const rowsOf = (...ids: number[]): Row[] => ids.map((id) => ({ id }))

function showTable(given: { data: Row[] | null; selectionAll?: boolean; toggleRowSelection?: number[] }) {
  const reports: number[][] = []
  const onSelectionChange = (rows: Row[]) => void reports.push(rows.map(({ id }) => id))
  const shown = showWidget(
    DataTable,
    { rowKey: 'id', type: 'selection', onSelectionChange, ...given },
    { default: ({ row }: { row: Row }) => h('td', `第${row.id}行`) },
  )
  return { ...shown, last: () => reports.at(-1) }
}
const ticks = page.getByRole('checkbox')
const head = ticks.first()

test('ticked rows are reported in the order in which they were ticked', async () => {
  const { last } = showTable({ data: rowsOf(1, 2, 3) })
  await ticks.nth(3).click()
  await ticks.nth(1).click()
  expect(last()).toEqual([3, 1])
  await ticks.nth(2).click()
  await expect.element(head).toBeChecked()
  await ticks.nth(3).click()
  expect(last()).toEqual([1, 2])
  await expect.element(head).not.toBeChecked()
  // Rows 1 and 2 are still ticked: from a partial selection the head adds what is missing, and
  // only the next click clears everything.
  await head.click()
  expect(last()).toEqual([1, 2, 3])
  await head.click()
  expect(last()).toEqual([])
})

test('the page sets the ticks, and the user can take them out again', async () => {
  const { given, last } = showTable({ data: rowsOf(1, 2, 3, 4), selectionAll: true })
  expect(last()).toEqual([1, 2, 3, 4])
  // The keys replace the whole selection and are not toggled one by one: 1 and 3 lose their ticks,
  // 2 and 4 keep theirs.
  given.toggleRowSelection = [2, 4]
  await expect.element(ticks.nth(1)).not.toBeChecked()
  await ticks.nth(2).click()
  expect(last()).toEqual([4])
  given.toggleRowSelection = []
  await vi.waitFor(() => expect(last()).toEqual([]))
})

test('a list that was loaded anew keeps the ticks of the rows that are still there', async () => {
  const { given, last } = showTable({ data: rowsOf(1, 2) })
  await head.click()
  // These are new objects, so the tick of row 2 can survive only through its rowKey.
  given.data = rowsOf(2, 3)
  await vi.waitFor(() => expect(last()).toEqual([2]))
  given.data = rowsOf()
  await expect.element(page.getByText('没有更多数据')).toBeVisible()
  expect(last()).toEqual([])
})

test('of 1,000 rows few are drawn, all can be ticked, and the last one can be reached', async () => {
  const { last } = showTable({ data: rowsOf(...Array.from({ length: 1000 }, (_, index) => index + 1)) })
  await head.click()
  expect(last()).toHaveLength(1000)
  expect(ticks.elements().length).toBeLessThan(100)
  // One jump may fall short, since the height of the page can change as other rows are drawn. The
  // two frames after each jump leave time for that.
  for (let time = 0; time < 3; time++) {
    scrollTo(0, document.documentElement.scrollHeight)
    await new Promise(requestAnimationFrame)
    await new Promise(requestAnimationFrame)
  }
  await expect.element(page.getByText('第1000行')).toBeInViewport()
  await ticks.last().click()
  expect(last()).toHaveLength(999)
  // The scroll position belongs to the document and would outlast this test.
  scrollTo(0, 0)
})

test('a record without rows says so', async () => {
  showTable({ data: null })
  await expect.element(page.getByText('没有更多数据')).toBeVisible()
})
