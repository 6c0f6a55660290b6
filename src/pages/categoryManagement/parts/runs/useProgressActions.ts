// What each trade does with the sample-making runs that wait for it. Some of it needs a dialog, which the page opens.
import { categoryProgressExamine } from '@/api/sampleApi'
import { categoryProgressSign } from '@/api/styles/styleMaterialApi'
import { rowActions, tickedActions, type RowAction } from '@/components/actions/actions'
import type { PagedList } from '@/components/lists/usePagedList'
import { runsAt } from '@/components/samples/progressRoles'
import { aboutRun, sendOn, submitting, unsigned } from '@/components/samples/runActions'
import { asId } from '@/domain/id'
import type { LabelledGarment } from '@/domain/labels/sampleLabels'
import {
  hasGarment,
  isReviewed,
  isSigned,
  runNodes,
  runTasks,
  type RunTask,
  type SampleRun,
} from '@/domain/samples/runs/run'
import { joinIds } from '@/utils/lists'
import { sendOnce } from '@/utils/sending/sendOnce'

type Opens = (runs: SampleRun[]) => unknown

interface Dialogs {
  /**
   * The page brings this action, but its right and its fault are set below by the trade.
   */
  giving: RowAction<SampleRun>
  sendBack: Opens
  print: (garments: LabelledGarment[]) => unknown
}

const { design, givePatterns, firstReview, finalReview } = runTasks

/**
 * Only the first run is described, which is enough for actions on a single row. Signing takes
 * several and describes each.
 */
const about = ([run]: SampleRun[]) => aboutRun(run)

/** To the final review, which is the only one that is left. */
const passing: RowAction<SampleRun> = {
  text: '提交',
  right: firstReview.submit,
  asks: ['确定提交到终审?', ''],
  about,
  // The target is fixed here, so the user is not asked where the run should go.
  calls: ([run]) => sendOn(run, runNodes.finalReview),
  says: '已终审',
}

const examining: RowAction<SampleRun> = {
  text: '审核',
  right: 'categoryProgressExamine',
  fits: (run) => !isReviewed(run),
  asks: ['确定通过审核?', ''],
  about,
  // `sendOnce` also gets a way to look up the reviewed runs with this style number at the final
  // review, where an examined run would be found.
  calls: ([{ id, categoryNum }]) =>
    sendOnce(categoryProgressExamine, { id }, async () =>
      (await runsAt(runNodes.finalReview, categoryNum)).filter(isReviewed),
    ),
  says: '已通过审核',
}

const signing: RowAction<SampleRun> = {
  text: '签收',
  right: 'categoryProgressProgressSign',
  fits: (run) => !isSigned(run),
  misfit: '请选择未签收的数据',
  asks: ['是否确认签收?', ''],
  // All ticked runs go in one call, so the question lists every one of them.
  about: (runs) => runs.flatMap(aboutRun),
  calls: (runs) => categoryProgressSign({ ids: joinIds(runs) }),
  says: '签收成功',
}

/**
 * Undefined lets the giving go on. A single unsigned run among those ticked is enough to stop it
 * for all.
 */
const faultInGiving = async (runs: SampleRun[]) => ((await unsigned(runs)).length ? '请先签收版单' : undefined)

/** The trades send a run on to where they choose, a review only to its end. */
const reviewSteps = new Map<RunTask, RowAction<SampleRun>>([
  [firstReview, passing],
  [finalReview, examining],
])

/**
 * Tasks are compared as objects, in the map above as well as here, so `task` must be one of
 * `runTasks` itself: a copy would be treated as an ordinary trade.
 */
export function useProgressActions(task: RunTask, list: PagedList<SampleRun>, { giving, sendBack, print }: Dialogs) {
  // A task with `giveTo` gets no button to submit on the row, as its runs are given out by
  // ticking. The others get their review step or, failing that, the general submission. Design has
  // nobody to send back to, so it lacks 打回.
  const actionsOf = rowActions<SampleRun>(list, [
    ...(task.giveTo ? [] : [reviewSteps.get(task) ?? submitting(task, '已提交')]),
    ...(task === design
      ? []
      : [{ text: '打回', undoes: 'takesBack', right: 'categoryProgressReturn', opens: sendBack } as const]),
  ])
  const forTicked = tickedActions<SampleRun>(list, [
    ...(task.giveTo ? [{ ...giving, right: task.give, fault: task === givePatterns ? faultInGiving : undefined }] : []),
    ...(task === givePatterns ? [signing] : []),
    {
      text: '打印',
      fits: hasGarment,
      misfit: '请选择有样衣二维码的数据',
      // What is printed is the label of the garment, so the run's id is replaced by that of its
      // garment. `fits` keeps out runs that have none.
      opens: (runs) => print(runs.map((run) => ({ ...run, id: asId(run.sampleClotheId) }))),
    },
  ])
  return { actionsOf, forTicked }
}
