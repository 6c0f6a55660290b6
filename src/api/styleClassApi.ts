/*
 * Lists personal plan details and style classes; the latter's path already carries its
 * `parentNum`.
 */
import type { StyleClass } from '@/domain/styles/styleClass'
import { get, post } from './action'

export const personalList = post('categoryPlanDetail/personalList', { isShowLoading: true })
export const categoryClassList = get<object, StyleClass[]>('categoryClass/list?parentNum=-1')
