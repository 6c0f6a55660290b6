/*
 * Binds the requests of production work: a ticket is looked up by its number, then its steps are
 * received, registered and finished. The remaining calls look up deliveries, purchases and quality
 * records, or save stock and depots.
 */
import type { Id } from '@/domain/codes/scannedCode'
import type { ScannedTicket, WorkRegister } from '@/domain/production/workerTasks'
import { get, post } from './action'

export const feiDetail = get<{ num?: string }, ScannedTicket>('productionEditFei/feiDetail')
export const cancelReg = post('productionFeiStep/cancel')
export const registerFel = post<WorkRegister, null>('productionRegister/add', { isShowLoading: true })
export const getChildDetail = post('productionOrder/getChildDetail')
/**
 * The step goes under `id` here, while `registerFinish` and `carRegisterUpdate` call it
 * `feiStepId`, so one body can't serve all three.
 */
export const felStepReceive = post<{ id: Id; receiveQuantity: Id }, null>('productionFeiStep/receive', {
  isShowLoading: true,
})
export const registerFinish = post<{ feiStepId: Id }, null>('productionFeiStep/finish', { isShowLoading: true })
export const submitStock = post('productionFeiStep/submitStock', { isShowLoading: true })
/**
 * Turns a ticket number into its production order. The answer may be `null`, so check it before
 * reading `productionOrderId`.
 */
export const productionEditFei = get<{ num?: string }, { productionOrderId: number } | null>(
  'productionEditFei/findByNum',
)
export const carRegisterUpdate = post<{ feiStepId: Id; qualifiedQuantity: Id }, null>(
  'productionRegister/carRegisterUpdate',
)
export const orderFeiInfo = get('productionHandoverFlow/orderFeiInfo')
export const findPurchase = get('productionDeliveryFlow/findPurchase')
export const findFlowByPurchaseId = get('productionDeliveryFlow/findFlowByPurchaseId')
export const purchaseOrderSimpleList = get('purchaseOrder/simpleList')
export const pointReceiptDetail = get('stockEntryBillDetail/pointReceiptDetail')
export const lastRegisterDetail = get('productionQualityFlow/lastRegisterDetail')
export const productionEntry = get('businessValue/productionEntry')
export const flowIdFindSku = get('productionDelivery/simpleList')
export const saveDepot = post('productionDelivery/saveDepot')
