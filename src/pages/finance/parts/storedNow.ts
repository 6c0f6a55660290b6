import type { Paging } from '@/api/action'
import { sentRange, type LastDaySent } from '@/utils/dates/dayRange'

interface Days {
  createTimeStart: string
  createTimeEnd: string
}

/** A record as the server holds it, found by its day: a colleague may have corrected its number. */
export async function storedNow<Filter extends Days, Row extends { id: number; createTime: string }>(
  list: (fields: Filter & Paging) => Promise<Row[] | null>,
  any: Filter,
  { id, createTime }: Row,
  sent?: LastDaySent,
) {
  const day = createTime.slice(0, 10)
  const [createTimeStart, createTimeEnd] = sentRange([day, day], sent)
  const found = await list({ ...any, createTimeStart, createTimeEnd, currentPage: 1, pageSize: 1000 })
  return found?.find((row) => row.id === id)
}
