import type { anyInvoice, Invoice, SentInvoice } from '@/domain/finance/invoice'
import type { ReadInvoice } from '@/domain/finance/invoiceReading'
import { type Paging, post, query, queryFile } from '../action'

export const invoiceList = query<typeof anyInvoice & Paging, Invoice[]>('invoice/list', {
  type: 'finance',
})
export const invoiceVerification = post<{ ids: number }, null>('invoice/verification', { type: 'finance' })
export const invoiceDelete = post<{ id: number }, null>('invoice/delete', { type: 'finance' })
export const invoiceAdd = post<SentInvoice, null>('invoice/add', { type: 'finance' })
export const invoiceUpdate = post<SentInvoice & { id: number }, null>('invoice/update', { type: 'finance' })
/** Reads the picture of an invoice. What it can't read is answered without a word to the user. */
export const invoiceIdentify = queryFile<ReadInvoice>('invoice/identify', {
  type: 'finance',
  jump: true,
})
