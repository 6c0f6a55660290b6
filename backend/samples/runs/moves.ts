// How sample-making runs move from trade to trade. Whoever moves one has it now: a run that is sent on twice moves once.
import * as sampleApi from '@/api/sampleApi'
import * as api from '@/api/styles/styleMaterialApi'
import type { PermissionCode } from '@/config/functions'
import { settingIn } from '@/domain/businessSetting'
import { runNodes, runStatuses, signFirst, type GivenRun, type RunNode } from '@/domain/samples/runs/run'
import { coloursText } from '@/domain/styles/style'
import { nameOf, type Member } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { takerOf } from '../../people/users'
import { Refusal } from '../../refusal'
import { answer, byRecord, demand } from '../../server'
import { numberedLike } from '../../styles/styleLookups'
import { now } from '../../time'
import { businessSettings } from '../../warehouse/businessSettings'
import { isDropped, isReviewed, runs, titleOf, works, type KeptRun } from './runs'
import { givingRights, holderOf, nameOfNode, reviewRights, tellNext, worksAt } from './waiting'

export function nodeIn(sent: string): RunNode {
  // Compared as text because that is how the phone sends it. The check below is for undefined and
  // not for a falsy value, since 0 is a node too.
  const node = Object.values(runNodes).find((each) => String(each) === sent)
  if (node === undefined) throw new Refusal('请选择要提交的步骤')
  return node
}

/** Whose it is from now on, has work. */
function begin(run: KeptRun) {
  const { id: runId, progressNode: node } = run
  const userId = holderOf(run)
  // At these two nodes work starts when a run is given to somebody, so without a holder no entry
  // is made. At the others an entry without a person is made, and end fills in whoever finishes
  // it.
  const isGiven = node === runNodes.pattern || node === runNodes.sewing
  if (isGiven && !userId) return
  works.add({ runId, node, userId, startTime: now() })
}

/**
 * A run has at most one open entry as long as end comes before each further begin, which is the
 * order kept by move, giveRun and passRunsOn.
 */
const openWorkOf = ({ id }: KeptRun) => works.find(({ runId, endTime }) => runId === id && !endTime)

/**
 * The person already on the entry stays, even if somebody else sends the run on; the member passed
 * in fills a gap only. Without an open entry nothing happens, so a second call does no harm.
 */
export function end(run: KeptRun, member?: Member) {
  const work = openWorkOf(run)
  if (work) Object.assign(work, { endTime: now(), userId: work.userId ?? member?.id })
}

/**
 * The order counts: end closes the work of the old node, and begin reads progressNode and the
 * holder, so the node has to change between the two. Telling the next person is left to whoever
 * calls this.
 */
export function move(run: KeptRun, node: RunNode, caller: Caller) {
  end(run, caller.member)
  run.progressNode = node
  begin(run)
}

/** Somebody has got or lost a right, has left or come back: whoever has a run now hears of it. */
export function passRunsOn() {
  for (const run of runs.all((each) => !isReviewed(each) && !isDropped(each))) {
    // Nothing has changed if the entry names the present holder. That also covers a run that waits
    // to be given out: there is no entry and no holder, and undefined equals undefined.
    if (openWorkOf(run)?.userId === holderOf(run)) continue
    // Called without a member, so the time is closed in the name of whoever had the run, or of
    // nobody.
    end(run)
    begin(run)
    // No person moved the run here, so a caller with the member id 0 takes the place of one.
    tellNext(run, { member: { id: 0 } })
  }
}

/** The phone has seen it where it is no more, or with somebody else. */
export function refuseForeign(run: KeptRun, caller: Caller) {
  if (isDropped(run)) throw new Refusal(`${titleOf(run)}的款式已删除`)
  // The holder passes at once. Others need a right, and which one depends on whether the run has a
  // holder at all.
  const person = holderOf(run)
  if (person === caller.member!.id) return
  // Review rights count in either case, giving rights only while nobody has the run. So somebody
  // who may give out pattern work can act on an unassigned run, but not on one that a pattern
  // maker already has.
  const right = { ...reviewRights, ...(person ? {} : givingRights) }[run.progressNode]
  if (right && caller.may(right)) return
  throw new Refusal(`该版已在${nameOfNode(run.progressNode)}${person ? `，由${nameOf(person)}处理` : ''}，请刷新后重试`)
}

type Start = Pick<KeptRun, 'categoryId' | 'color' | 'size' | 'progressNode'>

/**
 * Makes the run and opens its first work, if that node has any yet. It tells nobody; the caller
 * passes the returned run to tellNext.
 */
export function startRun(start: Start) {
  const run = runs.add({
    ...start,
    typeId: 1,
    status: runStatuses.waiting,
    createTime: now(),
    signProgressTime: '',
    patternDistributionTime: '',
    carTime: '',
    materialRecStatus: 0,
    memo: '',
  })
  begin(run)
  return run
}

answer(
  api.categoryInfoForProgress,
  ({ num }) =>
    numberedLike(num).map(({ id, categoryNum, colors, sizes }) => ({
      id,
      num: categoryNum,
      ksxxKsys: coloursText(colors),
      sizes,
    })),
  'madeVersion',
)

answer(
  api.categoryProgressAdd,
  ({ categoryId, color, size, progressNode }, caller) => {
    // The style is looked up among those that numberedLike offers, and not by its id alone. Colour
    // and size must then be among that style's own.
    const style = numberedLike().find(({ id }) => id === Number(categoryId))
    if (!style) throw new Refusal('请填写起版款式')
    if (!style.colors.includes(color)) throw new Refusal('请选择起版颜色')
    if (!style.sizes.includes(size)) throw new Refusal('请选择起版尺码')
    // nodeIn is evaluated before startRun is entered, so an unknown step is refused before a run
    // exists.
    tellNext(startRun({ categoryId: style.id, color, size, progressNode: nodeIn(progressNode) }), caller)
  },
  'categoryProgressAdd',
)

/**
 * The right needed to send a run on from each node. The final review is absent because a run
 * leaves it by examineRun or returnRun.
 */
const submitRights: Record<number, PermissionCode> = {
  [runNodes.design]: 'categoryProgressDesignSubmit',
  [runNodes.pattern]: 'categoryProgressPatternSubmit',
  [runNodes.sewing]: 'categoryProgressCarSubmit',
  [runNodes.firstReview]: 'categoryProgressPreExameSubmit',
}

export function submitRun(run: KeptRun, node: RunNode, caller: Caller) {
  const { progressNode: left } = run
  // Moves by this way go forward only, and steps may be skipped. It also stops a second tap: after
  // a move from design to pattern, the repeated request finds pattern <= pattern and is refused.
  if (node <= left) throw new Refusal(`该版已在${nameOfNode(left)}，请刷新后重试`)
  // This has to come before refuseForeign, which would let somebody with the giving right through
  // while nobody has the run. Design and the reviews need no holder.
  if (left > runNodes.design && !reviewRights[left] && !holderOf(run)) throw new Refusal('该版还没有分配，请先分配')
  refuseForeign(run, caller)
  demand(caller, submitRights[left])
  if (left === runNodes.sewing) run.carTime = now()
  // The reason for a return stays readable through the trades and up to the reviewer, and is
  // cleared when the run leaves a review.
  if (left >= runNodes.firstReview) run.memo = ''
  move(run, node, caller)
}

function submit(sent: { progressNode: string; categoryProgressId: string }, caller: Caller) {
  const run = runs.get(sent.categoryProgressId)
  submitRun(run, nodeIn(sent.progressNode), caller)
  tellNext(run, caller)
}
answer(sampleApi.categoryProgressSubmit, submit, byRecord)
answer(api.categoryProgressSubmit, submit, byRecord)

export const signRuns = (signed: KeptRun[]) => {
  for (const run of signed) {
    // A signature is taken once, and only while the run is at the pattern node; giveRun reads it
    // there.
    if (run.progressNode !== runNodes.pattern || run.signProgressTime) throw new Refusal('请选择未签收的数据')
    run.signProgressTime = now()
  }
}
answer(api.categoryProgressSign, ({ ids }) => signRuns(runs.named(ids)), 'categoryProgressProgressSign')

type Trade = 'patternMaker' | 'sewer'
const nodes = { patternMaker: runNodes.pattern, sewer: runNodes.sewing } as const

/** Whoever gets a run has the list in which he finds it. */
export function giveRun(run: KeptRun, trade: Trade, userId: number) {
  const node = nodes[trade]
  if (run.progressNode !== node) throw new Refusal(`${titleOf(run)}已在${nameOfNode(run.progressNode)}，请刷新后重试`)
  if (holderOf(run)) throw new Refusal(`${titleOf(run)}已分配，请刷新后重试`)
  // Signing is demanded of pattern work alone, and only while the setting is on.
  if (trade === 'patternMaker' && !run.signProgressTime && settingIn(businessSettings.all(), signFirst))
    throw new Refusal('请先签收版单')
  // Without this check a run could go to somebody whose lists would not show it.
  if (!worksAt(node, userId)) throw new Refusal(`${nameOf(userId)}没有处理起版的权限，请选择其他人`)
  end(run) // of whoever had it before
  // The new person has to be set before begin, which asks holderOf for the name to put on the
  // work.
  run[trade] = userId
  if (trade === 'patternMaker') run.patternDistributionTime = now()
  begin(run)
}

const give =
  (trade: Trade) =>
  ({ jsonStr }: { jsonStr: string }, caller: Caller) => {
    for (const { progressId, userId } of JSON.parse(jsonStr) as GivenRun[]) {
      if (!userId) throw new Refusal('请选择分配人')
      // One request can give several runs to different people, so each goes through the whole
      // check and each receiver is told.
      const run = runs.get(progressId)
      giveRun(run, trade, takerOf(userId, caller).id)
      tellNext(run, caller)
    }
  }
answer(sampleApi.CPtypographerDistrubute, give('patternMaker'), [
  'categoryProgressTypographerDistrubute',
  'categoryTypographerDistrubute',
])
answer(sampleApi.patternTaskDistrubute, give('sewer'), [
  'categoryPatternTaskDistrubute',
  'categoryPatternMakerDistrubute',
])
