import type { Movement, MovementFilter } from '@/domain/warehouse/movements'
import { type Paging, query, queryWhole } from '../../action'

export const majorOutStatistic = queryWhole<MovementFilter & Paging, { number: number; stripNumber: number }>(
  'depot/majorOutStatistic',
)
export const majorOutStatisticList = queryWhole<MovementFilter & Paging, Movement[]>('depot/majorOutStatisticList')
export const majorStoreStatistic = queryWhole<MovementFilter & Paging, Movement[]>('depot/majorStoreStatistic', {
  rows: true,
})
export const materialEntryList = queryWhole<MovementFilter & Paging, Movement[]>('depot/materialEntryList')
export const materialEntrySum = queryWhole<MovementFilter & Paging, number>('depot/materialEntrySum')
export const materialOutStatistic = queryWhole<MovementFilter & Paging, number>('depot/materialOutStatistic')
export const materialOutStatisticList = queryWhole<MovementFilter & Paging, Movement[]>(
  'depot/materialOutStatisticList',
)
export const mobileProductEntryt = query<MovementFilter & Paging, Movement[]>('depot/mobileProductEntryt', {
  rows: true,
})
export const productOutStat = queryWhole<MovementFilter & Paging, Movement[]>('depot/productOutStat', {
  rows: true,
})
export const productOutStatSum = queryWhole<MovementFilter & Paging, number>('depot/productOutStatSum')
