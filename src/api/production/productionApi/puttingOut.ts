import type { Id } from '@/domain/id'
import type { FollowedCraft, RecordedPrice } from '@/domain/production/puttingOut/outBatch'
import type { CraftMaterial } from '@/domain/production/puttingOut/putOutCrafts'
import type {
  OrderLock,
  PurchaseToPutOut,
  PutOutCraft,
  PuttingOutFilter,
  PuttingOutRequest,
  SkuToPutOut,
  UnsettledAmount,
} from '@/domain/production/puttingOut/puttingOut'
import { get, type Paging, post, postWhole, query, queryWhole } from '../../action'

export const productionOrderAddBatchNew = postWhole<PuttingOutRequest, number>('productionOrder/addBatchNew', {
  isShowLoading: true,
})
export const productionOrderAddOutOrder = postWhole<PuttingOutRequest, number>('productionOrder/addOutOrder', {
  isShowLoading: true,
})
export const findByProductionOrder = get<{ productionOrderId: Id }, RecordedPrice[]>(
  'outBatchPrice/findByProductionOrder',
  { rows: true },
)
export const listRepeatedStep = get<{ purchaseOrderId: Id; stepNames: string }, { name: string }[]>(
  'productionOrder/listRepeatedStep',
  { rows: true },
)
export const personlOrderBatchDetailCraft = query<{ outBatchId: Id }, FollowedCraft[]>(
  'purchaseOrder/personlOrderBatchDetailCraft',
  { rows: true },
)
export const craftFeePurchasList = get<{ purchaseOrderId: Id }, CraftMaterial[]>(
  'purchaseOrderMajors/craftFeePurchasList',
)
export const purchaseOrderOpen = post<{ ids: Id }, null>('purchaseOrder/open')
export const getAvailableListCount = query<
  { jsonArr: string },
  { outCombineStatus: string | number; quantity: number }[]
>('purchaseOrder/getAvailableListCount', { rows: true })
export const purchaseOrderCancelOpen = post<{ ids: Id }, null>('purchaseOrder/cancelOpen')
export const setSampleClothTime = post<{ purchaseOrderId: Id; sampleClothTime: string }, null>(
  'purchaseOrderExtend/setSampleClothTime',
)
export const setProductionSampleTime = post<{ purchaseOrderId: Id; productionSampleTime: string }, null>(
  'purchaseOrderExtend/setProductionSampleTime',
)
export const updateProvideClothTime = post<{ purchaseOrderId: Id; provideClothTime: string }, null>(
  'purchaseOrderExtend/updateProvideClothTime',
)
export const factoryUnsettledAmount = query<{ factoryIds: string }, UnsettledAmount[]>(
  'production/factoryUnsettledAmount',
  { rows: true },
)
export const getAvailableList = queryWhole<PuttingOutFilter & Paging, PurchaseToPutOut[]>('production/getAvailableList')
export const getAvailableListSimplified = query<{ id: Id }, PurchaseToPutOut>('production/getAvailableListSimplified')
export const getDistributingSku = query<{ purchaseOrderId: Id }, SkuToPutOut[]>('production/getDistributingSku', {
  rows: true,
})
export const getDistributingSkuForOutorder = query<{ purchaseOrderId: Id }, SkuToPutOut[]>(
  'production/getDistributingSkuForOutorder',
  { rows: true },
)
export const getDistributingSkuNoVerify = query<{ purchaseOrderId: Id }, SkuToPutOut[]>(
  'production/getDistributingSkuNoVerify',
  { rows: true },
)
export const lockOrderLock = post<{ purchaseOrderId: Id }, null>('production/lockOrderLock')
export const lockOrderUnlock = post<{ purchaseOrderId: Id }, null>('production/lockOrderUnlock')
export const lockStatusQuery = query<{ purchaseOrderId: Id }, OrderLock>('production/lockStatusQuery')
export const outOrderNotify = post<{ toDoStr: string }, null>('production/outOrderNotify')
export const outStepList = query<{ purchaseOrderId: Id; categoryId: Id }, PutOutCraft[]>('production/outStepList')
export const tagList = query<{ type: 2 } & Paging, { id: number; name: string }[]>('production/tagList')
export const toDoOutOrderNotify = post<{ toDoStr: string }, null>('production/toDoOutOrderNotify')
export const updateOverdueBlame = post<{ outBatchId: Id; overdueBlame: string }, null>('production/updateOverdueBlame')
export const userOutDistributionDetail = query<{ id: Id }, { id: number; content: string }>(
  'production/userOutDistributionDetail',
)
export const userOutDistributionList = query<object, { id: number; name?: string }[]>(
  'production/userOutDistributionList',
)
