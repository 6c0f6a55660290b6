/*
 * Drags pictures with synthetic pointer events while the page changes the list under the finger. A
 * short hold must leave the order alone; a long one must report the new order of the ids, once.
 */
import { expect, test, vi } from 'vitest'
import { showWidget } from '../../../tests/widget'
import UploadImageSort from './uploadImageSort.vue'

test('a long press and a drag put the pictures in order, though an upload comes through meanwhile', async () => {
  const setSort = vi.fn()
  const picture = (id: string) => ({ id, url: 'data:image/gif;base64,R0lGODlhAQABAAAAACw=' })
  const stored = ['甲', '乙', '丙'].map(picture)
  // The fourth is still going up. In the list that follows it has been stored under another id, so
  // its cell is replaced in the middle of the drag.
  const filesList = [...stored, { ...picture('丁'), progress: 0 }]
  const uploaded = [...stored, picture('戊')]
  const { given } = showWidget(UploadImageSort, { filesList, changeSort: true, onSetSort: setSort })
  const cells = () => [...document.querySelectorAll<HTMLElement>('.picture')]
  const shown = cells()
  const at = (cell: HTMLElement, share: number) => {
    const { x, y, width, height } = cell.getBoundingClientRect()
    return {
      clientX: x + width * share,
      clientY: y + height / 2,
      pointerType: 'touch',
      bubbles: true,
      cancelable: true,
    }
  }
  const point = (kind: string, where: object, target: EventTarget = document) =>
    target.dispatchEvent(new PointerEvent(kind, where))
  const pause = (time: number) => new Promise((resolve) => setTimeout(resolve, time))

  // Sortable marks the element it serves with a property that begins with its name. Before that, a
  // drag would go unnoticed.
  await vi.waitFor(() => expect(Object.keys(cells()[0].parentElement!).join()).toContain('Sortable'))
  async function drag(held: number) {
    // From right to left across the first cell, so that the third picture lands in front of it.
    const way = [0.7, 0.4, 0.1].map((share) => at(shown[0], share))
    point('pointerdown', at(shown[2], 0.5), shown[2].querySelector('img')!)
    await pause(held)
    for (const place of way) {
      point('pointermove', place)
      await pause(60)
      if (held > 500) given.filesList = uploaded
    }
    point('pointerup', way[2])
  }
  await drag(100)
  expect(setSort).not.toHaveBeenCalled()
  await drag(700)
  // The report still names 丁, although the list has had 戊 in its place since the first move.
  expect(setSort.mock.calls).toEqual([[['丙', '甲', '乙', '丁']]])
  await vi.waitFor(() => expect(cells()[3]).not.toBe(shown[3]))
  expect(cells()).toEqual([...shown.slice(0, 3), cells()[3]]) // until the page has changed its list
})
