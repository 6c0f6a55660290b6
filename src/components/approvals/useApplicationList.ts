import type { Paging } from '@/api/action'
import { usePagedList, type PagedList } from '@/components/lists/usePagedList'
import { applicationStatus, withStatus, type Application } from '@/domain/approvals/application'
import { isAmong, type Choice, type Code } from '@/domain/options'
import { withCourses, type Course } from './process/courses'

/** By what every list of applications is searched; approved ones are out of the way at first. */
const anyApplication = {
  processStatus: [0, 2, 3],
  createTimeStart: '',
  createTimeEnd: '',
  /** 1: everybody's. */
  display: 0 as 0 | 1,
  userId: '',
}

type ApplicationFilter = Omit<typeof anyApplication, 'processStatus'> & {
  /** Several or, where the filter begins with a text, one. */
  processStatus: Choice | number[]
}
/** What a list has to know of an application. */
export type FollowedApplication = Pick<
  Application,
  'id' | 'processId' | 'username' | 'processStatus' | 'createTime'
> & {
  /** Of what costs money; 0 not yet. */
  isPay?: number
}
export type ApplicationList<Row, Filter> = PagedList<Row & Course, Filter & ApplicationFilter>

/** Why a list of applications is empty: approved ones may be out of the way. */
export const nothingFound = (statuses: Code | readonly Code[]) =>
  isAmong(String(statuses), applicationStatus.approved) ? '没有内容' : '没有内容，已通过的申请可在“高级搜索”中查找'

/** The applications of one kind, as those who file them follow them. */
export const useApplicationList = <Row extends FollowedApplication, Filter extends object>(
  load: (fields: Filter & ApplicationFilter & Paging) => Promise<Row[]>,
  filter: Filter,
  starts?: 'onShow',
): ApplicationList<Row, Filter> =>
  usePagedList(async (fields) => withCourses((await load(fields)).map(withStatus), ({ processId }) => processId), {
    filter: { ...anyApplication, ...filter },
    starts,
  })
