/*
 * Tests the helpers for rows and trees on small lists: looking up, ordering, dropping repeats,
 * reusing objects and reading page after page. The data holds the awkward cases, such as a key of
 * 0 and a last page that is exactly full.
 */
import { expect, test } from 'vitest'
import { dropDuplicate, everyRow, idChangeStr, sortBy, keepSame } from './lists'
import { getTreeDataAllName, getTreeDataName } from './trees/trees'

const nodes = [
  { key: 0, value: '设计' },
  { key: 2, value: '纸样' },
]

test('a code reads as its row says, as a number or as a text', () => {
  // An empty code must not find the row whose key is 0, though 0 itself does.
  expect([idChangeStr(nodes, '2'), idChangeStr(nodes, 0), idChangeStr(nodes, ''), idChangeStr(nodes, 9)]).toEqual([
    '纸样',
    '设计',
    '',
    '',
  ])
  expect(idChangeStr([{ value: 1, title: '收尾登记' }], 1, 'value', 'title')).toBe('收尾登记')
})

test('the first row of each value stays, in the order of the list', () => {
  const rows = [
    { id: 2, n: 1 },
    { id: 1, n: 2 },
    { id: 2, n: 3 },
  ]
  expect(dropDuplicate(rows, 'id')).toEqual(rows.slice(0, 2))
})

test('rows rise by a member, or fall', () => {
  // Compared as texts, 10 would come before 2.
  const rows = [{ sort: 2 }, { sort: 10 }, { sort: 1 }]
  expect([...rows].sort(sortBy('sort')).map(({ sort }) => sort)).toEqual([1, 2, 10])
  expect([...rows].sort(sortBy('sort', false)).map(({ sort }) => sort)).toEqual([10, 2, 1])
})

test('a row that says the same as before stays the same object, each as often as it stands there', () => {
  const former = [
    { id: 1, n: 1 },
    { id: 2, n: 1 },
    { id: 2, n: 1 },
  ]
  const rows = keepSame(former, [
    { id: 2, n: 1 },
    { id: 1, n: 2 },
    { id: 2, n: 1 },
  ])
  expect(rows).toEqual([
    { id: 2, n: 1 },
    { id: 1, n: 2 },
    { id: 2, n: 1 },
  ])
  expect(former).toContain(rows[0])
  expect(former).not.toContain(rows[1])
  // Both equal former rows share one key in the map, which is deleted when rows[0] takes it; the
  // second equal row therefore stays the new object.
  expect(rows[2]).not.toBe(rows[0])
})

test('a tree tells the name of a node and the way to it', () => {
  const leaf = { id: 3, name: '衬衫' }
  const tree = [
    { id: 9, name: '男装' },
    { id: 1, name: '女装', child: [{ id: 2, name: '上装', child: [leaf] }] },
  ]
  expect(getTreeDataName(tree, '3')).toBe('衬衫')
  expect(getTreeDataAllName(tree, '3', 2)).toBe('女装/上装/衬衫')
  // Without the 2 the way is given as ids, the node's own included.
  expect(getTreeDataAllName(tree, 3)).toEqual([1, 2, 3])
  expect([getTreeDataName(tree, 8), getTreeDataAllName(tree, 8), getTreeDataAllName(tree, 8, 2)]).toEqual(['', '', ''])
})

// With 6 rows both pages are full, so a third, empty one has to be read; with 7 the third holds
// one row and ends it.
test.each([0, 5, 6, 7])('all %i rows come, in pages of three', async (count) => {
  const rows = Array.from({ length: count }, (_, place) => place)
  const load = async ({ currentPage, pageSize }: { currentPage: number; pageSize: number }) =>
    rows.slice((currentPage - 1) * pageSize, currentPage * pageSize)
  expect(await everyRow(load, 3)).toEqual(rows)
})
