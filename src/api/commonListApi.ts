import type { NewTerm } from '@/domain/samples/newTerm'
import type { Brand } from '@/domain/styles/brand'
import { get, type Paging, query } from './action'

export const brandConmmonList = query<Paging, Brand[]>('brand/conmmonList')
export const totalBrandList = get<Paging, Brand[]>('reimbursement/totalBrandList')
export const storeNewTermConmmonList = query<{ brandIds: string }, Pick<NewTerm, 'id' | 'name'>[]>(
  'storeNewTerm/conmmonList',
)
