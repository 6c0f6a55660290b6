/*
 * Drives the two tree pickers through folding, searching, ticking and confirming. `showPicker`
 * mounts one of them and collects the ids of each confirmed choice in `told`; `shows` compares the
 * rows in view. A picker is opened by `_show` unless it stands in its page with `showMask: false`.
 * Several tests open the same picker twice, because ticks carry over from one visit to the next.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { showWidget } from '../../../tests/widget'
import GroupTreePicker from './groupTreePicker.vue'
import TreePicker from './treePicker.vue'

/**
 * Three levels deep, with a heading (6) that can't be chosen and a second root, so that folding,
 * paths and ticks in different branches can be told apart.
 */
const range = [
  {
    id: 1,
    label: '女装',
    children: [
      {
        id: 2,
        label: '裙子',
        children: [
          { id: 3, label: '长裙' },
          { id: 4, label: '短裙' },
        ],
      },
      { id: 5, label: '衬衫' },
    ],
  },
  { id: 6, label: '提示', notOptional: true },
  { id: 7, label: '男装', children: [{ id: 8, label: '西裤' }] },
]

/**
 * Compares the whole sequence of rows, so a row too many or in the wrong place fails as well.
 * Folded rows must be gone from the document, not merely hidden. It retries because the rows
 * change only after the tap.
 */
const shows = (names: string) =>
  vi.waitFor(() =>
    expect([...document.querySelectorAll('[role=treeitem]')].map((row) => row.textContent).join(' ')).toBe(names),
  )
/**
 * A tap on the name and a tick on the mark are different acts: on a branch the name folds or
 * unfolds, and the mark chooses.
 */
const tap = (name: string) => page.getByText(name, { exact: true }).first().click()
const tick = (name: string) => page.getByRole('checkbox', { name }).first().click()
const confirm = () => page.getByRole('button', { name: '确定' }).click()

function showPicker(widget: object, more: Record<string, unknown>) {
  const told: unknown[] = []
  const onConfirm = (nodes: { id: number }[]) => told.push(nodes.map(({ id }) => id))
  const { given, operations } = showWidget(widget, { range, onConfirm, ...more })
  return { given, operations, told }
}

test('a chosen node is in view under its folded root, and branches unfold as they were left', async () => {
  const { operations } = showPicker(TreePicker, { value: 4 })
  operations._show()
  // Only the chosen 短裙 and its sibling stand below 女装; 裙子 and 衬衫 stay out of view until the root
  // is unfolded.
  await shows('女装 长裙 短裙 提示 男装')
  await tap('女装')
  await shows('女装 裙子 长裙 短裙 衬衫 提示 男装')
  await tap('女装')
  await shows('女装 提示 男装')
  await tap('女装')
  await shows('女装 裙子 长裙 短裙 衬衫 提示 男装')
})

test('with `foldAll` only the children come back', async () => {
  const { operations } = showPicker(TreePicker, { foldAll: true })
  operations._show()
  await tap('女装')
  await tap('裙子')
  // This tap folds 女装 and the next unfolds it. 裙子 was open before, but comes back without 长裙 and
  // 短裙.
  await tap('女装')
  await tap('女装')
  await shows('女装 裙子 衬衫 提示 男装')
})

test('a search shows each hit below its branches, and its end folds everything', async () => {
  const { operations } = showPicker(TreePicker, {})
  operations._show()
  await page.getByPlaceholder('按输入搜索').fill('短')
  // 裙子 doesn't match 短, but is shown as the way to 短裙; 长裙, its sibling, is left out.
  await shows('女装 裙子 短裙')
  await page.getByPlaceholder('按输入搜索').fill('')
  await shows('女装 提示 男装')
})

test('a ticked branch ticks what lies below it; headings are never chosen', async () => {
  const { operations, told } = showPicker(TreePicker, { multiple: true, selectParent: true })
  operations._show()
  await tap('提示')
  // Ticks 1 to 5 at once. The tick on 衬衫 below then takes 5 away again, while 女装 itself stays
  // chosen although not all below it is.
  await tick('女装')
  await tap('女装')
  await tick('衬衫')
  await confirm()
  expect(told).toEqual([[1, 2, 3, 4]])
  operations._show()
  await page.getByPlaceholder('按输入搜索').fill('长')
  // The choice is 1, 2, 3, 4 here. With only 长裙 in view this takes away 2 and 3 and spares the
  // hidden 短裙 (4); 男装 then adds 7 and 8.
  await tick('裙子')
  await page.getByPlaceholder('按输入搜索').fill('男')
  await tick('男装')
  await confirm()
  expect(told[1]).toEqual([1, 4, 7, 8]) // of 裙子 only what was in view
})

test('a single root is unfolded; the name of a branch looks into it, its mark chooses it', async () => {
  const { operations, told } = showPicker(TreePicker, { range: range.slice(0, 1), selectParent: true })
  operations._show()
  await shows('女装 裙子 衬衫')
  await tap('裙子')
  // Looking into 裙子 chose nothing, so this confirms an empty list.
  await confirm()
  operations._show()
  await tick('裙子')
  await confirm()
  operations._show()
  // 长裙 has nothing below it, so here a tap on the name does choose. It replaces the 2 of the visit
  // before, as only one node can be chosen.
  await tap('长裙')
  await confirm()
  expect(told).toEqual([[], [2], [3]])
})

test('in its page a tree tells every tick at once', async () => {
  const { told } = showPicker(TreePicker, { showMask: false })
  await tap('男装')
  // The two quick clicks count as one, but the separate tap further down reports 8 again, though
  // it is already chosen.
  await page.getByRole('checkbox', { name: '西裤' }).dblClick()
  expect(told).toEqual([[8]])
  await tap('提示')
  await tap('西裤')
  expect(told).toEqual([[8], [8]])
})

test('a double tap on "确定" confirms once', async () => {
  const { operations, told } = showPicker(TreePicker, { value: 8 })
  operations._show()
  // Drops whatever was reported up to here, so that only the double tap is counted.
  told.length = 0
  await page.getByRole('button', { name: '确定' }).dblClick()
  expect(told).toEqual([[8]])
})

test('in groups marked nodes start ticked, ticks outlive a search, and only the top folds', async () => {
  const person = (id: number, name: string, checked = false) => ({ id, name, title: name, checked })
  const [li, huang, chen] = [person(1, '李秀英', true), person(2, '黄丽'), person(3, '陈国强')]
  // The groups have no ids of their own. `keepList` repeats the people in one flat list, each with
  // the name of the group under the key that `labelName` gives.
  const { operations, told } = showPicker(GroupTreePicker, {
    range: [
      { title: '车间', children: [li] },
      { title: '仓库', children: [huang, chen] },
    ],
    keepList: [
      { ...li, organization: '车间' },
      { ...huang, organization: '仓库' },
      { ...chen, organization: '仓库' },
    ],
    labelName: 'organization',
    rangeKey: 'title',
    multiple: true,
    selectParent: true,
  })
  operations._show()
  await shows('车间 李秀英 仓库')
  await page.getByPlaceholder('按输入搜索').fill('陈')
  await shows('仓库 陈国强')
  await tick('陈国强')
  await page.getByPlaceholder('按输入搜索').fill('')
  // Unlike in the other picker, the end of a search doesn't fold everything: 仓库 stays open beside
  // 车间.
  await shows('车间 李秀英 仓库 黄丽 陈国强')
  await tap('黄丽')
  await tap('车间')
  await shows('车间 仓库 黄丽 陈国强')
  await confirm()
  // Folding 车间 didn't cost 李秀英 her tick. The ids follow the order of the tree, though 陈国强 was
  // ticked before 黄丽, and no group is among them.
  expect(told).toEqual([[1, 2, 3]])
  operations._show()
  await page.getByPlaceholder('按输入搜索').fill('黄')
  await tick('仓库')
  await confirm()
  expect(told[1]).toEqual([1, 3]) // 陈国强 wasn't in view
})
