import type { WorkSummary } from '@/domain/production/pieceWork/workStatistics'
import { getDayth, getLastMonth, thisMonth } from '@/utils/dates/dates'
import { rangeOf, sentRange, type DayRange } from '@/utils/dates/dayRange'
import { existence } from '@/utils/permission'

/** How much was done in some time. */
export interface WorkAmount {
  label: string
  score: number
  pieces: number
  trend?: 'up' | 'down'
  /** Shows the works that it is the sum of. */
  open?: () => unknown
}

/** What its bar shows: the score, for those who may see it. */
export const sizeOf = ({ score, pieces }: WorkAmount) => Math.max(existence('viewTailScores') ? score : pieces, 0)

type Span = 'today' | 'yesterday' | 'thisMonth' | 'samePeriodLastMonth' | 'lastMonth'

export const amountIn = (summary: Partial<WorkSummary>, span: Span, label: string): WorkAmount => ({
  label,
  score: summary[span] || 0,
  pieces: summary[`${span}Quantity`] || 0,
})

/** The first amount, marked where it differs from the second, if both are known. */
export function against(
  summary: Partial<WorkSummary>,
  now: [Span, string],
  before: [Span, string],
): [WorkAmount, WorkAmount] {
  const [one, other] = [now, before].map(([span]) => Number(summary[span] ?? NaN))
  const trend = one > other ? 'up' : one < other ? 'down' : undefined
  return [{ ...amountIn(summary, ...now), trend }, amountIn(summary, ...before)]
}

const today = (): DayRange => [getDayth(), getDayth()]
const yesterday = (): DayRange => [getDayth(-1), getDayth(-1)]

/** The days that a step's amounts are counted over. */
export const stepSpans = {
  today: { label: '今日', days: today },
  yesterday: { label: '昨日', days: yesterday },
  thisMonth: { label: '本月', days: () => rangeOf(thisMonth()) },
  lastMonth: { label: '上月', days: () => rangeOf(getLastMonth()) },
} as const

export function sentDays(days: DayRange) {
  const [startTime, endTime] = sentRange(days)
  return { startTime, endTime }
}
