import { invoiceAdd, invoiceList, invoiceUpdate } from '@/api/finance/invoiceApi'
import { anyInvoice, sentInvoice, type InvoiceFields } from '@/domain/finance/invoice'
import { onceOnly } from '@/utils/sending/sendOnce'

/** An invoice is known by its number and code: nothing else has to tell two apart. */
const addOnce = onceOnly(invoiceAdd, ({ num }) => invoiceList({ ...anyInvoice, num, currentPage: 1, pageSize: 10 }), {
  untold: ['img', 'totalAmount', 'businessType'],
})

export const addInvoice = (invoice: InvoiceFields) =>
  addOnce(sentInvoice(invoice), ({ id, invoiceDetailList }) =>
    invoiceUpdate({ ...sentInvoice(invoice, invoiceDetailList), id }),
  )
