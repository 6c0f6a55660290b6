// How far an order has been delivered.
import { accSub } from '../arithmetic'
import type { Id } from '../id'
import type { CodeOf } from '../options'
import { stateLabel, type StateLabel } from '../states'

/** It is finished when all has come that will. */
export const orderDeliveries = { notBegun: 0, underWay: 2, finished: 4 } as const

export interface DeliveryTotals {
  deliveryStatus: CodeOf<typeof orderDeliveries>
  /** 1: the factory has to check counts of the receiver. */
  isNeedReview: 0 | 1
  /** Pieces received, and sent back to be done again. */
  confirmedTotal: number
  returnQuantity: number
}

export const deliveryProgress: Record<DeliveryTotals['deliveryStatus'], StateLabel> = {
  [orderDeliveries.notBegun]: stateLabel('未交货'),
  [orderDeliveries.underWay]: stateLabel('交货中'),
  [orderDeliveries.finished]: stateLabel('交货完成'),
}

type Delivered = Pick<DeliveryTotals, 'confirmedTotal' | 'returnQuantity'>

/** What has been received, and not sent back. */
export const keptPieces = ({ confirmedTotal, returnQuantity }: Delivered) => accSub(confirmedTotal, returnQuantity)

/** `quantity`: what was put out. */
type Pieces = Delivered & { cutNum: number; quantity: number; undeliveredNumber?: number }

/**
 * What the factory owes: of each SKU what was cut, or what was put out while nobody has counted it. The totals don't
 * tell that where some are counted and others aren't: `undeliveredNumber` does.
 */
export const piecesOwed = ({ cutNum, quantity, undeliveredNumber = 0, ...delivered }: Pieces) =>
  Math.max(accSub(cutNum || quantity, keptPieces(delivered)), undeliveredNumber)

/** What it still has of the cut pieces, as lists show it: nothing before anything is counted or has come. */
export const piecesToCome = (pieces: Pieces) => (pieces.cutNum || keptPieces(pieces) ? piecesOwed(pieces) : 0)

export const hasAllCome = (pieces: Pieces) => keptPieces(pieces) > 0 && piecesOwed(pieces) <= 0

/** What a factory finds its orders by, beside what all orders are found by. */
export interface DeliveryDeskFilter {
  /** Only orders that are delivered to the company. */
  tailConfirm?: 1
  /** The finished ones; or 0 for the others, of which `detailStatus` chooses. */
  deliveryStatus?: Id
  detailStatus?: Id
  isNeedReview?: 1 | ''
  flowId?: Id
}
