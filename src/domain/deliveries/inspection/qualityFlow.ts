// The inspection of a delivery.
import type { Id } from '../../id'
import type { CodeOf } from '../../options'
import type { AssignedStep, AssignedWork, GoodsInWork } from '../../production/pieceWork/stepProgress'
import { openOrDone, stateLabel, type StateLabel } from '../../states'
import type { DeliveryFlow, DeliveryQuery } from '../deliveryFlow'
import type { WorkStatus } from './finishing'

/** What the pages of registered work are opened with for an inspection; else they show finishing. */
export const ofInspection = 1

/** A hung one waits for something, and can't be finished. */
export const hangStatuses = { goesOn: 1, hung: 2 } as const
type HangStatus = CodeOf<typeof hangStatuses>

export const hangStates: Record<HangStatus, StateLabel> = {
  [hangStatuses.goesOn]: stateLabel('未挂单'),
  [hangStatuses.hung]: stateLabel('已挂单'),
}

export const spotCheckStates: Record<CodeOf<typeof openOrDone>, StateLabel> = {
  [openOrDone.open]: stateLabel('未抽检'),
  [openOrDone.done]: stateLabel('已抽检'),
}

export interface QualityFlow extends DeliveryFlow {
  deliveryFlowId: number
  qualityNum: string
  flowStatus: WorkStatus
  hangStatus: HangStatus
  hangReason: string
  spotCheckStatus: CodeOf<typeof openOrDone>
  memo: string
  /** Its steps, joined by ",". */
  stepName: string
  /** Taken into inspection, and found good by its last step. */
  needQuantityNumber: number
  needEntryStock: number
  inferiorQuantity: number
  reworkQuantity: number
  entryQuantity: number
  /** Submitted for stock-in: above 0 the inspection can't be rolled back. */
  confirmQuantity: number
  /** Received but not inspected, and good but not in stock. */
  differencesQuantity: number
  entryDiff: number
}

export interface QualityQuery extends DeliveryQuery {
  /** A code of `openOrDone`. */
  tableStatus?: Id
  hangStatus?: Id
  /** Ids, joined by ",". */
  hangReason?: string
  spotCheckStatus?: Id
  needQuantityNumberStart?: Id
  needQuantityNumberEnd?: Id
  differencesQuantityStart?: Id
  differencesQuantityEnd?: Id
  entryDiffStart?: Id
  entryDiffEnd?: Id
}

/** One SKU in inspection, or in finishing, with all that was counted of it. */
export interface InspectedGoods extends GoodsInWork {
  skuId: number
  deliveryId: number
  deliveryNum: string
  orderId: string
  position: string
  zone: string
  deliverySkuNum: string
  qualityId: number
  productionQualityFlowDetailId: number
  needQuantityNumber: number
  entryQuantity: number
  deliveryQualifiedQuantity: number
  deliveryInferiorQuantity: number
  qualityQualifiedQuantity: number
  qualityInferiorQuantity: number
  qualityReworkQuantity: number
  /** Confirmed of what the receipt found: above 0 its count stays. */
  inferiorCount: number
  reworkCount: number
  step: InspectedStep[]
}

export interface InspectedStep extends AssignedStep {
  /** Or `noStep`: it is the last one. */
  nextStepId: number
  /** Defects and rework that were confirmed since: above 0 their counts stay. */
  inferiorConfirmCount: number
  reworkConfirmCount: number
  registerUser: InspectingWorker[]
}

export interface InspectingWorker extends AssignedWork {
  lastRegisterTime: string
  /** 1 once his good pieces were submitted for stock-in; `entryQty` have come in. */
  isEntry: 0 | 1
  entryQty: number
  inferiorConfirmCount: number
  reworkConfirmCount: number
}

/** What is corrected of a SKU's counts. */
export interface SkuCorrection {
  qualityFlowFlowId: Id
  skuId: Id
  quantity: Id
  deliveryFlowId?: Id
  productionStepId?: Id
  nextStepId?: Id
}

/** What is cleared of a SKU: all, the work of some steps, or that of some workers at them. */
export interface SkuClearing {
  qualityFlowFlowId: Id
  skuId: Id
  deliveryFlowId: Id
  deliveryId: Id
  qualityId: Id
  productionQualityFlowDetailId: Id
  /** Joined by ",". */
  steps: string
  userIds: string
}

/** Corrected counts of a delivery, each a JSON list, or empty where nothing changed. */
export interface CountCorrections {
  flowId: Id
  needStr: string
  deliveryStr: string
  qualityStr: string
  feiStepStr: string
}

/** Those of one worker. */
export interface WorkCorrection {
  feiStepId: Id
  receiveQuantity: Id
  quantity: Id
  inferiorQuantity: Id
  reworkQuantity: Id
  finishStatus: Id
  stepFinishStatus: Id
  createTime: string
}
