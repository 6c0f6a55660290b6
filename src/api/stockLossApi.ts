/*
 * Binds listing, adding, changing, deleting and settling stock losses to their paths; status and
 * handling have actions of their own.
 */
import { get, post } from './action'

export const stockLossList = get('stockLoss/list')
export const stockLossAdd = post('stockLoss/add')
export const stockLossUpdate = post('stockLoss/update')
export const stockLossDelete = post('stockLoss/delete')
export const stockLossChangeStatus = post('stockLoss/changeStatus')
export const stockLossSetHandleInfo = post('stockLoss/setHandleInfo')
