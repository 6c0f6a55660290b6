import type { Id } from '@/domain/id'
import type { PoolFilter, PoolStyle } from '@/domain/styles/notices/orderNotice'
import { post, query, type Paging } from '../../action'

/** By its number or one of its sample garments; an empty record when there is none. */
export const categoryOrderCategory = query<{ num: string; sampleClothesId: Id }, Partial<PoolStyle>>(
  'production/categoryOrderCategory',
)
export const categoryOrderIntendingStatistic = query('production/categoryOrderIntendingStatistic')
export const categoryToOrder = post<{ ids: string }, null>('production/categoryToOrder')
export const dropOrderTemporary = post<{ ids: string }, null>('production/dropOrderTemporary')
export const listOrderCategory = query<PoolFilter & Paging, PoolStyle[]>('production/listOrderCategory', {
  rows: true,
})
export const transferToWaitOrder = post<{ ids: string }, null>('production/transferToWaitOrder')
