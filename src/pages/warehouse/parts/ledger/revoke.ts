import {
  deleteInferiorSample,
  deleteOtherStock,
  goodsStockDetailDelete,
  productCancelStock,
} from '@/api/warehouse/stockApi'
import { ledgerCodes, type LedgerEntry } from '@/domain/warehouse/ledger'
import { sendOnce } from '@/utils/sending/sendOnce'

/** What can be taken back in every ledger. */
export const revocable = [
  ledgerCodes.purchaseReceipt,
  ledgerCodes.productionReceipt,
  ledgerCodes.otherReceipt,
  ledgerCodes.sampleDefectReceipt,
]

/** Takes a movement of stock back: each kind of receipt has an action of its own. */
export function revoke({ id, type }: LedgerEntry, isGone: () => Promise<boolean>) {
  const gone = async <Sent>(sent: Sent) => ((await isGone()) ? [sent] : [])
  switch (type) {
    case ledgerCodes.otherReceipt:
      return sendOnce(deleteOtherStock, { id }, gone)
    case ledgerCodes.productionReceipt:
      return sendOnce(productCancelStock, { goodsStockDetailId: id }, gone)
    case ledgerCodes.sampleDefectReceipt:
      return sendOnce(deleteInferiorSample, { id }, gone)
    default:
      return sendOnce(goodsStockDetailDelete, { id }, gone)
  }
}
