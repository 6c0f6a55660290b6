import type { Id } from '@/domain/id'
import type { PastPrice, PastPriceFilter } from '@/domain/production/puttingOut/outBatch'
import type { ImportedPrices, PriceReminder, SentReminder, StepPriceSet } from '@/domain/styles/prices/factoryPrices'
import type { OutsourcedStyle, OutsourcedStyleFilter } from '@/domain/styles/prices/pricedStyle'
import { get, getWhole, loadingWholeOnDemand, type Paging, post, query, queryWhole } from '../../action'

export const categoryPriceList = loadingWholeOnDemand(
  get<Partial<OutsourcedStyleFilter> & Paging, OutsourcedStyle[]>('categoryPrice/list', {
    lists: ['detail', 'img'],
  }),
)
export const enableFactory = post<{ ids: Id; enableFactory: 0 | 1 }, null>('categoryPrice/enableFactory', {
  isShowLoading: true,
})
export const deleteFactory = post<{ factoryId: Id; categoryId: Id }, null>('categoryPrice/deleteFactory', {
  isShowLoading: true,
})
export const outBatchPriceHistory = getWhole<PastPriceFilter & Paging, PastPrice[]>('outBatchPrice/history', {
  rows: true,
  isShowLoading: true,
})
export const updatePrice = post<{ price: string }, null>('outBatchPrice/updatePrice', { isShowLoading: true })
export const outAppointList = getWhole<{ num: string; factoryId: Id } & Paging, ImportedPrices[]>(
  'categoryPrice/outAppointList',
  { isShowLoading: true, lists: ['detail', 'img'] },
)
export const categoryFactoryPriceList = query<{ categoryId: Id; factoryId: Id } & Paging, StepPriceSet[]>(
  'styleMaterial/categoryFactoryPriceList',
  { lists: ['price'] },
)
export const categoryPriceDelete = post<{ id: Id }, null>('styleMaterial/categoryPriceDelete')
export const categoryPriceSave = post<{ price: string }, null>('styleMaterial/categoryPriceSave')
export const categoryRemindDetail = queryWhole<{ categoryId: Id; numDigit: string }, PriceReminder | null>(
  'styleMaterial/categoryRemindDetail',
)
export const categoryRemindSave = post<SentReminder, null>('styleMaterial/categoryRemindSave')
export const categoryShotTimeList = queryWhole<{ categoryIds: string }, { categoryId: number; startTime: string }[]>(
  'styleMaterial/categoryShotTimeList',
)
export const isFirstOut = query<
  { categoryId: Id; factoryId: Id; type: Id; color: string },
  { color: string; isFirst: 0 | 1 }[]
>('styleMaterial/isFirstOut', { rows: true })
export const outNumberSum = query<PastPriceFilter, number>('styleMaterial/outNumberSum')
export const setRemindStatus = post<{ categoryId: Id; factoryId: Id; priceRemindStatus: 0 | 2 }, null>(
  'styleMaterial/setRemindStatus',
)
