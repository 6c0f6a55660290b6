// On which days a task is to be done, and at what time.
import dayjs from 'dayjs'
import { dayOf, daysFrom } from '../days'
import { labelsIn, listIn, optionTable, type CodeOf } from '../options'

/** On one day, from one day to another, or again and again. */
export const taskType = { day: 0, range: 1, repeated: 2 } as const

export const taskTypes = optionTable([
  { value: 0, label: '单日' },
  { value: 1, label: '时间段' },
  { value: 2, label: '周期' },
])

export const cycle = { daily: 0, workdays: 1, weekly: 2, monthly: 3, weekdays: 4 } as const

export const cycles = optionTable([
  { value: 0, label: '每天' },
  { value: 1, label: '工作日' },
  { value: 2, label: '每周' },
  { value: 3, label: '每月' },
  { value: 4, label: '指定星期' },
])

export const weekdays = optionTable(
  [...'日一二三四五六'].map((name, place) => ({ value: `${place || 7}`, label: `星期${name}` })),
)

/** How many days a week are free. */
export const daysOff = [
  { value: '7', label: '单休' },
  { value: '6,7', label: '双休' },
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
  const days = start ? turns.map((step) => daysFrom(start, step)) : []
  return !start || days.some((day) => (!next || day < next) && fallsOn(task, day))
}

/** The day under which it stands: a repeated one under its last turn, which is to be done until the next one comes. */
export function dueDay(task: Timing, today: string) {
  const [first, last] = [dayOf(task.startDate), dayOf(task.endDate)]
  if (Number(task.taskType) !== taskType.repeated) return first
  const latest = last && last < today ? last : today
  const days = [...turns.map((step) => daysFrom(latest, -step)), ...turns.map((step) => daysFrom(first || today, step))]
  return days.find((day) => fallsOn(task, day)) ?? first
}

/** The moment after which it is too late; never, where it has no end. */
export function endOf({ taskType: type, startDate, endDate, durationEnd }: Timing) {
  const last = dayOf(Number(type) === taskType.day ? startDate : endDate)
  return last && `${last} ${durationEnd || '23:59:59'}`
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
  const days: Record<string, string | undefined> = {
    [cycle.workdays]: daysOff.find(({ value }) => value === repeaProperty)?.label,
    [cycle.weekdays]: labelsIn(weekdays('', true), repeaProperty).join('、'),
  }
  return [cycles(repeatType), days[`${repeatType}`]].filter(Boolean).join(' ')
}
