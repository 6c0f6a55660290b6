/*
 * Fetches brands and store terms for choosing from; both brand lists answer `Brand[]`.
 */
import type { Id } from '@/domain/id'
import type { NewTerm } from '@/domain/samples/shoots/newTerm'
import type { Brand } from '@/domain/styles/brand'
import { get, type Paging, query } from './action'

export const brandConmmonList = query<Paging & { viewableUserId?: Id }, Brand[]>('brand/conmmonList')
export const totalBrandList = get<Paging, Brand[]>('reimbursement/totalBrandList')
/**
 * Answers three fields of each term, so reading another means widening the `Pick`.
 */
export const storeNewTermConmmonList = query<
  { brandIds: Id; /** A term that is left out. */ unEqId?: Id },
  Pick<NewTerm, 'id' | 'name' | 'startTime'>[]
>('storeNewTerm/conmmonList')
