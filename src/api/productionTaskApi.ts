import type { Id } from '@/domain/codes/scannedCode'
import type { TailTask, WorkbenchFilter, WorkStandard } from '@/domain/production/workerTasks'
import { get, getWhole, post, type Paging } from './action'

export const tailTaskList = getWhole<WorkbenchFilter & Paging, TailTask[]>('productionHandoverFlow/tailTaskList', {
  isShowLoading: true,
})
export const productionDeliveryEndList = getWhole('productionDelivery/endList', { isShowLoading: true })
export const tailSelfList = get('productionStep/tailSelfList')
export const endSelfList = get('productionStep/endSelfList')
export const qualityList = getWhole('productionDelivery/qualityList', { isShowLoading: true })
export const qualitySelfList = get('productionStep/qualitySelfList')
export const categoryInfoForQa = post('category/categoryInfoForQa')
export const reworkRransferList = getWhole('productionRegister/reworkRransferList', { isShowLoading: true })
export const reworkTransfer = post('reworkInferior/transfer')
export const findByTitle = get<{ title: string; categoryId: Id }, WorkStandard | null>('course/findByTitle')
