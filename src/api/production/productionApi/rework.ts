import type { Id } from '@/domain/id'
import type { DefectOrder, DefectOrderFilter, SentDefectOrder } from '@/domain/production/defectOrder'
import type {
  InternalRework,
  OwnRework,
  ReworkBatch,
  ReworkCount,
  ReworkDistribution,
  ReworkFilter,
} from '@/domain/production/rework'
import { type Paging, post, query, queryWhole } from '../../action'

export const inferiorOrderAdd = post<SentDefectOrder, null>('production/inferiorOrderAdd')
export const inferiorOrderDelete = post<{ id: Id }, null>('production/inferiorOrderDelete')
export const inferiorOrderList = queryWhole<DefectOrderFilter & Paging, DefectOrder[]>('production/inferiorOrderList')
export const inferiorOrderUpdata = post<SentDefectOrder, null>('production/inferiorOrderUpdata')
export const qualityAdd = post<InternalRework | { rework: string }, null>('production/qualityAdd')
export const qualityReworkBatchCancelFinish = post<{ ids: Id }, null>('production/qualityReworkBatchCancelFinish')
export const qualityReworkBatchDelete = post<{ id: Id }, null>('production/qualityReworkBatchDelete')
export const qualityReworkBatchFinish = post<{ ids: Id }, null>('production/qualityReworkBatchFinish')
export const qualityUpdateReworkRegister = post<ReworkCount, null>('production/qualityUpdateReworkRegister')
export const registerReworkBatchAdd = post<
  Pick<OwnRework, 'batchId' | 'productionStepId' | 'feiStepId' | 'skuId' | 'feiId'> & { quantity: Id },
  null
>('production/registerReworkBatchAdd')
export const returnDisDetail = query<{ batchIds: string }, ReworkDistribution[]>('production/returnDisDetail', {
  rows: true,
  lists: ['user'],
})
export const returnReworkBatchDelete = post<{ id: Id }, null>('production/returnReworkBatchDelete')
export const returnReworkBatchFinish = post<{ ids: Id }, null>('production/returnReworkBatchFinish')
export const reworkBatchAdd = post<{ productionOrderId: Id; feiId: Id; step: string }, null>(
  'production/reworkBatchAdd',
)
export const reworkBatchCancelFinish = post<{ ids: Id }, null>('production/reworkBatchCancelFinish')
export const reworkBatchCarList = queryWhole<ReworkFilter & Paging, ReworkBatch[]>('production/reworkBatchCarList')
export const reworkBatchQualityList = queryWhole<ReworkFilter & Paging, ReworkBatch[]>(
  'production/reworkBatchQualityList',
)
export const reworkBatchReturnAdd = post<{ flowIds: string; sku: string }, null>('production/reworkBatchReturnAdd')
export const reworkBatchReturnList = queryWhole<ReworkFilter & Paging, ReworkBatch[]>(
  'production/reworkBatchReturnList',
)
export const reworkDelete = post<{ id: Id }, null>('production/reworkDelete')
export const reworkDistributeStep = post<{ feiSteps: string }, null>('production/reworkDistributeStep')
export const selfReworkList = queryWhole<
  { batchNum: string; categoryNum: string; orderId: string } & Paging,
  OwnRework[]
>('production/selfReworkList')
export const updateReworkRegister = post<ReworkCount & { type: Id }, null>('production/updateReworkRegister')
