import type { CodeOf } from '../options'

/** Bills that pay an application. */
export const billType = { reimbursement: '5', payment: '6', wages: '8' } as const

export const payType = { inAdvance: 0, ordinary: 2, deposit: 4 } as const

export const payStatus = { open: 0, underWay: 1, paid: 2 } as const

/** Something that the company pays: an order's costs, or an application for money. */
export interface FinanceBill {
  id: number
  num: string
  /** By the table `getBusinessType`. */
  businessType: string
  /** What it pays for; the application, where it is one. */
  refId: number
  payType: CodeOf<typeof payType> | ''
  amount: number
  createTime: string
  payTime: string
  payUserName: string
  payAccountId: number | ''
  /** The account that pays. */
  shortName: string
  defaultPayInfo: string
  payBrandId: number | ''
  payBrandName: string
}
