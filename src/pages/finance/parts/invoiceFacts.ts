// The fields of an invoice: for its form and its card the same, in the same order.
import {
  contractStatusFun,
  invoiceStatusFun,
  invoiceType,
  writeOffStatusFun,
  type InvoiceText,
} from '@/domain/finance/invoice'
import { isSameCode, type Choice, type Option } from '@/domain/options'

/**
 * A field with choices holds the code of one of them, one without holds free text. The choices are
 * a function, so they are looked up when needed and not when the module loads. The modes are
 * values of the HTML inputmode attribute.
 */
interface Field {
  key: InvoiceText
  label: string
  choices?: () => Option[]
  mode?: 'decimal' | 'tel'
  long?: boolean
}

/** How far it is, and what stands at its head. */
export const headFields: Field[] = [
  { key: 'invoiceStatus', label: '发票状态', choices: invoiceStatusFun },
  { key: 'contractStatus', label: '合同状态', choices: contractStatusFun },
  { key: 'deliveryStatus', label: '送货单状态', choices: contractStatusFun },
  { key: 'type', label: '发票类型', choices: invoiceType },
  { key: 'code', label: '发票代码' },
  { key: 'num', label: '发票号码' },
]

export const writeOffFields: Field[] = [
  { key: 'useableAmount', label: '可核销金额', mode: 'decimal' },
  { key: 'useableStatus', label: '核销状态', choices: writeOffStatusFun },
]

/**
 * The order of the array is the order in which the fields appear, so a new one belongs next to its
 * party. Account numbers have the same mode as phone numbers.
 */
export const partyFields: Field[] = [
  { key: 'buyerName', label: '买方名称' },
  { key: 'taxpayNumberBuyer', label: '纳税人识别码' },
  { key: 'buyerAddress', label: '买方地址', long: true },
  { key: 'buyerPhone', label: '买方电话', mode: 'tel' },
  { key: 'buyerBankBranch', label: '买方开户行' },
  { key: 'buyerBankAccount', label: '买方开户行账号', mode: 'tel' },
  { key: 'sellerName', label: '卖方名称' },
  { key: 'taxpayNumberSeller', label: '销售方纳税人识别码' },
  { key: 'sellerAddress', label: '卖方地址', long: true },
  { key: 'sellerPhone', label: '卖方号码', mode: 'tel' },
  { key: 'sellerBankBranch', label: '卖方开户行' },
  { key: 'sellerBankAccount', label: '卖方开户行账号', mode: 'tel' },
  { key: 'payee', label: '收款人' },
  { key: 'reChecker', label: '复核人' },
  { key: 'drawer', label: '开票人' },
  { key: 'memo', label: '备注', long: true },
  { key: 'checkCode', label: '校验码', long: true },
]

/**
 * Codes are compared with isSameCode and not by strict equality. A code that is not among the
 * choices gives an empty text, never undefined, and where two choices share a code the first one
 * counts.
 */
export const labelOf = (choices: () => Option[], code: Choice) =>
  choices().find(({ value }) => isSameCode(value, code))?.label ?? ''
