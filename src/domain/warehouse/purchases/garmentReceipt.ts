// Garments that are bought ready, on their way into stock.
import type { Quantity } from '../../arithmetic'
import type { CodeOf } from '../../options'
import { units } from '../units'
import { entryTypes, type PurchaseSku } from './purchaseOrder'

/** A SKU line of garments that are bought ready, with what has come in of it. */
export interface ReceivedSku extends Pick<
  PurchaseSku,
  'id' | 'purchaseOrderId' | 'skuId' | 'quantity' | 'price' | 'payType'
> {
  detailId: number
  billId: number
  code: string
  color: string
  size: string
  categoryId: number
  categoryImg: string
  /** With what went back since. */
  number: number
  returnNumber: number
  /** Still to come. */
  remainderNumber: number
  /** One of `stockInStatuses`. */
  entryStatus: number
  /** Missing while nothing has come. */
  entryDetailId?: number
  supplierName: string
  totalPrice: number
  stockUnit: number
  depotName: string
  /** The names of its classes, the widest first. */
  classNameAll: string
  /** What will not come any more. */
  osQty: number
  addReturnNumber?: number
}

/** How the deposit of a purchase line stands. */
export interface Settlement {
  /** The line. */
  refId: number
  purchaseOrderId: number
  payType: number
  quantity: number
  /** 0 open, 1 or 2 settled. */
  clearingStatus: 0 | 1 | 2
}

/** Pieces of such a line that come into stock. */
export const garmentEntry = (
  { id, categoryId, skuId, quantity, addReturnNumber }: ReceivedSku,
  { id: billId, purchaseOrderId }: EntryBill,
  addNumber: Quantity,
) => ({
  purchaseOrder: purchaseOrderId,
  type: entryTypes.garments,
  unit: units.pieces,
  purchaseDetailId: id,
  detailIds: id,
  addNumber: Number(addNumber) || 0,
  addReturnNumber: Number(addReturnNumber) || 0,
  billId,
  categoryId,
  refId: skuId,
  needEntryNumber: quantity,
})

/** Which bills the page that offers them lists. */
export const billLists = { materials: 1, garments: 2 } as const

export const billStatuses = { open: 1, finished: 4 } as const

/** The paper on which the goods of one purchase order come in. */
export interface EntryBill {
  id: number
  num: string
  img: string
  /** One of `purchaseKinds`. */
  pchType: number
  orderId: string
  purchaseOrderId: number
  categoryNum: string
  /** Ordered pieces. */
  skuNum: number
  createTime: string
  status: CodeOf<typeof billStatuses>
}
