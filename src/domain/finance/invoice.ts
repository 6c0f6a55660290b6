// Invoices that the company receives for what it buys.
import { accAdd, exact, sumBy, type Quantity } from '../arithmetic'
import type { Faults } from '../faults'
import { isAmount, isBetween, isTyped, isUnsigned } from '../numberRules'
import { optionRows, type Choice } from '../options'

export interface InvoiceLine {
  id?: number
  /** -1: it is to be deleted. */
  invoiceId?: number
  name: string
  unit: string
  quantity: Quantity
  /** Without tax. */
  price: Quantity
  /** In percent. */
  taxRate: Quantity
  amount: Quantity
  taxPrice: Quantity
  taxedAmount: Quantity
}

export const blankLine: InvoiceLine = {
  name: '',
  unit: '',
  quantity: '',
  price: '',
  taxRate: '',
  amount: '',
  taxPrice: '',
  taxedAmount: '',
}

const sums = { amount: '' as Quantity, taxPrice: '' as Quantity, taxedAmount: '' as Quantity }

/** What stands on the invoice or is noted of it; `code` is the tax office's, `num` the invoice's own number. */
export const invoiceTexts = {
  img: '',
  invoiceStatus: '' as number | '',
  contractStatus: '' as number | '',
  deliveryStatus: '' as number | '',
  type: '' as number | '',
  code: '',
  num: '',
  invoiceTime: '',
  useableAmount: '',
  useableStatus: '' as number | '',
  buyerName: '',
  taxpayNumberBuyer: '',
  buyerAddress: '',
  buyerPhone: '',
  buyerBankBranch: '',
  buyerBankAccount: '',
  sellerName: '',
  taxpayNumberSeller: '',
  sellerAddress: '',
  sellerPhone: '',
  sellerBankBranch: '',
  sellerBankAccount: '',
  payee: '',
  reChecker: '',
  drawer: '',
  memo: '',
  checkCode: '',
}

export type InvoiceText = keyof typeof invoiceTexts

export type InvoiceFields = typeof invoiceTexts & typeof sums & { invoiceDetailList: InvoiceLine[] }

export interface Invoice extends InvoiceFields {
  id: number
  /** What the tax office answered. */
  verificationMessage: string
  createTime: string
}

export const invoiceStatusFun = optionRows([
  { value: 0, label: '未到票(空)' },
  { value: 1, label: '完成(已收票无误)' },
  { value: 2, label: '采购跟单已催票' },
  { value: 3, label: '财务已催票' },
  { value: 4, label: '开错重开中' },
  { value: 5, label: '疫情已开未取' },
])

/** Of contracts, and of delivery notes. */
export const contractStatusFun = optionRows([
  { value: 0, label: '未收到(空)' },
  { value: 1, label: '完成(已齐全)' },
  { value: 2, label: '需重新提供' },
  { value: 3, label: '采购跟单已催' },
  { value: 4, label: '财务已催' },
])

export const invoiceType = optionRows([
  { value: 0, label: '纸质专票' },
  { value: 1, label: '电子专票' },
  { value: 2, label: '纸质普票' },
  { value: 3, label: '电子普票' },
  { value: 4, label: '通用机打发票' },
  { value: 5, label: '电子发票(专用发票)' },
  { value: 6, label: '电子发票(普通发票)' },
  { value: 7, label: '通行费电子普票' },
  { value: 8, label: '区块链发票' },
  { value: 9, label: '数电票（增值税专用发票）' },
  { value: 10, label: '数电票（普通发票）' },
])

export const writeOffStatusFun = optionRows([
  { value: 0, label: '未核销' },
  { value: 1, label: '部分核销' },
  { value: 2, label: '已核销' },
])

/** The invoice is there and right. */
export const complete = 1

export const blankInvoice = (): InvoiceFields => ({
  ...invoiceTexts,
  ...sums,
  invoiceStatus: complete,
  invoiceDetailList: [],
})

const toCents = (amount: Quantity) => exact(amount).toFixed(2)

/** What the amounts of a line follow from. */
export const lineFigures = [
  { key: 'quantity', label: '数量' },
  { key: 'price', label: '单价(不含税)' },
  { key: 'taxRate', label: '税率(%)' },
] as const

export type LineFigure = (typeof lineFigures)[number]['key']

/** A figure was typed: the amounts follow. Freight and discounts have an amount alone, which stays. */
export function withAmounts(line: InvoiceLine, typed: LineFigure = 'quantity'): InvoiceLine {
  const { quantity, price, taxRate } = line
  if (![quantity, price, taxRate].every(isFigure)) return line
  const isCounted = typed !== 'taxRate' && isTyped(quantity) && isTyped(price)
  const amount = isCounted ? toCents(exact(quantity).times(exact(price)).toNumber()) : line.amount
  const isTaxed = typed === 'taxRate' || isTyped(taxRate)
  const taxPrice = isTaxed ? toCents(exact(amount).times(exact(taxRate)).div(100).toNumber()) : line.taxPrice
  return { ...line, amount, taxPrice, taxedAmount: accAdd(amount, taxPrice) }
}

export const longestUnit = 5

/** Invoices that cancel others count below 0. */
const signless = (typed: Quantity) => String(typed).replace(/^-/, '')
const isFigure = (typed: Quantity) => !isTyped(typed) || isUnsigned(signless(typed))

const lineAmounts = [
  { key: 'amount', label: '不含税金额' },
  { key: 'taxPrice', label: '税额' },
  { key: 'taxedAmount', label: '含税金额' },
] as const

export const faultInLine = (line: InvoiceLine) =>
  (line.unit ?? '').length > longestUnit ? '单位长度不能超过5' : faultInFigures(line)

/** A unit counts only where it is typed: invoices are also read from pictures. */
function faultInFigures(line: InvoiceLine) {
  const wrong = [...lineFigures, ...lineAmounts].find(({ key }) => !isFigure(line[key]))
  if (wrong) return `${wrong.label}只能输入数字`
  if (isTyped(line.taxRate) && !isBetween(line.taxRate, 0, 100)) return '税率(%)只能在0到100之间'
}

/** An invoice is worth what its lines are. */
export const sumsOf = (lines: readonly InvoiceLine[]) => ({
  amount: sumBy(lines, 'amount'),
  taxPrice: sumBy(lines, 'taxPrice'),
  taxedAmount: sumBy(lines, 'taxedAmount'),
})

/** Lines without a name are none, unless there is money on them. */
const linesIn = ({ invoiceDetailList }: InvoiceFields) =>
  invoiceDetailList.filter(({ name, amount }) => name || Number(amount))

/** What can still be written off is a part of the invoice. */
function faultInUseable(useable: string, total: number) {
  if (!isTyped(useable)) return
  if (!isAmount(signless(useable))) return '可核销金额只能输入数字，最多两位小数'
  const [least, most] = [Math.min(0, total), Math.max(0, total)]
  if (Number(useable) < least || Number(useable) > most) return '可核销金额不能超过含税金额'
}

export const faultsInInvoice = (invoice: InvoiceFields): Faults => ({
  num: !invoice.num && '请输入发票号码',
  buyerName: !invoice.buyerName && '请输入买家名称',
  sellerName: !invoice.sellerName && '请输入卖家名称',
  lines:
    !linesIn(invoice).length || linesIn(invoice).some(({ name }) => !name)
      ? '请填写品名相关信息'
      : linesIn(invoice).map(faultInFigures).find(Boolean),
  useableAmount: faultInUseable(invoice.useableAmount, sumsOf(linesIn(invoice)).taxedAmount),
})

/** Numbers are printed in groups: however one is typed, it is the same invoice. */
const withoutBlanks = (number: string) => number.replace(/\s/g, '')

/** How an invoice leaves the phone. Stored lines that are gone from it are marked, so that the server deletes them. */
export function sentInvoice(invoice: InvoiceFields, stored: readonly InvoiceLine[] = []) {
  const lines = linesIn(invoice)
  const gone = stored.filter(({ id }) => !lines.some((line) => line.id === id))
  const { amount, taxPrice, taxedAmount } = sumsOf(lines)
  return {
    ...Object.fromEntries(Object.keys(invoiceTexts).map((name) => [name, invoice[name as InvoiceText] ?? ''])),
    num: withoutBlanks(invoice.num),
    code: withoutBlanks(invoice.code ?? ''),
    invoiceTime: (invoice.invoiceTime ?? '').replace(/[ T].*/, ''),
    amount,
    taxPrice,
    taxedAmount,
    totalAmount: amount,
    businessType: 0,
    invoiceDetailList: JSON.stringify([...lines, ...gone.map((line) => ({ ...line, invoiceId: -1 }))]),
  } as SentInvoice
}

export type SentInvoice = typeof invoiceTexts &
  typeof sums & { totalAmount: Quantity; businessType: Choice; invoiceDetailList: string }

export const anyInvoice = {
  num: '',
  invoiceStatus: '' as Choice,
  type: '' as Choice,
  useableStatus: '' as Choice,
  invoiceTimeStart: '',
  invoiceTimeEnd: '',
  createTimeStart: '',
  createTimeEnd: '',
}
