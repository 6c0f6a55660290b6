import { post, query } from '../action'

export const categoryOrderCategory = query('production/categoryOrderCategory')
export const categoryOrderIntendingStatistic = query('production/categoryOrderIntendingStatistic')
export const categoryToOrder = post('production/categoryToOrder')
export const dropOrderTemporary = post('production/dropOrderTemporary')
export const listOrderCategory = query('production/listOrderCategory')
export const transferToWaitOrder = post('production/transferToWaitOrder')
