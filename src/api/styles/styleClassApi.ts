import type { StyleClass } from '@/domain/styles/styleClass'
import type { anyPlan, ListedPlan } from '@/domain/styles/stylePlan'
import { get, type Paging, query } from '../action'

export const personalList = query<Partial<typeof anyPlan> & Paging, ListedPlan[]>('categoryPlanDetail/personalList', {
  isShowLoading: true,
  lists: ['atach'],
})
export const categoryClassList = get<object, StyleClass[]>('categoryClass/list?parentNum=-1', { rows: true })
