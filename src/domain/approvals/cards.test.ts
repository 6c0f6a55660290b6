/*
 * Checks what approval lists show: the cards of applications, how to-dos stand, their summaries,
 * and expenses grouped by kind. The two tables hold partial objects that are cast to the full
 * types, so a row names just the fields on which its case depends. Cards are matched loosely, by
 * the fields that a row expects of the first line, whereas the states of a to-do must be equal as
 * a whole list.
 */
import { expect, test } from 'vitest'
import type { ListedApplication } from './application'
import { cardLines } from './applicationCard'
import { summarize, type ExpenseLine } from './kinds/expense'
import type { CourseEntry } from './process'
import type { ToDo } from './toDo'
import { isApproval, statesOf, summaryOf, withoutGaps } from './toDoCard'

/**
 * Exactly 20 characters, the first length that `shortSubject` no longer passes unchanged: its test
 * is `< 20`, so 20 gain the dots though nothing is cut off, and 19 stay as they are.
 */
const twenty = '一二三四五六七八九十一二三四五六七八九十'

test.each<[name: string, application: object, waiting: boolean, shown: object]>([
  [
    'a subject of 20',
    { type: 0, belongTitle: twenty, totalAmount: 5 },
    true,
    { text: `${twenty}...`, money: '￥5.00' },
  ],
  ['a subject of 19', { type: 2, belongTitle: twenty.slice(1) }, true, { text: twenty.slice(1) }],
  ['no subject', { type: 0, belongTitle: '' }, true, { text: '无' }],
  ['a whole subject', { type: 0, belongTitle: twenty + twenty }, false, { text: twenty + twenty }],
  ['returned samples that wait', { type: 8, detail: [{}] }, true, { facts: [['申请数量'], ['入库数量']] }],
  ['returned samples', { type: 8, detail: [{}] }, false, { facts: [['申请数量'], ['出库数量']] }],
  [
    'wages of no known kind',
    { type: 7, employUserName: '田甜', orgAbr: '车间', salarySettlementType: 9, salaryCalculateType: 1 },
    false,
    { text: '田甜-车间', more: '-计时' },
  ],
])('the card of an application with %s', (_name, application, waiting, shown) => {
  const [line] = cardLines(application as ListedApplication, waiting)
  // Only labels are compared, because the empty details of these rows give facts whose values are
  // undefined.
  const facts = line.facts?.map(([label]) => [label])
  expect({ ...line, facts }).toMatchObject(shown)
})

const agreed: CourseEntry = { id: 1, status: 1 }
/**
 * Spread before the row's own fields, so a row could replace these names. 丙 is expected just where
 * the finisher is shown.
 */
const names = { toUserNameList: ['甲', '乙'], finishUserName: '丙' }

// The last two rows differ on purpose: a finished reimbursement shows its course alone, a finished
// purchase puts the finisher's decision first. A step with an empty status shows its bare name.
test.each<[name: string, toDo: Partial<ToDo>, course: CourseEntry[], shown: string[]]>([
  [
    'for everybody',
    { type: 4, handleType: 1, handlerStatusList: [{ userName: '甲', handleStatus: 2 }] },
    [],
    ['甲|已拒绝'],
  ],
  ['open', { type: 4, status: 0 }, [], ['甲待处理', '乙待处理']],
  ['done', { type: 4, status: 1 }, [], ['丙已完成']],
  ['a new approval', { type: 0, status: 0 }, [{ id: 1, status: 0 }], ['一|审核中']],
  [
    'an approval under way',
    { type: 11, status: 0 },
    [agreed, { id: 2, status: 2 }, { id: 3, status: '' }],
    ['一|已通过', '二|不通过', '三'],
  ],
  ['a finished reimbursement', { type: 0, status: 1 }, [agreed], ['一|已通过']],
  ['a finished purchase', { type: 11, status: 2 }, [agreed], ['丙已拒绝', '一|已通过']],
])('how a to-do stands: %s', (_name, toDo, course, shown) => {
  // The blank at index 0 shifts the characters, so that step id 1 is named 一 and id 3 is named 三.
  expect(statesOf({ ...names, ...toDo } as ToDo, course, (id) => ' 一二三'[Number(id)])).toEqual(shown)
})

test('to-dos show summaries of applications line by line, and all else as markup', () => {
  const toDo = (type: number, content1?: string, content2 = '') => ({ type, content1, content2 }) as ToDo
  expect(summaryOf(toDo(5, '拉链  ￥50'))).toEqual(['拉链', '￥50'])
  expect(summaryOf(toDo(12, '未归还:\r\r1.JY2044-Q(1件)', '仓库借样衣提醒'))).toEqual(['未归还:', '1.JY2044-Q(1件)'])
  expect([4, 13].map((type) => summaryOf(toDo(type, '<b>好</b>')))).toEqual([undefined, undefined])
  // The word at the start and the null at the end go, but the undefined in the middle stays.
  expect(withoutGaps(toDo(4, 'undefined布undefined null')).content1).toBe('布undefined ')
  expect(withoutGaps(toDo(4)).content1).toBe('')
  // Type 12 counts as an approval only while `content2` is empty; the reminder text turns the same
  // type into something else.
  expect([toDo(12), toDo(12, '', '仓库借样衣提醒'), toDo(1)].map(isApproval)).toEqual([true, false, false])
})

test('an expense is summed up by kinds, in the order in which they come', () => {
  const lines = [
    ['快递费', 0.1],
    ['差旅费', 30],
    ['快递费', '0.2'],
  ].map(([typeName, amount]) => ({ typeName, amount }) as ExpenseLine)
  // Plain addition of 0.1 and 0.2 gives 0.30000000000000004 and would fail here. The amount '0.2'
  // is text, so it must be added as a number, not joined.
  expect(summarize(lines)).toMatchObject([
    { typeName: '快递费', amount: 0.3, detail: [lines[0], lines[2]] },
    { typeName: '差旅费', amount: 30 },
  ])
})
