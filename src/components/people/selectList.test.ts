/*
 * Drives two people pickers in a real browser page, by what a user sees and taps, and checks what
 * they tell their parent. The test plays that parent: it collects the events in one array and,
 * where a choice has to come back, writes it into the widget's props.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { nextTick } from 'vue'
import { openApp } from '../../../tests/app'
import { showWidget } from '../../../tests/widget'
import SelectList from './selectList.vue'
import TableUserList from './tableUserList.vue'
import { forgetTenantUsers } from './useTenantUsers'

beforeEach(() => openApp('pages/profile/profile'))

/**
 * Choices and the false of a cancel land in the same array, so comparing the whole of it also
 * proves that nothing else was told, and in which order.
 */
function showPicker(given: Record<string, unknown>) {
  const told: any[] = []
  const shown = showWidget(SelectList, {
    ...given,
    onResolveUser: (chosen: unknown) => told.push(chosen),
    onCancel: (open: false) => told.push(open),
  })
  return { ...shown, told }
}

/**
 * A locator looks its element up anew at each use, so one serves all tests.
 */
const field = page.getByRole('combobox')
const tap = (name: string) => page.getByText(name, { exact: true }).click()
const tick = (name: string) => page.getByRole('checkbox', { name }).click()
const confirm = () => page.getByRole('button', { name: '确定' }).click()

test('several people stand in the field, and each can be taken away', async () => {
  const { given, told } = showPicker({ showInput: true, multiple: true, isfilter: true, userId: ['2', 8] })
  await expect.element(field).toHaveTextContent('李秀英 刘芳')
  await page.getByText('李秀英').click()
  await tap('仓储部')
  await tick('黄丽')
  await confirm()
  const ids = told[0].map(({ id }: { id: number }) => id)
  expect(ids).toEqual([2, 9, 8]) // 刘芳 has left: she is not offered, and stays all the same
  given.userId = ids
  await page.getByRole('button', { name: '清除李秀英' }).click()
  // The order is not that of the given ids: 2, 9, 8 without 2 would put 黄丽 (9) before 刘芳 (8).
  expect(told[1].map(({ name }: { name: string }) => name)).toEqual(['刘芳', '黄丽'])
  given.userId = []
  await expect.element(field).toHaveTextContent('请选择姓名')
})

test('a picker without a field opens at once and tells one person, a whole department, or that nobody was chosen', async () => {
  const { told } = showPicker({ selectParent: false })
  await page.getByPlaceholder('按输入搜索').fill('黄')
  await tick('黄丽')
  await confirm()
  expect(told).toEqual([{ ifParent: false, key: 9, value: 9, userName: '黄丽' }])

  const departments = showPicker({})
  await page.getByPlaceholder('按输入搜索').fill('黄')
  await tick('仓储部')
  await confirm()
  // The search for 黄 narrows what is shown, not what is chosen: 马超 (14) belongs to the department
  // and is told too. The value 5 is the department's own id.
  expect(departments.told).toEqual([
    { ifParent: true, key: '9,14', value: 5, userName: '仓储部', childrenValue: '黄丽,马超' },
  ])

  const bound = showPicker({ showInput: true, userId: 2 })
  await expect.element(field).toHaveTextContent('李秀英')
  await field.click()
  await tick('仓储部')
  await confirm()
  bound.given.userId = bound.told[0].value // somebody's id as well
  // Without this wait the check could pass on the text from before the new userId arrived.
  await nextTick()
  await expect.element(field).toHaveTextContent('仓储部')

  const nobody = showPicker({})
  // Confirming before the people are there would prove little, since a failed load tells false as
  // well.
  await expect.element(page.getByText('仓储部')).toBeVisible()
  await confirm()
  expect(nobody.told).toEqual([false])
})

test('people who could not be loaded are asked for again at the next tap', async () => {
  // One failure for each of the two pickers below; the third request goes through to the real
  // fetch.
  const network = vi.spyOn(globalThis, 'fetch').mockRejectedValueOnce(undefined).mockRejectedValueOnce(undefined)
  forgetTenantUsers()
  const { told } = showPicker({})
  await vi.waitFor(() => expect(told).toEqual([false]))
  showPicker({ showInput: true })
  // The second failure must be used up before the tap, so that the tap's own request succeeds.
  await vi.waitFor(() => expect(network).toHaveBeenCalledTimes(2))
  await field.click()
  await expect.element(page.getByText('仓储部')).toBeVisible()
  network.mockRestore()
})

test('two of one name in a department are told apart by their posts', async () => {
  const posts = ['车工', '车间组长']
  showPicker({
    initList: posts.map((positionName, place) => ({ id: place + 1, name: '王芳', organization: '车间', positionName })),
    open: true,
  })
  for (const post of posts) await expect.element(page.getByRole('checkbox', { name: `王芳（${post}）` })).toBeVisible()
})

test('one person is found in the table by name or role', async () => {
  const told: unknown[] = []
  const list = [
    { id: 1, name: '李秀英', role: '车间工人', organization: '车间' },
    { id: 2, name: '黄丽', organization: '仓库' },
  ]
  showWidget(TableUserList, {
    list,
    onComfirm: (people: unknown) => told.push(people),
    onClosePopup: (open: boolean) => told.push(open),
  })
  await page.getByPlaceholder('请输入角色').fill('工人')
  await expect.element(page.getByText('黄丽')).not.toBeInTheDocument()
  // Both fields count together: 黄丽 fits the name but has no role, 李秀英 fits only the role.
  await page.getByPlaceholder('请输入姓名').fill('黄')
  await expect.element(page.getByText('暂无更多数据')).toBeVisible()
  await page.getByRole('button', { name: '重置' }).click()
  await page.getByText('李秀英').click()
  await page.getByText('黄丽').click()
  await page.getByRole('button', { name: '确认' }).click()
  // The second tap replaced the first choice, and confirming also closes the popup, hence the
  // false.
  expect(told).toEqual([[list[1]], false])
})
