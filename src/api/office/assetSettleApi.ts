/*
 * Lists disposals of assets, adds new ones as one string in `jsonStr`, and revokes a single one by
 * its id.
 */
import type { anyDisposal, Disposal } from '@/domain/office/assetMoves'
import { post, query, type Paging } from '../action'

export const assetSettleList = query<typeof anyDisposal & Paging, Disposal[]>('assetSettle/list', {
  isShowLoading: true,
})
export const assetSettleAdd = post<{ jsonStr: string }, null>('assetSettle/add', { isShowLoading: true })
export const assetSettleRevoke = post<{ id: number }, null>('assetSettle/revoke')
