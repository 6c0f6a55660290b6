/*
 * Mounts the tree field with a small tree of people and follows a choice from the stored ids to
 * the names shown and back. The tests act as the page around the field: they change `given` to set
 * its props, and read in `told` what it reported, in order. A choice made in the opened tree
 * reaches `given.value` only through 确定.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { showWidget } from '../../../tests/widget'
import SelectTree from './selectTree.vue'

/**
 * Branches have text ids and people have numbers, while a stored value is text such as '12,2'. 刘芳
 * has `status` 1: she is still named while chosen, but is no longer listed once her tick is gone.
 */
const people = [
  {
    id: 'a0',
    name: '车间',
    children: [
      { id: 12, name: '李秀英' },
      { id: 2, name: '刘芳', status: 1 },
    ],
  },
  { id: 'a1', name: '仓库', children: [{ id: 3, name: '黄丽' }] },
]

function showField(more: {
  value?: string | number | null
  arr?: typeof people
  multiple?: boolean
  isfilter?: boolean
  fullPath?: boolean
}) {
  const told: unknown[] = []
  const { given, back } = showWidget(SelectTree, {
    ...more,
    rangeKey: 'name',
    placeholder: '请选择人员',
    // `told` mixes two kinds of entries: the ids as one text from here, and the names of the nodes
    // from `onChange`. Emptying the field gives '' for both.
    onInput: (value: string) => told.push(value),
    'onUpdate:value': (value: string) => void (given.value = value),
    // When the choice is emptied '' comes instead of a list, and `nodes &&` passes it on as it is.
    onChange: (nodes: typeof people | '') => told.push(nodes && nodes.map(({ name }) => name)),
  })
  return { given, told, back }
}

const field = page.getByRole('combobox')
const tick = (name: string) => page.getByRole('checkbox', { name }).click()
const confirm = () => page.getByRole('button', { name: '确定' }).click()

test('a stored choice outlives a late tree and whatever that does not know; who has left can be taken away', async () => {
  // No node has the id 99. It must survive both the late arrival of the tree and a later edit, or
  // opening the form would silently lose a stored choice.
  const { given, told } = showField({ value: '12,99,2', multiple: true, isfilter: true })
  await expect.element(field).toHaveTextContent('请选择人员')
  given.arr = people
  await expect.element(field).toHaveTextContent('李秀英,刘芳')
  expect(told).toEqual([['李秀英', '刘芳']])
  expect(given.value).toBe('12,99,2')

  await field.click()
  // 刘芳 is ticked from the start, so this click takes her away.
  await tick('刘芳')
  await page.getByPlaceholder('按输入搜索').fill('黄')
  await tick('黄丽')
  await confirm()
  // The 2 is gone, 3 has joined and the unknown 99 moves to the end, while the names leave it out.
  // `splice` also removes these entries, so `told` keeps just the first one.
  expect(told.splice(1)).toEqual(['12,3,99', ['李秀英', '黄丽']])
  await expect.element(field).toHaveTextContent('李秀英,黄丽')
  await field.click()
  await page.getByText('车间').click()
  // The field itself also contains the name, hence `last()` for the row in the tree.
  await expect.element(page.getByText('李秀英').last()).toBeVisible()
  await expect.element(page.getByText('刘芳')).not.toBeInTheDocument()
})

test('the field shows what its page sets, and the mark empties it', async () => {
  const { given, told } = showField({ value: 3, arr: people })
  await expect.element(field).toHaveTextContent('黄丽')
  given.value = 12
  await expect.element(field).toHaveTextContent('李秀英')
  given.value = ''
  await expect.element(field).toHaveTextContent('请选择人员')
  given.value = '2'
  await page.getByRole('button', { name: '清除' }).click()
  // The first entry comes from resolving the initial 3. Values set by the page afterwards aren't
  // reported back; the two empty texts come from the mark.
  expect(told).toEqual([['黄丽'], '', ''])
  expect(given.value).toBe('')
})

test('nothing, as the server sends it, is no choice', async () => {
  // If null were turned into text or a number, it would stand beside the 3 in the result.
  const { given } = showField({ value: null, arr: people, multiple: true })
  await field.click()
  await page.getByText('仓库').click()
  await tick('黄丽')
  await confirm()
  expect(given.value).toBe('3')
})

test('cancelled ticks stay for the next visit but do not count', async () => {
  const { given, told, back } = showField({ value: '', arr: people })
  await field.click()
  await page.getByText('仓库').click()
  await page.getByText('黄丽').click()
  // Going back closes the tree without reporting anything, yet the tick on 黄丽 is kept: confirming
  // on the next visit, with no further tap, gives '3'.
  back()
  await expect.element(page.getByRole('button', { name: '确定' })).not.toBeInTheDocument()
  expect(told).toEqual([])
  await field.click()
  await confirm()
  expect(given.value).toBe('3')
})

test('the field can show what a choice lies below', async () => {
  showField({ value: 3, arr: people, fullPath: true })
  await expect.element(field).toHaveTextContent('仓库/黄丽')
})
