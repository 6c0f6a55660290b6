// What the company owns or uses up: machines, terminals, laptops, scissors.
import { assetKind, type AssetLine } from '../approvals/kinds/assetPurchase'
import type { AssistItem } from '../assistItem'
import type { Faults } from '../faults'
import { fieldsIn } from '../fields'
import { isPositiveDigits } from '../numberRules'
import { isSameCode, type Choice, type Code, type CodeOf } from '../options'
import { stateLabel, type StateLabel } from '../states'
import { uploadsOf, type Upload } from '../uploads'

export const assetState = { idle: 0, inUse: 1, onLoan: 2, disposed: 3 } as const
export type AssetState = CodeOf<typeof assetState>

export const assetStates: Record<AssetState, StateLabel> = {
  [assetState.idle]: stateLabel('闲置'),
  [assetState.inUse]: stateLabel('在用'),
  [assetState.onLoan]: stateLabel('借用'),
  [assetState.disposed]: stateLabel('已处置'),
}

export const assetSources: Record<string, string> = { 0: '购买', 1: '租赁', 2: '自建', 3: '接受捐赠', 4: '其他' }

/** As it is typed in. Departments are called companies here. */
export const blankAsset = {
  /** By `assetKind`. */
  type: '' as Code,
  code: '',
  name: '',
  classId: '' as Code,
  /** The product of the catalogue that it was filled in from. */
  productId: '' as Code,
  model: '',
  brandName: '',
  unit: '',
  price: '' as string | number,
  /** What lies in store, of what is used up. */
  quantity: '' as string | number,
  storeArea: '' as Code,
  storeLocation: '',
  /** The department that looks after it, and who does so there. */
  companyId: '' as Code,
  companyUserId: '' as Code,
  usingCompanyId: '' as Code,
  usingCompanyUserId: '' as Code,
  usingTime: '',
  purchaseTime: '',
  assetSource: '' as Code,
  supplier: '',
  memo: '',
}

export type AssetFields = typeof blankAsset

/** What the application to buy it tells of it. */
export const boughtFields = (line: AssetLine): Partial<AssetFields> => ({
  type: line.assetType,
  classId: line.assetClassId,
  name: line.assetName,
  model: line.assetModel,
  unit: line.assetUnit,
  price: line.amount,
  quantity: line.quantity,
})

export interface Asset extends AssetFields {
  id: number
  assetStatus: AssetState
  className: string
  storeAreaName: string
  companyName: string
  /** Who has it, with his department and job post. */
  currentUseUser: string
  orgName: string
  position: string
  imgs: Upload[]
  /** Further pictures that some have: they are kept as they are. */
  img?: Upload[]
  attachments: Upload[]
  assistItemList: AssistItem[]
}

/** What a form edits of it. */
export const assetFieldsOf = (asset: Asset) => ({
  ...fieldsIn(asset, blankAsset),
  imgs: uploadsOf(asset.imgs),
  img: uploadsOf(asset.img),
  attachments: uploadsOf(asset.attachments),
})

/** What the ledger is searched by. */
export const anyAsset = {
  code: '',
  name: '',
  assetStatusStr: '' as string | number,
  assetType: '' as Choice,
  classId: '',
  companyId: '',
  companyUserId: '',
  usingCompanyId: '',
  usingCompanyUserId: '',
  /** The member who has it. */
  currentUseUser: '' as Code,
  storeArea: '',
  storeLocation: '',
  brandName: '',
  model: '',
  supplier: '',
  minPrice: '',
  maxPrice: '',
  purchaseStartTime: '',
  purchaseEndTime: '',
  createUser: '',
  startTime: '',
  endTime: '',
}

export type AssetSearch = Partial<typeof anyAsset> & {
  id?: number
  /** The same as `assetStatus`, and as `assetStatusStr`; what is used up comes with the quantity that people hold. */
  assetStatusSpecial?: string
  assetStatus?: Code
  /** 0: nobody has asked for it; 1: `applyUserId` has it. */
  applied?: 0 | 1
  applyUserId?: Code
}

/** A place where assets are kept, with those in it. */
export interface AssetArea {
  id: number
  name: string
  child: AssetArea[]
}

/** Something that can be bought again and again. */
export interface AssetProduct {
  id: number
  num: string
  className: string
  brandName: string
  name: string
  mode: string
  unit: string
  price: string | number
  img: Upload[]
}

export const blankProduct = { className: '', brandName: '', name: '', mode: '', unit: '', price: '' as string | number }

/** People take some of it and bring back what is left; all else is one thing, at one place. */
export const isUsedUp = ({ type }: Pick<AssetFields, 'type'>) => isSameCode(type, assetKind.usedUp)

const isMissing = (value: Code) => (value ?? '') === ''

type Checked = 'type' | 'quantity' | 'classId' | 'name' | 'code' | 'storeArea' | 'companyId'

export const faultsInAsset = (asset: Pick<AssetFields, Checked>): Faults<Checked> => ({
  quantity: isUsedUp(asset) && !isPositiveDigits(asset.quantity) && '请输入数量',
  type: isMissing(asset.type) && '请选择资产类型',
  classId: isMissing(asset.classId) && '请选择资产分类',
  name: !asset.name && '请输入资产名称',
  code: /[#=]/.test(asset.code) && '资产编码不能含有“#”或“=”', // its label could not be read
  storeArea: isMissing(asset.storeArea) && '请选择存放区域',
  companyId: isMissing(asset.companyId) && '请选择管理部门',
})

export const faultsInProduct = (product: typeof blankProduct): Faults<keyof typeof blankProduct> => ({
  className: !product.className && '请选择品类名',
  brandName: !product.brandName && '请输入品牌名',
  name: !product.name && '请输入产品名',
  mode: !product.mode && '请输入规格型号',
  unit: !product.unit && '请输入单位',
})
