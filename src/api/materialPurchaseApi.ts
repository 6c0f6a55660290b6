import type { Id, ScannedCode } from '@/domain/codes/scannedCode'
import type { DeliveredStrip } from '@/domain/warehouse/deliveries'
import { get, post, postWhole } from './action'

export const purchaseList = post('purchaseOrder/getCommonList')
export const getPurchaseOrderDetailListNew = post('purchaseOrderMajors/getPurchaseOrderDetailListNew')
export const getPurchaseMajorsList = post('purchaseOrderMajors/getPurchaseMajorsList')
export const queryMaterialId = post('purchaseOrderMaterial/queryMaterialId')
export const purchaseOrderPrintDetail = post('purchaseOrder/printDetail')
export const printOutOrderDetail = post('purchaseOrder/printOutOrderDetail')
export const getPurchaseOrderMajorsDetailList = post('purchaseOrderMajors/getPurchaseOrderDetailList')
export const purchaseRecordSemiProductList = postWhole('purchaseRecord/semiProductList', { isShowLoading: true })
export const purchaserSemiProductDetailList = postWhole('purchaseOrderMajors/purchaserSemiProductDetailList', {
  isShowLoading: true,
})
export const getPurchasedMajorPriceBySemiProduct = post('purchaseOrderMajors/getPurchasedMajorPriceBySemiProduct')
export const boughtNumStatistic = post('financeBillDetail/boughtNumStatistic', { type: 'finance' })
export const systemControl = get('systemControl/list')
export const purchaseOrderMajorsCheck = post('purchaseOrderMajors/check', { isShowLoading: true })
export const purchaseOrderMajorsCancelCheck = post('purchaseOrderMajors/cancelCheck', { isShowLoading: true })
export const purchaseRecordMajorList = postWhole('purchaseRecord/majorList', { isShowLoading: true })
export const purchaserMajorDetailList = postWhole('purchaseOrderMajors/purchaserMajorDetailList', {
  isShowLoading: true,
})
export const purchaseOrderOutInvalid = post('purchaseOrder/outInvalid')
export const completeOutOrder = post('purchaseOrder/completeOutOrder')
export const cancelCompleteOutOrder = post('purchaseOrder/cancelCompleteOutOrder')
export const majorsStripPurchaseDetailList = post<{ jsonArr: string }, DeliveredStrip[]>(
  'majorsStrip/purchaseDetailList',
)
export const getCategoryFirstOutBatchId = get('productionOrder/getCategoryFirstOutBatchId')
export const purchaseRecordGetScanInfo = get<{ recordId: Id }, ScannedCode | null>('purchaseRecord/getScanInfo')
export const purchaseOrderAddShrunk = post('purchaseOrder/addShrunk', { isShowLoading: true })
export const massProductionCheck = post('purchaseOrderMajors/massProductionCheck')
export const massProductionCancelCheck = post('purchaseOrderMajors/massProductionCancelCheck')
export const cancelOutInvalid = post('purchaseOrder/cancelOutInvalid')
