// Who manages which sample-making runs.
import type { Paging } from '@/api/action'
import { patternMakerDistrubute, typographerDistrubute } from '@/api/sampleApi'
import { categoryProgressPersonalList, categoryProgressTypographerList } from '@/api/styles/styleMaterialApi'
import type { PermissionCode } from '@/config/functions'
import { ownRuns, runTasks, type RunFilter, type RunTask, type SampleRun } from '@/domain/samples/runs/run'
import { store } from '@/store'

type Query = Partial<RunFilter> & Paging

export interface MadeRole {
  title: string
  right: PermissionCode
  task: RunTask
  /**
   * Answers either a bare list or one page with the total, so callers have to deal with both.
   */
  load: (query: Query) => Promise<SampleRun[] | { data: SampleRun[]; total: number }>
}

/**
 * Fixes the kind of user and the step, and answers the loader for them. The user is read from the
 * store at each load, not when the table is built, so someone has to be signed in by then. Of the
 * query, only the number and the paging are passed on.
 */
const loadOwn =
  (userType: number, progressNode: number) =>
  ({ num = '', currentPage, pageSize }: Query) =>
    categoryProgressPersonalList({ num, currentPage, pageSize, userId: store.user!.userId, userType, progressNode })

const { design, givePatterns, pattern, giveSewing, sewing } = runTasks

export const madeRoles: readonly MadeRole[] = [
  { title: '设计师', right: 'categoryDraftEdit', task: design, load: loadOwn(ownRuns.designer, design.node) },
  {
    title: '纸样师',
    right: 'categoryPatternDesignerList',
    task: pattern,
    // Asks without a user id or step, unlike the loaders made by loadOwn.
    load: ({ num = '', currentPage, pageSize }) => categoryProgressTypographerList({ num, currentPage, pageSize }),
  },
  { title: '车版师', right: 'categoryPatternMakerList', task: sewing, load: loadOwn(ownRuns.sewer, sewing.node) },
  { title: '分配纸样', right: 'categoryTypographerDistrubute', task: givePatterns, load: typographerDistrubute },
  { title: '分配车版', right: 'categoryPatternMakerDistrubute', task: giveSewing, load: patternMakerDistrubute },
]
