/*
 * Lists and adds asset allotments, both with `isShowLoading` set.
 */
import { post, query } from './action'

export const assetAllotList = query('assetAllot/list', { isShowLoading: true })
export const assetAllotAdd = post('assetAllot/add', { isShowLoading: true })
