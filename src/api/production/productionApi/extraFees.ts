import type { Id } from '@/domain/id'
import type { ExtraFee, ExtraFeeFilter, FlowFee, NewExtraFee } from '@/domain/production/extraFee'
import { get, getWhole, post, type Paging } from '../../action'

export const followList = getWhole<ExtraFeeFilter & Paging, ExtraFee[]>('productionExtraFee/followList', {
  lists: ['img', 'categoryImg'],
})
export const produceExamine = post<{ extraFeeId: Id }, null>('productionExtraFee/produceExamine')
export const cancelProduceExamine = post<{ extraFeeId: Id }, null>('productionExtraFee/cancelProduceExamine')
export const personnelExamine = post<{ extraFeeId: Id }, null>('productionExtraFee/personnelExamine')
export const cancelPersonnelExamine = post<{ extraFeeId: Id }, null>('productionExtraFee/cancelPersonnelExamine')
export const financeExamine = post<{ extraFeeId: Id }, null>('productionExtraFee/financeExamine')
export const cancelFinanceExamine = post<{ extraFeeId: Id }, null>('productionExtraFee/cancelFinanceExamine')
export const extraFeeUpdate = post<Pick<NewExtraFee, 'name' | 'amount' | 'img'> & { id: Id }, null>(
  'productionExtraFee/update',
)
export const extraFeeDelete = post<{ ids: Id }, null>('productionExtraFee/delete')
export const singleAdd = post<NewExtraFee, null>('productionExtraFee/singleAdd')
export const productionExtraFeeAdd = post<{ jsonStr: string }, null>('productionExtraFee/add')
export const inferiorExtraFee = get<{ deliveryFlowId: Id }, FlowFee[]>('productionExtraFee/inferiorExtraFee', {
  rows: true,
})
