import type { Id } from '@/domain/id'
import type { StyleRow } from '@/domain/styles/styleList'
import { post, query } from '../action'
import type { NewNumber, StyleQuery } from './styleApi'

export const purchasedCategoryList = query<StyleQuery, StyleRow[]>('purchasedCategory/list', { isShowLoading: true })
export const checkCategory = post<{ id: Id; status: 1 }, null>('purchasedCategory/checkCategory', {
  isShowLoading: true,
})
export const finalCheck = post<{ id: Id; status: 2 }, null>('purchasedCategory/finalCheck', { isShowLoading: true })
export const setUnable = post<{ id: Id }, null>('purchasedCategory/setUnable')
export const setEnable = post<{ id: Id }, null>('purchasedCategory/setEnable')
export const verifyPurchased = post<{ id: Id }, null>('category/verifyPurchased')
export const del = post<{ id: Id }, null>('purchasedCategory/delete')
export const categoryNumUpdate = post<NewNumber, null>('category/categoryNumUpdate')
