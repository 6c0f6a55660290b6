/*
 * Covers how runs move between nodes, how a return is scored, and how work is sorted into time
 * cells, months and kinds of sample. The cases sit mostly on boundaries, since the code behind
 * them turns on strict or inclusive comparisons.
 */
import { expect, test } from 'vitest'
import { earlierNodes, laterNodes, workByType, type WorkItem } from './run'
import { faultInScore, faultInScores, scoredGroups } from './runReturn'
import { cellsIn, finishedCell, monthText, openBuckets, openCell } from './workStatistics'

test('a run goes on to any later trade, and back to any earlier one, the nearest first', () => {
  const keys = (nodes: { key: number }[]) => nodes.map(({ key }) => key)
  // The run's own node is in neither list, as both comparisons are strict.
  expect(keys(laterNodes(2))).toEqual([4, 6, 8])
  expect(keys(earlierNodes(8))).toEqual([6, 4, 2, 0])
  expect(earlierNodes(0)).toEqual([])
})

test('scored items lie by trade and sign, and are numbered within', () => {
  // Type 7 is no listed trade and so falls to the sewer; a score of 0 counts as a deduction.
  const items = [
    { id: 1, name: '尺寸不准', score: -5, type: 2 },
    { id: 2, name: '漏标', score: 0, type: 0 },
    { id: 3, name: '做工精细', score: 2, type: 7 },
    { id: 4, name: '放码错误', score: -3, type: 2 },
  ]
  const groups = scoredGroups(items).map(({ label, children }) => [label, children.map((each) => each.label)])
  expect(Object.fromEntries(groups)).toEqual({
    设计师加项: [],
    设计师减项: ['1、漏标 0分'],
    纸样师加项: [],
    纸样师减项: ['1、尺寸不准 -5分', '2、放码错误 -3分'],
    车版师加项: ['1、做工精细 2分'],
    车版师减项: [],
  })
})

// The sign of the item decides, not what is typed, and 0 is fine for both. Empty text fails as a
// number before signs are compared.
test.each([
  [5, '-1', '加项不能小于0'],
  [5, '0', undefined],
  [-5, '3', '减项不能大于0'],
  [-5, '0', undefined],
  [-5, '', '请输入最多保留两位小数的值'],
])('an item of %d points that is given %s', (score, typed, fault) => {
  expect(faultInScore({ score }, typed)).toBe(fault)
})

test('nobody gains by a return', () => {
  const sum = (...scores: number[]) => faultInScores(scores.map((score) => ({ score })))
  // 5 - 3 leaves 2 and is refused; a sum of exactly 0 passes.
  expect(sum(5, -3)).toBe('加减项总分(2)不能大于0')
  expect(sum(3, -3)).toBeUndefined()
})

test('work is late by whole days', () => {
  // Open work counts the starts it has reached: 0 days left reaches -5 and 0, hence cell 3.
  // Finished work counts the starts it is below: 5 is below 6 only, hence cell 2.
  expect([-6, -5, -1, 0, 2, 3].map(openCell)).toEqual([1, 2, 2, 3, 3, 4])
  expect([6, 5, 3, 2, 0, -1, -2, -3, -5, -6].map(finishedCell)).toEqual([1, 2, 2, 3, 3, 4, 4, 5, 5, 6])
  // Cells are numbered from 1, so `cell2Progress` lands in the second bucket; missing cells read
  // as 0.
  expect(cellsIn(openBuckets, { cell2Category: 1, cell2Progress: 3 }).map(({ runs }) => runs)).toEqual([0, 3, 0, 0])
  expect(cellsIn(openBuckets, null)[0].runs).toBe(0)
})

test('the month before January is December of the last year', () => {
  expect([0, 1].map((ago) => monthText(ago, '2025-01-31'))).toEqual(['2025-01', '2024-12'])
})

test('what somebody works on lies by kind of sample, in the order in which it comes', () => {
  const item = (typeId: number, categoryNum: string) => ({ typeId, categoryNum }) as WorkItem
  // Type 2 leads because it comes first, not by its number, and C joins A's group although B lies
  // between them.
  const groups = workByType([item(2, 'A'), item(1, 'B'), item(2, 'C')])
  expect(groups.map((items) => items.map(({ categoryNum }) => categoryNum))).toEqual([['A', 'C'], ['B']])
})
