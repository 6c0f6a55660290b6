import type { Id } from '@/domain/id'
import type {
  Material,
  ListedMaterial,
  MaterialFields,
  MaterialFilter,
  MaterialPush,
  MaterialUse,
  ReplacementFilter,
} from '@/domain/styles/materials/material'
import type { MaterialProblem, MaterialProblemFields } from '@/domain/styles/materials/materialProblem'
import type { FabricTest, TestItem } from '@/domain/styles/materials/materialTest'
import { getWhole, type Paging, post, query, queryWhole } from '../../action'

export const listSimiliarTemplate = getWhole<
  Pick<MaterialFields, 'id' | 'templateName' | 'supplier'>,
  ListedMaterial[]
>('categoryMajorsTemplate/listSimiliarTemplate', {
  rows: true,
  isShowLoading: true,
})
export const majorsSetUnCommon = post<{ ids: Id }, null>('categoryMajorsTemplate/setUnCommon', { isShowLoading: true })
export const majorsSetCommon = post<{ ids: Id }, null>('categoryMajorsTemplate/setCommon', { isShowLoading: true })
export const addOrUpdateForDesign = post<{ jsonStr: string }, null>('majorTestRecord/addOrUpdateForDesignNew', {
  isShowLoading: true,
})
export const majorsReplaceAdd = post<MaterialFields, number>('categoryMajorsTemplate/replaceAdd', {
  isShowLoading: true,
})
export const majorsReplaceUpdate = post<MaterialFields & { id: Id }, null>('categoryMajorsTemplate/updateReplace', {
  isShowLoading: true,
})
export const majorsReplaceList = getWhole<Partial<ReplacementFilter> & Paging, ListedMaterial[]>(
  'categoryMajorsTemplate/replaceList',
  { isShowLoading: true },
)
export const majorsReplaceDelete = post<{ id: Id }, null>('categoryMajorsTemplate/deleteReplace', {
  isShowLoading: true,
})
export const majorsSetNormal = post<{ ids: Id }, null>('categoryMajorsTemplate/setNormal', { isShowLoading: true })
export const categoryMajorsUpdatePrice = post<{ templateId: Id } & MaterialPush, null>(
  'categoryMajors/updatePriceNew',
  { isShowLoading: true },
)
export const appModel = post<MaterialFields, number>('styleMaterial/appModel')
export const categoryMajorsTemplateFindByIds = query<{ ids: Id }, Pick<Material, 'id' | 'templateName'>[]>(
  'styleMaterial/categoryMajorsTemplateFindByIds',
  { rows: true },
)
export const categoryMajorsTemplateList = query<Partial<MaterialFilter> & Paging, ListedMaterial[]>(
  'styleMaterial/categoryMajorsTemplateList',
)
export const delModel = post<{ id: Id }, null>('styleMaterial/delModel')
export const designSinglelist = query<{ templateId: Id }, FabricTest | null>('styleMaterial/designSinglelist')
export const majorTestDesignList = query<object, { itemList: TestItem[] }>('styleMaterial/majorTestDesignList')
export const modelList = queryWhole<Partial<MaterialFilter> & Paging, ListedMaterial[]>('styleMaterial/modelList')
export const modelListExtraInfoList = queryWhole<{ ids: Id }, MaterialUse[]>('styleMaterial/modelListExtraInfoList')
export const purchaseProblemRecordAdd = post<MaterialProblemFields, null>('styleMaterial/purchaseProblemRecordAdd')
export const purchaseProblemRecordDelete = post<{ id: Id }, null>('styleMaterial/purchaseProblemRecordDelete')
export const purchaseProblemRecordList = query<{ refId: Id; type: 1 } & Paging, MaterialProblem[]>(
  'styleMaterial/purchaseProblemRecordList',
)
export const purchaseProblemRecordUpdate = post<MaterialProblemFields & { id: Id }, null>(
  'styleMaterial/purchaseProblemRecordUpdate',
)
export const templateSetEnable = post<{ ids: Id }, null>('styleMaterial/templateSetEnable')
export const templateSetUnable = post<{ ids: Id }, null>('styleMaterial/templateSetUnable')
export const updataModel = post<MaterialFields & { id: Id }, null>('styleMaterial/updataModel')
