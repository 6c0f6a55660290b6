// New tasks as they are planned: several at once, for several days and people.
import { dayOf } from '../days'
import { listIn, type Choice } from '../options'
import { uploadsOf, uploadsText, type Upload } from '../uploads'
import { allGroups, type ListedGroup } from './group'
import type { NewTask, Task } from './task'
import { cycle, taskType, type Timing } from './taskTiming'

/**
 * Serves as the form's default and as the pair by which `isAllDay` knows a whole day again.
 */
export const wholeDay = { durationStart: '00:00:00', durationEnd: '23:59:59' }

/** What is to be done. Of a task that is changed it has the id. */
interface Work {
  id?: number
  title: string
  descr: string
}
/**
 * `blankPlan` holds this very object, so a form has to replace it rather than write into it.
 */
export const blankWork: Work = { title: '', descr: '' }

/**
 * Fields for all types and for both people and groups stand side by side; `taskType`, `cycle` and
 * `isgroup` decide which of them count. An empty text means not chosen yet, while 0 is a real
 * choice, so checks compare with '' and don't test for truth.
 */
export const blankPlan = {
  works: [blankWork],
  level: 2,
  taskType: '' as Choice,
  /** 1 all day long, 0 at a time of day. */
  isallday: '' as Choice,
  ...wholeDay,
  /** Of a task for single days. */
  days: [] as string[],
  startDate: '',
  endDate: '',
  cycle: '' as Choice,
  daysOff: '',
  weekdays: '',
  finishRule: '' as Choice,
  /** 1 for groups, 0 for people. */
  isgroup: '' as Choice,
  userIds: '',
  groupIds: '',
  files: [] as Upload[],
}

export type TaskPlan = typeof blankPlan

/**
 * Compares strictly, because `Number('')` would turn a missing choice into 0, the type for single
 * days.
 */
const isOfType = (plan: TaskPlan, type: number) => plan.taskType === type

/** Each member once, whatever groups he is in. */
const membersOf = (chosen: string, groups: readonly ListedGroup[]) => {
  // The chosen ids are texts and those of groups are numbers, hence the `String`.
  const ids = listIn(chosen)
  const found = allGroups(groups).filter(({ id }) => ids.includes(String(id)))
  return [...new Set(found.flatMap(({ userList }) => userList.map(({ id }) => String(id))))]
}

const executorsOf = (plan: TaskPlan, groups: readonly ListedGroup[]) =>
  plan.isgroup === 1 ? membersOf(plan.groupIds, groups) : listIn(plan.userIds)

/**
 * Doesn't look at the task type: a plan can keep a cycle after its type has changed, so callers
 * have to make sure that it is a repeated one.
 */
const hasCycle = (plan: TaskPlan, type: number) => plan.cycle === type

function faultInTiming(plan: TaskPlan) {
  const isRepeated = isOfType(plan, taskType.repeated)
  if (isOfType(plan, taskType.day) && !plan.days.length) return '请选择日期'
  if ((isRepeated || isOfType(plan, taskType.range)) && !(plan.startDate && plan.endDate)) return '请选择正确的日期'
  if (isRepeated && plan.cycle === '') return '请选择周期'
  if (hasCycle(plan, cycle.workdays) && isRepeated && !plan.daysOff) return '请选择大小周'
  if (hasCycle(plan, cycle.weekdays) && isRepeated && !plan.weekdays) return '请选择星期'
  // A range is stored with whole days and no time of day, so the checks below don't concern it.
  if (isOfType(plan, taskType.range)) return
  if (plan.isallday === 0 && !(plan.durationStart && plan.durationEnd)) return '请选择时间段'
  if (plan.isallday === '') return '请选择时间类型'
}

/**
 * Gives the first fault, or undefined if the plan can be sent. It has to run before
 * `plannedTasks`, which checks nothing: there an empty type would pass for a repeated one.
 */
export function faultInPlan(plan: TaskPlan, groups: readonly ListedGroup[]) {
  for (const { title, descr } of plan.works) {
    if (!title.trim()) return '请输入标题'
    if (!descr.trim()) return '请输入描述'
  }
  if (plan.taskType === '') return '请选择类型'
  const fault = faultInTiming(plan)
  if (fault) return fault
  if (plan.finishRule === '') return '请选择完成规则'
  if (plan.isgroup === '') return '请选择执行组/人'
  if (plan.isgroup === 0 && !plan.userIds) return '请选择执行人'
  if (plan.isgroup === 1 && !plan.groupIds) return '请选择执行组'
  // Reached, for example, when the chosen groups exist but have no members. Single-day and range
  // plans would then yield no task at all.
  if (!executorsOf(plan, groups).length) return '所选任务组没有成员'
}

/** The earlier time comes first. */
const slotOf = ({ isallday, durationStart, durationEnd }: TaskPlan) => {
  // Times like "09:00:00" have leading zeros, so sorting them as text sorts them by time: 18:00:00
  // and 09:00:00 change places.
  const [from, to] = [durationStart, durationEnd].sort()
  return isallday === 1 ? wholeDay : { durationStart: from, durationEnd: to }
}

/**
 * Where the cycle needs no weekdays the key is left out, not set to undefined; `changesOfTask`
 * relies on this for its empty default.
 */
const repeatPropertyOf = (plan: TaskPlan) => {
  if (hasCycle(plan, cycle.workdays)) return { repeaProperty: plan.daysOff }
  return hasCycle(plan, cycle.weekdays) ? { repeaProperty: plan.weekdays } : {}
}

/**
 * Single days give one timing per day, the other types exactly one.
 */
function timingsOf(plan: TaskPlan): Timing[] {
  const { startDate, endDate, days } = plan
  switch (plan.taskType) {
    case taskType.day:
      return days.map((day) => ({ taskType: taskType.day, startDate: day, ...slotOf(plan) }))
    case taskType.range:
      // The end carries the last second, so that the last day belongs to the range.
      return [{ taskType: taskType.range, startDate: `${startDate} 00:00:00`, endDate: `${endDate} 23:59:59` }]
  }
  // Whatever is neither single days nor a range ends up here. The cast holds once `faultInTiming`
  // has refused an empty cycle.
  const repeatType = plan.cycle as Timing['repeatType']
  return [{ taskType: taskType.repeated, startDate, endDate, repeatType, ...repeatPropertyOf(plan), ...slotOf(plan) }]
}

/**
 * One task per item and timing, with all executors still joined in one text. `plannedTasks` splits
 * them afterwards; `changesOfTask` needs them unsplit.
 */
const sharedTasks = (plan: TaskPlan, groups: readonly ListedGroup[]): NewTask[] =>
  plan.works.flatMap(({ title, descr }) =>
    timingsOf(plan).map((timing) => ({
      title,
      descr,
      level: plan.level,
      finishRule: plan.finishRule,
      exeUser: executorsOf(plan, groups).join(),
      exeGroup: plan.isgroup === 1 ? plan.groupIds : '',
      atach: plan.files.length ? plan.files : '',
      ...timing,
    })),
  )

/** A repeated task is one for all; of the others everybody gets his own. */
export const plannedTasks = (plan: TaskPlan, groups: readonly ListedGroup[]) =>
  sharedTasks(plan, groups).flatMap((task) =>
    task.taskType === taskType.repeated ? task : listIn(task.exeUser).map((exeUser) => ({ ...task, exeUser })),
  )

/**
 * No start time counts as all day, too, which is how a stored range comes back.
 */
const isAllDay = ({ durationStart, durationEnd }: Timing) =>
  !durationStart || (durationStart === wholeDay.durationStart && durationEnd === wholeDay.durationEnd)

/** A task as its form shows it. */
export const planOf = (task: Task): TaskPlan => ({
  ...blankPlan,
  works: [{ id: task.id, title: task.title, descr: task.descr }],
  level: task.level,
  taskType: task.taskType,
  isallday: isAllDay(task) ? 1 : 0,
  durationStart: task.durationStart ?? '',
  durationEnd: task.durationEnd ?? '',
  days: [dayOf(task.startDate)],
  startDate: dayOf(task.startDate),
  endDate: dayOf(task.endDate),
  cycle: task.repeatType ?? '',
  daysOff: task.repeatType === cycle.workdays ? (task.repeaProperty ?? '') : '',
  weekdays: task.repeatType === cycle.weekdays ? (task.repeaProperty ?? '') : '',
  finishRule: task.finishRule ?? '',
  isgroup: task.exeGroup ? 1 : 0,
  userIds: String(task.exeUser),
  groupIds: task.exeGroup ?? '',
  files: uploadsOf(task.atach),
})

/** What has been changed in the form of a task: its people only where others were chosen. */
export function changesOfTask(before: TaskPlan, now: TaskPlan, groups: readonly ListedGroup[]) {
  // Takes the first task only: a plan from `planOf` has one item and one day. The plan must yield
  // at least one, so an emptied list of days has to be refused beforehand.
  const fieldsOf = (plan: TaskPlan) => {
    const [{ atach, exeUser, exeGroup, ...task }] = sharedTasks(plan, groups)
    // Files become text so that `!==` compares what they say and not two arrays. The empty
    // `repeaProperty` gives way to a real one and otherwise clears the old value.
    return {
      task: { repeaProperty: '', ...task, atach: uploadsText(atach || [], 'id', 'path', 'url', 'name') },
      people: { exeUser, exeGroup },
    }
  }
  // The prefix keeps group 2 apart from person 2. Choices are compared, not members, so a group
  // whose members have changed since does not count as a change.
  const chosen = ({ isgroup, userIds, groupIds }: TaskPlan) => (isgroup === 1 ? `groups ${groupIds}` : userIds)
  const { task, people } = fieldsOf(now)
  const old: Record<string, unknown> = fieldsOf(before).task
  // Goes through the fields of the new task alone; 0 and '' are kept wherever they differ from the
  // old value.
  const changes = Object.entries(task).filter(([name, value]) => value !== old[name])
  // Spreading `false` adds nothing, so executors and groups are sent together or not at all.
  return { ...Object.fromEntries(changes), ...(chosen(now) !== chosen(before) && people) }
}
