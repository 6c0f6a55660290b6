/*
 * Binds the requests for assets, their classes, areas and products, together with common codes and
 * the approval of asset applications. Changes go through `post`, and the lists go through `query`
 * except for `commonCodeList`.
 */
import type { AssetClass } from '@/domain/approvals/assetPurchase'
import type { CommonCode, CommonCodeSearch, NewCommonCode } from '@/domain/styles/commonCode'
import { get, post, query, sending } from './action'
import { sorted } from './shapes'

export const assetList = query('asset/commonList', { isShowLoading: true })
export const assetCopy = post('asset/copy')
export const assetDelete = post('asset/delete')
export const assetClassList = query<object, AssetClass[]>('assetClass/commonList')
export const getOrganizationTree = query('organization/getOrganizationTree')
export const assetAreaList = query('assetArea/commonList')
export const assetAdd = post('asset/add')
export const assetUpdate = post('asset/update')
export const assetProductList = query('assetProduct/list')
/**
 * `sending` wraps the finished `get` with `sorted`, so callers pass a plain `CommonCodeSearch`.
 */
export const commonCodeList = sending(get<CommonCodeSearch, CommonCode[]>('commonCode/list'), sorted)
export const assetAddStock = post('asset/addStock')
export const assetProductDelete = post('assetProduct/delete')
export const assetProductUpdate = post('assetProduct/update')
export const assetProductAdd = post('assetProduct/add')
export const commonCodeAdd = post<NewCommonCode, null>('commonCode/add')
export const commonCodeDelete = post<{ id: number }, null>('commonCode/delete')
export const approval = post('assetApply/approval')
export const cancelApproval = post('assetApply/cancelApproval')
/**
 * Calls the same path as `assetList` but without `isShowLoading`; a changed path has to be changed
 * in both.
 */
export const assetCommonList = query('asset/commonList')
export const assetSetArea = post('asset/setArea')
