/*
 * Checks the search field by the events it sends: `showBar` notes each as its name and the text it
 * carries, in the order of their coming, so that a test can compare the whole sequence.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { showWidget } from '../../../tests/widget'
import SearchBar from './searchBar.vue'

function showBar(given: object) {
  const events: string[] = []
  const note =
    (name: string) =>
    ({ value }: { value: string }) =>
      void events.push(`${name} ${value}`)
  const on = { onInput: note('input'), onConfirm: note('confirm'), onCancel: note('cancel'), onClear: note('clear') }
  return { events, ...showWidget(SearchBar, { ...given, ...on }) }
}
/**
 * A locator looks for its element at each use, so it can be made before any bar is shown.
 */
const field = page.getByRole('searchbox')

test('the first button reports the text and then takes it back, the second one searches', async () => {
  const { events } = showBar({ cancelButton: 'always', cancelText: '重置', okText: '查询' })
  await field.click()
  await userEvent.keyboard('CK')
  await page.getByText('查询').click()
  await field.click()
  await userEvent.keyboard('{Enter}')
  await page.getByText('重置').click()
  await expect.element(field).toHaveValue('')
  // The cancel event still carries CK; the field is emptied after it, which the last, empty input
  // reports. Enter and the button confirm alike.
  expect(events).toEqual(['input C', 'input CK', 'confirm CK', 'confirm CK', 'cancel CK', 'input '])
})

// With 'none' the button is missing; by default it appears when the field is clicked and goes
// again when it is pressed.
test('the buttons come with the typing, or never', async () => {
  showBar({ cancelButton: 'none', initValue: 'A' })
  await expect.element(page.getByText('取消')).not.toBeInTheDocument()
  showBar({})
  await expect.element(page.getByText('取消')).not.toBeInTheDocument()
  await field.click()
  await page.getByText('取消').click()
  await expect.element(page.getByText('取消')).not.toBeInTheDocument()
})

test('the page can change the text, and clear it by turning `reset` on; turning that off leaves what was typed since', async () => {
  const { given, events } = showBar({ initValue: 'A', reset: false })
  Object.assign(given, { initValue: 'AB' })
  await expect.element(field).toHaveValue('AB')
  Object.assign(given, { reset: true })
  await expect.element(field).toHaveValue('')
  // A text set by the page is reported like a typed one, and a reset sends a clear event before
  // the empty input.
  expect(events).toEqual(['input AB', 'clear ', 'input '])
  await field.fill('B')
  Object.assign(given, { reset: false })
  await expect.element(field).toHaveValue('B')
})
