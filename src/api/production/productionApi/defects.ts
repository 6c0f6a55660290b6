import type {
  DefectClass,
  DefectCounts,
  DefectLine,
  DefectQuery,
  DefectRecord,
  DefectSums,
  DefectTurn,
} from '@/domain/deliveries/defects/defectRecord'
import type { DefectEntry, WaitingDefects } from '@/domain/deliveries/defects/defectStock'
import type { FactoryDefects, FactoryDefectsQuery } from '@/domain/deliveries/defects/factoryDefects'
import type {
  ConfirmedRework,
  ConfirmedReworkQuery,
  FactoryRework,
  FoundRework,
  FoundReworkQuery,
  ReceivedReturn,
  ReturnLine,
  ReturnNote,
  ReturnNoteQuery,
  ReturnedSku,
  ReworkConfirmation,
  ReworkConfirming,
  FoundReworkLine,
} from '@/domain/deliveries/defects/returnNote'
import type { Id } from '@/domain/id'
import type { Choice } from '@/domain/options'
import { get, getWhole, type Paging, post, query, queryWhole } from '../../action'

export const factoryInferiorList = getWhole<FactoryDefectsQuery & Paging, FactoryDefects[]>(
  'productionDeliveryFlow/factoryInferiorList',
  { lists: ['detail'] },
)
export const factoryInferiorAgree = post<{ flowIds: Id }, null>('productionDeliveryFlow/factoryInferiorAgree')
export const factoryInferiorCancelAgree = post<{ flowIds: Id }, null>(
  'productionDeliveryFlow/factoryInferiorCancelAgree',
)
export const factoryReworkList = get<object, FactoryRework[]>('productionDelivery/factoryReworkList')
export const reworkCount = get<{ factoryId: Id }, { notConfirm: number; confirmed: number }>(
  'productionRegister/reworkCount',
)
export const inferiorListCount = get<object, DefectCounts>('productionDelivery/inferiorListCount')
export const batchInferiorSave = post<{ flowIds: string; reason: string }, null>('production/batchInferiorSave')
export const cancelConfirmRework = post<{ deliveryId: Id; flowId: Id; reworkInferiorId: Id }, null>(
  'production/cancelConfirmRework',
)
export const cancelInferiorExamine = post<{ flowIds: Id }, null>('production/cancelInferiorExamine')
export const cancelReturn = post<{ returnDetailId: Id; reworkInferiorId: Id; deliveryId: Id }, null>(
  'production/cancelReturn',
)
export const confirmInferior = post<{ ids: string; returnStr: string; version: 1 }, null>('production/confirmInferior')
export const deliveryFactoryReworkList = queryWhole<
  { status?: Choice; deliveryNum?: string } & Paging,
  ReceivedReturn[]
>('production/deliveryFactoryReworkList', { rows: true, lists: ['detail'] })
export const deliveryReturnAdd = post<{ factoryId: Id; returnFlow: string; skuStr: string }, null>(
  'production/deliveryReturnAdd',
)
export const deliveryReturnSave = post<ReworkConfirming, null>('production/deliveryReturnSave')
export const deliveryRework = queryWhole<DefectQuery & Paging, DefectRecord[]>('production/deliveryRework', {
  rows: true,
})
export const factorySign = post<{ ids: Id }, null>('production/factorySign')
export const inferiorEntry = post<{ entryJson: string }, null>('production/inferiorEntry')
export const inferiorEntryDetail = query<{ flowId: Id }, DefectEntry>('production/inferiorEntryDetail', {
  lists: ['img', 'detail'],
})
export const inferiorExamine = post<{ flowIds: Id }, null>('production/inferiorExamine')
export const inferiorFinish = post<{ ids: Id }, null>('production/inferiorFinish')
export const inferiorList = query<{ flowId: Id; outBatchId?: Id }, DefectLine[]>('production/inferiorList', {
  rows: true,
})
export const inferiorListSum = query<DefectQuery, DefectSums>('production/inferiorListSum')
export const inferiorOnShelf = post<{ shelfJson: string }, null>('production/inferiorOnShelf')
export const inferiorStockDetail = query<{ flowId: Id }, WaitingDefects[]>('production/inferiorStockDetail', {
  rows: true,
})
export const inferiorTurnQualified = post<DefectTurn, null>('production/inferiorTurnQualified')
export const inferiorTurnRework = post<DefectTurn, null>('production/inferiorTurnRework')
export const inferiorUnFinish = post<{ ids: Id }, null>('production/inferiorUnFinish')
export const mobileReturnDetail = query<{ returnFlowId: Id }, ReturnedSku[] | ReturnLine[]>(
  'production/mobileReturnDetail',
  { rows: true },
)
export const mobileReturnList = query<ReturnNoteQuery & Paging, ReturnNote[]>('production/mobileReturnList')
export const productionInferiorClassList = query<object, DefectClass[]>('production/productionInferiorClassList')
export const reworkConfirmedDetail = query<ConfirmedReworkQuery, ReworkConfirmation[]>(
  'production/reworkConfirmedDetail',
  { rows: true },
)
export const reworkConfirmedList = queryWhole<ConfirmedReworkQuery & Paging, ConfirmedRework[]>(
  'production/reworkConfirmedList',
)
export const reworkNotConfirmDetail = query<FoundReworkQuery, FoundReworkLine[]>('production/reworkNotConfirmDetail', {
  rows: true,
})
export const reworkNotConfirmFactory = query<{ skuId?: Id; deliveryFlowId?: Id }, Omit<FactoryRework, 'quantity'>[]>(
  'production/reworkNotConfirmFactory',
  { rows: true },
)
export const reworkNotConfirmList = queryWhole<FoundReworkQuery & Paging, FoundRework[]>(
  'production/reworkNotConfirmList',
)
export const updateInferiorMemo = post<{ flowId: Id; inferiorMemo: string }, null>('production/updateInferiorMemo')
export const updateInferiorResult = post<{ flowIds: Id; inferiorResult: Choice }, null>(
  'production/updateInferiorResult',
)
export const updateReason = post<{ id: Id; reason: string }, null>('production/updateReason')
export const updateReturnQuantity = post<{ returnId: Id; reworkInferiorId: Id; returnQuantity: Id }, null>(
  'production/updateReturnQuantity',
)
