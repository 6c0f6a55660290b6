import type { AssistItem } from '@/domain/assistItem'
import type { Id } from '@/domain/id'
import type { ShownCraft } from '@/domain/styles/steps'
import type { StyleClass } from '@/domain/styles/styleClass'
import type { UsedLogo } from '@/domain/styles/styleDetail'
import type { StyleRow, StyleSales } from '@/domain/styles/styleList'
import type { StyleSummary } from '@/domain/styles/styleLookup'
import type { StageFacts, StageFilter, StageRow } from '@/domain/styles/styleStages'
import { get, type Paging, post, postWhole, query, queryWhole } from '../../action'
import type { StyleQuery } from '../styleApi'

export const updateDocumentExamineInfo = post<{ categoryId: Id }, null>('categoryExtend2/updateDocumentExamineInfo')
export const categoryQuery2List = get<Partial<StageFilter & StageFacts> & Paging, StageRow[]>(
  'category/categoryQuery2List',
  { isShowLoading: true },
)
export const categoryFollowCollect = post<{ categoryId: Id }, null>('categoryFollow/collect', { isShowLoading: true })
export const purchasedCategorySetCover = post<{ id: Id }, null>('purchasedCategory/setCover', { isShowLoading: true })
export const purchasedCategoryCoverList = get<StyleQuery, StyleRow[]>('purchasedCategory/coverList', {
  isShowLoading: true,
})
export const purchasedCategoryCollectList = get<StyleQuery, StyleRow[]>('purchasedCategory/collectList', {
  isShowLoading: true,
})
export const bridgeList = query('styleMaterial/bridgeList')
export const categoryClassList = query<object, StyleClass[]>('styleMaterial/categoryClassList')
export const categoryCollectList = query<StyleQuery, StyleRow[]>('styleMaterial/categoryCollectList')
export const categoryCoverList = query<StyleQuery, StyleRow[]>('styleMaterial/categoryCoverList')
export const categoryDraftListPlusPurchase = query<StyleQuery, StyleRow[]>(
  'styleMaterial/categoryDraftListPlusPurchase',
  { rows: true },
)
export const categoryGetMaxNum = queryWhole<object, number>('styleMaterial/categoryGetMaxNum')
export const categoryGetTemplateList = query<StyleQuery, StyleRow[]>('styleMaterial/categoryGetTemplateList')
export const categoryListSimpleDetail = query<{ ids: Id }, StyleSummary[]>('styleMaterial/categoryListSimpleDetail', {
  rows: true,
})
export const categoryOrderedList = query<StyleQuery, StyleRow[]>('styleMaterial/categoryOrderedList')
export const categoryQueryList = query<Partial<StageFilter> & { queryType: 1 | 2 | 3 | 4 } & Paging, StageRow[]>(
  'styleMaterial/categoryQueryList',
)
export const categorySetCover = post<{ id: Id }, null>('styleMaterial/categorySetCover')
/** By a part of their numbers, which are their names here. */
export const categorySimpleList = query<
  { name: string; type: 2 } & Paging,
  { id: number; name: string; img: string }[]
>('styleMaterial/categorySimpleList')
export const categorySizeGroupCommonList = query<object, { id: number; name: string }[]>(
  'styleMaterial/categorySizeGroupCommonList',
)
export const categoryUsingList = query<{ categoryId: Id }, UsedLogo[]>('styleMaterial/categoryUsingList')
export const categoryValidateCreateNum = query<{ brandId: Id }, null>('styleMaterial/categoryValidateCreateNum')
export const confirmMaterial = post<{ categoryId: Id }, null>('styleMaterial/confirmMaterial')
export const craftList = query<{ categoryId: Id }, ShownCraft[]>('styleMaterial/craftList')
export const craftSave = postWhole<{ type: Id; name: string }, null>('styleMaterial/craftSave', { wanted: [10000] })
export const customDelete = postWhole<{ id: Id }, null>('styleMaterial/customDelete')
export const findByClass = query<{ classId: Id }, { outDay: number | ''; endDay: number | '' }>(
  'styleMaterial/findByClass',
)
export const findSpotCheckUser = query<{ outBatchId: Id }, { createUser: number; selfMerchandiser: number }>(
  'styleMaterial/findSpotCheckUser',
)
/** What the class of an asset wants to know, with what was answered. */
export const getDetail = query<{ classId: Id; refId: Id; type: 2 }, AssistItem[]>('styleMaterial/getDetail')
export const goodsSellRecordCategory = query<{ nums: string }, StyleSales[]>('styleMaterial/goodsSellRecordCategory', {
  rows: true,
})
export const orderedCategoryList = query<Partial<StageFilter> & { queryType?: '' } & Paging, StageRow[]>(
  'styleMaterial/orderedCategoryList',
)
export const purchasedCategoryDraftListPlusPurchase = query<StyleQuery, StyleRow[]>(
  'styleMaterial/purchasedCategoryDraftListPlusPurchase',
  { rows: true },
)
export const purchasedCategoryGetTemplateList = query<StyleQuery, StyleRow[]>(
  'styleMaterial/purchasedCategoryGetTemplateList',
)
export const purchasedCategoryOrderedList = query<StyleQuery, StyleRow[]>('styleMaterial/purchasedCategoryOrderedList')
export const verifyExistNumber = queryWhole<{ brandId: Id; num: string }, null>('styleMaterial/verifyExistNumber', {
  jump: true,
})
