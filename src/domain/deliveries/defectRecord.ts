// The defects of a delivery: whose fault they are, what becomes of them.
import type { Id } from '../codes/scannedCode'
import { optionTable } from '../options'
import type { StateLabel } from '../states'
import type { DeliveryFlow, DeliveryQuery } from './deliveryFlow'

/** Defective pieces of one SKU that one registration, or the receipt, has found. */
export interface DefectLine {
  reworkInferiorId: number
  registerId: number | ''
  deliveryId: number
  deliveryFlowId: number
  skuId: number
  code: string
  /** A code of `sourceList2`; 0 when the receipt found them. */
  source: 0 | 1 | 2
  type: number | ''
  stepName: string
  registerUserName: string
  inferiorQuantity: number
  confirmedInferior: number
  /** 2: all are confirmed. */
  confirmStatus: 0 | 2
  createTime: string
}

/** 0 nothing confirmed, 1 some, 2 all, 3 the record is closed. */
export type ConfirmStatus = 0 | 1 | 2 | 3

export const confirmStates: Record<0 | 1 | 2, StateLabel> = {
  0: ['未确认', 'refused'],
  1: ['部分确认', 'attention'],
  2: ['全部确认', 'done'],
}

export const examineStates: Record<0 | 2, StateLabel> = { 0: ['未审核', 'refused'], 2: ['已审核', 'done'] }

export const intoDefectStock = '1'

export const defectResults = optionTable([
  { value: intoDefectStock, label: '入库次品仓' },
  { value: '2', label: '工厂拿走，扣款处理' },
  { value: '3', label: '已丢失，做处罚' },
  { value: '4', label: '已报废' },
])

/** 1 all, 2 part, 3 nothing. */
export type Progress = 1 | 2 | 3

export const entryStates: Record<Progress, StateLabel> = {
  1: ['全部入库', 'done'],
  2: ['部分入库', 'attention'],
  3: ['未入库', 'refused'],
}

export const shelvesStates: Record<Progress, StateLabel> = {
  1: ['全部上架', 'done'],
  2: ['部分上架', 'attention'],
  3: ['未上架', 'refused'],
}

export const progressOf = (done: number, all: number): Progress => (!done ? 3 : done < all ? 2 : 1)

/** What the factory says to its defects: 1 nothing yet, 2 agreed, 3 not agreed. */
export type FactoryAnswer = 1 | 2 | 3

export const factoryAnswers: Record<FactoryAnswer, StateLabel> = {
  1: ['未确认', 'refused'],
  2: ['同意', 'done'],
  3: ['不同意', 'attention'],
}

/** What was confirmed at once, with one reason. */
export interface DefectConfirmation {
  id: number
  /** The class of the defects. */
  name: string
  reason: string
  username: string
  createTime: string
}

export interface DefectRecord extends DeliveryFlow {
  inferiorQuantity: number
  inferiorTotal: number
  factoryInferior: number
  selfInferior: number
  inferiorFinishStatus: ConfirmStatus
  /** A code of `defectResults`. */
  inferiorResult: string
  inferiorExamineStatus: 0 | 2
  inferiorExamineUser: string
  inferiorExamineTime: string
  inferiorMemo: string
  inferiorEntryStatus: Progress
  inferiorShelvesStatus: Progress
  factoryInferiorStatus: FactoryAnswer
  productionDeliveryReturnReasonVoList: DefectConfirmation[]
  reason: string
}

export interface DefectQuery extends DeliveryQuery {
  /** "0" open records, "2" closed ones. */
  incomplete?: Id
  /** "5" stands for all that still wait for a confirmation. */
  inferiorFinishStatus?: string
  inferiorEntryStatus?: string
  inferiorShelvesStatus?: string
  inferiorExamineStatus?: Id
  inferiorClassId?: Id
  reason?: string
  inferiorExamineUser?: Id
  confirmUser?: Id
  registerUser?: Id
  inferiorExamineTimeStart?: string
  inferiorExamineTimeEnd?: string
  confirmTimeStart?: string
  confirmTimeEnd?: string
  registerTimeStart?: string
  registerTimeEnd?: string
  sourceType?: Id
  inferiorResult?: string
  factoryInferiorStatus?: Id
}

export interface DefectSums {
  inferiorQuantity: number
  inferiorTotal: number
  factoryInferior: number
  selfInferior: number
}

export interface DefectCounts {
  needConfirm: number
  needEntry: number
  needShelf: number
  total: number
}

export interface DefectClass {
  id: number
  name: string
  child: DefectClass[]
}

/** Whose fault the pieces of a line are. */
export interface ConfirmedLine {
  deliveryId: number
  flowId: number
  inferiorQuantity: Id
  factoryInferior: Id
  selfInferior: Id
  reason: string
  reworkInferiorId: number
}

/** Pieces of a line that turn out to be no defects. */
export interface DefectTurn {
  quantity: Id
  registerId: Id
  reworkInferiorId: Id
  deliveryId: Id
  deliveryFlowId: Id
}

/** The confirmed defects of a delivery, as they go into stock. */
export interface DefectEntry {
  deliveryNum: string
  orderId: string
  purchaseOrderId: number
  flowId: number
  img: string[]
  detail: {
    skuId: number
    deliveryId: number
    code: string
    color: string
    size: string
    inferiorTotal: number
    selfInferior: number
    factoryInferior: number
    inferiorEntry: number
  }[]
}

interface DefectsOfSku {
  purchaseOrderId: number
  flowId: number
  deliveryNum: string
  deliveryId: number
  skuId: number
}

export interface DefectEntryLine extends DefectsOfSku {
  entryQuantity: Id
}

/** Defects in stock that lie on no position yet. */
export interface WaitingDefects extends DefectsOfSku {
  code: string
  color: string
  size: string
  className: string
  img: string
  quantity: number
}

export interface DefectShelfLine extends DefectsOfSku {
  quantity: Id
  depotDetailId: Id
  depotId: Id
}

/** Its factory sees only the defects that are its own. */
export interface FactoryDefects {
  deliveryFlowId: number
  deliveryNum: string
  orderId: string
  productionBatchNum: string
  num: string
  img: string
  factoryInferiorStatus: FactoryAnswer
  detail: { code: string; factoryInferior: number; reason: string }[]
}

export interface FactoryDefectsQuery {
  productionBatchNum?: string
  orderId?: string
  num?: string
  deliveryNum?: string
  factoryInferiorStatus?: Id
}
