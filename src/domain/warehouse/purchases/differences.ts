// What was bought of materials, against what came in, what shrank, and what was cut.
import type { Id } from '../../id'
import type { Choice, CodeOf } from '../../options'
import { stateLabel, type StateLabel } from '../../states'
import type { materialTypes } from '../../styles/materials/material'

/** How far the office has looked at a line. */
const lineReviews = { none: 0, purchase: 2, final: 4 } as const

export const lineReviewStates: Record<CodeOf<typeof lineReviews>, StateLabel> = {
  [lineReviews.none]: stateLabel('未审核'),
  [lineReviews.purchase]: ['采购已审核', 'running'],
  [lineReviews.final]: ['已终审', 'done'],
}

interface ReportedLine {
  orderId: string
  categoryNum: string
  purchaseTime: string
  templateName: string
  part: string
  supplierName: string
  unit: number
  stripNum: number
  /** In the unit of the stock, like what came in and what went back. */
  shouldEntryNumber: number
  storedStripNum: number
  number: number
  actualRefundNum: number
}

/** Differences above 0 are missing. Shares are fractions. */
export interface ReceiptDifference extends ReportedLine {
  purchaseOrderId: number
  detailId: number
  /** The same, for the remark. */
  detailIdEx: number
  majorType: CodeOf<typeof materialTypes>
  majorColor: string
  priceList: number[]
  diffNumber: number
  diffPercent: number
  diffAmount: number
  entryStatus: CodeOf<typeof lineReviews>
  assignUserNames: string
  diffMemo: string
}

export interface StripDifference {
  num: string
  shouldEntryNumber: number
  refQuantity: number
  diffNumber: number
  diffPercent: number
}

/** The same in metres: of what was bought, and of what has shrunk since. */
export interface MetreDifference extends ReportedLine {
  shouldEntryMeter: number
  entryMeter: number
  actualRefundMeter: number
  shrunkStrip: number
  shrunkMeter: number
  diffPurchaseEntryNumber: number
  diffPurchaseEntryPercent: number
  diffEntryShrunkNumber: number
  diffEntryShrunkPercent: number
}

/** The garments that the main fabric of an order makes, against those that were cut. */
export interface CuttingDifference {
  categoryImg: string
  categoryNum: string
  orderId: string
  purchaseTime: string
  mainPurchaseDoNumber: number
  mainDoNumber: number
  mainStorageDoNumber: number
  mainRefundDoNumber: number
  feiNum: number
  /** Of what was bought, and of what came in. */
  diffNumber1: number
  diffPercent1: number
  diffNumber2: number
  diffPercent2: number
}

interface Bounds {
  diffNumberStart: string
  diffNumberEnd: string
  /** In percent as typed, as fractions on the wire. */
  diffPercentStart: string
  diffPercentEnd: string
}

export interface ReceiptDifferenceFilter extends Bounds {
  num: string
  orderId: string
  templateName: string
  supplier: Id
  majorType: Id
  part: string
  detailEntryStatus: string
  startTime: string
  endTime: string
  assignUsers: string
  examineStatus?: Choice
}

export interface MetreDifferenceFilter extends Bounds {
  orderId: string
  num: string
  supplier: Id
  part: string
  templateName: string
  purchaseTimeStart: string
  purchaseTimeEnd: string
  diffNumberStart2: string
  diffNumberEnd2: string
  diffPercentStart2: string
  diffPercentEnd2: string
}

export interface CuttingDifferenceFilter extends Pick<Bounds, 'diffPercentStart' | 'diffPercentEnd'> {
  categoryNum: string
  orderId: string
  purchaseTimeStart: string
  purchaseTimeEnd: string
  diffPercent1Start: string
  diffPercent1End: string
}
