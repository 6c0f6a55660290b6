/*
 * Checks on which days a timing falls, under which day a task is listed, and when it or a report
 * on it may be changed or finished. Dates are fixed texts and today is passed in, so the clock has
 * no say. `repeated` builds the timings and `daysOf` turns the answers of `fallsOn` into one short
 * text, which keeps the expected days readable in a table row.
 */
import { expect, test } from 'vitest'
import { byDay, canChange, canFinish, type Task } from './task'
import { isToldBy } from './taskReport'
import { cycle, dueDay, fallsOn, fallsWithin, taskType, type Timing } from './taskTiming'

const repeated = (repeatType: Timing['repeatType'], more: Partial<Timing> = {}): Timing => ({
  taskType: taskType.repeated,
  startDate: '2026-01-05', // a Monday
  endDate: '2026-12-31',
  repeatType,
  ...more,
})

/**
 * `Date.UTC` carries days past the month's end over: 28 to 35 in January gives 28 January to 4
 * February. Building and printing both use UTC, so the local time zone cannot move a day.
 */
const daysOf = (task: Timing, month: string, from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, place) => from + place)
    .map((date) => new Date(Date.UTC(2026, Number(month) - 1, date)).toISOString().slice(0, 10))
    .filter((day) => fallsOn(task, day))
    .map((day) => day.slice(5))
    .join(' ')

// 30 January 2026 is a Friday.
test.for<[string, Timing, string]>([
  ['every day', repeated(cycle.daily), '01-28 01-29 01-30 01-31 02-01 02-02 02-03 02-04'],
  ['Sundays off', repeated(cycle.workdays, { repeaProperty: '7' }), '01-28 01-29 01-30 01-31 02-02 02-03 02-04'],
  ['weekends off', repeated(cycle.workdays, { repeaProperty: '6,7' }), '01-28 01-29 01-30 02-02 02-03 02-04'],
  ['weekly', repeated(cycle.weekly), '02-02'],
  ['on named days', repeated(cycle.weekdays, { repeaProperty: '3,7' }), '01-28 02-01 02-04'],
  ['until it ends', repeated(cycle.daily, { endDate: '2026-01-30' }), '01-28 01-29 01-30'],
  ['from its first day on', repeated(cycle.daily, { startDate: '2026-02-03' }), '02-03 02-04'],
  ['monthly', repeated(cycle.monthly, { startDate: '2026-01-31' }), '01-31'],
  ['on one day', { taskType: taskType.day, startDate: '2026-02-01 00:00:00' }, '02-01'],
  [
    'over a month’s end',
    { taskType: taskType.range, startDate: '2026-01-31 00:00:00', endDate: '2026-02-02 23:59:59' },
    '01-31 02-01 02-02',
  ],
])('a task falls on the right days across a month’s end: %s', ([, task, days]) => {
  expect(daysOf(task, '01', 28, 35)).toBe(days)
})

test('a monthly task comes in short months, too, and once in each', () => {
  const task = repeated(cycle.monthly, { startDate: '2026-01-31' })
  // 89 days are February, March and April together (28 + 31 + 30). The start on the 31st is cut to
  // each month's length.
  expect(daysOf(task, '02', 1, 89)).toBe('02-28 03-31 04-30')
  // `next` is itself left out, so the turn on 28 February counts only once `next` is 1 March.
  expect(fallsWithin(task, '2026-02-01', '2026-02-28')).toBe(false)
  expect(fallsWithin(task, '2026-02-01', '2026-03-01')).toBe(true)
})

// The start is a Monday. Before it, no earlier turn is found and the search goes forward from the
// first day; after the end it goes back from 31 December, a Thursday, to Monday the 28th.
test.for([
  ['2026-01-01', '2026-01-05'], // it has not begun
  ['2026-02-02', '2026-02-02'],
  ['2026-02-08', '2026-02-02'],
  ['2027-03-01', '2026-12-28'], // it is over
])('on %s a weekly task stands under %s', ([today, day]) => {
  expect(dueDay(repeated(cycle.weekly), today)).toBe(day)
})

test('days keep the order in which they come; open tasks stand first, and unknown states nowhere', () => {
  const task = (id: number, startDate: string, finishStatus: number) =>
    ({ id, taskType: taskType.day, startDate, finishStatus }) as Task
  // Status 7 is in no group of `byDay`, so task 4 drops out. Task 2 shows that a time of day in
  // the start is cut off.
  const tasks = [
    task(1, '2026-02-03', 2),
    task(2, '2026-02-01 00:00:00', 1),
    task(3, '2026-02-03', 0),
    task(4, '2026-02-03', 7),
    task(5, '2026-02-03', 1),
  ]
  const listed = byDay(tasks, '2026-02-03').map(({ day, tasks: those }) => [day, ...those.map(({ id }) => id)])
  expect(listed).toEqual([
    ['2026-02-03', 3, 5, 1],
    ['2026-02-01', 2],
  ])
})

// A report without a teller counts as the member's own only if the task has a single executor.
test.for([
  ['2,9', 9, true],
  ['2,9', 2, false],
  ['2,9', undefined, false],
  [9, undefined, true],
] as const)('of a task for %s, member 9 may change what %s has told: %s', ([exeUser, userId, may]) => {
  expect(isToldBy(9, { exeUser })({ userId })).toBe(may)
})

test.for([
  [0, 0, true],
  [1, 1, false],
  [2, 0, false],
  [2, 1, true],
] as const)('in state %s with rule %s it can be finished: %s', ([finishStatus, finishRule, can]) => {
  expect(canFinish({ finishStatus, finishRule })).toBe(can)
})

// The end is compared as text: "2026-02-03" sorts after "2026-02-02 23:59:59", so the last weekly
// task is over.
test.for([
  ['a task that is done', { taskType: taskType.day, startDate: '2026-02-02' }, 1, false],
  ['an open one', { taskType: taskType.day, startDate: '2026-02-02' }, 0, true],
  ['a weekly one whose turn is done', repeated(cycle.weekly), 1, true],
  ['a weekly one that is over', repeated(cycle.weekly, { endDate: '2026-02-02' }), 1, false],
] as const)('whether %s can be changed', ([, task, finishStatus, can]) => {
  expect(canChange({ ...task, finishStatus }, '2026-02-03')).toBe(can)
})
