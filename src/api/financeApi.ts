/*
 * Declares the calls for payment proofs, finance bills, salaries, invoice releases and resource
 * handovers. All but the five salary calls pass `type: 'finance'`. The bill calls carry the flow
 * of a bill: it is checked and then paid, and for both steps there is a call that rolls it back.
 * Many of the others state no field or answer types, so the compiler can't vouch for what their
 * callers send or read.
 */
import type { billReview, FinanceBill, Payment, payStatus } from '@/domain/finance/bill'
import { get, type Paging, post, query, queryWhole } from './action'

export const proofList = query('financeProof/getCommonList', { type: 'finance' })
export const prooDetail = query('financeProof/getDetail', { type: 'finance' })
export const proofAdd = post('financeProof/add', { type: 'finance' })
export const proofUpdate = post('financeProof/update', { type: 'finance' })
export const proofDelete = post('financeProof/delete', { type: 'finance' })
/**
 * Asks the same path as `disable` further down, which also types its fields; change the two
 * together.
 */
export const financeBillDisable = post('financeBill/disable', { type: 'finance' })
export const financeBillGetDetail = query('financeBill/getDetail', { type: 'finance' })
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
 * `examineStatus` accepts only the type of `billReview.reviewed`, so this call can't be used to
 * send a bill back. `ids` takes one number, so several bills take several calls.
 */
export const checkFinanceBill = post<{ ids: number; examineStatus: typeof billReview.reviewed }, null>(
  'financeBill/checkFinanceBill',
  { type: 'finance' },
)
/**
 * The counterpart of `checkFinanceBill`: same fields, but the status has to be that of
 * `billReview.waiting`.
 */
export const rollbackCheckFinanceBill = post<{ ids: number; examineStatus: typeof billReview.waiting }, null>(
  'financeBill/rollbackCheckFinanceBill',
  { type: 'finance' },
)
export const disable = post<{ id: number }, null>('financeBill/disable', { type: 'finance' })
/**
 * The fields of `Payment` lie beside `id` in one flat object, not nested. The picture may be left
 * out, the paid status may not.
 */
export const confirmPayFinanceBill = post<
  Payment & { id: number; payStatus: typeof payStatus.paid; img?: string },
  null
>('financeBill/confirmPayFinanceBill', { type: 'finance' })
/**
 * Needs the id alone; unlike the rollback of a check it takes no status.
 */
export const rollbackPayFinanceBill = post<{ id: number }, null>('financeBill/rollbackPayFinanceBill', {
  type: 'finance',
})
export const invoiceReleaseList = get('invoiceRelease/list', { type: 'finance' })
export const invoiceReleaseAdd = post('invoiceRelease/add', { type: 'finance' })
export const invoiceReleaseUpdate = post('invoiceRelease/update', { type: 'finance' })
export const invoiceReleaseDelete = post('invoiceRelease/delete', { type: 'finance' })
export const invoiceReleaseSign = post('invoiceRelease/sign', { type: 'finance' })
export const invoiceReleaseSignInfo = query('invoiceRelease/signInfo', { type: 'finance' })
export const resourceHandoverList = get('resourceHandover/list', { type: 'finance' })
export const resourceHandoverUpdate = post('resourceHandover/update', { type: 'finance' })
export const resourceHandoverCreate = post('resourceHandover/create', { type: 'finance' })
export const resourceHandoverMemoUpdate = post('resourceHandover/memoUpdate', { type: 'finance' })
export const resourceHandoverReceive = post('resourceHandover/receive', { type: 'finance' })
export const resourceHandoverDelete = post('resourceHandover/delete', { type: 'finance' })
