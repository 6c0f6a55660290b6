/*
 * Binds the finance requests: proofs, salaries, bills, invoice releases and the handover of
 * paperwork. A bill is listed, reviewed and then paid, and both the review and the payment have a
 * call that takes them back. Two of the lists rename the page field on the way out, so callers use
 * the same paging everywhere.
 */
import type { billReview, FinanceBill, Payment, payStatus } from '@/domain/finance/bill'
import type { anyIssuingRequest, IssuingFields, IssuingRequest } from '@/domain/finance/issuingRequest'
import type { anyPaperwork, Paperwork, PaperworkFields } from '@/domain/finance/paperwork'
import { get, type Paging, post, query, queryWhole, sending } from '../action'

export const proofList = query('financeProof/getCommonList', { type: 'finance' })
export const prooDetail = query('financeProof/getDetail', { type: 'finance' })
export const proofAdd = post('financeProof/add', { type: 'finance' })
export const proofUpdate = post('financeProof/update', { type: 'finance' })
export const proofDelete = post('financeProof/delete', { type: 'finance' })
export const financeBillDisable = post('financeBill/disable', { type: 'finance' })
export const financeBillGetDetail = query('financeBill/getDetail', { type: 'finance' })
/**
 * The salary calls carry no `type: 'finance'`, unlike the other calls here, so don't add or copy
 * the option by habit.
 */
export const salarySumList = get('productionFeiStep/salarySumList')
export const salaryList = get('productionFeiStep/salaryList')
export const salaryDetail = get('productionFeiStep/salaryDetail')
export const salaryUseDetail = get('userSalary/detail')
export const salaryUseSave = post('userSalary/save')
export const financeBillDetail = query('financeBillDetail/list', { type: 'finance' })
/** Codes of `billReview` and `payStatus`; empty ones let everything through. */
export const financeList = queryWhole<{ examineStatus: string; payStatus: string } & Paging, FinanceBill[]>(
  'financeBill/getCommonList',
  { type: 'finance' },
)
export const financeBillHistoryRecordList = queryWhole<
  { businessType: string; payStatus: string; receiverName: string } & Paging,
  FinanceBill[]
>('financeBill/historyRecordList', { type: 'finance' })
/**
 * Moves a bill to reviewed, and `rollbackCheckFinanceBill` moves it back to waiting. Each type
 * names its own target status, and `ids` takes one number in spite of its plural name.
 */
export const checkFinanceBill = post<{ ids: number; examineStatus: typeof billReview.reviewed }, null>(
  'financeBill/checkFinanceBill',
  { type: 'finance' },
)
export const rollbackCheckFinanceBill = post<{ ids: number; examineStatus: typeof billReview.waiting }, null>(
  'financeBill/rollbackCheckFinanceBill',
  { type: 'finance' },
)
/**
 * Calls the same path as `financeBillDisable`, but with its body and answer typed.
 */
export const disable = post<{ id: number }, null>('financeBill/disable', { type: 'finance' })
/**
 * The caller sends the paid status along with the payment, and a picture if there is one.
 * `rollbackPayFinanceBill` needs only the `id`.
 */
export const confirmPayFinanceBill = post<
  Payment & { id: number; payStatus: typeof payStatus.paid; img?: string },
  null
>('financeBill/confirmPayFinanceBill', { type: 'finance' })
export const rollbackPayFinanceBill = post<{ id: number }, null>('financeBill/rollbackPayFinanceBill', {
  type: 'finance',
})
/** These two lists count their pages by another name. */
const paged = <Filter>({ currentPage: current, ...fields }: Filter & Paging) => ({ ...fields, current })

/**
 * Describes what `paged` returns: `{ currentPage: 3 }` becomes `{ current: 3 }`, and the filter
 * fields pass unchanged. `current` is written after the spread, so it wins over a filter field of
 * that name.
 */
type Counted<Filter> = Omit<Filter & Paging, 'currentPage'> & { current: number }

/**
 * `sending` joins `paged` to the request, so callers still pass `currentPage`. The inner `get` has
 * to be typed with `Counted`, since that is what `paged` hands over.
 */
export const invoiceReleaseList = sending(
  get<Counted<typeof anyIssuingRequest>, IssuingRequest[]>('invoiceRelease/list', { type: 'finance' }),
  paged<typeof anyIssuingRequest>,
)
export const invoiceReleaseAdd = post<Partial<IssuingFields>, null>('invoiceRelease/add', { type: 'finance' })
export const invoiceReleaseUpdate = post<Partial<IssuingFields> & { id: number }, null>('invoiceRelease/update', {
  type: 'finance',
})
export const invoiceReleaseDelete = post<{ ids: number }, null>('invoiceRelease/delete', { type: 'finance' })
/**
 * One call serves both values of `handle`, and `ids` is a string here, while
 * `invoiceReleaseDelete` takes a number.
 */
export const invoiceReleaseSign = post<{ ids: string; handle: 0 | 1 }, null>('invoiceRelease/sign', { type: 'finance' })
export const invoiceReleaseSignInfo = post<{ id: number; invoiceDay: string; code: string }, null>(
  'invoiceRelease/signInfo',
  { type: 'finance' },
)
export const resourceHandoverList = sending(
  get<Counted<typeof anyPaperwork>, Paperwork[]>('resourceHandover/list', { type: 'finance' }),
  paged<typeof anyPaperwork>,
)

/** The files as JSON. */
type SentPaperwork = PaperworkFields & { attachment: string }

/**
 * The files have to be turned into JSON text before this call and before `resourceHandoverCreate`,
 * which differs only in needing no `id`.
 */
export const resourceHandoverUpdate = post<SentPaperwork & { id: number }, null>('resourceHandover/update', {
  type: 'finance',
})
export const resourceHandoverCreate = post<SentPaperwork, null>('resourceHandover/create', { type: 'finance' })
/**
 * Changes the memo without the other fields, so the caller need not serialise the files again.
 */
export const resourceHandoverMemoUpdate = post<{ id: number; memo: string }, null>('resourceHandover/memoUpdate', {
  type: 'finance',
})
export const resourceHandoverReceive = post<{ ids: string; status: 0 | 1 }, null>('resourceHandover/receive', {
  type: 'finance',
})
export const resourceHandoverDelete = post<{ id: number }, null>('resourceHandover/delete', { type: 'finance' })
