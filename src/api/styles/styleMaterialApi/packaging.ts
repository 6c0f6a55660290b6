import type { Id } from '@/domain/id'
import type {
  ListedPackaging,
  PackagingClass,
  PackagingClassFields,
  PackagingFields,
  PackagingFilter,
} from '@/domain/styles/materials/packaging'
import { type Paging, post, postWhole, query, queryWhole } from '../../action'

export const materialList = queryWhole<Partial<PackagingFilter & Paging>, ListedPackaging[]>('material/list', {
  isShowLoading: true,
})
export const materialAdd = postWhole<PackagingFields, null>('styleMaterial/materialAdd', { wanted: [10000] })
export const materialBatchDelete = post<{ ids: Id }, null>('styleMaterial/materialBatchDelete')
export const materialCancelExamine = post<{ ids: Id }, null>('styleMaterial/materialCancelExamine')
export const materialClassAdd = post<PackagingClassFields, null>('styleMaterial/materialClassAdd')
export const materialClassDelete = post<{ id: Id }, null>('styleMaterial/materialClassDelete')
export const materialClassList = query<object, PackagingClass[]>('styleMaterial/materialClassList')
export const materialClassUpdate = post<PackagingClassFields, null>('styleMaterial/materialClassUpdate')
export const materialExamine = post<{ ids: Id }, null>('styleMaterial/materialExamine')
export const materialSetEnable = post<{ ids: Id }, null>('styleMaterial/materialSetEnable')
export const materialSetUnable = post<{ ids: Id }, null>('styleMaterial/materialSetUnable')
export const materialUpdata = postWhole<PackagingFields & { id: Id }, null>('styleMaterial/materialUpdata', {
  wanted: [10000],
})
