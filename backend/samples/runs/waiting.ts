// Who takes a sample-making run on at each node, and how he hears of it.
import type { WorkRight } from '@/domain/approvals/workplaces'
import { userStatus } from '@/domain/people/user'
import { startStpes } from '@/domain/samples/options'
import { runNodes, type RunNode } from '@/domain/samples/runs/run'
import * as next from '../../approvals/next'
import { members } from '../../people/accounts'
import { codesHeldBy } from '../../people/roles'
import { isDropped, isReviewed, personAt, titleOf, type KeptRun } from './runs'

export const nameOfNode = (node: number) => startStpes().find(({ key }) => key === node)!.value

/** Of what nobody has: who may review it, and who goes on with it or gives it to somebody. */
export const reviewRights: Record<number, WorkRight> = {
  [runNodes.firstReview]: 'categoryProgressFirstReviewList',
  [runNodes.finalReview]: 'categoryProgressLastReviewList',
}
export const givingRights: Record<number, WorkRight> = {
  [runNodes.design]: 'categoryProgressDesignSubmit',
  [runNodes.pattern]: 'categoryTypographerDistrubute',
  [runNodes.sewing]: 'categoryPatternMakerDistrubute',
}

/** Whoever holds one of them finds his own there. */
const ownRights: Record<number, WorkRight[]> = {
  [runNodes.design]: ['designerStartingList', 'categoryDraftEdit'],
  [runNodes.pattern]: ['categoryPatternDesignerList'],
  [runNodes.sewing]: ['categoryPatternMakerList'],
}

/** By what somebody finds what he is given at a node. */
function ownRight(node: RunNode, memberId: number) {
  const member = members.get(memberId)
  const codes = codesHeldBy(member)
  return member.status === userStatus.left ? undefined : ownRights[node].find((right) => codes.has(right))
}
export const worksAt = (node: RunNode, memberId: number) => !!ownRight(node, memberId)

/** Who has it now. What somebody had who has left, or has other work, can be given to the next one. */
export function holderOf(run: KeptRun) {
  const { progressNode: node } = run
  const person = personAt(run, node)
  return person && worksAt(node, person) ? person : undefined
}

export const subject = '起版'

/** Whoever is next hears of it: its person, or all who may take it on. Of a return he also hears why. */
export function tellNext(run: KeptRun, caller: next.Giver, reason = '') {
  const { id, progressNode: node } = run
  const person = holderOf(run)
  const right = person ? ownRight(node, person) : { ...reviewRights, ...givingRights }[node]
  const station = { subject, title: `起版待处理：${nameOfNode(node)}`, right }
  if (isReviewed(run) || isDropped(run)) return next.endTurn(station, id, caller)
  next.tellNext(station, id, titleOf(run) + reason, caller, person ? [person] : undefined)
}
