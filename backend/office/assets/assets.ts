import { assetKind } from '@/domain/approvals/kinds/assetPurchase'
import type { AssistItem } from '@/domain/assistItem'
import { assetState, type AssetState } from '@/domain/office/asset'
import type { Measure } from '@/domain/styles/materials/material'
import type { Upload } from '@/domain/uploads'
import { numbered, Records } from '../../records'
import { Refusal } from '../../refusal'
import { now } from '../../time'

/** Where an asset is, and who has it. */
export interface AssetPlace {
  assetStatus: AssetState
  /** The member who has it. */
  holderId: Measure
  companyId: Measure
  companyUserId: Measure
  usingCompanyId: Measure
  usingCompanyUserId: Measure
  storeArea: Measure
  storeLocation: string
}

export interface StoredAsset extends AssetPlace {
  id: number
  code: string
  name: string
  type: 0 | 1
  /** What lies in store, of what is used up. Who has the rest is told by the requests. */
  quantity: number
  classId: number
  productId: Measure
  model: string
  brandName: string
  unit: string
  price: Measure
  usingTime: string
  purchaseTime: string
  assetSource: Measure
  supplier: string
  memo: string
  imgs: Upload[]
  img: Upload[]
  attachments: Upload[]
  /** What its class wants to know. */
  items: AssistItem[]
  createUser: number
  createTime: string
  /** How often it has changed hands or place. */
  moves: number
  /** Deleted: only former requests still name it. */
  isGone: boolean
}

export const assets = new Records<StoredAsset>()

export const isFixed = ({ type }: StoredAsset) => type === Number(assetKind.fixed)

/** One that the ledger still holds. */
export function assetAt(id: number | string) {
  const asset = assets.get(id)
  if (asset.isGone) throw new Refusal('该资产已被删除')
  return asset
}

const nowhere: AssetPlace = {
  assetStatus: assetState.idle,
  holderId: '',
  companyId: '',
  companyUserId: '',
  usingCompanyId: '',
  usingCompanyUserId: '',
  storeArea: '',
  storeLocation: '',
}

/** The next one that nobody has typed. */
function freeCode(from: number): string {
  const code = numbered('ZC', from)
  return assets.find((each) => each.code === code) ? freeCode(from + 1) : code
}

/** It begins idle in the store, under a number of its own. */
export function addAsset(
  { code, ...fields }: Partial<StoredAsset> & Pick<StoredAsset, 'name' | 'classId'>,
  by: number,
) {
  const asset = assets.add({
    type: 0,
    quantity: 0,
    productId: '',
    model: '',
    brandName: '',
    unit: '',
    price: '',
    usingTime: '',
    purchaseTime: '',
    assetSource: '',
    supplier: '',
    memo: '',
    imgs: [],
    img: [],
    attachments: [],
    items: [],
    ...nowhere,
    ...fields,
    code: code ?? '',
    createUser: by,
    createTime: now(),
    moves: 0,
    isGone: false,
  })
  asset.code ||= freeCode(asset.id)
  return asset
}

/** What a move changed, to take it back. */
export interface Move {
  before: Partial<AssetPlace>
  /** How many moves the asset had then. */
  moves: number
}

/** Whoever uses it passes it on; what is on loan still has to be given back. */
export const holderAfter = ({ assetStatus }: StoredAsset, userId: Measure) =>
  assetStatus === assetState.inUse ? userId : ''

/** Changes where it is or who has it. */
export function move(asset: StoredAsset, changes: Partial<AssetPlace>): Move {
  const before = Object.fromEntries(Object.keys(changes).map((name) => [name, asset[name as keyof AssetPlace]]))
  Object.assign(asset, changes)
  return { before, moves: ++asset.moves }
}

export function undo(asset: StoredAsset, { before }: Move) {
  Object.assign(asset, before)
  asset.moves--
}

/** Only the last move can be taken back: after another one, the asset is elsewhere. */
export function takeBack(asset: StoredAsset, last: Move) {
  if (asset.moves !== last.moves) throw new Refusal(`资产${asset.code}之后又有变动，不能撤回`)
  undo(asset, last)
}
