// Applications as the plain pages know them: few fields, and states in words.
import type { Faults } from '../../faults'
import { isPositiveAmount } from '../../numberRules'

interface PlainRow {
  processId: number
  type: string
  createTime: string
  /** "处理中" or "已办结". */
  statusCn: string
}

export interface PlainExpense extends PlainRow {
  detail: string
}

export interface PlainApplication extends PlainRow {
  menuCode: string
  reimbursementType: string
}

export interface PlainDetail {
  type: string
  amount: number | string
  detail: string
  /** The address of a picture. */
  img: string
  createTime: string
}

export interface PlainStep {
  nodeName: string
  isGoto: boolean
}

export interface PlainLog {
  examineDate: string
  examineUserName: string
  examineResultCn: string
  opinion: string
}

/** A node that a new expense passes: one of these people reviews it there. */
export interface ExpenseNode {
  nodeId: number
  nodeName: string
  examinUsers: { id: number; name: string }[]
}

export interface ExpenseFields {
  type: string
  amount: string
  detail: string
  /** Where its voucher lies. */
  img: string
  wfExamineVos: string
}

const incomplete = '请完善信息'

export const faultsInExpense = (
  { type, amount }: Pick<ExpenseFields, 'type' | 'amount'>,
  nodes: readonly ExpenseNode[],
  approvers: Record<number, unknown>,
): Faults => ({
  type: !type && incomplete,
  amount: (!amount && incomplete) || (!isPositiveAmount(amount) && isPositiveAmount.message),
  nodes: !nodes.length && '审核流程出现问题,请联系管理员后稍后再试!',
  ...Object.fromEntries(nodes.map(({ nodeId }) => [`node ${nodeId}`, !approvers[nodeId] && incomplete])),
})
