/*
 * Runs the task pages through their client functions, and partly through `give` and `finish`
 * directly, to pin down when a task counts as open, finished or over. Tests create tasks with
 * `ask`, choose the calling member with `as`, and then read the lists back. Each starts from fresh
 * records, yet tasks from elsewhere may turn up in the lists, so titles of a certain length or
 * wording pick out a test's own.
 */
import { beforeEach, expect, test } from 'vitest'
import * as api from '@/api/office/taskApi'
import { groupTypes } from '@/domain/office/group'
import { taskStatus } from '@/domain/office/task'
import { cycle, taskType } from '@/domain/office/taskTiming'
import { userStatus } from '@/domain/people/user'
import { as } from '../../../tests/member'
import '../../all'
import { memberIds, members } from '../../people/accounts'
import { acting } from '../../people/acting'
import { startAfresh } from '../../records'
import { day } from '../../time'
import { finish } from './progress'
import { give, tasks } from './tasks'

const { office, keeper, foreman, otherAdministrator } = memberIds
/**
 * One large page, so that a task absent from a list was filtered out and not merely pushed to the
 * next page.
 */
const everything = { currentPage: 1, pageSize: 100 }

// Needed before each test because they write into shared records, and one even marks a member as
// having left.
beforeEach(startAfresh)

/**
 * `more` is spread last, so a test can replace the executor too, as the shared meeting below does.
 */
const ask = (title: string, more = {}) => give({ title, exeUser: `${keeper}`, ...more }, acting(office))
const weekly = { taskType: taskType.repeated, repeatType: cycle.weekly, endDate: day(60) }

// The copied span runs from day 2 to day 3 with both ends counted: C and A fall into it, B on day
// 4 does not. C was finished by the keeper, yet its copy must start open.
test('copied tasks are open again, with those of the last day', async () => {
  ask('A', { startDate: day(3) })
  ask('B', { startDate: day(4) })
  finish(ask('C', { startDate: day(2) }).id, acting(keeper))
  as(office)
  const copy = { choseUser: keeper, copyStartTime: day(2), copyEndTime: day(3) }
  await api.copyTask({ ...copy, copyUsers: `${foreman}` })
  const copied = await api.wholeList({ ...everything, exeUser: `${foreman}` })
  const own = copied.filter(({ title }) => title.length === 1)
  expect(own.map(({ title, finishStatus }) => [title, finishStatus])).toEqual([
    ['C', taskStatus.open],
    ['A', taskStatus.open],
  ])
  // One receiver from another company is enough to refuse the request.
  await expect(api.copyTask({ ...copy, copyUsers: `${otherAdministrator}` })).rejects.toBe('只能选择本单位的人员')
})

// The first task began 7 days ago, so its second turn is due today and last week's finish no
// longer counts. The second began 8 days ago, its present turn was due yesterday, and yesterday's
// finish still holds.
test('a weekly task is open again in its next week, shows on its day only, and is not done before its first', async () => {
  const [today, other, later] = [
    ask('今天', { ...weekly, startDate: day(-7) }),
    ask('昨天', { ...weekly, startDate: day(-8) }),
    ask('以后', { ...weekly, startDate: day(2) }),
  ]
  // Written straight into the record, because these finishes must carry times in the past.
  today.finishes.push({ userId: keeper, time: `${day(-7)} 10:00:00` })
  other.finishes.push({ userId: keeper, time: `${day(-1)} 10:00:00` })
  as(keeper)
  // Gives title and status in one string, so '昨天1' is a finished task and '今天0' an open one. The
  // type 0 asks for today only, and the empty one sets no bounds in `daysOf`.
  const titles = async (taskDateType: 0 | '') => {
    const found = await api.taskMyselfList({ ...everything, taskDateType })
    return found.filter(({ title }) => title.length === 2).map(({ title, finishStatus }) => `${title}${finishStatus}`)
  }
  expect(await titles(0)).toEqual(['今天0'])
  expect(await titles('')).toEqual(['以后0', '昨天1', '今天0'])
  await expect(api.completeAdd({ ids: later.id })).rejects.toBe('任务还没有开始')
})

// Sends the same template twice in one request and once more in a second, so both kinds of
// repetition are covered.
test('a usual task stands once with each post', async () => {
  as(office)
  const list = () => api.taskPositionTemplateList({ ...everything, positionId: 2, positionName: '' })
  const template = { positionId: 2, title: '擦机器', descr: '下班前' }
  await api.taskPositionTemplateAdd({ jsonStr: JSON.stringify([template, template]) })
  await api.taskPositionTemplateAdd({ jsonStr: JSON.stringify([template]) })
  expect(await list()).toEqual([template])
})

// Only the foreman finishes the shared task. Once the keeper has left, the foreman alone is
// awaited, and the whole task reads as finished.
test('whoever has left the company gets nothing through his groups, and nobody waits for him', async () => {
  const shared = ask('晨会', { ...weekly, startDate: day(), exeUser: `${keeper},${foreman}` })
  finish(shared.id, acting(foreman))
  members.get(keeper).status = userStatus.left
  as(office)
  const [{ userList }] = await api.groupList({ type: groupTypes.tasks })
  expect(userList.map(({ id }) => id)).not.toContain(keeper)
  const found = await api.wholeList({ ...everything, title: '晨会' })
  expect(found).toMatchObject([{ finishStatus: taskStatus.finished }])
})

// Both tasks were due two days ago. The first carries rule '1', which accepts a late finish; the
// second gets 0 from `give` and must be refused with its `finishes` still empty.
test('what is over is finished only where its rule allows it', () => {
  const past = { startDate: day(-2) }
  const [late, strict] = [ask('A', { ...past, finishRule: '1' }), ask('B', past)]
  finish(late.id, acting(keeper))
  expect(late.finishes).toHaveLength(1)
  expect(() => finish(strict.id, acting(keeper))).toThrow('任务已过期')
  expect(tasks.get(strict.id).finishes).toEqual([])
})
