// The lists of sample-making runs: of each trade those that wait for it. Own ones are the caller's, whomever the phone names.
import * as api from '@/api/sampleApi'
import * as styleMaterialApi from '@/api/styles/styleMaterialApi'
import { isSameCode } from '@/domain/options'
import { ownRuns, runNodes, type RunFilter, type RunNode } from '@/domain/samples/runs/run'
import type { Caller } from '../../people/sessions'
import type { Paging } from '../../records'
import { isAmong } from '../../search'
import { answer, byRecord, type Sent } from '../../server'
import { styles } from '../../styles/styles'
import { isWithin } from '../../time'
import { designerOf, isDropped, runRow, runs, type KeptRun } from './runs'
import { holderOf } from './waiting'

type Asked = Partial<Sent<RunFilter>> & Paging

/**
 * A filter that was not sent must let the run pass, hence the blanks for num. Two windows apply to
 * createTime, so a run has to lie in both. classIds is read as one number here, not as a list.
 */
function fits(run: KeptRun, sent: Asked) {
  const style = styles.get(run.categoryId)
  return (
    style.categoryNum.includes(sent.num ?? '') &&
    (!sent.classIds || style.classes.includes(Number(sent.classIds))) &&
    isAmong(sent.brandId, style.brandId) &&
    isAmong(sent.typeId, run.typeId) &&
    isAmong(sent.status, run.status) &&
    isAmong(sent.designer, designerOf(style)) &&
    isAmong(sent.typographer, run.patternMaker) &&
    isWithin(run.createTime, sent.startTime, sent.endTime) &&
    isWithin(run.createTime, sent.versionStartTime, sent.versionEndTime) &&
    isWithin(run.carTime, sent.carTimeStart, sent.carTimeEnd)
  )
}

/**
 * Builds the answer for one node. A run has to be at that node, not dropped, meet belongs and fit
 * the filters; all of it is tested inside page, and rows are made only from what page returns.
 */
const list = (node: RunNode, belongs: (run: KeptRun, caller: Caller) => boolean) => (sent: Asked, caller: Caller) =>
  runs
    .page(sent, (run) => run.progressNode === node && !isDropped(run) && belongs(run, caller) && fits(run, sent))
    .map(runRow)

/**
 * The holder is worked out by holderOf at the moment of asking, so a run leaves this list as soon
 * as holderOf names somebody else or nobody.
 */
const isOwn = (run: KeptRun, { member }: Caller) => holderOf(run) === member!.id
/**
 * The counterpart of isOwn for the lists from which runs are given out: giving a run to somebody
 * takes it off them.
 */
const isNobodys = (run: KeptRun) => !holderOf(run)
/** Or nobody's who would find it: then it waits for all who may send it on. */
const isOwnDesign = (run: KeptRun, { member, may }: Caller) =>
  designerOf(styles.get(run.categoryId)) === member!.id ||
  (run.progressNode === runNodes.design && isNobodys(run) && may('categoryProgressDesignSubmit'))
/**
 * Reviews are not split by person: whoever may open the list sees each run at that node.
 */
const isAnybodys = () => true

/** A designer can follow his designs to every node. */
const personal = (sent: Asked & { userType: string; progressNode: string }, caller: Caller) => {
  // userType does no more than choose between two rules, and both of them compare with the caller.
  // Sending another value therefore cannot open somebody else's list.
  const belongs = isSameCode(sent.userType, ownRuns.designer) ? isOwnDesign : isOwn
  // The cast checks nothing. A number that is no node simply equals no run's progressNode, and the
  // list is empty.
  return list(Number(sent.progressNode) as RunNode, belongs)(sent, caller)
}

answer(api.personalList, personal, byRecord)
answer(styleMaterialApi.categoryProgressPersonalList, personal, byRecord)
answer(styleMaterialApi.categoryProgressTypographerList, list(runNodes.pattern, isOwn), byRecord)
// From here on the rows are not limited to the caller's own, so a permission code guards each list
// in place of byRecord.
answer(api.typographerDistrubute, list(runNodes.pattern, isNobodys), 'categoryTypographerDistrubute')
answer(api.patternMakerDistrubute, list(runNodes.sewing, isNobodys), 'categoryPatternMakerDistrubute')
answer(api.firstReviewList, list(runNodes.firstReview, isAnybodys), 'categoryProgressFirstReviewList')
answer(api.lastReviewList, list(runNodes.finalReview, isAnybodys), 'categoryProgressLastReviewList')
