// What approvers send. Lists travel as texts: ids and codes joined by ",", pictures and files as JSON.
import type { Choice, Code, CodeOf } from '../options'
import type { verdict } from './process'

export type Decision = CodeOf<typeof verdict>

/** The name of the pickers for approvers and copies in the settings that tell whom a picker offers. */
export const approverPicker = '审批人'

/** What somebody writes about an application. */
export const remark = { comment: 1, review: 2 } as const
export type Remark = CodeOf<typeof remark>

/** The server's code for a review that has to wait until all lent garments are known. */
export const samplesMissing = 10001

/** Whether added approvers review before the one who has added them, or after him. */
export const signing = { before: 1, after: 2 } as const

/** The node that the reviewer saw the application at; the server refuses when it has moved on. */
interface Place {
  processId: number
  nodeId: Code
  sort: Code
}

export interface Review extends Place {
  examineResult: Decision
  opinion: string
  img?: string
  attachment?: string
}

/** An application that is decided on together with others. Not every list knows the node where it stands. */
export interface Reviewed {
  type: number
  processId: number
  totalAmount: string | number
  nowProcessNodeId?: Code
}

export interface BatchReview {
  /** One of the two tells which ones. */
  nowProcessNodeIds?: string
  processIds?: string
  examineResult: Decision
  opinion: string
  img: string
}

/** With a reminder for colleagues, if the approver wants one. */
export interface NodeAction extends Place {
  templateId: Code
  version: Code
  reimbursementId: number
  userIds?: string
  notifyWay?: string
  popoutStyle?: string
}

/** Back to an earlier node, which the place names. */
export interface Return extends NodeAction {
  opinion: string
}

export interface AddedSigners extends NodeAction {
  addUsers: string
  /** A code of `signing`. */
  addExamineWay?: Choice
  addSignComment?: string
}

export interface Transfer extends NodeAction {
  transferUser: string
}

/** An earlier node that an application can go back to. */
export interface ReturnTarget {
  nodeId: number
  name: string
  sort: number
  /** Its approvers: ids, joined by ",". */
  examineUserId: string
}

export interface NewComment {
  processId: number
  nodeId: Code
  processNodeId: Code
  content: string
  img: string
  attachment: string
}

/** Pieces of a SKU that are to be lent and are not yet known as sample garments. */
export interface MissingSample {
  skuCode: string
  quantity: number
}
