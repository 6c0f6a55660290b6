import type { Id } from '@/domain/id'
import type {
  HandoverFlow,
  HandoverRequest,
  SkuHandover,
  WaitingBundle,
  WaitingSku,
} from '@/domain/production/handover'
import type { EnteredWork, EnteredWorkFilter, TypedWorkEntry } from '@/domain/production/pieceWork/enteredWork'
import type { AssignedStep, Distribution, GoodsInWork, GoodsQuery } from '@/domain/production/pieceWork/stepProgress'
import type { WorkshopFilter, WorkshopTask } from '@/domain/production/pieceWork/workerTasks'
import { type Paging, post, query, queryWhole } from '../../action'

export const updateCarAndTailReceive = post<{ handoverId: Id; number: Id }, null>(
  'productionHandoverFlow/updateCarAndTailReceive',
)
export const updateCarTailFinishStatus = post<{ feiStepId: Id }, null>('productionFeiStep/updateCarTailFinishStatus')
export const carBatchAdd = post<{ register: string }, null>('productionRegister/carBatchAdd')
export const carClearRegister = post<{ feiStepId: Id }, null>('productionFeiStep/carClearRegister')
export const tailClearRegister = post<{ feiStepId: Id }, null>('productionFeiStep/tailClearRegister')
export const addProductionRegister = post<TypedWorkEntry, null>('production/addProductionRegister')
export const carBatchDistributeStep = post<{ feiSteps: string }, null>('production/carBatchDistributeStep')
export const carDelete = post<{ ids: string }, null>('production/carDelete')
export const carDistributeDetail = query<GoodsQuery, GoodsInWork[]>('production/carDistributeDetail', {
  rows: true,
  lists: ['registerUser'],
})
export const carDistributeStep = post<Distribution, null>('production/carDistributeStep')
export const carSkuList = query<{ productionOrderId: Id }, WaitingSku[]>('production/carSkuList')
export const carWorkQuantity = query<object, { status: number; notReceive: number }>('production/carWorkQuantity')
export const deleteProductionRegister = post<{ registerId: Id }, null>('production/deleteProductionRegister')
export const feiDistributeDetail = query<{ feiId: Id; productionOrderId: Id }, AssignedStep[]>(
  'production/feiDistributeDetail',
  { rows: true, lists: ['registerUser'] },
)
export const handoverAdd = post<HandoverRequest, null>('production/handoverAdd')
export const handoverCarReceive = post<{ feis: string }, null>('production/handoverCarReceive')
export const handoverCutAdd = post<{ handover: string }, null>('production/handoverCutAdd')
export const handoverFlowCarFlow = query<{ productionOrderId: Id }, HandoverFlow[]>('production/handoverFlowCarFlow', {
  rows: true,
})
export const handoverFlowTailFlow = query<{ productionOrderId: Id }, HandoverFlow[]>(
  'production/handoverFlowTailFlow',
  {
    rows: true,
  },
)
export const mobileCarTask = queryWhole<WorkshopFilter & Paging, WorkshopTask[]>('production/mobileCarTask', {
  rows: true,
})
export const notHandFei = query<{ productionOrder: Id }, WaitingBundle[]>('production/notHandFei', { rows: true })
export const notReceiveFei = query<{ productionOrder: Id; outBatchId: Id }, WaitingBundle[]>(
  'production/notReceiveFei',
  { rows: true },
)
export const productionTailDelete = post<{ ids: string }, null>('production/productionTailDelete')
export const selfAddRegisterList = queryWhole<EnteredWorkFilter & Paging, EnteredWork[]>(
  'production/selfAddRegisterList',
)
export const tailDistributeDetail = query<GoodsQuery, GoodsInWork[]>('production/tailDistributeDetail', {
  rows: true,
  lists: ['registerUser'],
})
export const tailDistributeStep = post<Distribution, null>('production/tailDistributeStep')
export const tailSkuReceiveList = query<{ outBatchId: Id }, SkuHandover[]>('production/tailSkuReceiveList', {
  lists: ['detail'],
})
export const updataProductionRegister = post<TypedWorkEntry & { registerId: Id }, null>(
  'production/updataProductionRegister',
)
