import type { DeliveredAt } from '@/domain/deliveries/deliveryFlow'
import type { ShopCodes, ShopQuantity, StockInLine, StockInQuery } from '@/domain/deliveries/inspection/stockIn'
import type { Id } from '@/domain/id'
import { type Paging, post, query, queryWhole } from '../../action'

export const clearPosition = post<{ depotDetailId: Id }, null>('depot/clearPosition')
export const findByOrderSku = query<{ orderIds: string; lineGoodsNums: string }, ShopQuantity[]>(
  'depot/findByOrderSku',
  { rows: true },
)
export const findFlowByPosition = query<{ depotDetailId: Id }, DeliveredAt[]>('depot/findFlowByPosition', {
  rows: true,
  lists: ['img'],
})
export const findOrderDetail = query<{ ids: string }, ShopQuantity[]>('depot/findOrderDetail', { rows: true })
export const inferiorHistoryPosition = query<{ skuId: Id }, { position: string; number: number }[]>(
  'depot/inferiorHistoryPosition',
  { rows: true },
)
export const isTailReceiveDepot = query<{ depotDetailId: Id }, number>('depot/isTailReceiveDepot')
export const jstBusiness = query<object, number>('depot/jstBusiness')
export const jstInfo = query<{ ids: Id }, ShopCodes[]>('depot/jstInfo', { rows: true })
export const productAdd = post<{ entryDetail: string }, null>('depot/productAdd')
export const productDepotList = query<{ name: string } & Paging, { id: number; name: string }[]>(
  'depot/productDepotList',
)
export const productionEntryList = queryWhole<StockInQuery & Paging, StockInLine[]>('depot/productionEntryList')
export const productSelfAdd = post<{ entryDetail: string }, null>('depot/productSelfAdd')
export const tailReceiveList = query<{ name: string } & Paging, { id: number; name: string }[]>('depot/tailReceiveList')
export const updateZone = post<{ depotDetailId: Id; zone: Id }, null>('depot/updateZone')
