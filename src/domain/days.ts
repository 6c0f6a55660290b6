// Days as texts: "2026-05-03".
import dayjs from 'dayjs'

/** The day of a moment; '' where none is told. */
export const dayOf = (moment?: string | null) => (moment ?? '').slice(0, 10)

export const daysFrom = (day: string, days: number) => dayjs(day).add(days, 'day').format('YYYY-MM-DD')
