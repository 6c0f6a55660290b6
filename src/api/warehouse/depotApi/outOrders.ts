import type { Id } from '@/domain/id'
import type { ListedOutLine } from '@/domain/warehouse/outOrders/outLine'
import type { ListedOutOrder, OutOrderFilter } from '@/domain/warehouse/outOrders/outOrder'
import type { PositionEntry } from '@/domain/warehouse/outOrders/outPlaces'
import type { ReturnableOrder, ReturnableSku } from '@/domain/warehouse/purchases/returns'
import { type Paging, post, query } from '../../action'

export const getProductCommonUseableNumberList = query<{ refId: Id }, PositionEntry[]>(
  'depot/getProductCommonUseableNumberList',
)
export const getProductRefundList = query<{ orderId: string } & Paging, ReturnableOrder[]>('depot/getProductRefundList')
export const getUseableNumberList = query<{ refId: Id }, PositionEntry[]>('depot/getUseableNumberList')
export const getWeiBuInferiorUseableNumberList = query<{ refId: Id }, PositionEntry[]>(
  'depot/getWeiBuInferiorUseableNumberList',
)
export const goodsStockQuantityRefPurchaeDetailList = query<
  { purchaseOrderId: Id; detailId: Id; type: 4; outOrderId: Id },
  PositionEntry[]
>('depot/goodsStockQuantityRefPurchaeDetailList')
export const inferiorSampleConfirmOut = post<{ details: string }, null>('depot/inferiorSampleConfirmOut')
export const inferiorWeibuConfirmOut = post<{ details: string }, null>('depot/inferiorWeibuConfirmOut')
export const outDetailInferiorList = query<{ outOrderId: Id }, ListedOutLine[]>('depot/outDetailInferiorList')
export const outMajorsReturnProductDetail = query<{ productionOrderId: Id }, ReturnableSku[]>(
  'depot/outMajorsReturnProductDetail',
  { rows: true },
)
export const outOrderProductDetail = query<{ outOrderId: Id }, ListedOutLine[]>('depot/outOrderProductDetail', {
  rows: true,
})
export const outOrderProductList = query<OutOrderFilter & Paging, ListedOutOrder[]>('depot/outOrderProductList')
export const outOrderRevoke = post<{ ids: string; type: Id }, null>('depot/outOrderRevoke')
export const outOrderRevokeProduct = post<{ ids: string; type: Id }, null>('depot/outOrderRevokeProduct')
export const outProductConfirmOut = post<{ details: string }, null>('depot/outProductConfirmOut')
export const outProductList = query<{ outOrderId: Id }, ListedOutLine[]>('depot/outProductList')
export const outProductSave = post<{ details: string }, null>('depot/outProductSave')
export const productOutConfirm = post<{ ids: string; outOrderId: Id }, null>('depot/productOutConfirm')
export const weibuProductList = query<{ outOrderId: Id }, ListedOutLine[]>('depot/weibuProductList')
