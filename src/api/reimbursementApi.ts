import type { ApplicationType } from '@/domain/approvals/application'
import type { ProcessNode, TemplateNode } from '@/domain/approvals/process'
import type { PayeeAccount } from '@/domain/people/payeeAccount'
import type { CommonCode, CommonCodeSearch } from '@/domain/styles/commonCode'
import { get, getWhole, post, sending, type Paging } from './action'
import { sorted } from './shapes'

export const reimbursementList = getWhole('reimbursement/list')
export const getReimbursementDetail = get('reimbursement/getReimbursementDetail')
export const processLogs = get('workflow/processLogs')
export const getProcessStep = get('workflow/getProcessStep')
export const payeeRecordList = post('reimbursement/payeeRecordList')
export const getCcUser = get<{ templateId: number }, { id: number }[]>('wfTemplate/getCcUser', { rows: true })
export const workflowList = get('workflow/list')
export const processDetail = get('workflow/processDetail')
export const getMenu = get('workflow/getMenu')
export const workfloReview = post('workflow/review')
export const workflowDetail = get('workflow/processDetail')
export const workflowStep = get('workflow/getProcessStep')
export const workflowLogs = get('workflow/processLogs')
export const wfTemplateGetNodes = get<{ type: ApplicationType; templateId: number | '' }, TemplateNode[]>(
  'wfTemplate/getNodes',
  { rows: true },
)
export const wfTemplateTemplateList = get<{ type: ApplicationType }, { id: number; name: string }[]>(
  'wfTemplate/templateList',
)
export const commonList = post('reimbursementClass/commonList')
export const commonCodeList = sending(get<CommonCodeSearch, CommonCode[]>('commonCode/list'), sorted)
export const createReimbursement = post('reimbursement/create')
export const examineDetail = get<{ processId: number | string }, ProcessNode[]>('reimbursement/examineDetail', {
  rows: true,
})
export const saveCheck = post<{ detail: string; isSendMessage?: 0 | 1 }, null>('reimbursementDetail/saveCheck')
export const tempSave = post('reimbursementDetail/tempSave')
export const reimbursementTempSave = post('reimbursementTemp/save')
export const getTemp = get('reimbursementDetail/getTemp')
export const reimbursementTempInfo = get('reimbursementTemp/info')
export const clearTemp = post('reimbursementDetail/clearTemp')
export const cancelReimbursement = post<{ id: number }, null>('reimbursement/cancelReimbursement')
export const relaunch = post<{ id: number }, null>('reimbursement/relaunch')
export const markAccountList = get('markAccount/list')
export const delayProofTrackList = get('markAccount/delayProofTrackList')
export const addProof = post('markAccount/addProof')
export const amountByMonth = get('markAccount/amountByMonth')
export const reimbursementDetailIsExist = post('reimbursementDetail/isExist')
export const recentlyBrandList = get('reimbursement/recentlyBrandList')
export const personalAccount = get<{ type: 3 } & Paging, PayeeAccount[]>('markAccount/personalAccount', { rows: true })
export const personalSave = post<PayeeAccount & { type: 3 }, null>('account/personalSave')
export const accountAccountList = get('account/accountList')
export const personalDelete = post<{ id: number }, null>('account/personalDelete')
export const markAccountResubmit = post('markAccount/resubmit')
export const reimbursementResubmit = post('reimbursement/resubmit')
export const pay = post<{ processId: number; actualPayTime?: string }, string>('reimbursement/pay')
export const free = post<{ processId: number; isNeedPay?: 1 }, null>('reimbursement/free')
