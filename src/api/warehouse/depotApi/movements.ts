import type { Movement, MovementFilter } from '@/domain/warehouse/movements'
import { type Paging, query, queryWhole } from '../../action'

export const majorOutStatistic = queryWhole<MovementFilter & Paging, { number: number; stripNumber: number }>(
  'depot/majorOutStatistic',
)
export const majorOutStatisticList = queryWhole<MovementFilter & Paging, Movement[]>('depot/majorOutStatisticList', {
  texts: { type: 1 },
})
export const majorStoreStatistic = queryWhole<MovementFilter & Paging, Movement[]>('depot/majorStoreStatistic', {
  texts: { type: 1 },
  rows: true,
})
export const materialEntryList = queryWhole<MovementFilter & Paging, Movement[]>('depot/materialEntryList', {
  texts: { type: 1 },
})
export const materialEntrySum = queryWhole<MovementFilter & Paging, number>('depot/materialEntrySum')
export const materialOutStatistic = queryWhole<MovementFilter & Paging, number>('depot/materialOutStatistic')
export const materialOutStatisticList = queryWhole<MovementFilter & Paging, Movement[]>(
  'depot/materialOutStatisticList',
  { texts: { type: 1 } },
)
export const mobileProductEntryt = query<MovementFilter & Paging, Movement[]>('depot/mobileProductEntryt', {
  texts: { type: 1 },
  rows: true,
})
export const productOutStat = queryWhole<MovementFilter & Paging, Movement[]>('depot/productOutStat', {
  texts: { type: 1 },
  rows: true,
})
export const productOutStatSum = queryWhole<MovementFilter & Paging, number>('depot/productOutStatSum')
