// Planned office work, and how far each of its executors is.
import dayjs, { type Dayjs } from 'dayjs'
import * as api from '@/api/office/taskApi'
import { dayOf } from '@/domain/days'
import { canChange, taskStatus, type NewTask, type Task, type TaskFilter, type TaskStatus } from '@/domain/office/task'
import type { TaskReport } from '@/domain/office/taskReport'
import { dueDay, endOf, fallsWithin, taskType } from '@/domain/office/taskTiming'
import { listIn } from '@/domain/options'
import type { Upload } from '@/domain/uploads'
import { uploadsIn } from '../../files'
import { hasLeft, members, nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { colleaguesIn, takerOf, workmateOf } from '../../people/users'
import { pageOf, Records } from '../../records'
import { Refusal } from '../../refusal'
import { isAmong } from '../../search'
import { answer, type Sent } from '../../server'
import { day, isWithin, now } from '../../time'

/**
 * Fields that `told` works out at each reading. They are not stored, because they change with the
 * clock, with finishes and with the members' own data.
 */
type Told = 'finishStatus' | 'finishTime' | 'username' | 'exeUserName' | 'positionId' | 'updateUserName'

interface StoredTask extends Omit<Task, Told> {
  /** Each executor's own, one for each turn of a repeated task. */
  finishes: { userId: number; time: string }[]
  /**
   * Empty until the first edit through `taskUpdate`; a copy starts empty again.
   */
  updateUser: number | ''
}

export const tasks = new Records<StoredTask>()
/** What people tell of their work on them. */
export const reports = new Records<TaskReport & { userId: number }>()

/**
 * `exeUser` is text with the ids in a row; comparisons with member ids need numbers.
 */
export const executorsOf = ({ exeUser }: Pick<StoredTask, 'exeUser'>) => listIn(exeUser).map(Number)

/** When he was through with it; of a repeated task only its present turn counts. */
export function finishedBy(task: StoredTask, userId: number) {
  // Takes the last entry of this person, which is the latest as long as finishes are appended in
  // order of time.
  const last = task.finishes.findLast((each) => each.userId === userId)?.time
  // With a weekly task that began 7 days ago, `dueDay` is today, so a finish from last week is
  // dropped and the task is open again. Tasks of other types keep their finish for good. Whoever
  // has none gets an empty text, which `standingFor` reads as not done.
  return last && (task.taskType !== taskType.repeated || dayOf(last) >= dueDay(task, day())) ? last : ''
}

/**
 * One status for a group of people: finished only when each of them is, with the latest of their
 * times as the finish time.
 */
function standingFor(task: StoredTask, people: number[]): { finishStatus: TaskStatus; finishTime: string } {
  const times = people.map((userId) => finishedBy(task, userId))
  // The length is asked first because `every` is true for an empty list, which would make a task
  // without people finished.
  if (times.length && times.every(Boolean))
    return { finishStatus: taskStatus.finished, finishTime: times.sort().at(-1)! }
  // Without an end a task stays open however late it is. Both sides are compared as text, so
  // `endOf` and `now` have to share one format.
  const end = endOf(task)
  return { finishStatus: end && now() > end ? taskStatus.expired : taskStatus.open, finishTime: '' }
}

/** Nobody waits for executors who have left the company, unless all have. */
function awaitedOf(task: Pick<StoredTask, 'exeUser'>) {
  // If everyone has left, the full list comes back, since an empty one could not count as finished
  // in `standingFor`.
  const all = executorsOf(task)
  const there = all.filter((id) => !hasLeft(id))
  return there.length ? there : all
}

/** As it stands for one of its executors, or for all of them. */
export function told({ finishes, updateUser, ...task }: StoredTask, people = awaitedOf(task)): Task {
  // `finishes` and `updateUser` are taken off in the parameter, so they do not go out with the
  // answer, and are put back just for the status. Names are looked up afresh at each call, and the
  // position is that of the first executor.
  return {
    ...task,
    ...standingFor({ finishes, updateUser, ...task }, people),
    username: nameOf(task.userId),
    exeUserName: executorsOf(task).map(nameOf).join(),
    positionId: members.get(executorsOf(task)[0]).position,
    updateUserName: nameOf(updateUser),
  }
}

/** The first day of today, this week or this month, and the first one after it. */
function daysOf(period?: string) {
  const today = dayjs()
  // `day()` counts from Sunday as 0, so the shift makes Monday the start: Wednesday is (3 + 6) % 7
  // = 2 days after it, Sunday (0 + 6) % 7 = 6.
  const monday = today.subtract((today.day() + 6) % 7, 'day')
  const month = today.startOf('month')
  const ranges: Record<string, Dayjs[]> = {
    0: [today, today.add(1, 'day')],
    2: [monday, monday.add(7, 'day')],
    3: [month, month.add(1, 'month')],
  }
  // A period that is not in the table, such as the empty one, gives an empty list, and
  // `fallsWithin` is then called without bounds. The second day of a pair lies just outside the
  // period.
  return (ranges[period ?? ''] ?? []).map((each) => each.format('YYYY-MM-DD'))
}

/**
 * Works on tasks that have been through `told`, because status and finish time do not exist
 * before. A title or description that was not sent becomes an empty text, which every text
 * includes.
 */
const isFound = (task: Task, sent: Sent<TaskFilter>) =>
  task.title.includes(sent.title ?? '') &&
  task.descr.includes(sent.descr ?? '') &&
  isAmong(sent.userId, task.userId) &&
  isAmong(sent.level, task.level) &&
  isAmong(sent.finishStatus, task.finishStatus) &&
  isWithin(task.finishTime, sent.finishStartTime, sent.finishEndTime) &&
  fallsWithin(task, sent.taskStartTime, sent.taskEndTime) &&
  fallsWithin(task, ...daysOf(sent.taskDateType))

/** Everybody sees his own, and only how far he is himself. */
answer(
  api.taskMyselfList,
  (sent, { member }) => {
    // Passing only the caller makes the status his own: a task for two people can be finished here
    // and still open in the whole list.
    const own = tasks.all((task) => executorsOf(task).includes(member!.id)).map((task) => told(task, [member!.id]))
    return pageOf(
      own.filter((task) => isFound(task, sent as Sent<TaskFilter>)),
      sent,
    )
  },
  ['myTask', 'taskList'],
)

answer(
  api.wholeList,
  (sent) => {
    // `exeUser` is taken out and matched id by id, since a task's field may hold several people
    // and one of them is enough. The rest of the filter has to wait until `told` has added the
    // status.
    const { exeUser, ...filter } = sent as Sent<TaskFilter>
    const found = tasks.all((task) => !exeUser || executorsOf(task).some((id) => isAmong(exeUser, id)))
    return pageOf(
      found.map((task) => told(task)).filter((task) => isFound(task, filter as Sent<TaskFilter>)),
      sent,
    )
  },
  'taskWholeList',
)

/** Lists and texts alike, as the forms send them. */
export const filesIn = (sent?: Upload[] | string) => {
  // `uploadsIn` wants text, so a list is written as JSON first, and nothing sent becomes an empty
  // list. If no file comes out of it, an empty text is kept instead of '[]'.
  const files = uploadsIn(typeof sent === 'string' ? sent : JSON.stringify(sent ?? []))
  return files.length ? JSON.stringify(files) : ''
}

function peopleIn(ids: string, caller: Caller) {
  // Asked before the lookup, so a missing choice gets a message of its own.
  if (!ids) throw new Refusal('请选择执行人')
  return colleaguesIn(ids, caller, workmateOf).join()
}

/**
 * The one way in for new tasks, for the client as for the story. Both the title and the people are
 * checked before `tasks.add` runs, so a refused task leaves nothing behind.
 */
export function give(fields: Partial<NewTask>, caller: Caller) {
  const { title = '', descr = '', exeUser = '', atach, level, finishRule, ...timing } = fields
  if (!title.trim()) throw new Refusal('请输入标题')
  // The order matters: type, day and group stand before `...timing` and are mere defaults, while
  // the fields after it cannot be replaced by what was sent. That fixes the giver to the caller
  // and lets every task start without finishes. Level and rule may come as text and are kept as
  // numbers, so '1' becomes 1.
  return tasks.add({
    taskType: taskType.day,
    startDate: day(),
    exeGroup: '',
    ...timing,
    title,
    descr,
    level: Number(level ?? 2),
    finishRule: Number(finishRule ?? 0) as Task['finishRule'],
    exeUser: peopleIn(exeUser, caller),
    atach: filesIn(atach),
    userId: caller.member!.id,
    createTime: now(),
    updateTime: '',
    updateUser: '',
    finishes: [],
  })
}

answer(
  api.taskAdd,
  ({ jsonStr }, caller) => {
    const given: NewTask[] = JSON.parse(jsonStr)
    given.forEach((task) => give(task, caller))
  },
  'taskAdd',
)

/**
 * These are taken over as they come, whereas the codes below are turned into numbers. A field in
 * neither list, and not handled separately further down, cannot be changed by an update.
 */
const texts = ['title', 'descr', 'startDate', 'endDate', 'durationStart', 'durationEnd', 'repeaProperty'] as const
const codes = ['level', 'finishRule', 'repeatType'] as const

answer(
  api.taskUpdate,
  ({ id, ...sent }, caller) => {
    const task = tasks.get(id)
    // Judged by the status for all awaited executors, not for the caller alone.
    if (!canChange(told(task), day())) throw new Refusal('只能编辑未完成的任务')
    const { exeUser, exeGroup, atach } = sent
    // Only undefined means not sent; an empty text does overwrite, so a field can be cleared.
    for (const name of texts) if (sent[name] !== undefined) task[name] = sent[name]
    for (const name of codes) if (sent[name] !== undefined) Object.assign(task, { [name]: Number(sent[name]) })
    // `Object.assign` passes over `false`, so people and files stay as they were when not sent.
    // The group changes only together with the people. `finishes` is untouched, so earlier
    // finishes survive an edit.
    Object.assign(
      task,
      exeUser !== undefined && { exeUser: peopleIn(exeUser, caller), exeGroup: exeGroup ?? '' },
      atach !== undefined && { atach: filesIn(atach) },
      { updateTime: now(), updateUser: caller.member!.id },
    )
  },
  'taskUpdate',
)

answer(
  api.taskDelete,
  ({ id }) => {
    // Reports refer to the task by `taskId` and would otherwise stay behind without one. `Number`
    // is there because `===` would not match an id sent as text.
    reports.all(({ taskId }) => taskId === Number(id)).forEach((each) => reports.remove(each.id))
    tasks.remove(id)
  },
  'taskDelete',
)

/** What somebody had to do in some days, others get as well. */
answer(
  api.copyTask,
  ({ copyUsers, choseUser, copyStartTime, copyEndTime }, caller) => {
    // The last day counts in full, so the bound moves one day on: an end on day 3 becomes day 4,
    // which is itself left out.
    const next = copyEndTime && dayjs(copyEndTime).add(1, 'day').format('YYYY-MM-DD')
    const found = tasks.inOrder(
      (task) => executorsOf(task).includes(Number(choseUser)) && fallsWithin(task, copyStartTime, next),
    )
    if (!found.length) throw new Refusal('该时间段没有可复制的任务')
    // The receivers are all looked up before the first copy is added, so one who is refused stops
    // the whole request. Two receivers and three tasks found make six copies, each with its own
    // empty `finishes` and the caller as giver. The old id is dropped, since each copy is a record
    // of its own.
    for (const receiver of colleaguesIn(copyUsers, caller, takerOf))
      for (const { id: _id, ...task } of found)
        tasks.add({
          ...task,
          exeUser: String(receiver),
          exeGroup: '',
          userId: caller.member!.id,
          createTime: now(),
          updateTime: '',
          updateUser: '',
          finishes: [],
        })
  },
  'taskCopyTask',
)
