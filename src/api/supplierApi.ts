import type { PayeeAccount } from '@/domain/people/payeeAccount'
import { get, post, type Paging } from './action'

export const supplierList = get('supplier/list')
export const getSpIdNames = get('supplier/wholeList')
export const accountCommonList = post('account/accountCommonList')
export const accountAccountList = post<{ type: number; refId: number | string } & Paging, PayeeAccount[]>(
  'account/accountList',
)
export const supplierLikeNameList = get('supplier/likeNameList')
export const updataSupplier = post('supplier/update')
export const delSupplier = post('supplier/delete')
export const addSupplier = post('supplier/add')
export const accountDel = post('account/delete')
export const accountSetDefault = post('account/setDefault')
export const provinceList = post('province/list')
export const cityList = post('city/list')
export const setStatu = post('supplier/setEnable')
export const accountSave = post('account/save')
