// Purchased pieces, SKU by SKU: what was ordered, cut, found good and booked into stock.
import type { Id } from '../id'

/** Which rows a report shows. What it calls missing lies below 0 in one of them, above 0 in the other. */
export const differences = { negative: 1, positive: 2, all: 3 } as const

export interface GoodAgainstStocked {
  purchaseOrderId: number
  skuId: number
  code: string
  orderId: string
  categoryNum: string
  img: string
  /** Good at the last step of the inspection. */
  lastStepQualifiedQuantity: number
  jstQty: number
  /** Stocked without good: below 0 some are missing. */
  entryDifferenceQty: number
}

export interface GoodAgainstStockedFilter {
  orderId: string
  categoryNum: string
  code: string
  purchaseTimeStart: string
  purchaseTimeEnd: string
  qualifiedTimeStart: string
  qualifiedTimeEnd: string
  purchaseinTimeStart: string
  purchaseinTimeEnd: string
  lastStepQualifiedQuantitySort: string
  jstQtySort: string
  entryDifferenceQtySort: string
  purchaseTimeSort: string
  /** One of `differences`. */
  diffType: Id
}

/** Pieces that somebody found good. */
export interface GoodPieces {
  deliveryNum: string
  qualifiedQuantity: number
  username: string
  createTime: string
}

export interface OrderedAgainstCut {
  img: string
  categoryNum: string
  code: string
  orderId: string
  planQuantity: number
  quantity: number
  cutNum: number
  /** Ordered without cut: above 0 some are missing. */
  diff: number
}

export interface OrderedAgainstCutFilter {
  categoryNum: string
  orderId: string
  purchaseTimeStart: string
  purchaseTimeEnd: string
  diffType: Id
}
