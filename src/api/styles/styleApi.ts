import type { Id } from '@/domain/id'
import type { StyleClass } from '@/domain/styles/styleClass'
import type { StyleDetail, StyleFields, StyleParticipant } from '@/domain/styles/styleDetail'
import type { StyleFilter, StyleRow } from '@/domain/styles/styleList'
import { get, type Paging, post, query, wholeOnDemand } from '../action'

export type StyleQuery = Partial<StyleFilter> & Paging

export interface NewNumber {
  id: Id
  num: string
  oldNum: string
  brandId: Id
}

export const getCategoryList = query<StyleQuery, StyleRow[]>('category/getCategoryList', { isShowLoading: true })
export const checkCategory = post<{ id: Id; status: 1 }, null>('category/checkCategory', { isShowLoading: true })
export const finalCheckCategory = post<{ id: Id; status: 2 }, null>('category/finalCheckCategory', {
  isShowLoading: true,
})
export const categoryDel = post<{ id: Id }, null>('category/delete', { isShowLoading: true })
export const verifyPurchased = post<{ id: Id }, null>('category/verifyPurchased', { isShowLoading: true })
export const setUnable = post<{ id: Id }, null>('category/setUnable', { isShowLoading: true })
export const setEnable = post<{ id: Id }, null>('category/setEnable', { isShowLoading: true })
export const categoryNumUpdate = post<NewNumber, null>('category/categoryNumUpdate', { isShowLoading: true })
export const commitPurchase = post<{ categoryId: Id }, null>('category/commitPurchase', { isShowLoading: true })
export const categoryFollow = post<{ categoryId: Id }, null>('categoryFollow/follow', { isShowLoading: true })
export const categoryGetDetail = wholeOnDemand(query<{ id: Id }, StyleDetail>('category/getDetail'))
export const sampleCategoryGetDetail = wholeOnDemand(query<{ id: Id }, StyleDetail>('sampleCategory/getDetail'))
export const purchasedCategoryGetDetail = wholeOnDemand(query<{ id: Id }, StyleDetail>('purchasedCategory/getDetail'))
export const categoryClassGetCategoryClasses = wholeOnDemand(
  get<{ ids: string }, Pick<StyleClass, 'id' | 'name'>[]>('categoryClass/getCategoryClasses'),
)
export const categoryParticipantList = wholeOnDemand(
  query<{ categoryId: Id }, StyleParticipant[]>('categoryParticipant/list'),
)
export const categorySetTemplate = post<{ id: Id }, null>('category/setTemplate')
export const categoryExtendForbidOrder = post<{ id: Id }, null>('categoryExtend/forbidOrder')
export const simpleCategory = get<{ num: string; page: number; pageSize: number }, { id: number; num: string }[]>(
  'category/simpleCategory',
  { rows: true },
)
export const findByCategory = get<{ categoryId: Id }, { id: number; batchNum: string }[]>(
  'productionOrder/findByCategory',
  { rows: true },
)
export const categoryCheckChengfenAd = get<{ id: Id }, boolean>('category/checkChengfenAdded')
export const categorySave = post<StyleFields, number>('category/save', { isShowLoading: true })
