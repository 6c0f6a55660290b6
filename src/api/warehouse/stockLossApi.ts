/*
 * Reads, adds, changes and deletes records of lost items through typed endpoints.
 */
import type { Id } from '@/domain/id'
import type { ListedLostItem, LostItemFields, LostItemFilter } from '@/domain/warehouse/lostItem'
import { get, post, type Paging } from '../action'

/**
 * `stockLossSetHandleInfo` sends any part of these fields for the records in `ids`, which alone
 * are required.
 */
type Handling = Pick<LostItemFields, 'reason' | 'dutyUserId' | 'dutyFactoryId' | 'result' | 'compensationAmount'>

export const stockLossList = get<Partial<LostItemFilter> & Paging, ListedLostItem[]>('stockLoss/list')
export const stockLossAdd = post<LostItemFields, null>('stockLoss/add')
export const stockLossUpdate = post<LostItemFields & { id: Id }, null>('stockLoss/update')
export const stockLossDelete = post<{ ids: string }, null>('stockLoss/delete')
/**
 * Changes the status alone; the handling goes through `stockLossSetHandleInfo`.
 */
export const stockLossChangeStatus = post<{ ids: string; status: Id }, null>('stockLoss/changeStatus')
export const stockLossSetHandleInfo = post<Partial<Handling> & { ids: string }, null>('stockLoss/setHandleInfo')
