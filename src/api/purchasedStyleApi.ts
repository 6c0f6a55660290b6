import { post } from './action'

export const purchasedCategoryList = post('purchasedCategory/list', { isShowLoading: true })
export const checkCategory = post('purchasedCategory/checkCategory', { isShowLoading: true })
export const finalCheck = post('purchasedCategory/finalCheck', { isShowLoading: true })
export const setUnable = post('purchasedCategory/setUnable')
export const setEnable = post('purchasedCategory/setEnable')
export const verifyPurchased = post('category/verifyPurchased')
export const del = post('purchasedCategory/delete')
export const categoryNumUpdate = post('category/categoryNumUpdate')
