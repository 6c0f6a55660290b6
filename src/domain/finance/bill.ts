/** Something that the company pays: an order's costs, or an application for money. */
export interface FinanceBill {
  id: number
  num: string
  /** By the table `getBusinessType`. */
  businessType: string
  /** What it pays for; the application, where it is one. */
  refId: number
  /** 0 in advance, 2 ordinary, 4 deposit. */
  payType: 0 | 2 | 4 | ''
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
