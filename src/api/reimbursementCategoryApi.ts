import { get, post } from './action'

export const reimbursementCancelOrder = get('reimbursementCategory/list')
export const reimbursementCancelOrderAdd = post('reimbursementCategory/add')
export const reimbursementCancelOrderDetail = get('reimbursementCategory/detail')
export const reimbursementTemplate = get('reimbursementTemplate/list')
