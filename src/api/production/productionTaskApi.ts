/*
 * Binds server paths to typed request callers for handed-over tasks, delivered tasks, step work
 * and rework transfers. Each constant is built once, as the module loads, by a helper from
 * ../action that gets the path and the options. The type arguments name the parameters and the
 * answer and are erased at run time, so nothing here checks what the server sends.
 */
import type { TransferGroup } from '@/domain/deliveries/defects/returnNote'
import type { DeliveredTask, DeliveredTaskQuery } from '@/domain/deliveries/tasks'
import type { Id } from '@/domain/id'
import type { StepWork, TailTask, WorkbenchFilter, WorkStandard } from '@/domain/production/pieceWork/workerTasks'
import type { StyleForInspection } from '@/domain/styles/styleDetail'
import { get, getWhole, type Paging, post, query } from '../action'

export const tailTaskList = getWhole<WorkbenchFilter & Paging, TailTask[]>('productionHandoverFlow/tailTaskList', {
  isShowLoading: true,
})
export const productionDeliveryEndList = getWhole<DeliveredTaskQuery & Paging, DeliveredTask[]>(
  'productionDelivery/endList',
  { isShowLoading: true },
)
export const tailSelfList = get<{ flowId: Id; type: Id }, StepWork[]>('productionStep/tailSelfList', {
  lists: ['detail'],
})
export const endSelfList = get<{ flowId: Id; outBatchId: Id }, StepWork[]>('productionStep/endSelfList', {
  lists: ['detail'],
})
export const qualityList = getWhole<DeliveredTaskQuery & Paging, DeliveredTask[]>('productionDelivery/qualityList', {
  isShowLoading: true,
})
export const qualitySelfList = get<{ flowId: Id; outBatchId: Id }, StepWork[]>('productionStep/qualitySelfList', {
  lists: ['detail'],
})
/**
 * The answer may be null, so callers need a branch for a category without inspection data.
 */
export const categoryInfoForQa = query<{ id: Id }, StyleForInspection | null>('category/categoryInfoForQa')
/**
 * `type` takes 0 or 1 and nothing else; a plain `number` variable has to be narrowed first.
 */
export const reworkRransferList = getWhole<{ type: 0 | 1; transferStatus: Id } & Paging, TransferGroup[]>(
  'productionRegister/reworkRransferList',
  { isShowLoading: true, lists: ['detail'] },
)
export const reworkTransfer = post<{ ids: Id }, null>('reworkInferior/transfer')
export const findByTitle = get<{ title: string; categoryId: Id }, WorkStandard | null>('course/findByTitle')
