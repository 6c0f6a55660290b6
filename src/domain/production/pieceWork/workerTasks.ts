// What a worker finds to do: his own steps, and those of a ticket that he has scanned.
import type { Quantity } from '../../arithmetic'
import type { Id } from '../../id'
import type { WorkbenchStep, WorkshopStep } from './feiStep'

/** What a worker looks for: other codes than those of a step's own status. */
export const workshopTasks = { notReceived: 2, finished: 3, unfinished: 4 } as const

export interface WorkshopFilter {
  /** A code of `workshopTasks`. */
  status: number
  categoryNum: string
  /** A whole production order's number. */
  batchNum?: string
}

/** A step of his in the workshop. */
export interface WorkshopTask extends WorkshopStep {
  feiStepId: number
  feiId: number
  /** The production order. */
  id: number
  feiNum: string
  /** The bundle's number, and its pieces. */
  feiNumber: number
  feiQuantity: number
  bed: number | ''
  orderId: string
  batchNum: string
  categoryNum: string
  color: string
  size: string
  stepName: string
}

/** A step of a ticket; nobody's while `username` is empty. */
export interface TicketStep extends WorkshopStep {
  /** The production step. */
  id: number
  name: string
  type: number
  /** Empty while it isn't open to workers. */
  price: number | ''
  username: string
  isRegister: number
  feiStepId: number | ''
}

export interface ScannedTicket {
  id: number
  num: string
  name: string
  categoryNum: string
  orderId: string
  deliveryDate: string
  color: string
  size: string
  number: number
  bed: number | ''
  quantity: number
  /** The hand-over that brought it to the workshop. */
  flowId: number | ''
  skuNum: { code: string; quantity: number }[]
  steps: TicketStep[]
}

export const anyWorkbenchTask = {
  categoryNum: '',
  orderId: '',
  batchNum: '',
  startTime: '',
  endTime: '',
  listStepName: '',
}

/** `finishStatus` is a code of `feiStepStates`, or empty for all; `stepType` tells the workbench. */
export type WorkbenchFilter = typeof anyWorkbenchTask & { finishStatus: number | ''; stepType: number }

/** A step of his at the tail, in finishing or in inspection. */
export interface WorkbenchTask extends WorkbenchStep {
  feiStepId: number
  feiStepStatus: number
  stepName: string
  /** All steps of the list, joined by ",". */
  listStepName: string
  img: string
  categoryId: number
  categoryNum: string
  skuId: number
  code: string
  color: string
  size: string
  orderId: string
  batchNum: string
  createTime: string
  depotName: string
  depotPosition: string
  flowId: number
  outBatchId: number
  productionOrder: number
}

type Registered = 'registerQuantity' | 'registerInferiorQuantity' | 'registerReworkQuantity'

/** The tail's list names the registered pieces in its own way. */
export type TailTask = Omit<WorkbenchTask, Registered> &
  Record<'quantity' | 'inferiorQuantity' | 'reworkQuantity', number>

/** How good work on a step looks. */
export interface WorkStandard {
  attentions: string
  correctExamples: { url: string }[]
  incorrectExamples: { url: string }[]
  memo: string
}

/** One registration of work on a step. */
export interface WorkRegister {
  feiStepId: number
  qualifiedQuantity: Quantity
  inferiorQuantity: Quantity
  reworkQuantity: Quantity
}

/** A step of a hand-over or delivery, and what was done of it: a row for each SKU. */
export interface StepWork {
  id: number
  name: string
  /** Empty while it isn't open to workers. */
  price: number | ''
  technical: string
  detail: {
    id: number
    /** The SKU's code. */
    num: string
    registerUser: number | ''
    registerUserName: string
    isRegister: 0 | 1
    registrableQuantity: number
    receiveQuantity: number
    quantity: number
    inferiorQuantity: number
    reworkQuantity: number
  }[]
}

/** Names a SKU's work at a step. */
export interface PlacedWork {
  /** The SKU; the fei ticket in the workshop. */
  feiId: Id
  productionStepId: Id
  /** The hand-over, or the delivery flow. */
  productionOrderId: Id
  type: Id
}

/** Registers work there: all that could be received has been. */
export interface PlacedRegister extends PlacedWork {
  registrableQuantity: Quantity
  receiveQuantity: Quantity
  quantity: Quantity
  inferiorQuantity: Quantity
  reworkQuantity: Quantity
}

/** What the last step of an inspection has done of a SKU, and who has it. */
export interface InspectedSku {
  code: string
  color: string
  size: string
  img: string
  quantity: number
  /** Joined by ",". */
  username: string
}
