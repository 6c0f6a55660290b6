// Assets go from one department to another, or out of the company.
import type { Faults } from '../faults'
import { isBetween, isTyped } from '../numberRules'
import type { Choice, Code } from '../options'
import type { Upload } from '../uploads'

/** What both kinds of records tell of the asset and of themselves. */
interface Told {
  id: number
  assetCode: string
  assetName: string
  assetImgs: Upload[]
  imgs: Upload[]
  attachments: Upload[]
}

export const blankTransfer = {
  outCompanyId: '' as Code,
  allotDate: '',
  inCompanyId: '' as Code,
  /** Who looks after it there. */
  inUserId: '' as Code,
  useCompanyId: '' as Code,
  useUserId: undefined as Code | undefined,
  allotArea: '' as Code,
  allotLocation: '',
  allotConfirmUser: '' as Code,
  allotConfirmDate: '',
  memo: '',
}

export type TransferFields = typeof blankTransfer

export interface Transfer
  extends Told, Pick<TransferFields, 'allotDate' | 'allotLocation' | 'allotConfirmDate' | 'memo'> {
  allotCode: string
  outCompanyName: string
  inCompanyName: string
  inUserName: string
  useCompanyName: string
  useUserName: string
  allotAreaName: string
  allotConfirmUserName: string
}

export const disposalTypes: Record<string, string> = {
  0: '报废',
  1: '报损',
  2: '出售',
  3: '盈亏',
  4: '盘亏',
  5: '调出',
  6: '捐赠',
  7: '退租',
  8: '其它',
}

export const blankDisposal = {
  settleDate: '',
  /** By the table above. */
  settleType: '' as number | '',
  settleUserId: '' as Code,
  /** What it brought in. */
  price: '',
  memo: '',
}

export type DisposalFields = typeof blankDisposal

export interface Disposal extends Told, Omit<DisposalFields, 'settleUserId'> {
  settleCode: string
  settleUserName: string
}

export const anyDisposal = {
  settleCode: '',
  assertCode: '',
  assertName: '',
  settleType: '' as Choice,
  settleUserId: '',
  settleDateStart: '',
  settleDateEnd: '',
}

/** For each asset the same, but for its id and with the files in it. */
export type MoveLine<Fields> = Fields & { assertId: number; imgs: Upload[] | ''; attachments: Upload[] | '' }

export const faultInPrice = (price: string) =>
  isTyped(price) && !isBetween(price, 0, 99_999_999.99) && '金额应在0~99999999之间'

/** What the server asks for. */
export const missingInTransfer = (transfer: TransferFields): Faults => ({
  outCompanyId: !transfer.outCompanyId && '请选择调出部门',
  allotDate: !transfer.allotDate && '请选择调拨日期',
  inCompanyId: !transfer.inCompanyId && '请选择调入部门',
})

export const missingInDisposal = (disposal: DisposalFields): Faults => ({
  settleDate: !disposal.settleDate && '请选择处置日期',
  settleType: !(disposal.settleType in disposalTypes) && '请选择处置类型',
  settleUserId: !disposal.settleUserId && '请选择处置操作人',
  price: faultInPrice(disposal.price),
})
