/*
 * Lists asset applications and returned assets through `query`, and adds, updates and deletes
 * applications through `post`.
 */
import { post, query } from './action'

export const assetApplyList = query('assetApply/list', { isShowLoading: true })
export const assetApplyAdd = post('assetApply/add', { isShowLoading: true })
export const assetApplyUpdate = post('assetApply/update')
export const assetApplyDelete = post('assetApply/delete', { isShowLoading: true })
export const assetReturnList = query('asset/returnList')
