// People ask for assets and bring them back. Somebody approves it, and only then do they change hands.
import type { PermissionCode } from '@/config/functions'
import { assetKind } from '../approvals/kinds/assetPurchase'
import type { WorkRight } from '../approvals/workplaces'
import { faultsInLines, type Faults } from '../faults'
import { fieldsIn } from '../fields'
import { isPositiveWhole } from '../numberRules'
import { isSameCode, type Code, type CodeOf } from '../options'
import { stateLabel, type StateLabel } from '../states'
import { uploadsOf, type Upload } from '../uploads'
import { assetState, isUsedUp, type Asset, type AssetSearch, type AssetState } from './asset'

export const requestKind = { receive: 0, return: 1, borrow: 2, giveBack: 3 } as const
export type RequestKind = CodeOf<typeof requestKind>

export interface KindOfRequest {
  type: RequestKind
  title: string
  /** The state of assets that it is for, and the one that they get. */
  from: AssetState
  to: AssetState
  /** When the asset is to come back; only where it leaves. */
  dueLabel?: string
  /** Things that are used up are asked for, too. */
  usedUpToo: boolean
  /** An approved one can be deleted, too. */
  deletesApproved: boolean
  rights: Record<'add' | 'edit' | 'delete' | 'cancel' | 'everybodys', PermissionCode> & { approve: WorkRight }
  /** To bring back what others have. */
  forOthers?: PermissionCode
}

const forUse = {
  usedUpToo: true,
  deletesApproved: true,
  rights: {
    add: 'assetApplyAdd',
    edit: 'assetApplyUpdate',
    delete: 'assetApplyDelete',
    approve: 'assetApplyApproval',
    cancel: 'assetApplyCancelApproval',
  },
} as const

const onLoan = {
  usedUpToo: false,
  deletesApproved: false,
  rights: {
    add: 'assetBorrowAdd',
    edit: 'assetBorrowUpdate',
    delete: 'assetBorrowDelete',
    approve: 'assetApplyBorrowApproval',
    cancel: 'assetApplyBorrowCancelApproval',
  },
} as const

export const requestKinds: Record<RequestKind, KindOfRequest> = {
  [requestKind.receive]: {
    ...forUse,
    type: requestKind.receive,
    title: '领用',
    from: assetState.idle,
    to: assetState.inUse,
    dueLabel: '预计退还日期',
    rights: { ...forUse.rights, everybodys: 'queryAllReceived' },
  },
  [requestKind.return]: {
    ...forUse,
    type: requestKind.return,
    title: '退还',
    from: assetState.inUse,
    to: assetState.idle,
    rights: { ...forUse.rights, everybodys: 'queryAllSendback' },
    forOthers: 'allowSendBackAssetOfOthers',
  },
  [requestKind.borrow]: {
    ...onLoan,
    type: requestKind.borrow,
    title: '借用',
    from: assetState.idle,
    to: assetState.onLoan,
    dueLabel: '预计归还日期',
    rights: { ...onLoan.rights, everybodys: 'queryAllBorrowed' },
  },
  [requestKind.giveBack]: {
    ...onLoan,
    type: requestKind.giveBack,
    title: '归还',
    from: assetState.onLoan,
    to: assetState.idle,
    rights: { ...onLoan.rights, everybodys: 'queryAllReturned' },
    forOthers: 'allowSendBackAssetOfOthers4Borrow',
  },
}

/** How assets are looked for that such a request can name. */
export const fittingAssets = ({ type, from, usedUpToo }: KindOfRequest): AssetSearch => ({
  [type === requestKind.return ? 'assetStatusSpecial' : 'assetStatusStr']: `${from}`,
  ...(from === assetState.idle && { applied: 0 }),
  assetType: usedUpToo ? '' : assetKind.fixed,
})

export const requestState = { pending: 0, approved: 1 } as const

export const requestStates: Record<string, StateLabel> = {
  [requestState.pending]: stateLabel('待审核'),
  [requestState.approved]: stateLabel('已审核'),
}

export const blankRequest = {
  applyDate: '',
  /** The department that has it afterwards, and who. */
  applyCompanyId: '' as Code,
  applyUserId: '' as Code,
  planReturnTime: '',
  applyUseArea: '' as Code,
  applyUseLocation: '',
  memo: '',
}

export type RequestFields = typeof blankRequest

/** One for each asset, as it is sent. */
export interface RequestLine extends RequestFields {
  type: RequestKind
  assertId: number
  quantity?: string
  imgs: Upload[] | ''
  attachments: Upload[] | ''
}

export interface AssetRequest extends RequestFields {
  id: number
  type: RequestKind
  assertId: number
  applyCode: string
  applyStatus: CodeOf<typeof requestState>
  quantity: number | ''
  companyName: string
  applyUserName: string
  applyUseAreaName: string
  assetCode: string
  assetName: string
  assetType: Code
  assetImgs: Upload[]
  imgs: Upload[]
  attachments: Upload[]
  createUserName: string
  createTime: string
}

export const anyRequest = {
  applyCode: '',
  applyUserId: '',
  assertCode: '',
  assertName: '',
  createUser: '',
  createTimeStart: '',
  createTimeEnd: '',
  isViewAll: 0 as 0 | 1,
}

export const isPending = ({ applyStatus }: Pick<AssetRequest, 'applyStatus'>) =>
  isSameCode(applyStatus, requestState.pending)

/** What is typed for an asset of a request: whether it is meant, and how much of it. */
export interface RequestedAsset {
  assertId: number
  check: boolean
  useQuantity: string | number
}

export interface RequestForm extends RequestFields {
  imgs: Upload[]
  attachments: Upload[]
  /** To the terms of a loan. */
  agreed: boolean
  lines: RequestedAsset[]
}

/** A request as it is changed. */
export const requestFormOf = (request: AssetRequest): RequestForm => ({
  ...fieldsIn(request, blankRequest),
  imgs: uploadsOf(request.imgs),
  attachments: uploadsOf(request.attachments),
  agreed: true,
  lines: [{ assertId: request.assertId, check: true, useQuantity: request.quantity }],
})

/** What whoever borrows agrees to. */
export const loanTerms = {
  title: '手机、电话号码卡借用协议',
  text: [
    '因工作性质需要，结合公司相关规定，现对PDA、手机、电话号码卡、羊城通等资产借用作出如下规定：',
    '1、PDA、手机、电话号码卡、羊城通等资产领用为工作需要使用，不得私用；',
    '2、借用人应于离职之日前把PDA、手机、电话号码卡、羊城通等资产归还到人事行政部；',
    '3、借用期间出现任何损坏、丢失将由借用人承担全部责任。',
  ],
}

/** Of what is used up, nobody gets more than there is, or brings back more than he has. */
function faultInQuantity(asset: Pick<Asset, 'type' | 'quantity'>, typed: string | number) {
  if (!isUsedUp(asset)) return
  if (!isPositiveWhole(typed)) return '请输入数量'
  if (Number(typed) > Number(asset.quantity)) return '不得大于库存数量'
}

/** What speaks against sending a request for these assets, as they are `known` now. */
export function faultsInRequest({ agreed, lines }: RequestForm, type: RequestKind, known: Map<number, Asset>): Faults {
  const chosen = lines.filter(({ check }) => check)
  return {
    lines: !chosen.length && '请选择资产',
    agreed: type === requestKind.borrow && !agreed && '请同意借用协议',
    known: chosen.some(({ assertId }) => !known.has(assertId)) && '资产还没有加载，请稍后',
    ...faultsInLines(lines, ({ assertId, check, useQuantity }) => {
      const asset = check && known.get(assertId)
      return { quantity: asset && faultInQuantity(asset, useQuantity) }
    }),
  }
}
