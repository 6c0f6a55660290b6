import type { BusinessSetting } from '@/domain/businessSetting'
import type { ScannedCode } from '@/domain/codes/scannedCode'
import type { DeliveryChoice, DeliveryQuery, DeliveryType, PackBatch } from '@/domain/deliveries/deliveryFlow'
import type {
  DeliverableOrder,
  DeliverableSku,
  DeliveryNote,
  DeliveryRecord,
  DeliveryRecordQuery,
} from '@/domain/deliveries/receiving/deliveryNote'
import type { BookedDay } from '@/domain/deliveries/receiving/deliverySlots'
import type { DeliverySku, ReceivingFlow } from '@/domain/deliveries/receiving/receivingFlow'
import type { Id } from '@/domain/id'
import type { PrintedTag, TagRow } from '@/domain/labels/tagLabels'
import { get, type Paging, post, query, queryWhole } from '../../action'

export const stickerTagList = get<{ categoryNum: string; orderId: string }, PrintedTag[]>('goods/stickerTagList', {
  lists: ['img'],
})
export const stickerTagInfo = get<{ flowId: Id; skuId: Id }, PrintedTag>('goods/stickerTagInfo', { lists: ['img'] })
export const getFlowInfo = get<{ deliveryId: Id }, ScannedCode | null>('productionDelivery/flowInfo', {
  isShowLoading: true,
})
export const addByBatch = post<{ jsonStr: string; deliveryBatchId: Id }, null>('production/addByBatch')
export const addDelivery = post<{ delivery: string; deliveryTime: string; deliveryType: DeliveryType }, null>(
  'production/addDelivery',
)
export const addOccupyFlow = post<{ productionOrderId: Id }, { deliveryNum: string; flowId: number }>(
  'production/addOccupyFlow',
)
export const confirmQuantity = post<{ flowId: Id; confirmStatus: 0 | 1 }, null>('production/confirmQuantity')
export const delivery = post<{ delivery: string }, null>('production/delivery')
export const deliveryBatchList = queryWhole<
  { num?: string; deliveryBatchId?: Id; flowId?: Id; type?: 1 } & Paging,
  PackBatch[]
>('production/deliveryBatchList')
export const deliveryList = query<{ productionOrderId: Id }, DeliveryNote[]>('production/deliveryList')
export const deliveryReturn = post<{ ids: Id }, null>('production/deliveryReturn')
export const deliverySku = query<{ flowId: Id }, DeliverySku[]>('production/deliverySku', { rows: true })
export const factoryReturn = post<{ flowId: Id }, null>('production/factoryReturn')
export const flowAndQuantity = query<
  { name?: string; skuId?: Id; purchaseOrderId?: Id } & Partial<Paging>,
  DeliveryChoice[]
>('production/flowAndQuantity', { rows: true })
export const getIdByNum = query<{ num: Id }, ScannedCode | null>('production/getIdByNum')
export const getOccupyNum = query<{ productionOrderId: Id }, string>('production/getOccupyNum')
export const getSku = query<{ productionOrder: Id }, DeliverableSku[]>('production/getSku', { rows: true })
export const mobileAppointDelivery = query<{ orderId?: string; categoryNum?: string } & Paging, DeliverableOrder[]>(
  'production/mobileAppointDelivery',
  { rows: true, lists: ['detail'] },
)
export const mobileDeliveryList = queryWhole<DeliveryQuery & Paging, ReceivingFlow[]>('production/mobileDeliveryList', {
  lists: ['detail'],
})
export const mobileDeliveryRecordList = queryWhole<DeliveryRecordQuery & Paging, DeliveryRecord[]>(
  'production/mobileDeliveryRecordList',
  { lists: ['detail'] },
)
export const notOutTag = query<{ outBatchIds: Id }, TagRow[]>('production/notOutTag', { rows: true })
export const outDiveryByPurchase = query<{ purchaseOrderId: Id }, { outQuantity: number; receivedQuantity: number }>(
  'production/outDiveryByPurchase',
)
export const packBatchAdd = post<{ delivery: string; deliveryTime: string; sourceTenant: Id }, null>(
  'production/packBatchAdd',
)
export const productionDeliveryCancelFinish = post<{ ids: Id }, null>('production/productionDeliveryCancelFinish')
export const productionDeliveryFinish = post<{ ids: Id }, null>('production/productionDeliveryFinish')
export const productionDeliveryLimit = query<object, BusinessSetting>('production/productionDeliveryLimit')
export const productionHang = post<{ jsonStr: string }, null>('production/productionHang')
export const productionOvercharge = query<object, BusinessSetting>('production/productionOvercharge')
export const productionSign = post<{ flowId: Id; deliveryIds?: string }, null>('production/productionSign')
export const quantityByDate = query<object, BookedDay[]>('production/quantityByDate', { rows: true, lists: ['detail'] })
export const receivGoods = post<{ jsonStr: string; type: 0 | 1 }, null>('production/receivGoods')
