// At which prices orders were put out.
import { Records } from '../../records'

/** What an order was put out at, one for each colour. */
export interface StoredPrice {
  id: number
  orderId: number
  outBatchId: number
  color: string
  price: number
  taxedPrice: number
}

export const recordedPrices = new Records<StoredPrice>()
