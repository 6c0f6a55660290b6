// Days and durations. A day is written "2024-03-05", for the user and for the backend.
import dayjs, { type ConfigType, type Dayjs } from 'dayjs'
import { Mul, type Quantity } from '@/domain/arithmetic'
import { now } from './serverClock'
import { timeFormat } from './timeFormat'

export { timeFormat }

/** The day that lies so many days from today. */
export const getDayth = (days = 0) => timeFormat(dayjs(now()).add(days, 'day'))

// The last day belongs to the range.
const range = (first: Dayjs, last: Dayjs) => ({ startTime: timeFormat(first), endTime: timeFormat(last) })

function week(ago: number) {
  const monday = dayjs(now()).subtract(((dayjs(now()).day() + 6) % 7) + 7 * ago, 'day')
  return range(monday, monday.add(6, 'day'))
}

function month(ago: number) {
  const day = dayjs(now()).subtract(ago, 'month')
  return range(day.startOf('month'), day.endOf('month'))
}

export const thisWeek = () => week(0)
export const searchWeek = () => week(1)
export const thisMonth = () => month(0)
export const getLastMonth = () => month(1)
export const getLastMonthStartDate = () => getLastMonth().startTime
export const getLastMonthEndDate = () => getLastMonth().endTime
export const lastThirtyDays = () => range(dayjs(now()).subtract(29, 'day'), dayjs(now()))
export const halfYear = (months = 6) => range(dayjs(now()).subtract(months, 'month'), dayjs(now()))

function partsOf(length: number) {
  const seconds = Math.floor(length / 1000)
  const minutes = Math.floor(seconds / 60)
  const hours = Math.floor(minutes / 60)
  return [Math.floor(hours / 24), hours % 24, minutes % 60, seconds % 60]
}

const twoDigits = (part: number) => String(part).padStart(2, '0')

/** The time between two moments; or a length of its own, in steps of 60 ms. */
export function getCha(start: ConfigType = now(), end: ConfigType = now(), length?: Quantity) {
  const time = Number(length) ? Mul(length, 60) : Math.abs(dayjs(end).diff(start))
  const [days, ...others] = partsOf(time)
  const [hours, minutes, seconds] = others.map(twoDigits)
  return time > 0 ? `${days}天${hours}小时${minutes}分钟${seconds}秒` : ''
}

/** A length in milliseconds, without the parts that are 0. */
export const getDuration = (length: number) =>
  partsOf(length)
    .map((part, place) => (part ? part + '天时分秒'[place] : ''))
    .join('')
