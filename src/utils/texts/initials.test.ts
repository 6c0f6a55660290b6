/*
 * Checks grouping by spoken initial: letters in order, names without one last under #, and rows
 * within a group as they came.
 */
import { expect, test } from 'vitest'
import { byInitial } from './initials'

test('factories are found by the letter that their names begin with', () => {
  const names = [
    '远山制衣厂',
    '宏达裁剪厂',
    '3号车间',
    '锦绣绣花厂',
    'DK针织',
    '锦云生产车间',
    '安泰',
    '大成',
    '中山制衣',
    '阿里',
    '苏州',
    '温州',
  ]
  // DK针织 joins 大成 under D, since a Latin letter counts as it stands.
  expect(byInitial(names, (name) => name).map(({ letter, rows }) => [letter, ...rows])).toEqual([
    ['A', '安泰', '阿里'],
    ['D', 'DK针织', '大成'],
    ['H', '宏达裁剪厂'],
    ['J', '锦绣绣花厂', '锦云生产车间'],
    ['S', '苏州'],
    ['W', '温州'],
    ['Y', '远山制衣厂'],
    ['Z', '中山制衣'],
    ['#', '3号车间'],
  ])
})
