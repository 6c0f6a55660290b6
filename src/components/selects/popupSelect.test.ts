/*
 * Covers a field that opens a sheet of options, for one value or several. `show` plays the parent:
 * it writes each update back into the props, so a later step sees the value the earlier one chose.
 * The tests then read the field's text, the ticked options and the calls of the handlers. They
 * also cover the sheet without its field, and a page that does the searching itself.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { showWidget } from '../../../tests/widget'
import PopupSelect from './popupSelect.vue'

const list = [
  { id: 1, name: '面料仓' },
  { id: 2, name: '辅料仓' },
  { id: 3, name: '包材库', disabled: true },
]

/**
 * The update handler uses `shown` before the assignment is complete, which holds as long as no
 * update arrives during mounting. What a test gives is spread last and wins over these defaults.
 */
function show(given: Record<string, unknown>) {
  const onChange = vi.fn()
  const shown = showWidget(PopupSelect, {
    list,
    valueKey: 'id',
    labelKey: 'name',
    placeholder: '请选择仓库',
    onChange,
    'onUpdate:value': (value: unknown) => void (shown.given.value = value),
    ...given,
  })
  return { ...shown, onChange }
}

const field = page.getByRole('combobox')
const options = page.getByRole('option')
const option = (name: string) => page.getByRole('option', { name })
/**
 * The tick is part of an option's text and has to go before names can be compared.
 */
const names = () => options.elements().map((element) => element.textContent.replace('✔', '').trim())

// Ids match across types: '2' finds row 2, and 0 finds '0'. `text` steps in only where no row has
// the value: 9 shows 成品仓, but 2 still shows 辅料仓. Without `text`, an unknown value is shown itself.
test.each([
  [{ value: '' }, '请选择仓库'],
  [{ value: '2' }, '辅料仓'],
  [{ value: 0, list: [{ id: '0', name: '待审核' }] }, '待审核'],
  [{ value: 9 }, '9'],
  [{ value: 9, text: '成品仓' }, '成品仓'],
  [{ value: 2, text: '成品仓' }, '辅料仓'],
  [{ value: [2, 9], multiple: true }, '辅料仓,'],
  [{ value: [], multiple: true }, '请选择仓库'],
])('the value %j is shown as %s', async (given, text) => {
  show(given)
  await expect.element(field).toHaveTextContent(text)
})

test('a tapped option is told with its row, and closes the sheet; a disabled one is not', async () => {
  const { onChange } = show({ value: '1' })
  await field.click()
  await expect.element(page.getByRole('heading', { name: '请选择仓库' })).toBeVisible()
  await expect.element(option('面料仓')).toHaveAttribute('aria-selected', 'true')
  await option('包材库').hover() // waits until the sheet lies still; a forced click doesn't
  await option('包材库').click({ force: true })
  expect(onChange).not.toHaveBeenCalled()
  await option('辅料仓').click()
  // The value was held as the text '1', but a choice is told with the row's own id, the number 2.
  expect(onChange).toHaveBeenCalledExactlyOnceWith(2, list[1])
  await expect.element(field).toHaveTextContent('辅料仓')
  await expect.element(options.first()).not.toBeInTheDocument()
  await page.getByRole('button', { name: '清除' }).click()
  // After a clear there is no row to tell, so the second argument is undefined.
  expect(onChange).toHaveBeenLastCalledWith('', undefined)
  await expect.element(field).toHaveTextContent('请选择仓库')
})

test('several options are ticked and unticked in one visit, also where ids are held as texts', async () => {
  const onConfirm = vi.fn()
  const { given } = show({ value: ['1'], multiple: true, onConfirm })
  await field.click()
  await option('辅料仓').click()
  // The held '1' keeps its type beside the new 2, and still counts as row 1: tapping 面料仓 next
  // removes it instead of adding a second entry.
  expect(given.value).toEqual(['1', 2])
  await option('面料仓').click()
  expect(given.value).toEqual([2])
  await page.getByRole('button', { name: '确定' }).click()
  expect(onConfirm).toHaveBeenCalledExactlyOnceWith('辅料仓')
  await page.getByRole('button', { name: '清除' }).click()
  expect(given.value).toEqual([])
})

test('a keyword leaves the options that hold it, until the sheet is opened again', async () => {
  // There is no field in this mode, so the page opens the sheet by calling `showModal`.
  const { operations, back } = show({ onlyChoise: true })
  await expect.element(field).not.toBeInTheDocument()
  operations.showModal()
  await page.getByPlaceholder('输入筛选').fill('料仓')
  // `names` reads the page once and doesn't wait, so it is asked again until the filter has
  // worked.
  await vi.waitFor(() => expect(names()).toEqual(['面料仓', '辅料仓']))
  back()
  await expect.element(options.first()).not.toBeInTheDocument()
  operations.showModal()
  await vi.waitFor(() => expect(names()).toHaveLength(3))
})

test('where the page searches, what was chosen keeps its label although a later search does not find it', async () => {
  const { given } = show({
    value: 1,
    showSearch: true,
    onSearch: (word: string) => void (given.list = list.filter(({ name }) => name.includes(word))),
  })
  await field.click()
  await page.getByPlaceholder('输入筛选').fill('包材')
  await vi.waitFor(() => expect(names()).toEqual(['包材库']))
  // The list now holds row 3 alone, so the label of value 1 can't come from the current rows.
  await expect.element(field).toHaveTextContent('面料仓')
})
