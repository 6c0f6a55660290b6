// A bank account into which the company pays one of its people.
import type { StateLabel } from '../states'

export interface PayeeAccount {
  /** Empty until it has been saved. */
  id: number | ''
  payUserName: string
  shortName: string
  payAccount: string
  bank: string
  /** "0" yes, "1" no. */
  isDefault: string
  /** "1" yes, "0" no. */
  isEnable: string
  createTime?: string
  updateTime?: string
}

/** Which accounts are a person's own, in the lists that hold the company's and its partners', too. */
export const personal = 3

export const blankPayeeAccount: PayeeAccount = {
  id: '',
  payUserName: '',
  shortName: '',
  payAccount: '',
  bank: '',
  isDefault: '1',
  isEnable: '1',
}

/** The answers to a question of yes or no, by their codes. */
export const defaultLabels: Record<string, StateLabel> = { 0: ['是', 'done'], 1: ['否', 'attention'] }
export const enabledLabels: Record<string, StateLabel> = { 1: ['启用', 'done'], 0: ['禁用', 'attention'] }

/** What is still to be typed in; the bank only where that has a text. */
export const missingInAccount = (account: PayeeAccount, noBank?: string) => ({
  payUserName: !account.payUserName && '请输入账户名',
  shortName: !account.shortName && '请输入账户简称',
  payAccount: !account.payAccount && '请输入账号',
  bank: !account.bank && noBank,
  isDefault: !account.isDefault && '请选择是否默认',
  isEnable: !account.isEnable && '请选择是否禁用',
})
