/*
 * Binds the backend's paths for reviewing, returning and handing on reimbursements, and some
 * neighbouring ones for comments, accounts and notices, to constants that callers invoke with
 * their fields. Each constant is created once, at import, so nothing about a single call is kept
 * here.
 */
import type { PayeeAccount } from '@/domain/people/payeeAccount'
import { get, post, type Paging } from './action'

export const examineList = get('reimbursement/examineList')
export const reviewedList = get('reimbursement/reviewedList')
export const getMenu = get('workflow/getMenu')
export const reimbursementReview = post('reimbursement/review')
export const wfCommentAdd = post('wfComment/add')
export const withdraw = post('wfComment/withdraw')
export const sendDingMsg = post('notify/sendDingMsg')
export const reimbursementCcList = get('reimbursement/ccList')
export const reimbursementAboutMeList = get('reimbursement/aboutMeList')
/**
 * `type` is the literal 0, so the compiler turns down any other kind. Both flags and the paging
 * may be left out.
 */
export const accountCommonList = post<
  { type: 0; isDefault?: 0 | 1; isEnable?: 0 | 1 } & Partial<Paging>,
  PayeeAccount[]
>('account/accountCommonList')
export const savePayAccount = post('reimbursement/savePayAccount')
export const updateBrand = post('reimbursement/updateBrand')
/**
 * The option is set once here, so callers pass just their own fields.
 */
export const generateRequestPayBill = post('financeBill/generateRequestPayBill', { type: 'finance' })
export const returnReimbursement = post('reimbursement/returnReimbursement')
export const addExamineUser = post('reimbursement/addExamineUser')
export const transferUser = post('reimbursement/transferUser')
export const reimbursementCheckIsDone = get('reimbursement/checkIsDone')
export const notGenerateList = get('reimbursementSampleClothes/notGenerateList')
