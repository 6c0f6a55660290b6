// Invoices that a service has read from their pictures.
import { accAdd, type Quantity } from '../arithmetic'
import { blankLine, complete, invoiceTexts, sumsOf, type InvoiceFields, type InvoiceLine } from './invoice'

/** What a service has read from a picture; fields that it did not find may be missing. */
export type ReadInvoice = Partial<typeof invoiceTexts> & { id?: number | ''; invoiceDetailList?: string }

/** The company's name, without the label before it. */
const afterLabel = (name: string) => (name.includes(':') ? name.split(':')[1] : name)

/** "13%" is 13; "免税" is no rate. */
function rateIn(printed: Quantity) {
  const rate = Number.parseFloat(String(printed))
  return Number.isNaN(rate) ? '' : rate
}

/** `correction` is how the service misreads the company's own name, and what it is. */
export function fromReading(reading: ReadInvoice, [misread, right]: readonly string[]): InvoiceFields {
  const lines = (JSON.parse(reading.invoiceDetailList || '[]') as InvoiceLine[]).map((line) => ({
    ...blankLine,
    ...line,
    taxRate: rateIn(line.taxRate),
    taxedAmount: accAdd(line.amount, line.taxPrice),
  }))
  const found = Object.entries(reading).filter(([name, value]) => name in invoiceTexts && value !== null)
  const invoice = { ...invoiceTexts, ...Object.fromEntries(found), ...sumsOf(lines), invoiceDetailList: lines }
  if (reading.id) return invoice
  const buyer = misread ? invoice.buyerName.replace(misread, right) : invoice.buyerName
  return { ...invoice, buyerName: afterLabel(buyer), sellerName: afterLabel(invoice.sellerName) }
}

/** What was typed stays where the picture says nothing. */
export function joinReading(typed: InvoiceFields, read: InvoiceFields): InvoiceFields {
  const found = Object.entries(read).filter(([name, value]) => name in invoiceTexts && value)
  const lines = read.invoiceDetailList.length ? read.invoiceDetailList : typed.invoiceDetailList
  return { ...typed, ...Object.fromEntries(found), ...sumsOf(lines), invoiceStatus: complete, invoiceDetailList: lines }
}
