/*
 * Checks the flat list made from a tree, and the searches and choices built on it. One sample tree
 * is flattened once, and the tests share its rows without changing them. The searches in flat
 * lists bring their own records.
 */
import { expect, test } from 'vitest'
import { findRows, hasLeft, rowsBelow, rowsInView, searchList, chosenNodes, treeRows } from './treeRows'

const keys = { idKey: 'id', rangeKey: 'name', children: 'child' }
const tree = [
  {
    id: 1,
    name: '车间',
    child: [
      { id: 2, name: '一组', child: [{ id: 3, name: '李秀英' }] },
      { id: 4, name: '赵磊', status: 1 },
    ],
  },
  { id: 5, name: '仓库', child: [{ id: 6, name: '黄丽' }] },
  { id: 7, name: '空部门', child: [] },
]
const rows = treeRows(tree, keys)
const names = (some: { name: string }[]) => some.map(({ name }) => name).join(' ')
/**
 * Rows are compared by identity in sets and in rowsBelow, so the tests pass these very objects.
 */
const [workshop, team, li] = rows as [(typeof rows)[0], (typeof rows)[0], (typeof rows)[0]]

test('a tree becomes a list in which each row knows its branches', () => {
  expect(names(rows)).toBe('车间 一组 李秀英 赵磊 仓库 黄丽 空部门')
  // Ids come out as text, and 7 counts as a last one because its list of children is empty.
  expect(rows.filter(({ lastRank }) => lastRank).map(({ id }) => id)).toEqual(['3', '4', '6', '7'])
  expect(names(li.branches)).toBe('车间 一组')
  expect(names(rowsBelow(rows, workshop))).toBe('一组 李秀英 赵磊')
  expect(names(treeRows(tree, keys, hasLeft))).not.toContain('赵磊')
})

// In the last case 一组 is folded away with 车间, yet peeping opens the rank below it, so 李秀英 shows
// without 一组.
test.each([
  ['nothing unfolded', [], [], '车间 仓库 空部门'],
  ['one branch', [workshop], [], '车间 一组 赵磊 仓库 空部门'],
  ['a branch in a folded one', [team], [], '车间 仓库 空部门'],
  ['the same one peeping', [team], [team], '车间 李秀英 仓库 空部门'],
])('in view with %s', (_, unfolded, peeping, shown) => {
  expect(names(rowsInView(rows, new Set(unfolded), new Set(peeping)).map(({ row }) => row))).toBe(shown)
})

test('each found row stands below its own branches', () => {
  expect(names(findRows(rows, '李'))).toBe('车间 一组 李秀英')
  // The children have no id here. 裤 is found itself and then repeated above each of the two hits
  // below it, which makes five rows.
  expect(
    names(findRows(treeRows([{ id: 1, name: '裤', child: [{ name: '长裤' }, { name: '短裤' }] }], keys), '裤')),
  ).toBe('裤 裤 长裤 裤 短裤')
})

test('a choice holds each node once, with its branches and without what lies below', () => {
  const heading = treeRows([{ id: 8, name: '标题', notOptional: true }], keys)
  // The second 一组 is dropped by its id, 标题 because it is not optional.
  expect(chosenNodes([team, team, rows[4]!, ...heading], 'child')).toEqual([
    { id: 2, name: '一组', parents: [{ id: 1, name: '车间' }] },
    { id: 5, name: '仓库', parents: [] },
  ])
})

test('people found by name stand in their departments', () => {
  const people = [
    { id: 1, name: '李秀英', organization: '车间' },
    { id: 2, name: '黄丽', organization: '仓库' },
    { id: 3, name: '李四', organization: '车间' },
    { id: 4 },
  ]
  // The value is the group's index, and the person without a name counts as an empty text.
  expect(searchList(people, '李', 'organization')).toMatchObject([
    { title: '车间', value: 0, children: [people[0], people[2]] },
  ])
})

test('nodes that belong to another one are found as copies of it under their own ids', () => {
  const seam = { id: 3, text: '跳线' }
  const list = [
    {
      id: 1,
      parentOrg: 1,
      name: '做工',
      children: [{ id: 2, name: '车缝', children: [seam, { id: 4, text: '色差' }] }],
    },
    { id: 2, parentOrg: 1, name: '车缝跳' },
    { id: 3, parentOrg: 1, name: '跳线' },
  ]
  // Nodes 2 and 3 both belong to 1, so 做工 comes twice under their ids, each time without 色差.
  expect(searchList(list, '跳', 'name')).toMatchObject([
    { id: 2, name: '做工', children: [{ id: 2, children: [seam] }] },
    { id: 3, name: '做工', children: [{ id: 2, children: [seam] }] },
  ])
})
