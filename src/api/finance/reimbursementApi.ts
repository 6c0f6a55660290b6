/*
 * Declares the calls behind reimbursements: requests and their drafts, approval steps and logs,
 * workflow templates, bookkeeping entries and payee accounts. Each constant ties a backend path to
 * the types of its fields and answer. Three of them pass through `plainly`, which takes only the
 * path and method of an action and sends by the http module itself; the others go by the helpers
 * of `../action`. `reimbursement/list`, `reimbursement/create` and `workflow/processDetail` are
 * each declared twice with different types, so a change to one of these paths has to be made in
 * both places.
 */
import type { ApplicationType, Filing, payment } from '@/domain/approvals/application'
import type {
  MoneyDraft,
  MoneyFiling,
  MoneyLine,
  MoneyRequest,
  MoneySearch,
  MoneyType,
  Payee,
} from '@/domain/approvals/kinds/moneyRequest'
import type {
  ExpenseFields,
  ExpenseNode,
  PlainApplication,
  PlainDetail,
  PlainExpense,
  PlainLog,
  PlainStep,
} from '@/domain/approvals/kinds/plainExpense'
import type { ProcessNode, TemplateNode } from '@/domain/approvals/process'
import type { BookEntry, BookFilter, BookPage, ExpenseClass, TrackFilter } from '@/domain/finance/bookkeeping'
import type { PayeeAccount } from '@/domain/people/payeeAccount'
import type { Brand } from '@/domain/styles/brand'
import type { CommonCode, CommonCodeSearch } from '@/domain/styles/commonCode'
import { get, getWhole, type Action, type Contract, type Paging, post, query, sending } from '../action'
import { sorted } from '../shapes'

/** The plain expense pages have a way of their own to the backend. */
/* @__NO_SIDE_EFFECTS__ */
function plainly<Fields extends object, Answer>({ url, method }: Action<Fields, Answer>) {
  // For a GET the fields become the query string, so `{ search: 'tea' }` asks
  // `reimbursement/list?search=tea`; for another method they are handed over as the body. A failed
  // request is not caught here, so it rejects to the caller.
  async function call(fields: Fields) {
    // Loaded inside the call, so that importing these declarations does not run the http module.
    // Later calls get the module that is already loaded.
    const { http } = await import('@/utils/request/http') // it asks the phone about itself
    // The cast convinces only the compiler. At run time values turn into text: 1 becomes "1", but
    // an undefined field is sent as the word "undefined", so leave such keys out.
    const asked = new URLSearchParams(fields as Record<string, string>)
    const { data } = await (method === 'GET' ? http.get<Answer>(`${url}?${asked}`) : http.post<Answer>(url, fields))
    return data
  }
  // The function carries path and method as properties, so code that reads those off an action can
  // read them here too. Other options of the wrapped action are not carried over, which is why
  // options such as `lists` have no effect on a plain call.
  return Object.assign(call, { url, method } as Contract<Fields, Answer>)
}

export const reimbursementList = getWhole<MoneySearch & Paging, MoneyRequest[]>('reimbursement/list', {
  lists: ['img', 'attachment', 'detail'],
})
/** The same path, asked with a filter as JSON by the plain pages. */
export const expenseList = plainly(
  get<{ search: string } & Paging, { reimbursementVoList: PlainExpense[] }>('reimbursement/list'),
)
/**
 * The answer may be null as well as an empty list, so check before looping.
 */
export const listExamineNodes = plainly(get<object, ExpenseNode[] | null>('reimbursement/listExamineNodes'))
export const createExpense = plainly(post<ExpenseFields, null>('reimbursement/create'))
/**
 * The detail sits one level down, under `data` of the answer.
 */
export const getReimbursementDetail = get<{ processId: string }, { data: PlainDetail }>(
  'reimbursement/getReimbursementDetail',
)
export const processLogs = get<{ processId: string } & Paging, { processLogVoList: PlainLog[] }>('workflow/processLogs')
export const getProcessStep = get<{ processId: string }, { nodeStepVos: PlainStep[] }>('workflow/getProcessStep')
/** To whom somebody has had money paid before: the user, or another one. */
export const payeeRecordList = query<{ userId?: number }, Payee[]>('reimbursement/payeeRecordList')
export const getCcUser = get<{ templateId: number }, { id: number }[]>('wfTemplate/getCcUser', { rows: true })
export const workflowList = get<{ search: string } & Paging, { reviewVos: PlainApplication[] }>('workflow/list')
export const processDetail = get('workflow/processDetail')
export const getMenu = get<object, { menuName: string; menuCode: string }[]>('workflow/getMenu', { rows: true })
/**
 * Here `processId` is a number, while the detail, step and log calls take it as a string.
 */
export const workfloReview = post<{ result: 0 | 1; processId: number; opinion: string }, null>('workflow/review')
export const workflowDetail = get<{ processId: string; menuCode: string }, { data: PlainDetail }>(
  'workflow/processDetail',
)
/**
 * The same function under a second name, not a second action: whatever is attached to one is
 * attached to the other.
 */
export const workflowStep = getProcessStep
export const workflowLogs = processLogs
/**
 * `templateId` can't be left out, but an empty string is accepted in place of a number.
 */
export const wfTemplateGetNodes = get<{ type: ApplicationType; templateId: number | '' }, TemplateNode[]>(
  'wfTemplate/getNodes',
  { rows: true },
)
export const wfTemplateTemplateList = get<{ type: ApplicationType }, { id: number; name: string }[]>(
  'wfTemplate/templateList',
)
/** 0: classes of what people claim back; 2: of what they ask to be paid. */
export const commonList = query<{ type: 0 | 2 }, ExpenseClass[]>('reimbursementClass/commonList')
/**
 * Declared in the same way in `office/assetApi.ts`; keep the two alike.
 */
export const commonCodeList = sending(get<CommonCodeSearch, CommonCode[]>('commonCode/list'), sorted)
export const createReimbursement = post<Filing & MoneyFiling, null>('reimbursement/create')
export const examineDetail = get<{ processId: number | string }, ProcessNode[]>('reimbursement/examineDetail', {
  rows: true,
})
/**
 * `detail` is a single string, so the lines have to be turned into text before the call. The same
 * goes for `tempSave`.
 */
export const saveCheck = post<{ detail: string; isSendMessage?: 0 | 1 }, null>('reimbursementDetail/saveCheck')
export const tempSave = post<{ detail: string }, null>('reimbursementDetail/tempSave')
export const reimbursementTempSave = post<MoneyDraft, null>('reimbursementTemp/save')
export const getTemp = get<{ type: MoneyType }, MoneyLine[]>('reimbursementDetail/getTemp', {
  rows: true,
  lists: ['img'],
})
/**
 * Null has to be expected here, so a page can't read fields of the draft unchecked.
 */
export const reimbursementTempInfo = get<{ type: MoneyType }, MoneyDraft | null>('reimbursementTemp/info')
export const clearTemp = post<{ type: MoneyType }, null>('reimbursementDetail/clearTemp')
export const cancelReimbursement = post<{ id: number }, null>('reimbursement/cancelReimbursement')
export const relaunch = post<{ id: number }, null>('reimbursement/relaunch')
/**
 * Answers one `BookPage` object, where `delayProofTrackList` answers a bare array of entries.
 */
export const markAccountList = get<BookFilter & Paging, BookPage>('markAccount/list', { lists: ['img'] })
export const delayProofTrackList = get<TrackFilter & Paging, BookEntry[]>('markAccount/delayProofTrackList', {
  lists: ['img'],
})
export const addProof = post<{ id: number; necessaryProof: string }, null>('markAccount/addProof')
export const amountByMonth = get<{ consumeTime: string }, BookPage>('markAccount/amountByMonth', { lists: ['img'] })
export const reimbursementDetailIsExist = query('reimbursementDetail/isExist')
/** All brands, those first that the user has booked something to. */
export const recentlyBrandList = get<Paging, Brand[]>('reimbursement/recentlyBrandList')
/**
 * The literal 3 is the only `type` that compiles, here and in `personalSave`.
 */
export const personalAccount = get<{ type: 3 } & Paging, PayeeAccount[]>('markAccount/personalAccount', {
  rows: true,
})
export const personalSave = post<PayeeAccount & { type: 3 }, null>('account/personalSave')
export const accountAccountList = get('account/accountList')
export const personalDelete = post<{ id: number }, null>('account/personalDelete')
export const markAccountResubmit = post<{ ids: string }, null>('markAccount/resubmit')
export const reimbursementResubmit = post('reimbursement/resubmit')
/**
 * Answers a string, unlike the neighbouring posts that are typed to answer null.
 */
export const pay = post<{ processId: number; actualPayTime?: string }, string>('reimbursement/pay')
/**
 * The type follows the constant `payment.needed`, so changing that constant changes what may be
 * sent here.
 */
export const free = post<{ processId: number; isNeedPay?: typeof payment.needed }, null>('reimbursement/free')
