import type { Id } from '@/domain/id'
import type { Choice } from '@/domain/options'
import type { NewTerm, TermFields } from '@/domain/samples/shoots/newTerm'
import type { Match, Shot, TermsOfShop } from '@/domain/samples/shoots/shot'
import { post, query, queryWhole, type Paging } from '../../action'

/** `jsonStr`: shots with their matches; those without an id are new. */
export const categoryShotAddOrUpdate = post<{ jsonStr: string }, null>('styleMaterial/categoryShotAddOrUpdate')
export const categoryShotDelete = post<{ ids: Id }, null>('styleMaterial/categoryShotDelete')
export const categoryShotList = query<{ termId: Id }, Shot[]>('styleMaterial/categoryShotList')
export const categoryShotListMatch = query<{ ids: Id }, { id: number; matchVoList: Match[] }[]>(
  'styleMaterial/categoryShotListMatch',
  { rows: true },
)
export const categoryShotMatchDelete = post<{ id: Id }, null>('styleMaterial/categoryShotMatchDelete')
export const categoryShotUpdateSort = post<{ sorts: string }, null>('styleMaterial/categoryShotUpdateSort')
export const categoryShotUpdateTerm = post<{ id: Id; termId: Id }, null>('styleMaterial/categoryShotUpdateTerm')
export const listGroupByBrand = query<{ num: string }, TermsOfShop[]>('styleMaterial/listGroupByBrand', { rows: true })
export const listStoreNewCategory = query<{ num: string } & Paging, { id: number; num: string; img: string }[]>(
  'styleMaterial/listStoreNewCategory',
  { rows: true },
)
/** Answers the new term's id. */
export const storeNewTermAdd = post<TermFields & { brandId: Id }, number>('styleMaterial/storeNewTermAdd')
export const storeNewTermDelete = post<{ id: Id }, null>('styleMaterial/storeNewTermDelete')
export const storeNewTermList = queryWhole<{ brandId: Id; type?: Choice; name?: string } & Paging, NewTerm[]>(
  'styleMaterial/storeNewTermList',
)
export const storeNewTermUpdate = post<TermFields & { id: Id }, null>('styleMaterial/storeNewTermUpdate')
export const toDoNewItemInform = post<{ toDoStr: string }, null>('styleMaterial/toDoNewItemInform')
