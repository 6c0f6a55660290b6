/*
 * Checks how a filled-in plan becomes tasks, which fault is named first, and what is sent when a
 * stored task is changed. The rows start from one plan that lacks little more than its type and
 * dates, and override just the fields they are about. The groups are small but cover nesting, a
 * shared member and an empty group.
 */
import { expect, test } from 'vitest'
import type { ListedGroup } from './group'
import type { Task } from './task'
import { blankPlan, changesOfTask, faultInPlan, plannedTasks, planOf, type TaskPlan } from './taskPlan'

const group = (id: number, members: number[], child: ListedGroup[] = []) =>
  ({ id, child, userList: members.map((each) => ({ id: each, username: '' })) }) as unknown as ListedGroup

/**
 * Member 6 is in groups 1 and 2, group 2 can be reached only through group 1, and group 3 has
 * nobody.
 */
const groups = [group(1, [5, 6], [group(2, [6, 7])]), group(3, [])]

/**
 * `taskType` stays empty here, so a plan without further fields fails at the type.
 */
const plan = (more: Partial<TaskPlan>): TaskPlan => ({
  ...blankPlan,
  works: [{ title: '盘点', descr: '一楼' }],
  isallday: 1,
  finishRule: 0,
  isgroup: 0,
  userIds: '5,6',
  ...more,
})

const days = ['2026-01-31', '2026-02-01', '2026-02-02']
const range = { startDate: days[0], endDate: days[2] }
const repeated = plan({ taskType: 2, ...range, cycle: 0 })

test('everybody gets his own task for each day, by item, day and person', () => {
  const works = [
    { title: 'A', descr: 'a' },
    { title: 'B', descr: 'b' },
  ]
  const tasks = plannedTasks(plan({ taskType: 0, days, works }), groups)
  // 2 items × 3 days × 2 people. People change fastest, then days: place 1 is still the first day,
  // for member 6, and place 2 is the second day, for member 5.
  expect(tasks).toHaveLength(12)
  expect(tasks.slice(1, 3)).toMatchObject([
    { title: 'A', startDate: days[0], exeUser: '6' },
    { title: 'A', startDate: days[1], exeUser: '5', durationStart: '00:00:00', durationEnd: '23:59:59' },
  ])
})

test.for<[string, TaskPlan, object]>([
  [
    'a range has its days whole, and no time of day',
    plan({ taskType: 1, ...range, userIds: '5' }),
    { startDate: '2026-01-31 00:00:00', endDate: '2026-02-02 23:59:59', durationStart: undefined },
  ],
  ['a repeated one is one for all', repeated, { exeUser: '5,6', repeatType: 0, repeaProperty: undefined }],
  ['it has days off', { ...repeated, cycle: 1, daysOff: '6,7' }, { repeatType: 1, repeaProperty: '6,7' }],
  ['or days on', { ...repeated, cycle: 4, weekdays: '1,3' }, { repeatType: 4, repeaProperty: '1,3' }],
  [
    'two times in the wrong order change places',
    { ...repeated, isallday: 0, durationStart: '18:00:00', durationEnd: '09:00:00' },
    { durationStart: '09:00:00', durationEnd: '18:00:00' },
  ],
  [
    'a group below another one is found, and nobody is named twice',
    { ...repeated, isgroup: 1, groupIds: '1,2' },
    { exeUser: '5,6,7', exeGroup: '1,2' },
  ],
])('%s', ([, given, fields]) => {
  const tasks = plannedTasks(given, groups)
  expect(tasks).toHaveLength(1)
  // `toMatchObject` wants a key that is expected as undefined to exist, so both are set first; a
  // value in the task replaces them.
  expect({ durationStart: undefined, repeaProperty: undefined, ...tasks[0] }).toMatchObject(fields)
})

// The rows follow the order of the checks: each fills in what the earlier checks ask for, so that
// its own fault is the first one met.
test.for<[string | undefined, Partial<TaskPlan>]>([
  ['请输入标题', { works: [{ title: ' ', descr: '' }] }],
  ['请输入描述', { works: [{ title: '盘点', descr: '' }] }],
  ['请选择类型', {}],
  ['请选择日期', { taskType: 0 }],
  ['请选择时间类型', { taskType: 0, days, isallday: '' }],
  ['请选择时间段', { taskType: 0, days, isallday: 0, durationEnd: '' }],
  ['请选择正确的日期', { taskType: 1, startDate: days[0] }],
  ['请选择周期', { taskType: 2, ...range }],
  ['请选择大小周', { taskType: 2, ...range, cycle: 1 }],
  ['请选择完成规则', { taskType: 1, ...range, finishRule: '' }],
  ['请选择执行组/人', { taskType: 1, ...range, isgroup: '' }],
  ['请选择执行人', { taskType: 1, ...range, userIds: '' }],
  ['请选择执行组', { taskType: 1, ...range, isgroup: 1 }],
  ['所选任务组没有成员', { taskType: 1, ...range, isgroup: 1, groupIds: '3' }],
  [undefined, { taskType: 1, ...range }],
])('it says %s', ([fault, more]) => {
  expect(faultInPlan(plan(more), groups)).toBe(fault)
})

test('of a changed task only the changes are sent, also what has become 0 or empty', () => {
  // The planned task has '' for its files, while a stored one holds JSON text, so that field is
  // replaced.
  const [{ atach: _atach, ...stored }] = plannedTasks(repeated, groups)
  const before = planOf({ ...stored, level: 4, atach: '[{"id":1,"path":"task/a"}]' } as unknown as Task)
  // Both new values are falsy; a filter by truth instead of by difference would lose them.
  expect(changesOfTask(before, { ...before, level: 0, files: [] }, groups)).toEqual({ level: 0, atach: '' })
  const onDays = { ...before, cycle: 4, weekdays: '1,3' }
  // A daily cycle has no weekdays of its own, so the old "1,3" must be cleared with an empty text.
  expect(changesOfTask(onDays, before, groups)).toEqual({ repeatType: 0, repeaProperty: '' })
  const forGroup = { ...before, isgroup: 1, groupIds: '2' } as const
  expect(changesOfTask(before, forGroup, groups)).toEqual({ exeUser: '6,7', exeGroup: '2' })
  // Without any groups the members cannot be looked up, yet nobody is removed: the choice is the
  // same, so no people are sent.
  expect(changesOfTask(forGroup, { ...forGroup, level: 2 }, [])).toEqual({ level: 2 })
})
