import type { AssistItem } from '@/domain/assistItem'
import type { EntryDetail, EntryFields, ExpenseClass, ProofItem } from '@/domain/finance/bookkeeping'
import type { Id } from '@/domain/id'
import { post, query } from '../../action'

/** 1: of a class of expenses; 2: of a class of assets. */
export const assistItemCommon = query<{ type: 1 | 2; refId: Id }, AssistItem[]>('styleMaterial/assistItemCommon', {
  rows: true,
})
/** Whether these entries can be claimed. */
export const generateReimbursementApply = query<{ ids: string }, null>('styleMaterial/generateReimbursementApply')
export const getnecessaryProof = query<{ id: Id }, ProofItem[]>('styleMaterial/getnecessaryProof', {
  rows: true,
  lists: ['img'],
})
export const markAccountDelete = post<{ ids: string }, null>('styleMaterial/markAccountDelete')
export const markAccountDetail = query<{ id: number }, EntryDetail>('styleMaterial/markAccountDetail', {
  lists: ['img'],
})
export const markAccountSave = post<EntryFields, null>('styleMaterial/markAccountSave')
export const markAccountUpdate = post<EntryFields & { id: number }, null>('styleMaterial/markAccountUpdate')
export const recentReimbursementClass = query<{ pageSize: number }, ExpenseClass[]>(
  'styleMaterial/recentReimbursementClass',
  { rows: true },
)
