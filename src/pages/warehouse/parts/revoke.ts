import { deleteInferiorSample, deleteOtherStock, goodsStockDetailDelete, productCancelStock } from '@/api/stockApi'
import type { LedgerEntry } from '@/domain/warehouse/stock'

/** Takes a movement of stock back: each kind of receipt has an action of its own. */
export function revoke({ id, type }: LedgerEntry) {
  switch (Number(type)) {
    case 12:
      return deleteOtherStock({ id })
    case 1:
      return productCancelStock({ goodsStockDetailId: id })
    case 22:
      return deleteInferiorSample({ id })
    default:
      return goodsStockDetailDelete({ id })
  }
}
