import { invoiceAdd, invoiceList } from '@/api/finance/invoiceApi'
import { anyInvoice, sentInvoice, type InvoiceFields } from '@/domain/finance/invoice'
import { sendOnce } from '@/utils/sending/sendOnce'

const named = ({ num }: { num: string }) => invoiceList({ ...anyInvoice, num, currentPage: 1, pageSize: 10 })

/** An invoice is known by its number and code: nothing else has to tell two apart. */
export const addInvoice = (invoice: InvoiceFields) =>
  sendOnce(invoiceAdd, sentInvoice(invoice), named, { untold: ['img', 'totalAmount', 'businessType'] })
