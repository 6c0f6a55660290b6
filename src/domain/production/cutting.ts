// The cutting step of an order: who cuts, and how much was cut. It is for the whole order, not for one bundle.
import type { Id } from '../id'
import type { stepTypes } from './order'

/** Whom the step is given to; nobody yet when `registerUser` is empty. */
export interface CutterAssignment {
  productionStepId: number
  name: string
  registerUser: number | ''
  feiStepId: number | ''
  /** A code of `openOrDone`. */
  stepFinishStatus: number
}

/** The assignment as it is stored: one without its `feiStepId` is new. */
export interface CutterLine {
  productionStepId: number
  feiId: ''
  registerUser: number
  type: (typeof stepTypes)['cutting']
  productionOrder: Id
  feiStepId: number | ''
}

export interface Cutter {
  userId: number
  username: string
  /** The pieces that the order's bundles hold. */
  quantity: number
}

export interface CutFinish {
  id: Id
  bedFinishNumber: Id
  outBatchId: Id
  /** The cutters' ids, joined by ",". */
  bedCutter: string
  /** JSON: a line for each cutter and step, each with all finished pieces. */
  feiSteps: string
}

/** A cutter's order that is still to be cut, or is done. */
export interface CutTask {
  feiStepId: number
  img: string
  stepName: string
  batchNum: string
  orderId: string
  categoryNum: string
}

export interface CutTaskFilter {
  /** 0 open, 2 finished. */
  finishStatus: number | string
  batchNum: string
  orderId: string
  categoryNum: string
  stepName: string
  createTimeStart: string
  createTimeEnd: string
}
