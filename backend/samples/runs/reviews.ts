// How sample-making runs are reviewed: they go back with points for what was wrong, or become garments.
import * as sampleApi from '@/api/sampleApi'
import * as api from '@/api/styles/styleMaterialApi'
import { sampleSources } from '@/domain/samples/garment'
import { runNodes, runStatuses, type RunNode } from '@/domain/samples/runs/run'
import { faultInScore, faultInScores, scoredTrades, type GivenScore } from '@/domain/samples/runs/runReturn'
import { plain } from '@/domain/styles/notices/noticeForm'
import type { Caller } from '../../people/sessions'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { now } from '../../time'
import { makeGarment } from '../garments'
import { end, move, nodeIn, refuseForeign } from './moves'
import { garmentOf, isDropped, isReviewed, personAt, runs, scoredItems, scores, type KeptRun } from './runs'
import { nameOfNode, tellNext } from './waiting'

/**
 * Which trade answers for an item, by the item's type. A type that is not listed here falls to
 * sewing, where this is read.
 */
const scoredNodes: Record<number, RunNode> = {
  [scoredTrades.designer]: runNodes.design,
  [scoredTrades.patternMaker]: runNodes.pattern,
}

/** Of a run that was reviewed already, the garment stays; it has to pass again. */
export function returnRun(run: KeptRun, node: RunNode, given: GivenScore[], caller: Caller, memo = '') {
  // The reverse of the rule in submitRun: a return has to go to an earlier node, never to the same
  // one.
  if (node >= run.progressNode) throw new Refusal(`该版已在${nameOfNode(run.progressNode)}，请刷新后重试`)
  refuseForeign(run, caller)
  if (!given.length) throw new Refusal('请选择打回问题')
  // The points are only prepared here and stored after the last check, so a refused item in the
  // middle leaves neither points nor a changed run.
  const found = given.map(({ itemId, score }) => {
    const item = scoredItems.get(itemId)
    const wrong = faultInScore(item, score)
    if (wrong) throw new Refusal(wrong)
    // Points go to whoever did the work that the item is about, not to whoever has the run now. If
    // nobody did it, as when sewing was skipped, the item cannot be chosen.
    const userId = personAt(run, scoredNodes[item.type] ?? runNodes.sewing)
    if (!userId) throw new Refusal(`该版还没有人做过，不能选择“${item.name}”`)
    return { runId: run.id, userId, itemId: item.id, score: Number(score), createTime: now() }
  })
  // Each item was checked by itself above; this looks at them together. +5 and -3 give 2 and are
  // refused, -4 and +1 give -3 and pass.
  const fault = faultInScores(found)
  if (fault) throw new Refusal(fault)
  found.forEach((score) => scores.add(score))
  // A reviewed run becomes a waiting one again, without which examineRun would refuse it the next
  // time.
  run.status = runStatuses.waiting
  const problems = given.map(({ itemId, score }) => `${scoredItems.get(itemId).name}${score}分`)
  // Holds each item with its points, then the free text, without blanks: an item at -4 and a
  // remark become “纸样尺寸不准-4分，请重做”.
  run.memo = [...problems, memo].filter(Boolean).join('，')
  move(run, node, caller)
}

answer(
  api.categoryProgressNodeReturn,
  ({ categoryProgressId, progressNode, items, memo = '' }, caller) => {
    const run = runs.get(categoryProgressId)
    // Nothing sent becomes an empty list, which returnRun refuses with its own message, where
    // parsing a blank would throw.
    const given = JSON.parse(items || '[]') as GivenScore[]
    returnRun(run, nodeIn(progressNode), given, caller, memo)
    tellNext(run, caller, `，打回：${plain(run.memo)}`)
  },
  'categoryProgressReturn',
)

const pointsForGarment = 10

/** The first time that it passes, all who made it get their points, and the sample room its garment. */
export function examineRun(run: KeptRun, caller: Caller) {
  if (run.progressNode !== runNodes.finalReview || isReviewed(run) || isDropped(run))
    throw new Refusal('该版不是待终审状态，请刷新后重试')
  // The run stays at the final review, so its work is closed without a new one being opened, as
  // move would do.
  end(run, caller.member)
  Object.assign(run, { status: runStatuses.reviewed, memo: '' })
  const { id: runId, categoryId, color, size } = run
  if (!garmentOf(run)) makeGarment({ categoryId, color, size, source: sampleSources.made, runId })
  // Points from a return carry an itemId, those for a garment do not. One entry without it
  // therefore shows that this run was rewarded before, and a second pass adds nothing.
  if (scores.find((score) => score.runId === runId && !score.itemId)) return
  for (const node of [runNodes.design, runNodes.pattern, runNodes.sewing]) {
    // A trade that was skipped has nobody to reward.
    const userId = personAt(run, node)
    if (userId) scores.add({ runId, userId, score: pointsForGarment, createTime: now() })
  }
}
answer(
  sampleApi.categoryProgressExamine,
  ({ id }, caller) => {
    const run = runs.get(id)
    examineRun(run, caller)
    tellNext(run, caller)
  },
  'categoryProgressExamine',
)
