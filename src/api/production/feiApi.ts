/*
 * Callers for scanned tickets, the work registered on them, and the deliveries and receipts that
 * follow. A scan gives a number, which feiDetail, productionEditFei or orderFeiInfo turns into a
 * ticket or bundle; later steps are then addressed by feiStepId or flowId instead of that number.
 */
import type { BusinessSetting } from '@/domain/businessSetting'
import type { DeliverySkuChoice, DeliveryType } from '@/domain/deliveries/deliveryFlow'
import type { SubmittedLine } from '@/domain/deliveries/receiving/countedPieces'
import type { Id } from '@/domain/id'
import type { ScannedBundle } from '@/domain/production/feiTicket'
import type {
  InspectedSku,
  PlacedRegister,
  PlacedWork,
  ScannedTicket,
  WorkRegister,
} from '@/domain/production/pieceWork/workerTasks'
import { get, type Paging, post, query } from '../action'

export const feiDetail = get<{ num?: string }, ScannedTicket>('productionEditFei/feiDetail', { lists: ['skuNum'] })
export const cancelReg = post<PlacedWork, null>('productionFeiStep/cancel')
/**
 * Accepts either of two register shapes, so one endpoint serves work with and without a place;
 * cancelReg takes a PlacedWork.
 */
export const registerFel = post<WorkRegister | PlacedRegister, null>('productionRegister/add', { isShowLoading: true })
export const getChildDetail = query('productionOrder/getChildDetail')
/**
 * The quantity is typed as Id, so it accepts whatever forms an Id accepts. The step is keyed `id`
 * here but `feiStepId` in registerFinish and submitStock.
 */
export const felStepReceive = post<{ id: Id; receiveQuantity: Id }, null>('productionFeiStep/receive', {
  isShowLoading: true,
})
export const registerFinish = post<{ feiStepId: Id }, null>('productionFeiStep/finish', { isShowLoading: true })
export const submitStock = post<{ feiStepId: Id }, null>('productionFeiStep/submitStock', { isShowLoading: true })
/**
 * Can answer null, so check the result before reading orderId. orderFeiInfo needs `num` and is
 * typed without null.
 */
export const productionEditFei = get<{ num?: string }, (ScannedBundle & { orderId: string }) | null>(
  'productionEditFei/findByNum',
)
export const carRegisterUpdate = post<{ feiStepId: Id; qualifiedQuantity: Id }, null>(
  'productionRegister/carRegisterUpdate',
)
export const orderFeiInfo = get<{ num: string }, ScannedBundle>('productionHandoverFlow/orderFeiInfo')
/**
 * Goes from a flow to its one order. deliveryNum may be null here, while findFlowByPurchaseId
 * types it as a string.
 */
export const findPurchase = get<{ flowId: Id }, { orderId: string; flowId: number; deliveryNum: string | null }>(
  'productionDeliveryFlow/findPurchase',
)
/**
 * The reverse lookup: one purchase order can have several flows, so the answer is an array,
 * possibly empty, and deliveryType may be absent.
 */
export const findFlowByPurchaseId = get<
  { purchaseOrderId: Id },
  { flowId: number; deliveryNum: string; deliveryType?: DeliveryType }[]
>('productionDeliveryFlow/findFlowByPurchaseId', { rows: true })
export const purchaseOrderSimpleList = get<{ orderId: string } & Paging, { id: number; orderId?: string }[]>(
  'purchaseOrder/simpleList',
)
/**
 * Keys the flow as flowId, whereas lastRegisterDetail expects deliveryFlowId.
 */
export const pointReceiptDetail = get<{ flowId: Id }, SubmittedLine[]>('stockEntryBillDetail/pointReceiptDetail', {
  rows: true,
})
export const lastRegisterDetail = get<{ deliveryFlowId: Id }, InspectedSku[]>(
  'productionQualityFlow/lastRegisterDetail',
  { rows: true },
)
export const productionEntry = get<object, BusinessSetting>('businessValue/productionEntry')
export const flowIdFindSku = get<{ flowId: Id }, DeliverySkuChoice[]>('productionDelivery/simpleList')
/**
 * Stores deliveries at one depotDetailId per call, so deliveries meant for different places need
 * separate calls.
 */
export const saveDepot = post<{ deliveryIds: Id; depotDetailId: Id }, null>('productionDelivery/saveDepot')
