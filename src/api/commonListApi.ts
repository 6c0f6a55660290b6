import type { NewTerm } from '@/domain/samples/newTerm'
import type { Brand } from '@/domain/styles/brand'
import { get, post, type Paging } from './action'

export const brandConmmonList = post<Paging, Brand[]>('brand/conmmonList')
export const totalBrandList = get<Paging, Brand[]>('reimbursement/totalBrandList')
export const storeNewTermConmmonList = post<{ brandIds: string }, Pick<NewTerm, 'id' | 'name'>[]>(
  'storeNewTerm/conmmonList',
)
