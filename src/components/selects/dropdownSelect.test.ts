/*
 * Mounts the drop-down field in a browser and uses it as a person would: open it by its combobox,
 * pick options, type, go back. What the component tells lands in one array, `told`, in the order
 * of arrival, so the checks cover the sequence of change and clear events as well as their
 * content. The options leave the page when a list closes, which is why most tests click the field
 * again before they look at them.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h, nextTick } from 'vue'
import { showWidget } from '../../../tests/widget'
import DropdownSelect from './dropdownSelect.vue'

const list = [
  { value: 'A-01', key: 11 },
  { value: 'A-02', key: 12 },
  { value: 'A-02', key: 13 },
  { value: 'B-01', key: 14, disabled: 1 },
]

/**
 * What a test gives is spread last, so it can replace the list and the handlers set here. A test
 * with its own `onChange` would leave `told` without choices.
 */
function show(given: Record<string, unknown>) {
  const told: any[] = []
  const shown = showWidget(DropdownSelect, {
    list,
    onChange: (picked: unknown) => told.push(picked),
    onClear: () => told.push('clear'),
    ...given,
  })
  return { ...shown, told }
}

const field = page.getByRole('combobox')
const options = page.getByRole('option')
/**
 * The places of the ticked options, counted from 0. `flatMap` drops the others, as they give an
 * empty array.
 */
const chosen = () => options.elements().flatMap((element, place) => (element.ariaSelected === 'true' ? place : []))

test('a row is told once, with the text before it; rows of the same text are told apart', async () => {
  const { told } = show({ initValue: 'A-01', layers: 2 })
  await field.click()
  expect(chosen()).toEqual([0])
  await options.nth(2).click()
  // The third row has the same text as the second, so only `index` and `orignItem` show which of
  // the two was meant.
  expect(told).toEqual([{ newVal: 'A-02', oldVal: 'A-01', index: 2, orignItem: list[2], layers: 2 }])
  await field.click()
  expect(chosen()).toEqual([2])
  await options.nth(3).hover() // waits until the sheet lies still; a forced click doesn't
  await options.nth(3).click({ force: true })
  await options.nth(2).click()
  // Neither the disabled row nor the one already chosen is told, so the count stays at 1.
  expect(told).toHaveLength(1)
  await field.click()
  await options.nth(1).click()
  // Same text as before, yet it counts as a new choice. `toBe` asks for the very row object, as an
  // equal text would prove nothing here.
  expect(told[1].orignItem).toBe(list[1])
})

test('the chosen row is found again in a new list, which stays closed', async () => {
  const { given, told, operations } = show({ initValue: 'A-01' })
  given.list = [{ value: 'C-01' }, { value: 'A-01' }]
  await nextTick()
  await expect.element(options.first()).not.toBeInTheDocument()
  await field.click()
  // A-01 moved from place 0 to place 1, so the mark follows the text and not the place.
  expect(chosen()).toEqual([1])
  operations.onClear()
  // Clearing is told twice, by `onChange` first and `onClear` second. The next choice therefore
  // stands at `told[2]`.
  expect(told).toEqual(['', 'clear'])
  await field.click()
  await options.nth(1).click()
  expect(told[2].newVal).toBe('A-01')
  given.initValue = ''
  await expect.element(field).toHaveTextContent('请选择')
})

test('an empty list says so, but not to who types', async () => {
  const { given } = show({ list: [] })
  await field.click()
  await expect.element(page.getByText('暂无数据~')).toBeVisible()
  given.isCanInput = true
  await expect.element(page.getByText('暂无数据~')).not.toBeInTheDocument()
})

test('the back key closes the list first', async () => {
  const { back } = show({})
  await field.click()
  await expect.element(options.first()).toBeVisible()
  back()
  await expect.element(options.first()).not.toBeInTheDocument()
})

// With rows that are objects, the number 1 shows the text of `list[1]`, while 0 shows the
// placeholder and not the first row. A text that no row has is shown as it is.
test.each([
  [{ initValue: 1 }, 'A-02'],
  [{ initValue: 1, list: [3, 1, 2] }, '1'],
  [{ initValue: 0 }, '请选择'],
  [{ initValue: '别处' }, '别处'],
  [
    { showDeliveryQuantity: true, initValue: { deliveryNum: 'JH1', deliveryQuantity: 9, confirmedTotal: 4 } },
    'JH1（交：9件收：4件）',
  ],
])('%j is shown as %s', async (given, text) => {
  show(given)
  await expect.element(field).toHaveTextContent(text)
})

test('ticked rows stand in the field in their order', async () => {
  const { told } = show({ list: Array.from({ length: 30 }, (_, index) => index + 1), mode: 'multiple' })
  for (const row of [10, 5, 3, 5]) {
    await field.click()
    await options.nth(row - 1).click()
  }
  // A new tick is appended to what was held, and what was held is in list order: [10, 5] is held
  // as 5, 10, so ticking 3 tells [5, 10, 3]. The second click on 5 takes it away and leaves [3,
  // 10].
  expect(told.map(({ newVal }) => newVal)).toEqual([[10], [10, 5], [5, 10, 3], [3, 10]])
  await expect.element(field).toHaveTextContent('3,10')
})

test('typing searches and chooses nothing', async () => {
  // `given` is declared on the next line. That works because the handler runs only once something
  // is typed.
  const onInput = vi.fn(({ detail }) => void (given.list = [{ value: `${detail.value}-1` }]))
  const { given, told } = show({ isCanInput: true, list: [], onInput, onInputShow: false })
  await page.getByPlaceholder('请选择').fill('S')
  await expect.element(options).toHaveTextContent('S-1')
  await page.getByPlaceholder('请选择').fill('SK')
  await expect.element(options).toHaveTextContent('SK-1')
  expect(told).toEqual([])
  await options.click()
  expect(told[0].newVal).toBe('SK-1')
  await expect.element(page.getByPlaceholder('请选择')).toHaveValue('SK-1')
})

// The typed text already equals the row's text, so the click changes nothing in the field and must
// be told all the same.
test('who has typed a row to its end still chooses it', async () => {
  const { told } = show({ isCanInput: true, list: [{ value: 'DB1' }, { value: 'DB12' }] })
  await page.getByPlaceholder('请选择').fill('DB12')
  await options.last().click()
  expect(told.map(({ newVal }) => newVal)).toEqual(['DB12'])
})

test.each([
  ['hideAll', 1],
  ['independent', 2],
])('of two lists that are "%s", %i can be open', async (selectHideType, open) => {
  const given = { list: ['一'], selectHideType }
  showWidget(() => [h(DropdownSelect, given as never), h(DropdownSelect, given as never)], {})
  await field.first().click()
  await field.last().click()
  // Each list has a single row, so the number of options is the number of open lists.
  await expect.element(options).toHaveLength(open)
  await page.elementLocator(document.body).click({ position: { x: 200, y: 700 } })
  // A click elsewhere closes a list of the first kind; independent ones both stay open.
  await expect.element(options).toHaveLength(open === 1 ? 0 : 2)
})
