// What suppliers have delivered, as the warehouse signs for it and labels it.
import type { Id } from '../codes/scannedCode'
import type { StateLabel } from '../states'
import { stockUnit, unitList } from './units'

const signStates: StateLabel[] = [
  ['未签收', 'attention'],
  ['签收中', 'running'],
  ['已签收', 'done'],
]

export const signState = ({ signStatus }: Delivery) => signStates[signStatus] ?? signStates[0]

/** One delivery of one material. */
export interface Delivery {
  /** The purchase record. */
  id: number
  /** The purchase line. */
  detailIdEx: number
  purchaseOrderId: number
  orderId: string
  /** A code of `purchaseType`. */
  purchaseOrderType: string
  categoryNum: string
  supplier: string
  part: string
  templateName: string
  majorColor: string
  signStatus: 0 | 1 | 2
  /** 0 by strips, 1 by quantity. */
  receiveWay: 0 | 1
  stripNum: number
  quantity: number
  backNumber: number
  unit: number
  payType: string
  getType: 0 | 1
  spaceDifference: number | ''
  testFree: 0 | 1
  shrinkRateTest: 0 | 1
}

export interface DeliveryFilter {
  /** 0 today, 1 yesterday, 2, 3, 4 the last 3, 7, 30 days. */
  dateType: number | ''
  startTime: string
  endTime: string
  supplierName: string
  orderId: string
  categoryNum: string
  signStatus: '' | '0' | '2'
  /** What was typed into the search bar. */
  num?: string
}

/** A strip as the supplier announced it. */
export interface DeliveredStrip {
  purchaseOrderId: number
  detailId: number
  purchaseRecordId: number
  num: string
  quantity: number
  refundQuantity: number
}

/** A strip or a quantity of a fabric or trim, to be labelled with what is really there. */
export interface CountedGoods {
  /** The purchase order's number; empty for goods from stock, whose purchase does not matter. */
  orderId: string
  purchaseRecordId: number | ''
  purchaseType: string
  templateId: number
  /** The strip's number. */
  num: string
  categoryNum: string
  supplier: string
  part: string
  templateName: string
  color: string
  unit: number
  /** As it was counted, or typed. */
  number: Id
}

/** The same with how its material is received, which decides on the label. */
export type LabelledGoods = CountedGoods & { receiveWay: 0 | 1 }

/** Deliveries are told in the unit of their purchase. */
export const countedUnit = ({ orderId, unit }: CountedGoods) => (orderId ? unitList[unit] : stockUnit(unit))

/** A fabric or trim that can be labelled. */
export interface LabelMaterial {
  templateName: string
  receiveWay: 0 | 1
}

export interface StripChoice {
  id: number
  num: string
}
