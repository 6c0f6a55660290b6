/*
 * Callers for purchase orders, production orders and cut batches, mostly without type arguments,
 * so the compiler has no field or reply types from here to check. Two lists are wrapped in
 * `sending`, whose function decides which fields go out.
 */
import { get, post, sending } from './action'

export const personlOrderList = post('purchaseOrder/personlOrderList', { isShowLoading: true })
export const completedPersonlOrderList = get('outBatch/merchandiserList', { isShowLoading: true })
/**
 * The default applies only when no argument is given and isn't merged with one: `positionList({
 * position: 2 })` sends that field alone, without currentPage or pageSize.
 */
export const positionList = sending(
  post('user/positionList'),
  (fields: object = { currentPage: 1, pageSize: 10000, statusStr: '0,1', position: 1 }) => fields,
)
export const updateSelfMerchandiser = post('productionOrder/updateSelfMerchandiser')
export const outBatchSkuList = get('outBatchSku/list')
export const updateCutNum = post('outBatch/updateCutNum')
/**
 * Whatever the caller passes is dropped, so the request asks for page 1 with 10000 rows each time
 * and can't be filtered from outside.
 */
export const processingFactoryList = sending(post('processingFactory/list'), (_ignored?: object) => ({
  currentPage: 1,
  pageSize: 10000,
}))
export const cancelOrder = post('productionOrder/deleteBatch')
export const completeOutBatchOrder = post('outBatch/completeOutBatchOrder')
export const cancelCompleteOutBatchOrder = post('outBatch/cancelCompleteOutBatchOrder')
export const personlOrderBatchDetail = post('purchaseOrder/personlOrderBatchDetail')
export const cancelExamine = post('productionOrder/cancelExamine')
export const productionOrderExamine = post('productionOrder/examine')
export const updatePrice = post('outBatchPrice/updatePrice')
export const updateMemo = post('productionOrder/updateMemo')
export const outBatchUpdateMemo = post('outBatch/updateMemo')
export const tagCommonList = post('tag/commonList')
export const personlOrderBatchDetailCraft = post('purchaseOrder/personlOrderBatchDetailCraft')
export const repealProductionSteps = post('productionOrder/repealProductionSteps')
export const productionStepSavePrice = post('productionStep/savePrice')
