// Planned office work: who asks whom for what, on which days, and how far each of them is.
import type { Choice, CodeOf } from '../options'
import { stateLabel, type StateLabel } from '../states'
import type { Upload } from '../uploads'
import { dueDay, endOf, taskType, type Timing } from './taskTiming'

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

/** Whether it can still be finished when its time is over. */
export const finishRule = { inTime: 0, late: 1 } as const

export const finishRules = [
  { value: 0, label: '过期不能完成' },
  { value: 1, label: '过期可以完成' },
]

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
  exeUser: string | number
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

/** A usual task of a job post. */
export interface TaskTemplate {
  positionId: number | ''
  title: string
  descr: string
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

export const anyTask = {
  title: '',
  descr: '',
  taskStartTime: '',
  taskEndTime: '',
  finishStartTime: '',
  finishEndTime: '',
  /** Codes of `taskStates` and `taskLevels`. */
  finishStatus: '' as Choice,
  level: '' as Choice,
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
  level: number
  finishRule: Choice
  exeUser: string
  exeGroup: string
  atach: Upload[] | ''
}
