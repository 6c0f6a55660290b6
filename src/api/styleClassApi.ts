import { get, post } from './action'

export const personalList = post('categoryPlanDetail/personalList', { isShowLoading: true })
export const categoryClassList = get('categoryClass/list?parentNum=-1')
