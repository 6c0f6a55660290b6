import type { Paging } from '@/api/action'
import { sentRange, type LastDaySent } from '@/utils/dates/dayRange'
import { findAgain } from '@/utils/sending/findAgain'

interface Days {
  createTimeStart: string
  createTimeEnd: string
}

/** A record as the server holds it: a colleague may have corrected its number, or even its day. */
export const storedNow = <Filter extends Days, Row extends { id: number; createTime: string }>(
  list: (fields: Filter & Paging) => Promise<Row[] | null>,
  any: Filter,
  record: Row,
  sent?: LastDaySent,
) =>
  findAgain(record, record.createTime.slice(0, 10), (day) => {
    const [createTimeStart, createTimeEnd] = sentRange([day, day], sent)
    return list({ ...any, createTimeStart, createTimeEnd, currentPage: 1, pageSize: 1000 })
  })
