import { post } from './action'

export const assetAllotList = post('assetAllot/list', { isShowLoading: true })
export const assetAllotAdd = post('assetAllot/add', { isShowLoading: true })
