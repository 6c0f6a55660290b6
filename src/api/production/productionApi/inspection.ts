import type { DeliveryQuery } from '@/domain/deliveries/deliveryFlow'
import type { FaultCount, FinishingFlow } from '@/domain/deliveries/inspection/finishing'
import type {
  CountCorrections,
  InspectedGoods,
  QualityFlow,
  QualityQuery,
  SkuClearing,
  SkuCorrection,
} from '@/domain/deliveries/inspection/qualityFlow'
import type { AwaitingLine, AwaitingQuery } from '@/domain/deliveries/inspection/stockIn'
import type { DeliveredTask } from '@/domain/deliveries/tasks'
import type { Id } from '@/domain/id'
import { get, type Paging, post, query, queryWhole } from '../../action'

export const hangFlow = post<{ flowIds: Id; hangReason: Id }, null>('productionQualityFlow/hangFlow')
export const cancelHangFlow = post<{ flowIds: Id }, null>('productionQualityFlow/cancelHangFlow')
export const updateMemo = post<{ id: Id; memo: string }, null>('productionQualityFlow/updateMemo')
export const cancelBatchSpotCheck = post<{ ids: Id }, null>('productionQualityFlow/cancelBatchSpotCheck')
export const entryDetail = get<{ flowId: Id }, { name: string; quantity: number }[]>(
  'productionQualityFlow/entryDetail',
  { rows: true },
)
export const hangReasonCount = get<object, { id: number; quantity: number }[]>(
  'productionQualityFlow/hangReasonCount',
  { rows: true },
)
export const correctStepStatus = post<{ startTime: string; endTime: string; stepName: string }, null>(
  'productionQualityFlow/correctStepStatus',
)
export const addRework = post<SkuCorrection, null>('productionQualityFlowDetail/addRework')
export const subtractRework = post<SkuCorrection, null>('productionQualityFlowDetail/subtractRework')
export const addInferior = post<SkuCorrection, null>('productionQualityFlowDetail/addInferior')
export const subtractInferior = post<SkuCorrection, null>('productionQualityFlowDetail/subtractInferior')
export const addTotal = post<SkuCorrection, null>('productionQualityFlowDetail/addTotal')
export const subtractTotal = post<SkuCorrection, null>('productionQualityFlowDetail/subtractTotal')
export const inferiorToRework = post<SkuCorrection, null>('productionQualityFlowDetail/inferiorToRework')
export const reworkToInferior = post<SkuCorrection, null>('productionQualityFlowDetail/reworkToInferior')
export const clearAll = post<SkuClearing, null>('productionQualityFlowDetail/clearAll')
export const clearStepFs = post<SkuClearing, null>('productionQualityFlowDetail/clearStepFs')
export const clearUserFs = post<SkuClearing, null>('productionQualityFlowDetail/clearUserFs')
export const batchQualityList = queryWhole<
  { deliveryBatchId: Id; categoryNum?: string } & Partial<Paging>,
  DeliveredTask[]
>('production/batchQualityList')
export const cancelFinish = post<{ ids: Id }, null>('production/cancelFinish')
export const cancelSpotCheck = post<{ ids: Id }, null>('production/cancelSpotCheck')
export const checkUpdateQuantity = post<CountCorrections, null>('production/checkUpdateQuantity')
export const deliveryFlowReturn = post<{ ids: Id }, null>('production/deliveryFlowReturn')
export const endDistributeDetail = query<{ flowId: Id; outBatchId?: Id }, InspectedGoods[]>(
  'production/endDistributeDetail',
  { rows: true, lists: ['registerUser'] },
)
export const endList = query<{ flowId: Id }, { skuId: number; code: string; categoryNum: string; quantity: number }[]>(
  'production/endList',
)
export const endQualifiedTurnInferior = post<{ feiStepId: Id; quantity: Id; registerTime: string }, null>(
  'production/endQualifiedTurnInferior',
)
export const endQualifiedTurnRework = post<{ feiStepId: Id; quantity: Id; registerTime: string }, null>(
  'production/endQualifiedTurnRework',
)
export const flowFinish = post<{ ids: Id }, null>('production/flowFinish')
export const flowReturn = post<{ ids: Id }, null>('production/flowReturn')
export const inferiorDetail = query<{ flowId: Id; outBatchId: Id; type: number }, FaultCount[]>(
  'production/inferiorDetail',
  { rows: true },
)
export const inspectionList = queryWhole<QualityQuery & Paging, QualityFlow[]>('production/inspectionList')
export const needEntryList = queryWhole<AwaitingQuery & Paging, AwaitingLine[]>('production/needEntryList')
export const osDetail = query<{ type: number; refId: Id }, { code: string; quantity: number }[]>(
  'production/osDetail',
  {
    rows: true,
  },
)
export const productionCancelEntry = post<{ feiStepId: Id }, null>('production/productionCancelEntry')
export const productionQualityFlowList = queryWhole<QualityQuery & Paging, QualityFlow[]>(
  'production/productionQualityFlowList',
)
export const qualityDistributeDetail = query<{ flowId: Id; skuId?: Id; outBatchId?: Id }, InspectedGoods[]>(
  'production/qualityDistributeDetail',
  { rows: true, lists: ['registerUser'] },
)
export const qualityQualifiedTurnInferior = post<{ feiStepId: Id; quantity: Id; registerTime: string }, null>(
  'production/qualityQualifiedTurnInferior',
)
export const qualityQualifiedTurnRework = post<{ feiStepId: Id; quantity: Id; registerTime: string }, null>(
  'production/qualityQualifiedTurnRework',
)
export const qualitySpotCheck = post('production/qualitySpotCheck')
export const qualitySubmitStock = post<{ ids: Id }, null>('production/qualitySubmitStock')
export const receivList = queryWhole<DeliveryQuery & Paging, FinishingFlow[]>('production/receivList')
export const receoviCancelSpotCheck = post<{ flowIds: Id }, null>('production/receoviCancelSpotCheck')
export const rewokDetail = query<{ flowId: Id; outBatchId: Id; type: number }, FaultCount[]>('production/rewokDetail', {
  rows: true,
})
export const spotCheck = post('production/spotCheck')
export const tailUpdateQuantity = post<CountCorrections, null>('production/tailUpdateQuantity')
