import type { Id } from '@/domain/id'
import type { anySampledStyle, SampledStyle, SamplingPeriod, sentStyle } from '@/domain/samples/factorySampling'
import type { SampleGarment } from '@/domain/samples/garment'
import { getWhole, type Paging, post, query, queryWhole } from '../../action'

interface SentRecord {
  id: Id
  factoryId: Id
  sentTime: string
  factoryRequirePrice: string
  progressStr: string
}

export const sampleProductionCategoryList = getWhole<
  Partial<typeof anySampledStyle> & { periodId: Id } & Paging,
  SampledStyle[]
>('sampleProductionCategory/list')
export const clothesBatchTransferTo = post<{ jsonStr: string }, null>('styleMaterial/clothesBatchTransferTo')
export const sampleClothesDetail = queryWhole<{ id: Id }, SampleGarment | null>('styleMaterial/sampleClothesDetail', {
  lists: ['img'],
})
export const sampleClothesSelfList = queryWhole<{ userId: Id } & Paging, SampleGarment[]>(
  'styleMaterial/sampleClothesSelfList',
  { lists: ['img'] },
)
export const sampleProductionCategoryAdd = post<ReturnType<typeof sentStyle>, null>(
  'styleMaterial/sampleProductionCategoryAdd',
)
export const sampleProductionCategoryDelete = post<{ id: number }, null>('styleMaterial/sampleProductionCategoryDelete')
export const sampleProductionCategoryUpdate = post<ReturnType<typeof sentStyle>, null>(
  'styleMaterial/sampleProductionCategoryUpdate',
)
export const sampleProductionCategoryUpdateMemo = post<{ id: number; memo: string }, null>(
  'styleMaterial/sampleProductionCategoryUpdateMemo',
)
export const sampleProductionPeriodAdd = post<{ title: string }, null>('styleMaterial/sampleProductionPeriodAdd')
export const sampleProductionPeriodDelete = post<{ id: number }, null>('styleMaterial/sampleProductionPeriodDelete')
export const sampleProductionPeriodList = query<{ title: string; num: string } & Paging, SamplingPeriod[]>(
  'styleMaterial/sampleProductionPeriodList',
)
export const sampleProductionPeriodUpdate = post<SamplingPeriod, null>('styleMaterial/sampleProductionPeriodUpdate')
export const sampleProductionRecordAdd = post<SentRecord & { pcId: number }, null>(
  'styleMaterial/sampleProductionRecordAdd',
)
export const sampleProductionRecordDelete = post<{ id: number }, null>('styleMaterial/sampleProductionRecordDelete')
export const sampleProductionRecordUpdate = post<SentRecord, null>('styleMaterial/sampleProductionRecordUpdate')
