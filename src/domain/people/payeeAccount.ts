// A bank account into which the company pays one of its people.
import { isTyped } from '../numberRules'
import type { Choice } from '../options'
import { stateLabel, type StateLabel } from '../states'

export const byDefault = { yes: 0, no: 1 } as const

/** Whether it can be chosen. */
export const usable = { yes: 1, no: 0 } as const

export interface PayeeAccount {
  /** Empty until it has been saved. */
  id: number | ''
  payUserName: string
  shortName: string
  payAccount: string
  bank: string
  /** A code of `byDefault`. */
  isDefault: Choice
  /** A code of `usable`. */
  isEnable: Choice
  createTime?: string
  updateTime?: string
}

/** Whose an account is, in the lists that hold those of all. */
export const accountOwner = { company: 0, supplier: 1, factory: 2, person: 3 } as const

export const blankPayeeAccount: PayeeAccount = {
  id: '',
  payUserName: '',
  shortName: '',
  payAccount: '',
  bank: '',
  isDefault: byDefault.no,
  isEnable: usable.yes,
}

export const defaultLabels: Record<string, StateLabel> = {
  [byDefault.yes]: ['是', 'done'],
  [byDefault.no]: ['否', 'idle'],
}
export const enabledLabels: Record<string, StateLabel> = {
  [usable.yes]: stateLabel('启用'),
  [usable.no]: stateLabel('禁用'),
}

/** What is still to be typed in; the bank only where that has a text. */
export const missingInAccount = (account: PayeeAccount, noBank?: string) => ({
  payUserName: !account.payUserName && '请输入账户名',
  shortName: !account.shortName && '请输入账户简称',
  payAccount: !account.payAccount && '请输入账号',
  bank: !account.bank && noBank,
  isDefault: !isTyped(account.isDefault) && '请选择是否默认',
  isEnable: !isTyped(account.isEnable) && '请选择是否禁用',
})
