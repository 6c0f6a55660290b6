// Who is to review a style next hears of it, until nobody has to any more.
import type { WorkRight } from '@/domain/approvals/workplaces'
import { draftStatuses, styleStatuses, type Style, type StyleKind } from '@/domain/styles/style'
import { endTurn, tellNext, type Giver } from '../approvals/next'

const subject = '款式审核'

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
  const review = isDraft === draftStatuses.submitted ? reviews[status] : undefined
  if (!review) return endTurn({ subject, title: '' }, id, caller)
  tellNext({ subject, title: review.title, right: review[kind] }, id, `${categoryNum} ${name}`, caller)
}
