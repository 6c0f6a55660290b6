// What came into the stock and what left it, over a time, as the reports tell it.
import type { Id } from '../id'
import { ledgerCodes } from './ledger'

/** The ledger's codes for goods that come in, and for those that leave. */
export const receiptTypes: number[] = [
  ledgerCodes.purchaseReceipt,
  ledgerCodes.productionReceipt,
  ledgerCodes.miscellaneousReceipt,
  ledgerCodes.otherReceipt,
  ledgerCodes.sampleDefectReceipt,
  ledgerCodes.tailDefectReceipt,
  ledgerCodes.preProductionReceipt,
]
export const issueTypes: number[] = [
  ledgerCodes.puttingOut,
  ledgerCodes.purchaseReturn,
  ledgerCodes.packagingRequisition,
  ledgerCodes.sale,
  ledgerCodes.sampleDefectIssue,
  ledgerCodes.tailDefectIssue,
  ledgerCodes.paidReplenishment,
  ledgerCodes.shortageReplenishment,
  ledgerCodes.materialRequisition,
]

/** Empty fields let everything through. Reports call the same things differently. */
export interface MovementFilter {
  /** Names or codes of the goods. */
  templateName?: string
  code?: string
  orderId?: string
  categoryNum?: string
  /** The style's number, in the report of garments that left. */
  num?: string
  part?: string
  majorType?: Id
  /** -1: what was bought on no order. */
  supplier?: Id
  classIds?: Id
  /** The stock-entry bill's number, or the out order's. */
  billNum?: string
  outOrderId?: string
  outNum?: string
  /** Ledger types, joined by ",". */
  type?: string
  createTimeStart?: string
  createTimeEnd?: string
  createStartTime?: string
  /** The day after the last one, like the other end. */
  createEndTime?: string
  /** Ids, joined by ",". */
  createUser?: string
  createUserIds?: string
  /** Who had checked the pieces. */
  registerUser?: Id
}

/** One booking of one thing. What leaves is below 0. Each report tells a part of it, under names of its own. */
export interface Movement {
  createTime: string
  orderId: string
  number: number
  /** Who booked it. */
  userName?: string
  username?: string
  createUser?: string
  type?: number
  /** The style. */
  categoryNum?: string
  num?: string
  /** The goods. */
  templateName?: string
  code?: string
  className?: string
  img?: string
  /** The stock-entry bill. */
  entryNum?: string
  billNum?: string
  outOrderNum?: string
  outNum?: string
  unit?: number
  stripNumber?: number
  /** The note. */
  memo?: string
  opeDesc?: string
  /** Who had checked the pieces. */
  registerUser?: string
  /** The inspection that it came from. */
  flowId?: number
  purchaseOrderId?: number
  skuId?: number
  categoryId?: number
}
