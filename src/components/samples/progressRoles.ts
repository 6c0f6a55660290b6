// Who works on sample-making runs, and which of them wait for him.
import type { Paging } from '@/api/action'
import * as api from '@/api/sampleApi'
import { categoryProgressTypographerList } from '@/api/styles/styleMaterialApi'
import { offered } from '@/components/actions/actions'
import type { PermissionCode } from '@/config/functions'
import type { Choice } from '@/domain/options'
import { anyRun, ownRuns, runTasks, type RunFilter, type RunTask, type SampleRun } from '@/domain/samples/runs/run'
import { store } from '@/store'

/** Without what is empty. */
type Query = Partial<RunFilter> & Paging

/**
 * `right` is what `offered` goes by, `task` tells the node at which the runs wait, and `load`
 * answers a plain array whatever shape the server's answer has.
 */
export interface ProgressRole {
  title: string
  right: PermissionCode
  task: RunTask
  load: (query: Query) => Promise<SampleRun[]>
}

/**
 * Spread before the filter, so that filled fields win: a query with only `num` sends that number
 * and the other six fields as empty texts.
 */
const blank = {
  num: '',
  versionStartTime: '',
  versionEndTime: '',
  classIds: '',
  brandId: '',
  typeId: '',
  status: '' as Choice,
}

/** These are asked for by all fields of their own, and no others. */
const own =
  (userType: number, { node }: { node: number }) =>
  (query: Query) => {
    // Takes out the two fields that this request does not send; the rest, paging included, goes
    // through.
    const { type: _type, revision: _revision, ...filter } = query
    // The user and the node come last, so no filter can replace them. `store.user` is read at the
    // call, not when the table below is built, since nobody need be signed in by then.
    return api.personalList({ ...blank, ...filter, userId: store.user!.id, userType, progressNode: node })
  }

/** Some answers hold the runs in `data`. */
export const runsIn = (found: SampleRun[] | { data: SampleRun[] }) => ('data' in found ? found.data : found)

const { design, givePatterns, pattern, giveSewing, sewing, firstReview, finalReview } = runTasks

/**
 * `own` serves the two roles whose runs belong to the user himself. Loads whose answer may be
 * wrapped go through `runsIn`, so callers of `load` need not know the difference.
 */
export const progressRoles: readonly ProgressRole[] = [
  { title: '设计师', right: 'designerStartingList', task: design, load: own(ownRuns.designer, design) },
  {
    title: '起版分配纸样',
    right: 'categoryTypographerDistrubute',
    task: givePatterns,
    load: async (query) => runsIn(await api.typographerDistrubute(query)),
  },
  {
    title: '纸样师',
    right: 'categoryPatternDesignerList',
    task: pattern,
    load: async (query) => runsIn(await categoryProgressTypographerList(query)),
  },
  {
    title: '起版分配车版',
    right: 'categoryPatternMakerDistrubute',
    task: giveSewing,
    load: async (query) => runsIn(await api.patternMakerDistrubute(query)),
  },
  { title: '车版师', right: 'categoryPatternMakerList', task: sewing, load: own(ownRuns.sewer, sewing) },
  {
    title: '起版初审',
    right: 'categoryProgressFirstReviewList',
    task: firstReview,
    // Sends `userId` of the user, whereas `own` sends his `id` under the same name.
    load: (query) => api.firstReviewList({ ...query, userId: store.user!.userId }),
  },
  {
    title: '起版终审',
    right: 'categoryProgressLastReviewList',
    task: finalReview,
    load: api.lastReviewList,
  },
]

/** The runs of a style at a node, as far as the user may see them. */
export async function runsAt(node: number, num: string) {
  const { type, revision } = anyRun
  // One page of at most 100 runs for each load; the style's number keeps the answer short.
  const query = { type, revision, num, currentPage: 1, pageSize: 100 }
  // The designer's role is left out because his runs are asked for below at any node, whatever his
  // rights. For the node of `giveSewing`, that role's load is added if it is offered.
  const waiting = offered(progressRoles).filter(({ task }) => task !== design && task.node === node)
  const loads = [own(ownRuns.designer, { node }), ...waiting.map(({ load }) => load)]
  // One failed load rejects the whole, so a partial answer is not taken for a full one. A run that
  // two loads find is in the list twice.
  return (await Promise.all(loads.map((load) => load(query)))).flat()
}
