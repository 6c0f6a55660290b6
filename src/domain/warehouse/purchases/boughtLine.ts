// Purchase lines as buyers read them, and as they are looked up.
import type { Id } from '../../id'
import type { Choice, CodeOf } from '../../options'
import type { materialTypes, receiveWays } from '../../styles/materials/material'
import type { PurchaseLine } from './purchaseOrder'

/** A purchase line as it is looked up. */
export interface BoughtMaterial {
  id: number
  detailId: number
  templateId: number
  templateName: string
  receiveWay: CodeOf<typeof receiveWays>
  unit: number
}

export interface BoughtPackaging {
  /** The purchase line. */
  id: number
  materialId: number
  name: string
  type: number
  unit: number
  orderId: string
  supplierName: string
  addReturnNumber?: number
}

/** How much of a line has come in, as buyers tell it. */
export const arrivalStatuses = { nothing: 0, part: 1, all: 2, finished: 3 } as const

/** What buyers search their purchase lines by. Lists are joined by ","; empty fields let everything through. */
export interface BoughtLineFilter {
  orderId: string
  categoryNum?: string
  templateName: string
  supplier: Id
  supplierClass: Id
  settlementType: Choice
  majorType: Id
  part: string
  detailStatus: string
  /** Some of `arrivalStatuses`. */
  detailEntryStatus: string
  /** Bought outside or taken from the warehouse. */
  onlyPurchase?: Id
  brand?: Id
  /** On a reviewed bill: "1", or "0". */
  isCommit?: Choice
  /** On a bill, on a reviewed one, on one with a proof; "2" is all. */
  recordEffctStatus?: Choice
  recordPayStatus?: Choice
  uploadStatus?: Choice
  /** Days of the bill, the last one excluded. */
  recordEffctStartTime?: string
  recordEffctEndTime?: string
  /** 1: the purchase orders of who asks. */
  watchType?: 0 | 1
  /** 1: reviewed purchase orders only; the finished ones come with 2. */
  examineStatus?: 1 | ''
  examineStatusFinish?: 2 | ''
}

/** What has been paid of a purchase line. */
export interface PaidLine {
  detailId: number
  mainFinanceBill: number
}

/** A purchase line as buyers read it, in the unit of the purchase. */
export interface BoughtLine extends Pick<
  PurchaseLine,
  'id' | 'purchaseOrderId' | 'templateId' | 'part' | 'color' | 'count' | 'payType' | 'memo' | 'commonMemo'
> {
  detailId: number
  refId: number
  orderId: string
  createTime: string
  categoryNum: string
  categoryImg: string
  templateName: string
  majorType: CodeOf<typeof materialTypes>
  majorColor: string
  sizeList: { size: string; skuNum: number }[]
  img: string
  priceImg: string
  getType: number
  supplier: number
  supplierName: string
  settlementType: Choice
  unit: number
  consumption: number | ''
  outNumber: number | ''
  paperTube: number | ''
  spaceDifference: number | ''
  shrinkRate: number | ''
  suggestPrice: number | ''
  suggestNum: number
  actualNum: number
  stripNum: number
  /** What went back, under both names. */
  refundNumber: number
  refundStripNumber: number
  actualRefundNum: number
  actualRefundStrip: number
  originalPriceTotal: number
  totalPrice: number
  entryStatus: CodeOf<typeof arrivalStatuses>
  detailStatus: number
  checkStatus: number
  massProductionStatus: number
  /** The garments that its materials make, by colour. */
  doNumbers?: { color: string; doNumber: number }[]
  /** What is done to the fabric, joined by ",". */
  stepName?: string
}
