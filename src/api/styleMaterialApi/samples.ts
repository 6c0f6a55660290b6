import type { Id } from '@/domain/codes/scannedCode'
import type { SampleGarment } from '@/domain/samples/garment'
import { getWhole, type Paging, post, query, queryWhole } from '../action'

export const sampleProductionCategoryList = getWhole('sampleProductionCategory/list')
export const clothesBatchTransferTo = post<{ jsonStr: string }, null>('styleMaterial/clothesBatchTransferTo')
export const sampleClothesDetail = queryWhole<{ id: Id }, SampleGarment | null>('styleMaterial/sampleClothesDetail')
export const sampleClothesSelfList = queryWhole<{ userId: Id } & Paging, SampleGarment[]>(
  'styleMaterial/sampleClothesSelfList',
)
export const sampleProductionCategoryAdd = post('styleMaterial/sampleProductionCategoryAdd')
export const sampleProductionCategoryDelete = post('styleMaterial/sampleProductionCategoryDelete')
export const sampleProductionCategoryUpdate = post('styleMaterial/sampleProductionCategoryUpdate')
export const sampleProductionCategoryUpdateMemo = post('styleMaterial/sampleProductionCategoryUpdateMemo')
export const sampleProductionPeriodAdd = post('styleMaterial/sampleProductionPeriodAdd')
export const sampleProductionPeriodDelete = post('styleMaterial/sampleProductionPeriodDelete')
export const sampleProductionPeriodList = query('styleMaterial/sampleProductionPeriodList')
export const sampleProductionPeriodUpdate = post('styleMaterial/sampleProductionPeriodUpdate')
export const sampleProductionRecordAdd = post('styleMaterial/sampleProductionRecordAdd')
export const sampleProductionRecordDelete = post('styleMaterial/sampleProductionRecordDelete')
export const sampleProductionRecordUpdate = post('styleMaterial/sampleProductionRecordUpdate')
