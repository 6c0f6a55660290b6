import {
  deleteInferiorSample,
  deleteOtherStock,
  goodsStockDetailDelete,
  productCancelStock,
} from '@/api/warehouse/stockApi'
import { ledgerCodes, type LedgerEntry } from '@/domain/warehouse/ledger'

/** What can be taken back in every ledger. */
export const revocable = [
  ledgerCodes.purchaseReceipt,
  ledgerCodes.productionReceipt,
  ledgerCodes.otherReceipt,
  ledgerCodes.sampleDefectReceipt,
]

/** Takes a movement of stock back: each kind of receipt has an action of its own. */
export function revoke({ id, type }: LedgerEntry) {
  switch (String(type)) {
    case ledgerCodes.otherReceipt:
      return deleteOtherStock({ id })
    case ledgerCodes.productionReceipt:
      return productCancelStock({ goodsStockDetailId: id })
    case ledgerCodes.sampleDefectReceipt:
      return deleteInferiorSample({ id })
    default:
      return goodsStockDetailDelete({ id })
  }
}
