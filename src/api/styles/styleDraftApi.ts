import type { Id } from '@/domain/id'
import type { StyleRow } from '@/domain/styles/styleList'
import { post, query } from '../action'
import type { StyleQuery } from './styleApi'

export const myselfDraftList = query<StyleQuery, StyleRow[]>('purchasedCategory/myselfDraftList', {
  isShowLoading: true,
})
export const confirmed = post<{ id: Id }, null>('purchasedCategory/confirmed')
export const copy = post('purchasedCategory/copy')
export const draftListPlusDesign = query<StyleQuery, StyleRow[]>('purchasedCategory/draftListPlusDesign', {
  rows: true,
  isShowLoading: true,
})
export const purchasedCategoryDraftList = query<StyleQuery, StyleRow[]>('purchasedCategory/draftList', {
  isShowLoading: true,
})
