import { invoiceAdd, invoiceList, invoiceUpdate } from '@/api/finance/invoiceApi'
import { anyInvoice, sentInvoice, type Invoice, type InvoiceFields } from '@/domain/finance/invoice'
import { sendOnce } from '@/utils/sending/sendOnce'

/** An invoice is known by its number and code: nothing else has to tell two apart. */
export const addInvoice = (invoice: InvoiceFields) =>
  sendOnce(
    invoiceAdd,
    sentInvoice(invoice),
    ({ num }) => invoiceList({ ...anyInvoice, num, currentPage: 1, pageSize: 10 }),
    {
      untold: ['img', 'totalAmount', 'businessType'],
      change: ({ id, invoiceDetailList }: Invoice) => invoiceUpdate({ ...sentInvoice(invoice, invoiceDetailList), id }),
    },
  )
