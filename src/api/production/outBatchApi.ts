import type { Id } from '@/domain/id'
import type { FactoryName } from '@/domain/partners/factory'
import type { FollowUpFilter } from '@/domain/production/followUp/filter'
import type { BatchSku, FollowedBatch, FollowedCraft, FollowedOrder } from '@/domain/production/puttingOut/outBatch'
import { get, getWhole, type Paging, post, query, sending } from '../action'

/** People by their job post: 1 for the merchandisers, or what its name holds. */
interface PostSearch {
  statusStr: string | number
  position?: 1
  positionNameAlike?: string
}

export const personlOrderList = query('purchaseOrder/personlOrderList', { isShowLoading: true })
export const completedPersonlOrderList = getWhole<Partial<FollowUpFilter> & Paging, FollowedBatch[]>(
  'outBatch/merchandiserList',
  { isShowLoading: true },
)
export const positionList = sending(
  query<PostSearch & Paging, { id: number; name: string }[]>('user/positionList'),
  (fields: PostSearch & Paging = { currentPage: 1, pageSize: 10000, statusStr: '0,1', position: 1 }) => fields,
)
export const updateSelfMerchandiser = post<{ id: Id; selfMerchandiser: Id }, null>(
  'productionOrder/updateSelfMerchandiser',
)
export const outBatchSkuList = get<{ outBatchId: Id }, BatchSku[]>('outBatchSku/list')
export const updateCutNum = post<{ numStr: string; outBatchId: Id }, null>('outBatch/updateCutNum')
export const processingFactoryList = sending(
  query<Paging, FactoryName[]>('processingFactory/list'),
  (_ignored?: object) => ({
    currentPage: 1,
    pageSize: 10000,
  }),
)
export const cancelOrder = post<{ outBatchId: Id; reason: string }, null>('productionOrder/deleteBatch')
export const completeOutBatchOrder = post<{ ids: Id }, null>('outBatch/completeOutBatchOrder')
export const cancelCompleteOutBatchOrder = post<{ ids: Id }, null>('outBatch/cancelCompleteOutBatchOrder')
export const personlOrderBatchDetail = query<{ outBatchId: Id }, FollowedOrder[]>(
  'purchaseOrder/personlOrderBatchDetail',
  { rows: true },
)
export const cancelExamine = post<{ id: Id }, null>('productionOrder/cancelExamine')
export const productionOrderExamine = post<{ id: Id; batchNum: string }, null>('productionOrder/examine')
export const updatePrice = post<{ price: string }, null>('outBatchPrice/updatePrice')
export const updateMemo = post<{ id: Id; memo: string }, null>('productionOrder/updateMemo')
export const outBatchUpdateMemo = post<{ id: Id; memo: string }, null>('outBatch/updateMemo')
export const tagCommonList = query<{ type: Id; userId?: Id } & Paging, { id: number; name: string }[]>('tag/commonList')
export const personlOrderBatchDetailCraft = query<{ outBatchId: Id }, FollowedCraft[]>(
  'purchaseOrder/personlOrderBatchDetailCraft',
  { rows: true },
)
export const repealProductionSteps = post<{ id: Id }, null>('productionOrder/repealProductionSteps')
export const productionStepSavePrice = post<{ productionStepId: Id; price: Id }, null>('productionStep/savePrice')
