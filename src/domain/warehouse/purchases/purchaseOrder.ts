// What the company buys: its orders, their lines, and what suppliers deliver of them.
import type { CodeOf } from '../../options'

/** What an order buys, as the table `purchaseType` words it. */
export const purchaseKinds = {
  stallGarments: 0,
  ownProduction: 1,
  spareMaterials: 2,
  packaging: 3,
  outsourced: 4,
  relabelledGarments: 5,
  buyerShow: 6,
} as const

export const payTypes = { inAdvance: 0, ordinary: 2, deposit: 4, rest: 6 } as const

/** Whether the office has examined an order, or is through with it. */
export const examineStatuses = { waiting: 0, examined: 1, finished: 2 } as const

export interface PurchaseOrder {
  id: number
  /** The number that people read. */
  orderId: string
  /** The bill that its receipts are booked on. */
  entryBillNum: string
  /** One of `purchaseKinds`. */
  type: number
  /** The style that is ordered, and its number. 0 and empty when it buys materials for no style. */
  categoryId: number
  categoryNum: string
  examineStatus: CodeOf<typeof examineStatuses>
  buyerName: string
  memo: string
  /** Who sells the garments or the packaging; each fabric and trim has a supplier of its own. */
  supplierId?: number
  /** The warehouse has measured how its fabrics shrink. */
  shrinkageNoted?: boolean
  createTime: string
}

/** One SKU of an order. */
export interface PurchaseSku {
  id: number
  purchaseOrderId: number
  skuId: number
  quantity: number
  price: number
  payType: number
  /** The warehouse takes no more of it in. */
  closed: boolean
}

/** What is taken from the warehouse doesn't come in. Forms and buyers' lists have the codes as texts: `getTypes`. */
export const origins = { bought: 0, fromStock: 1 } as const

/** How far the office is with a line, as the table `detailStatus` words it. */
export const lineStatuses = { toReport: 0, billed: 1, finished: 2, reported: 3 } as const

/** One material of an order: a fabric or trim, or packaging. */
export interface PurchaseLine {
  id: number
  purchaseOrderId: number
  /** The fabric or trim; 0 for packaging. */
  templateId: number
  /** The packaging; 0 for fabrics and trims. */
  materialId: number
  /** The garment part. */
  part: string
  /** The garment colour that it was bought for. */
  color: string
  price: number
  /** The garments that it is for. */
  count: number
  getType: CodeOf<typeof origins>
  /** What the receipt may lack: kilograms off each strip, or a factor on metres and yards. */
  spaceDifference: number | ''
  payType: number
  testFree: 0 | 1
  shrinkRateTest: 0 | 1
  memo: string
  commonMemo: string
  /** 1: inspected. */
  checkStatus: 0 | 1
  /** 1: the fabric for the bulk order is cut. */
  massProductionStatus: 0 | 1
  detailStatus: CodeOf<typeof lineStatuses>
  /** How far the office has looked at what came in, and what it noted; one of `lineReviews`. */
  entryReview: 0 | 2 | 4
  diffMemo: string
}

/** How much of a delivery the warehouse has signed for. */
export const signatures = { none: 0, part: 1, all: 2 } as const

/** What a supplier has delivered of a line at once. Its id stands on the labels. */
export interface PurchaseRecord {
  id: number
  detailId: number
  /** In the unit of the purchase, like what went back of it. */
  quantity: number
  backNumber: number
  stripNum: number
  backStrip: number
  signStatus: CodeOf<typeof signatures>
  /** The office takes no more of it in. */
  closed: boolean
  createTime: string
}

/** What a receipt books into stock. Tagged garments are counted one by one. */
export const entryTypes = {
  garments: 0,
  materials: 1,
  packaging: 3,
  sampleDefects: 4,
  tailDefects: 5,
  taggedGarments: 6,
} as const
