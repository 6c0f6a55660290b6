import { invoiceIdentify } from '@/api/finance/invoiceApi'
import { config } from '@/config'
import type { InvoiceFields } from '@/domain/finance/invoice'
import { fromReading } from '@/domain/finance/invoiceReading'

/** What stands on the picture of an invoice; nothing when it can't be read. */
export async function readInvoice(picture: Blob): Promise<InvoiceFields | undefined> {
  const answer = await invoiceIdentify(picture).catch(() => undefined)
  if (Number(answer?.code) === 200) return fromReading(answer!.data, config.buyerCorrection)
}
