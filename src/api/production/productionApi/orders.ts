import type { DeliveryDeskFilter } from '@/domain/deliveries/orderDeliveries'
import type { Id } from '@/domain/id'
import type {
  FinishSku,
  OrderedSku,
  OrderFilter,
  OrderTotals,
  ProductionOrder,
  ProductionOrderDetail,
  StageFinish,
  StageStatuses,
} from '@/domain/production/order'
import type { HistoryOrder, HistoryOrderFilter, OrderStep } from '@/domain/production/orderSteps'
import type { BatchSheet, OrderSheet } from '@/domain/production/sheets/orderSheet'
import type { ShopChange } from '@/domain/warehouse/purchases/shopOrder'
import { get, type Paging, post, query, queryWhole } from '../../action'

export const findByCategory = get<{ categoryId: Id }, { id: number; value: string }[]>('purchaseOrder/findByCategory', {
  rows: true,
})
export const findByPurchase = get<{ purchaseOrderId: Id }, { id: number; name: string; factoryName: string }[]>(
  'productionOrder/findByPurchase',
  { rows: true },
)
export const productionDetailList = get<{ productionOrderId: Id }, { id: number; code: string }[]>(
  'categorySku/productionDetailList',
)
/** In the shop system outside; it knows an order by its number. */
export const updateOrderStatus = post<{ orderId: string; status: ShopChange }, null>(
  'jstPurchaseOrder/updateOrderStatus',
)
export const carCancelFinish = post<{ id: Id }, null>('production/carCancelFinish')
export const carConfirm = post<StageFinish, null>('production/carConfirm')
export const cutNumDetail = query<{ productionOrderId: Id }, { code: string; cutNum: number }[]>(
  'production/cutNumDetail',
  { rows: true },
)
export const findByPurchaseOrderId = query<{ purchaseOrderId: Id }, OrderedSku[]>('production/findByPurchaseOrderId', {
  rows: true,
})
export const findPurchaseById = query<
  { flowId: Id; skuId: Id; skuCode: string },
  Omit<OrderedSku, 'skuId'> & { orderId: string; purchaseOrderId: number }
>('production/findPurchaseById')
export const finishStatus = query<{ productionOrderId: Id }, StageStatuses>('production/finishStatus')
export const getCategory = query<{ skuId: Id }, { id: number; num: string }>('production/getCategory')
export const historyOrderStep = queryWhole<HistoryOrderFilter & Paging, HistoryOrder[]>('production/historyOrderStep', {
  rows: true,
})
export const orderDetail = query<{ id: Id }, ProductionOrderDetail>('production/orderDetail')
export const orderList = queryWhole<Partial<OrderFilter> & DeliveryDeskFilter & Paging, ProductionOrder[]>(
  'production/orderList',
)
export const paperLoadRecordAdd = post<{ productionOrderId: Id; fileName: string }, null>(
  'production/paperLoadRecordAdd',
)
export const printerDetail = query<{ id: Id }, OrderSheet>('production/printerDetail')
export const productionOrderListSum = query<OrderFilter, OrderTotals | null>('production/productionOrderListSum')
export const productionOrderSkuList = query<{ productionOrderId: Id }, FinishSku[]>('production/productionOrderSkuList')
export const productionPrintOutOrderDetail = query<{ id: Id }, BatchSheet>('production/productionPrintOutOrderDetail')
export const productionStepList = query<{ productionOrder: Id; type: Id; businessType: number }, OrderStep[]>(
  'production/productionStepList',
)
export const productionTail = query<object, number>('production/productionTail')
export const purchaseOrderSimpleList = query<{ name: string } & Paging, { id: number; name: string }[]>(
  'production/purchaseOrderSimpleList',
)
export const saveProductionStep = post<{ steps: string }, null>('production/saveProductionStep')
export const simpleSkuList = query<{ productionOrderId: Id }, { skuId: number; code: string }[]>(
  'production/simpleSkuList',
)
export const tailCancelFinish = post<{ id: Id }, null>('production/tailCancelFinish')
export const tailConfirm = post<StageFinish, null>('production/tailConfirm')
