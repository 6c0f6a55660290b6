// What suppliers have delivered, as the warehouse signs for it and labels it.
import type { Id } from '../../id'
import type { Choice, CodeOf } from '../../options'
import { stateLabel, type StateLabel } from '../../states'
import type { receiveWays } from '../../styles/materials/material'
import { stockUnit, unitList } from '../units'
import { signatures, type PurchaseLine, type PurchaseRecord } from './purchaseOrder'

const signStates: Record<SupplierDelivery['signStatus'], StateLabel> = {
  [signatures.none]: stateLabel('未签收'),
  [signatures.part]: stateLabel('签收中'),
  [signatures.all]: stateLabel('已签收'),
}

export const signState = ({ signStatus }: SupplierDelivery) => signStates[signStatus] ?? signStates[signatures.none]

/** One delivery of one material. */
export interface SupplierDelivery {
  /** The purchase record. */
  id: number
  /** The purchase line. */
  detailIdEx: number
  purchaseOrderId: number
  orderId: string
  /** One of `purchaseKinds`. */
  purchaseOrderType: number
  categoryNum: string
  supplier: string
  part: string
  templateName: string
  majorColor: string
  signStatus: PurchaseRecord['signStatus']
  receiveWay: CodeOf<typeof receiveWays>
  stripNum: number
  quantity: number
  backNumber: number
  unit: number
  payType: number
  getType: PurchaseLine['getType']
  spaceDifference: number | ''
  testFree: 0 | 1
  shrinkRateTest: 0 | 1
}

/** When it came: on one day, or in the last days up to today. */
export const deliveryTimes = { today: 0, yesterday: 1, threeDays: 2, week: 3, month: 4 } as const

export interface DeliveryFilter {
  dateType: CodeOf<typeof deliveryTimes> | ''
  startTime: string
  endTime: string
  supplierName: string
  orderId: string
  categoryNum: string
  signStatus: '' | `${PurchaseRecord['signStatus']}`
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
  purchaseType: Choice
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
export type LabelledGoods = CountedGoods & { receiveWay: CodeOf<typeof receiveWays> }

/** Deliveries are told in the unit of their purchase. */
export const countedUnit = ({ orderId, unit }: CountedGoods) => (orderId ? unitList[unit] : stockUnit(unit))

/** A fabric or trim that can be labelled. */
export interface LabelMaterial {
  templateName: string
  receiveWay: CodeOf<typeof receiveWays>
}

export interface StripChoice {
  id: number
  num: string
}
