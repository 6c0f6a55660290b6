// Who is to review a style next hears of it, until nobody has to any more; and all who wait for it, by which number they find it.
import type { WorkRight } from '@/domain/approvals/workplaces'
import { draftStatuses, styleStatuses, type Style, type StyleKind } from '@/domain/styles/style'
import { endTurn, renameTurn, stations, tellNext, type Giver } from '../approvals/next'
import { runsOf } from '../samples/runs/runs'
import { subject as ofRuns } from '../samples/runs/waiting'
import { notOrdered } from './orderNotices'

/**
 * One subject covers both reviews, so telling the next reviewer and ending the turn act on the
 * same entry for a style, whichever stage it is in.
 */
const subject = '款式审核'

/**
 * Only the two review statuses have an entry, and any other status looks up undefined, which
 * tellReviewers takes to mean that nobody's turn has come. The kind of the style then picks the
 * right: a purchased one in first review goes to holders of purchasedCategoryCheckCategory.
 */
const reviews: Record<string, { title: string } & Record<StyleKind, WorkRight>> = {
  [styleStatuses.firstReview]: {
    title: '有款式待初审',
    design: 'categoryCheck',
    purchased: 'purchasedCategoryCheckCategory',
  },
  [styleStatuses.finalReview]: {
    title: '有款式待终审',
    design: 'categoryFinalCheck',
    purchased: 'purchasedCategoryFinalCheck',
  },
}

export function tellReviewers({ id, kind, isDraft, status, categoryNum, name }: Style, caller: Giver) {
  // The status alone is not enough, for a style that is not submitted has no reviewer even when
  // its status is that of a review.
  const review = isDraft === draftStatuses.submitted ? reviews[status] : undefined
  if (!review) return endTurn({ subject }, id, caller)
  tellNext({ subject, title: review.title, right: review[kind] }, id, `${categoryNum} ${name}`, caller)
}

/**
 * Call it once the style carries its new number: the new one is read from the style, and the old
 * one has to be handed in.
 */
export function tellNumber(style: Style, oldNum: string) {
  const rename = (turn: string, refId: number) => renameTurn({ subject: turn }, refId, oldNum, style.categoryNum)
  // These three subjects refer to the style by its own id. Waiting runs refer to the id of each
  // run, so they need the second loop.
  for (const turn of [subject, stations.purchase.subject, notOrdered]) rename(turn, style.id)
  for (const { id } of runsOf(style)) rename(ofRuns, id)
}
