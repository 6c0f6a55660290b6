import { post } from './action'

export const assetApplyList = post('assetApply/list', { isShowLoading: true })
export const assetApplyAdd = post('assetApply/add', { isShowLoading: true })
export const assetApplyUpdate = post('assetApply/update')
export const assetApplyDelete = post('assetApply/delete', { isShowLoading: true })
export const assetReturnList = post('asset/returnList')
