// The defects of a delivery: whose fault they are, what becomes of them.
import type { Id } from '../../id'
import { optionTable, type Choice, type CodeOf } from '../../options'
import type { defectSources } from '../../production/options'
import { openOrDone, stateLabel, type StateLabel } from '../../states'
import type { DeliveryFlow, DeliveryQuery } from '../deliveryFlow'
import type { FactoryAnswer } from './factoryDefects'

/** Defective pieces of one SKU that one registration, or the receipt, has found. */
export interface DefectLine {
  reworkInferiorId: number
  registerId: number | ''
  deliveryId: number
  deliveryFlowId: number
  skuId: number
  code: string
  source: CodeOf<typeof defectSources>
  type: number | ''
  stepName: string
  registerUserName: string
  inferiorQuantity: number
  confirmedInferior: number
  /** Whether all are confirmed. */
  confirmStatus: CodeOf<typeof openOrDone>
  createTime: string
}

/** How much of the defects is confirmed, until the record is closed. */
export const confirmStatuses = { nothing: 0, part: 1, all: 2, closed: 3 } as const
export type ConfirmStatus = CodeOf<typeof confirmStatuses>

export const confirmStates: Record<Exclude<ConfirmStatus, typeof confirmStatuses.closed>, StateLabel> = {
  [confirmStatuses.nothing]: stateLabel('未确认'),
  [confirmStatuses.part]: stateLabel('部分确认'),
  [confirmStatuses.all]: stateLabel('全部确认'),
}

export const defectExamineStates: Record<CodeOf<typeof openOrDone>, StateLabel> = {
  [openOrDone.open]: stateLabel('未审核'),
  [openOrDone.done]: stateLabel('已审核'),
}

export const intoDefectStock = 1

export const defectResults = optionTable([
  { value: intoDefectStock, label: '入库次品仓' },
  { value: 2, label: '工厂拿走，扣款处理' },
  { value: 3, label: '已丢失，做处罚' },
  { value: 4, label: '已报废' },
])

/** How much has come into stock, or onto a shelf. */
export const progress = { all: 1, part: 2, nothing: 3 } as const
type Progress = CodeOf<typeof progress>

export const entryStates: Record<Progress, StateLabel> = {
  [progress.all]: stateLabel('全部入库'),
  [progress.part]: stateLabel('部分入库'),
  [progress.nothing]: stateLabel('未入库'),
}

export const shelvesStates: Record<Progress, StateLabel> = {
  [progress.all]: stateLabel('全部上架'),
  [progress.part]: stateLabel('部分上架'),
  [progress.nothing]: stateLabel('未上架'),
}

export const progressOf = (done: number, all: number): Progress =>
  !done ? progress.nothing : done < all ? progress.part : progress.all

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
  inferiorResult: Choice
  inferiorExamineStatus: CodeOf<typeof openOrDone>
  inferiorExamineUser: string
  inferiorExamineTime: string
  inferiorMemo: string
  inferiorEntryStatus: Progress
  inferiorShelvesStatus: Progress
  factoryInferiorStatus: FactoryAnswer
  productionDeliveryReturnReasonVoList: DefectConfirmation[]
  reason: string
}

/** In place of a stage it finds all deliveries with defects. */
export const withDefects = 11

/** Finds all records that still wait for a confirmation. */
export const notAllConfirmed = '5'

export interface DefectQuery extends DeliveryQuery {
  /** A code of `openOrDone`: open records, or closed ones. */
  incomplete?: Id
  /** Or `notAllConfirmed`. */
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
  inferiorResult?: Choice
  factoryInferiorStatus?: Id
}

export interface DefectSums {
  inferiorQuantity?: number
  inferiorTotal?: number
  factoryInferior?: number
  selfInferior?: number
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
