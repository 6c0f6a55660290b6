/*
 * Lists, adds, changes and deletes requests for assets, and lists assets for return. A new request
 * is sent as one string, a changed one as separate fields.
 */
import type { Asset, AssetSearch } from '@/domain/office/asset'
import type { anyRequest, AssetRequest, RequestFields, RequestKind } from '@/domain/office/assetRequest'
import { post, query, type Paging } from '../action'

/** Its lists as JSON. */
type SentRequest = RequestFields &
  Pick<AssetRequest, 'id' | 'type' | 'assertId'> &
  Partial<Pick<AssetRequest, 'applyCode'>> & {
    /**
     * Replaces nothing in the picked fields; text straight from an input is accepted as well as a
     * number.
     */
    quantity: string | number
    imgs: string
    attachments: string
  }

export const assetApplyList = query<typeof anyRequest & { type: RequestKind } & Paging, AssetRequest[]>(
  'assetApply/list',
  { isShowLoading: true },
)
export const assetApplyAdd = post<{ jsonStr: string }, null>('assetApply/add', { isShowLoading: true })
export const assetApplyUpdate = post<SentRequest, null>('assetApply/update')
export const assetApplyDelete = post<{ ids: string }, null>('assetApply/delete', { isShowLoading: true })
/**
 * Answers assets, not requests, and so takes the asset filter.
 */
export const assetReturnList = query<AssetSearch & Paging, Asset[]>('asset/returnList')
