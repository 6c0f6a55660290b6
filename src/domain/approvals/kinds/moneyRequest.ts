// What somebody writes who wants money: his own back, or a payment to others.
import { Mul } from '../../arithmetic'
import { faultsInLines, type Faults } from '../../faults'
import { faultInNumber, isAmount, isUnsigned } from '../../numberRules'
import type { Choice, Code } from '../../options'
import type { Upload } from '../../uploads'
import { applicationType, type ApplicationDetail } from '../application'
import type { ExpenseLine } from './expense'

export type MoneyType = typeof applicationType.reimbursement | typeof applicationType.payment

/** Whose account the money goes to. */
export interface Payee {
  payee: string
  bank: string
  account: string
}

export interface MoneyLine {
  /** Of a line that is filed again: the one that it was. */
  id?: Code
  /** The bookkeeping entry that it claims; such a line is fixed. */
  entryId?: number
  consumeTime: string
  commonCodeId: Code
  /** The name of that class. */
  commonCode?: string
  amount: string | number
  detail: string
  img: Upload[]
  /** Pictures that are still to be uploaded, for its draft. */
  waiting?: string[]
  /** Of payments: together they make the amount. */
  price?: string
  quantity?: string
}

/** All but its lines. */
export interface MoneyHead extends Payee {
  brandId: Code
  belongTitle: string
  memo: string
}

/** As it is sent; the lines are JSON. */
export interface MoneyFiling extends MoneyHead {
  type: MoneyType
  details: string
  totalAmount: number
}

/** What has been begun and not filed yet. */
export interface MoneyDraft extends MoneyHead {
  type: MoneyType
  id: Code
  payAccountId: Code
  img: string
  attachment: string
  sendMessage: 0 | 1
}

/** A filed one, as applicants find theirs. */
export interface MoneyRequest extends Omit<ApplicationDetail, 'detail' | keyof Payee>, Payee {
  code: string
  templateId: number
  detail: (MoneyLine & ExpenseLine)[]
}

/** Fields are sent as they were typed. */
export interface MoneySearch {
  reimbursementType: MoneyType
  code: string
  belongTitle: string
  /** A class of expenses. */
  type: Choice
  startTime: string
  endTime: string
  status: string[]
  brandId: string
  reimbursementDetail: string
  payee: string
  isPay: Choice
  userId: string
  /** 1: everybody's. */
  display: 0 | 1
  minTotalAmount: string
  maxTotalAmount: string
}

/** What a new line takes from another one. */
export const newLine = ({ consumeTime, commonCodeId, amount, detail, img, price, quantity }: MoneyLine): MoneyLine => ({
  consumeTime,
  commonCodeId,
  amount,
  detail: detail ?? '',
  img: (img ?? []).map(({ id, path, url, name }) => ({ id, path, url, name })),
  price,
  quantity,
})

/** A price and a quantity make the amount. */
export function setAmount(line: MoneyLine) {
  const { price, quantity } = line
  if (price && quantity) line.amount = [price, quantity].every(isUnsigned) ? String(Mul(price, quantity)) : ''
}

/** As they are sent: pictures without their addresses. Only a reimbursement says what its lines were before. */
export const linesText = (type: MoneyType, lines: readonly MoneyLine[]) =>
  JSON.stringify(
    lines.map((line) =>
      type === applicationType.reimbursement ? { ...newLine(line), id: line.id || line.entryId } : newLine(line),
    ),
    (name, value) => (name === 'url' ? undefined : value),
  )

/** Nothing was typed, or the bookkeeping entry is worth nothing. */
const isMissing = (amount: string | number) => amount === '' || amount === 0

/** What is typed is text. An income that is claimed once more brings its number along, which is below 0. */
function faultInFigures({ entryId, amount, price, quantity }: MoneyLine) {
  const wrong = [price, quantity].find((each) => each && !isUnsigned(each))
  if (wrong) return isUnsigned.message
  if (!entryId && !(price && quantity) && amount)
    return faultInNumber(isAmount, typeof amount === 'number' ? Math.abs(amount) : amount)
}

export function faultsInMoney(type: MoneyType, { payee, bank, account }: Payee, lines: readonly MoneyLine[]): Faults {
  const isTwice = ({ entryId }: MoneyLine) => !!entryId && lines.filter((line) => line.entryId === entryId).length > 1
  const pictures = lines.flatMap(({ img }) => (img ?? []).map(({ path }) => path))
  const showsTwice = ({ img }: MoneyLine) =>
    (img ?? []).some(({ path }) => pictures.indexOf(path) !== pictures.lastIndexOf(path))
  const missing = (text: string) => (type === applicationType.payment ? '请填写必要的数据' : text)
  return {
    lines: !lines.length && '请添加列表数据',
    payee: !payee && '请添加收款人姓名',
    bank: !bank && '请添加收款人开户行',
    account: !account && '请添加收款人账号',
    ...faultsInLines(lines, (line) => ({
      commonCodeId: !line.commonCodeId && missing('请选择类别'),
      amount:
        faultInFigures(line) ||
        (isMissing(line.amount) && missing('请输入金额')) ||
        (isTwice(line) && '同一笔记账只能报销一次'),
      img: showsTwice(line) && '同一张图片只能放在一条明细中',
      consumeTime: !line.consumeTime && missing('请选择时间'),
    })),
  }
}
