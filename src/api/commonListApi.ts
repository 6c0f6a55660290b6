import { get, post } from './action'

export const brandConmmonList = post('brand/conmmonList')
export const totalBrandList = get('reimbursement/totalBrandList')
export const storeNewTermConmmonList = post('storeNewTerm/conmmonList')
