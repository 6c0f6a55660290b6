// The same marks and intentions stand behind four lists, each with rights of its own.
import type { PermissionCode } from '@/config/functions'
import type { Style } from './style'

/** 0 design drafts, 1 designs, 2 purchased drafts, 3 purchased styles. */
export type StyleList = 0 | 1 | 2 | 3

interface ListRights {
  follow: PermissionCode
  /** Drafts are no templates. */
  template?: PermissionCode
  cover: PermissionCode
  intentions: PermissionCode
  saveIntention: PermissionCode
  deleteIntention: PermissionCode
}

export const listRights: Record<StyleList, ListRights> = {
  0: {
    follow: 'categoryFollowFollow',
    cover: 'categorySetCoverForCategoryDraft',
    intentions: 'categoryOrderIntendingListOne',
    saveIntention: 'categoryOrderIntendingAdd',
    deleteIntention: 'categoryOrderIntendingDelete',
  },
  1: {
    follow: 'categoryFollowFollowTwo',
    template: 'categorySetCategoryTemplate',
    cover: 'categorySetCoverForCategory',
    intentions: 'categoryOrderIntendingListTwo',
    saveIntention: 'categoryOrderIntendingAddTwo',
    deleteIntention: 'categoryOrderIntendingDeleteTwo',
  },
  2: {
    follow: 'categoryFollowFollowThree',
    cover: 'purchasedCategorySetCoverForCategoryDraft',
    intentions: 'categoryOrderIntendingListThree',
    saveIntention: 'categoryOrderIntendingAddThree',
    deleteIntention: 'categoryOrderIntendingDeleteThree',
  },
  3: {
    follow: 'categoryFollowFollowFour',
    template: 'categorySetTemplate',
    cover: 'purchasedCategorySetCoverForCategory',
    intentions: 'categoryOrderIntendingListFour',
    saveIntention: 'categoryOrderIntendingAddFour',
    deleteIntention: 'categoryOrderIntendingDeleteFour',
  },
}

/** Where a style is listed: what was submitted stays among the drafts, too. */
export function listsOf({ kind, isDraft }: Pick<Style, 'kind' | 'isDraft'>): StyleList[] {
  const lists: [StyleList, StyleList] = kind === 'design' ? [0, 1] : [2, 3]
  return isDraft ? lists : lists.slice(0, 1)
}

interface BillRights {
  whole: PermissionCode
  /** Held without the other, it hides what materials cost and who sells them. */
  extension: PermissionCode
}

const billRights: Record<StyleList, BillRights> = {
  0: { whole: 'categoryDraftEdit', extension: 'categoryExtendDraftEdit' },
  1: { whole: 'categoryEdit', extension: 'categoryExtendEdit' },
  2: { whole: 'purchasedDraftCategoryEdit', extension: 'draftCategoryExtendEdit' },
  3: { whole: 'purchasedCategoryEdit', extension: 'purchaseCategoryExtendEdit' },
}

/** Whether somebody sees suppliers and prices in a style's bill of materials. */
export const seesWholeBill = (list: StyleList, may: (right: PermissionCode) => boolean) =>
  may(billRights[list].whole) || !may(billRights[list].extension)
