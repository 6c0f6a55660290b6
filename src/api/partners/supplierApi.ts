/*
 * Callers for suppliers and the payment accounts that belong to partners, with the provinces and
 * cities used to describe a bank's place. The account list from the review module is exported
 * again here, so supplier screens can import it from one place.
 */
import type { City, PartnerAccount, Province, SavedAccount } from '@/domain/partners/partnerAccount'
import type { anySupplier, Supplier, SupplierFields, SupplierName } from '@/domain/partners/supplier'
import type { PayeeAccount } from '@/domain/people/payeeAccount'
import { get, type Paging, post, query } from '../action'

export { accountCommonList } from '../approvals/reviewApi'
export const supplierList = get<Partial<typeof anySupplier> & Paging, Supplier[]>('supplier/list')
/**
 * `enable` can be 0 or absent, never 1, so there is no typed way to ask for that state explicitly.
 */
export const getSpIdNames = get<{ enable?: 0 }, SupplierName[]>('supplier/wholeList')
/**
 * An account is looked up by the pair type and refId; both are required, because refId alone
 * doesn't say what kind of owner it refers to.
 */
export const accountAccountList = query<
  { type: number | string; refId: number | string } & Paging,
  (PayeeAccount & PartnerAccount)[]
>('account/accountList')
export const supplierLikeNameList = get<{ name: string; id: number | '' }, Supplier[]>('supplier/likeNameList')
export const updataSupplier = post<SupplierFields & { id: number }, null>('supplier/update')
export const delSupplier = post<{ id: number }, null>('supplier/delete')
/**
 * Takes the same SupplierFields as updataSupplier, with isDefault fixed at 1 in place of the id.
 */
export const addSupplier = post<SupplierFields & { isDefault: 1 }, null>('supplier/add')
export const accountDel = post<{ id: number | '' }, null>('account/delete')
export const accountSetDefault = post<{ id: number | '' }, null>('account/setDefault')
export const provinceList = query<object, Province[]>('province/list')
/**
 * Needs a provinceId, so a province has to be chosen before its cities can be loaded.
 */
export const cityList = query<{ provinceId: number }, City[]>('city/list')
/**
 * One endpoint switches both ways through `enable`, so the caller passes the wanted state and not
 * a toggle.
 */
export const setStatu = post<{ id: number; enable: 0 | 1 }, null>('supplier/setEnable')
export const accountSave = post<SavedAccount, null>('account/save')
