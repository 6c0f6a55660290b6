/*
 * Describes papers handed over to finance: the form, the stored record with its state, the filter
 * of the list and the check before sending. The type says whose papers they are and thereby what
 * refId points to. Files travel apart from the form's fields, so the check takes them as a second
 * argument, while a stored record holds them as text.
 */
import type { PermissionCode } from '@/config/functions'
import type { Faults } from '../faults'
import { faultInNumber, isAmount, isTyped } from '../numberRules'
import type { Choice } from '../options'
import { stateLabel, type StateLabel } from '../states'
import type { Upload } from '../uploads'

/** Whose papers they are. */
export const paperOwners = { supplier: 1, factory: 2, other: 3 } as const

export const ownerChoices = [
  { value: paperOwners.supplier, label: '供应商' },
  { value: paperOwners.factory, label: '加工厂' },
  { value: paperOwners.other, label: '其他' },
]

/** Papers that somebody hands over to finance. */
export interface PaperworkFields {
  createTime: string
  /**
   * One of paperOwners; it decides whether refId is a supplier or a factory.
   */
  type: Choice
  /** The supplier or the factory. */
  refId: number | ''
  description: string
  payCompany: string
  amount: number | string
}

export const handing = { open: 0, received: 1 } as const

/** Finance receives papers; from then on nobody else changes them. */
export const receiver: PermissionCode = 'financeBillList'

export interface Paperwork extends PaperworkFields {
  id: number
  createUserName: string
  refName: string
  /** JSON: a list of files. */
  attachment: string
  memo: string
  status: number
  receiveUserName: string
  receiveTime: string
}

export const paperworkStates: Record<number, StateLabel> = {
  [handing.open]: stateLabel('未接收'),
  [handing.received]: stateLabel('已接收'),
}

/**
 * Unlike the form, which has one refId and a type, the filter keeps supplier and factory apart.
 */
export const anyPaperwork = {
  supplierId: '' as number | '',
  factoryId: '' as number | '',
  description: '',
  payCompany: '',
  amountMin: '',
  amountMax: '',
  status: '' as Choice,
  createTimeStart: '',
  createTimeEnd: '',
}

/**
 * Papers of others need no refId; a type still blank does ask for one. The amount may stay blank,
 * but once typed it must be valid, and the paying company is not checked.
 */
export const faultsInPaperwork = (
  { createTime, type, refId, description, amount }: PaperworkFields,
  files: readonly Upload[],
): Faults => ({
  createTime: !createTime && '请选择提交时间',
  type: !isTyped(type) && '请选择资料方',
  refId: type !== paperOwners.other && !refId && '请选择加工厂/供应商',
  description: !description && '请输入资料描述',
  attachment: !files.length && '请选择附件',
  amount: isTyped(amount) && faultInNumber(isAmount, amount),
})
