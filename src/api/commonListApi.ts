import { get, post, type Paging } from './action'

export const brandConmmonList = post<Paging, { id: number; name: string }[]>('brand/conmmonList')
export const totalBrandList = get('reimbursement/totalBrandList')
export const storeNewTermConmmonList = post('storeNewTerm/conmmonList')
