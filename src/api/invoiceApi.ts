/*
 * Declares the six invoice paths of `finance/invoiceApi.ts` once more, without field or answer
 * types and with `invoiceIdentify` as a plain query.
 */
import { post, query } from './action'

export const invoiceList = query('invoice/list', { type: 'finance' })
export const invoiceVerification = post('invoice/verification', { type: 'finance' })
export const invoiceDelete = post('invoice/delete', { type: 'finance' })
export const invoiceAdd = post('invoice/add', { type: 'finance' })
export const invoiceUpdate = post('invoice/update', { type: 'finance' })
export const invoiceIdentify = query('invoice/identify', { type: 'finance' })
