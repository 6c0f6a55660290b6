/*
 * Declares the calls that list, add and show style processes and cancelled orders, and one that
 * lists reimbursement templates.
 */
import type { ApplicationSearch, Filing } from '@/domain/approvals/application'
import type { anyStyleProcess, StyleProcess } from '@/domain/approvals/kinds/styleProcess'
import type { Id } from '@/domain/id'
import type { Choice } from '@/domain/options'
import { get, post, type Paging } from '../action'

/**
 * `businessType` stays optional because leaving the key out and sending it empty are two different
 * questions.
 */
type Search = typeof anyStyleProcess & Omit<ApplicationSearch, 'type'> & { businessType?: Choice }

/** With a `businessType`, be it empty, it answers the style processes; without it the cancelled orders. */
export const reimbursementCancelOrder = get<Search & Paging, StyleProcess[]>('reimbursementCategory/list')
/**
 * The filing fields may be missing, but `belongTitle` and `details` may not.
 */
export const reimbursementCancelOrderAdd = post<
  Partial<Filing> & { belongTitle: string; details: string; businessType?: Choice; purchaseOrderId?: Id },
  null
>('reimbursementCategory/add')
export const reimbursementCancelOrderDetail = get<{ id: Id }, StyleProcess>('reimbursementCategory/detail')
export const reimbursementTemplate = get<{ types: string }, { templateList: { id: number; name: string }[] }[]>(
  'reimbursementTemplate/list',
)
