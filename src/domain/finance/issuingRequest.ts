/*
 * Describes a request that finance write an invoice for a customer's order, from the blank form to
 * what is sent. The form's fields take their type from the blank request, so a field added there
 * also reaches the stored request and the check. The type of title steers both later steps:
 * faultsInIssuing asks a company for its tax number, and sentRequest drops a person's company
 * details.
 */
import type { Faults } from '../faults'
import { isPositiveAmount, isTyped } from '../numberRules'
import type { Choice } from '../options'
import { stateLabel, type StateLabel } from '../states'

/** Whom an invoice is written to. */
export const titleTypes = { person: 1, company: 2 } as const

export const titleTypeChoices = [
  { value: titleTypes.person, label: '个人或事业单位' },
  { value: titleTypes.company, label: '企业' },
]

/**
 * A type that is not chosen yet counts as a company, so a blank form lacks a tax number as well as
 * a type.
 */
export const isForCompany = ({ type }: { type: Choice }) => type !== titleTypes.person

/** What is registered: finance shall write an invoice for a customer's order. */
export const blankIssuingRequest = {
  brandId: '' as number | '',
  orderCode: '',
  customerCode: '',
  amount: '' as number | string,
  type: '' as number | '',
  invoiceTitle: '',
  taxCode: '',
  depositBank: '',
  bankAccount: '',
  enterpriseAddress: '',
  phone: '',
  receiveMail: '',
  specialDemand: '',
}

export type IssuingFields = typeof blankIssuingRequest

export const issuing = { open: 0, issued: 1 } as const

export interface IssuingRequest extends IssuingFields {
  id: number
  status: number
  brand: string
  createTime: string
  createUserName: string
  /** The day and number of the invoice. */
  invoiceDay: string
  code: string
}

export const issuingStates: Record<number, StateLabel> = {
  [issuing.open]: stateLabel('未开票'),
  [issuing.issued]: stateLabel('已开票'),
}

export const anyIssuingRequest = {
  brandId: '' as number | '',
  orderCode: '',
  customerCode: '',
  invoiceTitle: '',
  taxCode: '',
  phone: '',
  createUserId: '',
  createTimeStart: '',
  createTimeEnd: '',
  status: '' as Choice,
}

/**
 * A field without a fault holds false. The amount has two faults: one when it is blank, another
 * when it is typed but not above 0.
 */
export const faultsInIssuing = (request: IssuingFields): Faults<keyof IssuingFields> => ({
  brandId: !request.brandId && '请选择品牌/店铺',
  orderCode: !request.orderCode && '请输入需开票订单号',
  customerCode: !request.customerCode && '请输入客户id',
  amount: isTyped(request.amount)
    ? !isPositiveAmount(request.amount) && '开票金额须大于0，最多两位小数'
    : '请输入需开开票金额',
  type: !isTyped(request.type) && '请选择抬头类型',
  invoiceTitle: !request.invoiceTitle && '请输入发票抬头',
  taxCode: isForCompany(request) && !request.taxCode && '请输入税号',
  receiveMail: !request.receiveMail && '请输入收票邮箱',
})

/** A person has no bank and no tax number here. */
export function sentRequest(request: IssuingFields): Partial<IssuingFields> {
  // A company's request is handed back as the same object, not a copy.
  if (isForCompany(request)) return request
  // What was typed before switching to a person is left out here, as absent keys rather than
  // blanks; the phone stays.
  const { taxCode: _tax, depositBank: _bank, bankAccount: _account, enterpriseAddress: _place, ...fields } = request
  return fields
}
