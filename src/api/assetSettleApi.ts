import { post } from './action'

export const assetSettleList = post('assetSettle/list', { isShowLoading: true })
export const assetSettleAdd = post('assetSettle/add', { isShowLoading: true })
export const assetSettleRevoke = post('assetSettle/revoke')
