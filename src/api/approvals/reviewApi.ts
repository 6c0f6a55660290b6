/*
 * Binds the requests behind the review of reimbursements: the application lists, the review
 * itself, comments, returns, added signers and transfers. The lists of applications share one
 * search type and the same `lists` option, so a screen can swap one for another. Most changes
 * answer `null`; the review may also answer a `Whole`, so its caller has to look at the result
 * before going on.
 */
import type { ApprovalSearch, ListedApplication } from '@/domain/approvals/application'
import type { AddedSigners, MissingSample, NewComment, Return, Review, Transfer } from '@/domain/approvals/review'
import type { PayerAccount } from '@/domain/finance/payerAccount'
import type { accountOwner } from '@/domain/people/payeeAccount'
import type { Whole } from '@/utils/request/passage'
import { get, type Paging, post, query } from '../action'

/**
 * Joins the filter and the page in one flat object, not in two nested ones.
 */
type Search = ApprovalSearch & Paging

export const examineList = get<Search, ListedApplication[]>('reimbursement/examineList', {
  lists: ['img', 'detail'],
})
export const reviewedList = get<Search, ListedApplication[]>('reimbursement/reviewedList', {
  lists: ['img', 'detail'],
})
export const getMenu = get('workflow/getMenu')
/** Where the review is not through, the answer comes whole, with the code 10001. */
export const reimbursementReview = post<Review, null | Whole<null>>('reimbursement/review')
export const wfCommentAdd = post<NewComment, null>('wfComment/add')
export const withdraw = post<{ id: number }, null>('wfComment/withdraw')
export const sendDingMsg = query<{ content: string; img: string; notifyUser: string }, null>('notify/sendDingMsg')
export const reimbursementCcList = get<Search, ListedApplication[]>('reimbursement/ccList', {
  lists: ['img', 'detail'],
})
export const reimbursementAboutMeList = get<Search, ListedApplication[]>('reimbursement/aboutMeList', {
  lists: ['img', 'detail'],
})
/**
 * Only `type` is required, and it has to be the company owner; the two flags and the page may be
 * left out.
 */
export const accountCommonList = query<
  { type: typeof accountOwner.company } & Partial<Pick<PayerAccount, 'isDefault' | 'isEnable'> & Paging>,
  PayerAccount[]
>('account/accountCommonList')
/**
 * `payAccountId` also accepts an empty string, so a form with no account chosen still type-checks.
 */
export const savePayAccount = post<{ id: number; payAccountId: number | '' }, null>('reimbursement/savePayAccount')
export const updateBrand = post<{ id: number; brandId: number }, null>('reimbursement/updateBrand')
export const generateRequestPayBill = post<{ processId: number }, null>('financeBill/generateRequestPayBill', {
  type: 'finance',
})
export const returnReimbursement = post<Return, null>('reimbursement/returnReimbursement')
export const addExamineUser = post<AddedSigners, null>('reimbursement/addExamineUser')
export const transferUser = post<Transfer, null>('reimbursement/transferUser')
/**
 * Answers the number 0 or 1, so a comparison with `true` never holds.
 */
export const reimbursementCheckIsDone = get<{ processId: number | '' }, 0 | 1>('reimbursement/checkIsDone')
export const notGenerateList = get<{ id: number }, MissingSample[]>('reimbursementSampleClothes/notGenerateList')
