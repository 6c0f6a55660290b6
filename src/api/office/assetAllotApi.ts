/*
 * Lists transfers of assets and adds new ones, which are sent as one string in `jsonStr`.
 */
import type { Transfer } from '@/domain/office/assetMoves'
import { post, query, type Paging } from '../action'

export const assetAllotList = query<{ type: ''; allotCode: string } & Paging, Transfer[]>('assetAllot/list', {
  isShowLoading: true,
})
export const assetAllotAdd = post<{ jsonStr: string }, null>('assetAllot/add', { isShowLoading: true })
