/*
 * Checks in a real browser that a long list draws only the rows near the screen and still scrolls
 * as if all were there. The rows have three heights, so places that were only estimated have to be
 * corrected as rows get drawn.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import { showWidget } from '../../../../tests/widget'
import VisibleRows from './visibleRows.vue'

const rowsOf = (count: number) => Array.from({ length: count }, (_, index) => index)

/**
 * Heights go 44, 64, 84 and round again, 64 px on average.
 */
function showRows(count: number) {
  const shown = showWidget(
    VisibleRows,
    { rows: rowsOf(count), style: { height: '300px' } },
    {
      default: ({ row }: { row: number }) =>
        h('p', { style: { margin: 0, height: `${44 + (row % 3) * 20}px` } }, `第${row}行`),
    },
  )
  const box = document.querySelector('.rows')!
  const placeOf = (row: number) => page.getByText(`第${row}行`).element().getBoundingClientRect().top
  return { ...shown, box, placeOf }
}

test('of 10,000 rows few are drawn, and all can be reached', async () => {
  const { box } = showRows(10_000)
  await expect.element(page.getByText('第0行')).toBeInViewport()
  expect(box.childElementCount).toBeLessThan(50)
  // Rows turn out higher than estimated once they are drawn, so the bottom moves away and takes
  // several attempts.
  for (let time = 0; time < 3; time++) {
    box.scrollTop = box.scrollHeight
    await new Promise(requestAnimationFrame)
    await new Promise(requestAnimationFrame)
  }
  await expect.element(page.getByText('第9999行')).toBeInViewport()
  expect(box.childElementCount).toBeLessThan(60)
})

test('rows move as far as the thumb, also where higher ones come in above', async () => {
  const { box, placeOf } = showRows(10_000)
  box.scrollTop = 100_000
  // Fits 44 px for each row not drawn yet: 2270 × 44 = 99,880. By its real height that row would
  // lie some 145,000 px down.
  await vi.waitFor(() => expect(box.textContent).toContain('第2270行'))
  for (let way = 0; way < 40; way++) {
    // Twelve rows below the first drawn one, so that it is drawn before and after the step.
    const row = Number(box.textContent!.match(/第(\d+)行/)![1]) + 12
    const before = placeOf(row)
    box.scrollTop -= 60
    await new Promise(requestAnimationFrame)
    await new Promise(requestAnimationFrame)
    expect(placeOf(row) - before).toBeCloseTo(60, 0)
  }
})

test('fewer rows are seen at once, however far was scrolled', async () => {
  const { box, given } = showRows(10_000)
  box.scrollTop = 100_000
  await vi.waitFor(() => expect(box.textContent).toContain('第2270行'))
  given.rows = rowsOf(3)
  await expect.element(page.getByText('第2行')).toBeInViewport()
})
