// Deliveries that the company finishes itself before it inspects them, and how far its work on delivered pieces is.
import type { CodeOf } from '../../options'
import { stateLabel, type StateLabel } from '../../states'
import type { DeliveryFlow } from '../deliveryFlow'

/** Nobody has the work; somebody has it and has registered nothing; and so on. */
export const workStatuses = { unassigned: 0, untouched: 1, underWay: 2, finished: 3 } as const

export type WorkStatus = CodeOf<typeof workStatuses>

export const workStates: Record<WorkStatus, StateLabel> = {
  [workStatuses.unassigned]: stateLabel('未分配'),
  [workStatuses.untouched]: stateLabel('未登记'),
  [workStatuses.underWay]: stateLabel('登记中'),
  [workStatuses.finished]: stateLabel('已完成'),
}

/** A booked delivery, or one that the company finishes itself. */
export interface FinishingFlow extends DeliveryFlow {
  flowStatus: WorkStatus
  qualityNum: string
  /** Submitted for stock-in. */
  confirmQuantity: number
  needEndQuantity: number
  endQualifiedQuantity: number
  endInferiorQuantity: number
  endReworkQuantity: number
}

/** A piece count by SKU and step of the defects or the rework that finishing or inspection has found. */
export interface FaultCount {
  code: string
  type: number
  stepName: string
  inferiorQuantity: number
  reworkQuantity: number
}
