import { exact, type Quantity } from '../arithmetic'
import type { Faults } from '../faults'
import { isPositiveAmount } from '../numberRules'
import type { CodeOf } from '../options'
import { stateLabel, type StateLabel } from '../states'

/** Bills that pay an application. */
export const billType = { reimbursement: 5, payment: 6, wages: 8 } as const

/** Bills that pay for goods and work. */
export const purchaseBill = { goods: 0, making: 4 } as const

export const payType = { inAdvance: 0, ordinary: 2, deposit: 4 } as const

export const payStatus = { open: 0, paid: 1 } as const

export const billReview = { waiting: 0, reviewed: 1, finished: 2 } as const

/** Lines can cost parts of a cent; what they come to is paid in whole ones. */
export const payable = (amount: Quantity) => exact(amount).round(2).toNumber()

/** Something that the company pays: an order's costs, or an application for money. */
export interface FinanceBill {
  id: number
  num: string
  /** By the table `getBusinessType`. */
  businessType: number
  /** What it pays for; the application, where it is one. */
  refId: number
  /** The same as people call it. */
  orderId: string
  payType: CodeOf<typeof payType> | ''
  /** Who gets the money: one of these two, or a person. */
  supplier: string
  factoryName: string
  receiverName: string
  receiverAccount: string
  amount: number
  /** Empty until it is paid. */
  actualAmount: number | ''
  examineStatus: CodeOf<typeof billReview>
  payStatus: CodeOf<typeof payStatus>
  createTime: string
  payTime: string
  payUserName: string
  payAccount: string
  payAccountId: number | ''
  /** The account that pays. */
  shortName: string
  defaultPayInfo: string
  payBrandId: number | ''
  payBrandName: string
  /** It pays what the reader has applied for himself: somebody else has to pay it. */
  isOwn?: boolean
}

export const reviewStates: Record<FinanceBill['examineStatus'], StateLabel> = {
  [billReview.waiting]: stateLabel('待审核'),
  [billReview.reviewed]: stateLabel('已审核'),
  [billReview.finished]: stateLabel('完成'),
}

export const payStates: Record<FinanceBill['payStatus'], StateLabel> = {
  [payStatus.open]: stateLabel('未支付'),
  [payStatus.paid]: stateLabel('已支付'),
}

/** How a bill was paid, as it is typed. */
export interface Payment {
  payUserName: string
  payAccount: string
  receiverName: string
  receiverAccount: string
  actualAmount: string | number
}

export const faultsInPayment = ({ payUserName, payAccount, actualAmount }: Payment): Faults<keyof Payment> => ({
  payUserName: !payUserName && '请输入付款方名称',
  payAccount: !payAccount && '请输入付款方账号',
  actualAmount: String(actualAmount)
    ? !isPositiveAmount(actualAmount) && '实际支付金额须大于0，最多两位小数'
    : '请输入实际支付金额',
})
