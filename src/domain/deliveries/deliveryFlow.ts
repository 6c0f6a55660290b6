// A delivery: finished pieces of one production order that a factory brings at one time. The factory calls it its
// delivery note; the company carries it through receipt, finishing and inspection.
import type { Id } from '../id'
import type { CodeOf } from '../options'
import type { openOrDone } from '../states'

/** Where a delivery is: its `deliveryStatus`. */
export const deliveryStages = {
  booked: 0,
  returned: 1,
  receiving: 2,
  finishing: 4,
  inspection: 6,
  through: 8,
} as const

export type DeliveryStage = CodeOf<typeof deliveryStages>

/** What comes: pieces as ordered, or what had gone back to be done again. */
export const deliveryTypes = { ordered: 0, rework: 2 } as const

export type DeliveryType = CodeOf<typeof deliveryTypes>

export const deliveryTypeNames: Record<DeliveryType, string> = {
  [deliveryTypes.ordered]: '正常交货',
  [deliveryTypes.rework]: '返工交货',
}

export const fromFactory = 0

/** What every list tells of a delivery. Pieces count whole. */
export interface DeliveryFlow {
  id: number
  deliveryNum: string
  deliveryStatus: DeliveryStage
  /** `fromFactory`: it belongs to a production order; else a stall has brought it. */
  type: number
  deliveryType: DeliveryType
  productionOrderId: number
  productionNum: string
  outBatchId: number
  /** The putting-out's number. */
  batchNum: string
  purchaseOrderId: number
  purchaseOrderType: number
  orderId: string
  num: string
  categoryNum: string
  isNew: 0 | 1
  img: string
  factoryId: number
  factoryName: string
  createTime: string
  deliveryTimeSlot: string
  /** When the booking was agreed to, and when all was received. */
  receiveTime: string
  qualityTime: string
  position: string
  deliverySpotCheckStatus: CodeOf<typeof openOrDone>
  osQty: number
  /** Ordered, delivered, received. */
  quantity: number
  deliveryNumber: number
  quantityNumber: number
}

/** What the desks search deliveries by; each sends its part of it, and nothing typed finds all. */
export interface DeliveryQuery {
  deliveryStatus?: Id
  isQuality?: Id
  flowId?: Id
  deliveryId?: Id
  deliveryBatchId?: Id
  skuId?: Id
  productionOrderId?: Id
  deliveryNum?: string
  qualityNum?: string
  productionNum?: string
  batchNum?: string
  orderId?: string
  num?: string
  categoryNum?: string
  deliveryType?: Id
  isNew?: Id
  factoryId?: Id
  /** 0 the own workshop, 1 others. */
  factoryType?: Id
  flowStatus?: Id
  /** 1 inspection comes next, 2 finishing does. */
  transferrStatus?: Id
  /** Whether somebody has work on it. */
  distributeStatus?: Id
  deliverySpotCheckStatus?: Id
  signUserId?: Id
  deliveryTimeStart?: string
  deliveryTimeEnd?: string
  signTimeStart?: string
  signTimeEnd?: string
  qualityTimeStart?: string
  qualityTimeEnd?: string
  /** Whether finishing is through. */
  endFinishStatus?: Id
}

/** Several deliveries of one factory, booked and received together. */
export interface PackBatch {
  id: number
  num: string
}

/** A delivery, and a SKU of it, to choose from: pieces delivered and received. */
export interface DeliveryChoice {
  id: number
  deliveryNum: string
  deliveryQuantity: number
  confirmedTotal: number
}

export interface DeliverySkuChoice {
  deliveryId: number
  code: string
  deliveryQuantity: number
  confirmedTotal: number
}

/** Delivered goods that lie at a place. */
export interface DeliveredAt {
  img: string[]
  code: string
  deliveryNum: string
  orderId: string
  quantity: number
  confirmedTotal: number
}
