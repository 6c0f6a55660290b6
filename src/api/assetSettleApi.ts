/*
 * Lists asset settlements through `query`, and adds or revokes them through `post`.
 */
import { post, query } from './action'

export const assetSettleList = query('assetSettle/list', { isShowLoading: true })
export const assetSettleAdd = post('assetSettle/add', { isShowLoading: true })
export const assetSettleRevoke = post('assetSettle/revoke')
