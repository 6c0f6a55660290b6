import type { Paging } from '@/api/action'
import type { FiledApplication } from '@/domain/approvals/application'
import { usePagedList, type PagedList } from '@/components/lists/usePagedList'
import { withCourses, type Course } from './courses'

/** By what every list of applications is searched; approved ones are out of the way at first. */
export const anyApplication = {
  processStatus: ['0', '2', '3'],
  createTimeStart: '',
  createTimeEnd: '',
  /** 1: everybody's. */
  display: 0 as 0 | 1,
  userId: '',
}

export type ApplicationFilter = typeof anyApplication
export type ApplicationList<Row, Filter> = PagedList<Row & Course, Filter & ApplicationFilter>

/** The applications of one kind, as those who file them follow them. */
export const useApplicationList = <Row extends FiledApplication, Filter extends object>(
  load: (fields: Filter & ApplicationFilter & Paging) => Promise<Row[]>,
  filter: Filter,
): ApplicationList<Row, Filter> =>
  usePagedList(async (fields) => withCourses(await load(fields), ({ processId }) => processId), {
    filter: { ...anyApplication, ...filter },
  })
