// Planned office work: who asks whom for what, on which days, and how far each of them is.
import dayjs from 'dayjs'
import { labelsIn, listIn, optionTable, type CodeOf } from '../options'
import { stateLabel, type StateLabel } from '../states'
import type { Upload } from '../uploads'

export const taskStatus = { open: 0, finished: 1, expired: 2 } as const
export type TaskStatus = CodeOf<typeof taskStatus>

export const taskStates: Record<string, StateLabel> = {
  [taskStatus.open]: stateLabel('未完成'),
  [taskStatus.finished]: stateLabel('已完成'),
  [taskStatus.expired]: ['已过期', 'refused'],
}

export const taskLevels: Record<string, StateLabel> = {
  0: ['低', 'idle'],
  2: ['普通', 'running'],
  4: ['高', 'attention'],
  6: ['紧急', 'refused'],
  8: ['立刻', 'refused'],
}

/** On one day, from one day to another, or again and again. */
export const taskType = { day: 0, range: 1, repeated: 2 } as const

export const taskTypes = optionTable([
  { value: '0', label: '单日' },
  { value: '1', label: '时间段' },
  { value: '2', label: '周期' },
])

export const cycle = { daily: 0, workdays: 1, weekly: 2, monthly: 3, weekdays: 4 } as const

export const cycles = optionTable([
  { value: '0', label: '每天' },
  { value: '1', label: '工作日' },
  { value: '2', label: '每周' },
  { value: '3', label: '每月' },
  { value: '4', label: '指定星期' },
])

export const weekdays = optionTable(
  [...'日一二三四五六'].map((name, place) => ({ value: `${place || 7}`, label: `星期${name}` })),
)

/** How many days a week are free. */
export const daysOff = [
  { value: '7', label: '单休' },
  { value: '6,7', label: '双休' },
]

/** Whether it can still be finished when its time is over. */
export const finishRule = { inTime: 0, late: 1 } as const

export const finishRules = [
  { value: '0', label: '过期不能完成' },
  { value: '1', label: '过期可以完成' },
]

/** When there is something to do for a task. */
export interface Timing {
  taskType: CodeOf<typeof taskType>
  startDate: string
  endDate?: string | null
  /** The time of day. */
  durationStart?: string | null
  durationEnd?: string | null
  repeatType?: CodeOf<typeof cycle> | ''
  /** Weekdays from 1 to 7, joined by ",": the days off of a task for workdays, else those on which it falls. */
  repeaProperty?: string
}

export interface Task extends Timing {
  id: number
  title: string
  descr: string
  level: number
  finishRule: CodeOf<typeof finishRule>
  finishStatus: TaskStatus
  finishTime: string
  /** Who asks for it. */
  userId: number
  username: string
  /** Who does it; several people's ids and names are joined by ",". */
  exeUser: string
  exeUserName: string
  /** The groups through which they got it. */
  exeGroup: string
  /** Files as JSON. */
  atach: string
  positionId: number | ''
  createTime: string
  updateTime: string
  updateUserName: string
}

/** What somebody tells of his work on a task. */
export interface TaskReport {
  id: number
  taskId: number
  title: string
  content: string
  /** Files as JSON. */
  atach: string
}

/** A usual task of a job post. */
export interface TaskTemplate {
  positionId: number | ''
  title: string
  descr: string
}

export const dayOf = (time?: string | null) => (time ?? '').slice(0, 10)
const addDays = (day: string, days: number) => dayjs(day).add(days, 'day').format('YYYY-MM-DD')
const weekdayOf = (day: string) => String(dayjs(day).day() || 7)

export function fallsOn(task: Timing, day: string) {
  const [first, last] = [dayOf(task.startDate), dayOf(task.endDate)]
  const type = Number(task.taskType)
  if (type === taskType.day) return day === first
  if (day < first || (last && day > last)) return false
  if (type === taskType.range) return true
  const isNamed = listIn(task.repeaProperty).includes(weekdayOf(day))
  switch (Number(task.repeatType)) {
    case cycle.workdays:
      return !isNamed
    case cycle.weekdays:
      return isNamed
    case cycle.weekly:
      return weekdayOf(day) === weekdayOf(first)
    case cycle.monthly: // on the last day of a month that is too short
      return dayjs(day).date() === Math.min(dayjs(first).date(), dayjs(day).daysInMonth())
  }
  return true
}

/** One of any 32 days in a row is a turn of every task that is repeated. */
const turns = Array.from({ length: 32 }, (_, step) => step)

/** Whether it falls on a day from the first one on, and before the next. */
export function fallsWithin(task: Timing, first = '', next = '') {
  const start = [first, dayOf(task.startDate)].sort()[1]
  const days = start ? turns.map((step) => addDays(start, step)) : []
  return !start || days.some((day) => (!next || day < next) && fallsOn(task, day))
}

/** The day under which it stands: a repeated one under its last turn, which is to be done until the next one comes. */
export function dueDay(task: Timing, today: string) {
  const [first, last] = [dayOf(task.startDate), dayOf(task.endDate)]
  if (Number(task.taskType) !== taskType.repeated) return first
  const latest = last && last < today ? last : today
  const days = [...turns.map((step) => addDays(latest, -step)), ...turns.map((step) => addDays(first || today, step))]
  return days.find((day) => fallsOn(task, day)) ?? first
}

/** The moment after which it is too late; never, where it has no end. */
export function endOf({ taskType: type, startDate, endDate, durationEnd }: Timing) {
  const last = dayOf(Number(type) === taskType.day ? startDate : endDate)
  return last && `${last} ${durationEnd || '23:59:59'}`
}

export const canFinish = (task: Pick<Task, 'finishStatus' | 'finishRule'>) =>
  Number(task.finishStatus) === taskStatus.open ||
  (Number(task.finishStatus) === taskStatus.expired && Number(task.finishRule) === finishRule.late)

/** Whoever is through with one turn of a repeated task will get the next. */
export function canChange(task: Timing & Pick<Task, 'finishStatus'>, today: string) {
  const status = Number(task.finishStatus)
  if (status !== taskStatus.finished || Number(task.taskType) !== taskType.repeated) return status === taskStatus.open
  const end = endOf(task)
  return !end || today <= end
}

const order: number[] = [taskStatus.open, taskStatus.finished, taskStatus.expired]

/** The days in the order in which they come up; on each of them first what is still to be done. */
export function byDay<Row extends Task>(tasks: readonly Row[], today: string) {
  const days = new Map<string, Row[]>()
  for (const task of tasks) {
    const day = dueDay(task, today)
    days.set(day, [...(days.get(day) ?? []), task])
  }
  return [...days].map(([day, all]) => ({
    day,
    tasks: order.flatMap((status) => all.filter((task) => Number(task.finishStatus) === status)),
  }))
}

/** "09:00-18:00", the days, or how it repeats. */
export function timeOf({ durationStart, durationEnd, startDate, endDate }: Timing) {
  if (durationStart && durationEnd) return `${durationStart.slice(0, 5)}-${durationEnd.slice(0, 5)}`
  if (durationStart || durationEnd) return ''
  return [dayOf(startDate), dayOf(endDate)].filter(Boolean).join('-')
}

/** How it is repeated: "指定星期 星期一、星期三", "工作日 双休". */
export function rhythmOf({ taskType: type, repeatType, repeaProperty }: Timing) {
  if (Number(type) !== taskType.repeated) return ''
  const free = daysOff.find(({ value }) => value === repeaProperty)?.label
  const days = Number(repeatType) === cycle.workdays ? free : labelsIn(weekdays('', true), repeaProperty).join('、')
  return [cycles(repeatType), days].filter(Boolean).join(' ')
}

export const anyTask = {
  title: '',
  descr: '',
  taskStartTime: '',
  taskEndTime: '',
  finishStartTime: '',
  finishEndTime: '',
  /** Codes of `taskStates` and `taskLevels`. */
  finishStatus: '',
  level: '',
  userId: '',
}

/** Today, this week, this month, or at any time. */
export const taskPeriods = [
  { value: 0, label: '当天' },
  { value: 2, label: '本周' },
  { value: 3, label: '本月' },
  { value: '', label: '全部' },
] as const

export type TaskPeriod = (typeof taskPeriods)[number]['value']

export interface TaskFilter extends Partial<typeof anyTask> {
  taskDateType?: TaskPeriod
  exeUser?: string
  all?: boolean
}

export interface NewTask extends Timing {
  title: string
  descr: string
  level: string
  finishRule: string
  exeUser: string
  exeGroup: string
  atach: Upload[] | ''
}
