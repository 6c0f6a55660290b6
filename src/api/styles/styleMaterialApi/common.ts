import type { BusinessSetting } from '@/domain/businessSetting'
import type { Printer } from '@/domain/office/printer'
import type { Brand } from '@/domain/styles/brand'
import type { CommonCode, CommonCodeSearch, NewCommonCode } from '@/domain/styles/commonCode'
import { type Paging, post, postWhole, query, queryWhole } from '../../action'

export const brandListForCategory = queryWhole<Paging, Brand[]>('styleMaterial/brandListForCategory', { rows: true })
export const businessItemCommonList = query<{ code: string }, BusinessSetting[]>('styleMaterial/businessItemCommonList')
export const commonCodeAdd = postWhole<NewCommonCode, null>('styleMaterial/commonCodeAdd', { wanted: [10000] })
export const commonCodeDelete = post<{ id: number }, null>('styleMaterial/commonCodeDelete')
export const commonCodeList = queryWhole<CommonCodeSearch, CommonCode[]>('styleMaterial/commonCodeList')
export const commonCodeUpdate = postWhole<CommonCode, null>('styleMaterial/commonCodeUpdate', { wanted: [10000] })
export const personalAccount = query('styleMaterial/personalAccount')
export const printerList = query('styleMaterial/printerList')
export const printerSelfList = query<object, Printer[]>('styleMaterial/printerSelfList')
