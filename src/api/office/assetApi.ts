/*
 * Declares the calls for assets, asset products, their classes and areas, the common codes, and
 * the approval of asset requests. Lists inside an asset travel as text, so pages serialise them
 * before `assetAdd` or `assetUpdate`.
 */
import type { AssetClass } from '@/domain/approvals/kinds/assetPurchase'
import type { Asset, AssetArea, AssetFields, AssetProduct, AssetSearch, blankProduct } from '@/domain/office/asset'
import type { Organization } from '@/domain/people/user'
import type { CommonCode, CommonCodeSearch, NewCommonCode } from '@/domain/styles/commonCode'
import { get, post, query, sending, type Paging } from '../action'
import { sorted } from '../shapes'

/** Its lists as JSON. */
type SentAsset = AssetFields & { imgs: string; attachments: string; assistItemDetailStr: string }
/** What is empty of these is not sent. */
type Optional = 'imgs' | 'attachments' | 'usingTime' | 'purchaseTime'
/**
 * Takes the four `Optional` keys out and puts them back as optional ones. A new asset may thus
 * lack `usingTime`, while `assetUpdate` takes `SentAsset` itself and demands all four.
 */
export type NewAsset = Omit<SentAsset, Optional> & Partial<Pick<SentAsset, Optional>>
/**
 * Built on the type of `blankProduct`, so a field added to that blank is required here as well.
 */
type SentProduct = typeof blankProduct & { img: string }

/**
 * Same path and types as `assetCommonList`, which differs only in leaving out `isShowLoading`.
 */
export const assetList = query<AssetSearch & Paging, Asset[]>('asset/commonList', { isShowLoading: true })
export const assetCopy = post<{ id: number }, null>('asset/copy')
export const assetDelete = post<{ id: number }, null>('asset/delete')
export const assetClassList = query<object, AssetClass[]>('assetClass/commonList')
export const getOrganizationTree = query<{ id?: number | '' }, Organization[]>('organization/getOrganizationTree')
export const assetAreaList = query<object, AssetArea[]>('assetArea/commonList')
export const assetAdd = post<NewAsset, null>('asset/add')
export const assetUpdate = post<SentAsset & { id: number; img: string }, null>('asset/update')
export const assetProductList = query<{ name: string; className: string } & Paging, AssetProduct[]>(
  'assetProduct/list',
  { lists: ['img'] },
)
export const commonCodeList = sending(get<CommonCodeSearch, CommonCode[]>('commonCode/list'), sorted)
/**
 * The quantity is sent as a string, though the id is a number.
 */
export const assetAddStock = post<{ id: number; quantity: string }, null>('asset/addStock')
export const assetProductDelete = post<{ id: number }, null>('assetProduct/delete')
export const assetProductUpdate = post<SentProduct & { id: number }, null>('assetProduct/update')
export const assetProductAdd = post<SentProduct, null>('assetProduct/add')
export const commonCodeAdd = post<NewCommonCode, null>('commonCode/add')
export const commonCodeDelete = post<{ id: number }, null>('commonCode/delete')
/**
 * Acts on asset requests rather than assets; `cancelApproval` takes the same `ids` string.
 */
export const approval = post<{ ids: string }, null>('assetApply/approval')
export const cancelApproval = post<{ ids: string }, null>('assetApply/cancelApproval')
export const assetCommonList = query<AssetSearch & Paging, Asset[]>('asset/commonList')
/**
 * Here `ids` is one number, unlike the string that `approval` takes.
 */
export const assetSetArea = post<{ ids: number; storaAreaId: string | number }, null>('asset/setArea')
