/*
 * Describes finished work that the office types in, the filter for finding it and the rules for a
 * new entry. The rules look at each field by itself and answer with a message, or with false or
 * undefined where nothing is wrong.
 */
import type { Faults } from '../../faults'
import { isPositive, isPositiveWhole, isSignedAmount } from '../../numberRules'

/** Finished work that the office types in, without a share of the shop floor. */
export interface EnteredWork {
  registerId: number
  skuId: number
  code: string
  stepName: string
  qualifiedQuantity: number
  price: number | ''
  registerUser: number
  registerUserName: string
  /** When it was finished, and when it was begun. */
  createTime: string
  receiveTime: string
  addUserName: string
  addTime: string
}

export interface TypedWorkEntry {
  registerUser: number | string
  /** The worker's name; only with a new entry. */
  registerUserStr?: string
  skuId: number | string
  /** The step's name and type. */
  name: string
  type: number | string
  qualifiedQuantity: number | string
  price: number | string
  receiveTime: string
  registerTime: string
}

export interface EnteredWorkFilter {
  registerUser: number | string
  name: string
  code?: string
  createTimeStart: string
  createTimeEnd: string
  receiveTimeStart: string
  receiveTimeEnd: string
  addTimeStart: string
  addTimeEnd: string
}

export const anyEnteredWork: EnteredWorkFilter = {
  code: '',
  registerUser: '',
  name: '',
  createTimeStart: '',
  createTimeEnd: '',
  receiveTimeStart: '',
  receiveTimeEnd: '',
  addTimeStart: '',
  addTimeEnd: '',
}

/**
 * The price may stay empty. The limits come first, so "1000" is told about the limit and not about
 * its form; "12.345" then fails on its decimals, and "-5", a well-formed signed amount, only at
 * the last check.
 */
function faultInPrice(price: string | number) {
  if (price === '') return undefined
  if (Number(price) >= 1000) return '请输入少于1000且最多保留两位的数'
  if (Number(price) <= -1000) return '请输入大于-1000且最多保留两位的数'
  if (!isSignedAmount(price)) return isSignedAmount.message
  return isPositive(price) ? undefined : isPositive.message
}

/**
 * `type` has no rule here. A typed "0" is a non-empty text and so reaches the check for whole
 * numbers, whereas an empty count is asked for.
 */
export const faultsInEnteredWork = (entry: TypedWorkEntry): Faults<keyof TypedWorkEntry> => ({
  registerUser: !entry.registerUser && '请选择人员姓名',
  skuId: !entry.skuId && '请选择SKU编码',
  name: !entry.name && '请选择工序',
  qualifiedQuantity: entry.qualifiedQuantity
    ? !isPositiveWhole(entry.qualifiedQuantity) && isPositive.message
    : '请输入件数',
  price: faultInPrice(entry.price),
  receiveTime: !entry.receiveTime && '请选择接收时间',
  registerTime: !entry.registerTime && '请选择完工时间',
})
