/*
 * Declares the calls for bought materials: purchase orders and their lines, printouts, earlier
 * prices, and the marks set on lines and orders. Reading goes by post here too, except for three
 * calls that use `get`. Marks come in pairs, one call to set and one to cancel, and both take the
 * same `ids`.
 */
import type { Id, ScannedCode } from '@/domain/codes/scannedCode'
import type { BatchSheet } from '@/domain/production/orderSheet'
import type { DeliveredStrip } from '@/domain/warehouse/deliveries'
import type { BoughtLine, BoughtLineFilter, BoughtMaterial, BoughtPackaging } from '@/domain/warehouse/boughtLine'
import { get, post, postWhole, type Paging } from './action'

/** What was paid for a material before. */
interface MaterialPrices {
  /**
   * Tells which material the prices belong to, as one question can name several templates.
   */
  templateId: number
  minPrice: number
  lastPurchasedPrice: number
}

export const purchaseList = post<Paging, { id: number; type: string }[]>('purchaseOrder/getCommonList')
/**
 * Answers an object of lists, not an array. With `{ a: [x], b: [y, z] }`,
 * `Object.values(answer).flat()` gives the three materials.
 */
export const getPurchaseOrderDetailListNew = post<{ purchaseOrderId: Id } & Paging, Record<string, BoughtMaterial[]>>(
  'purchaseOrderMajors/getPurchaseOrderDetailListNew',
)
/**
 * The materials lie two levels deep: rows hold a `colorList`, whose entries hold `childMajors`.
 * One row with two colours of one and two materials makes three in all.
 */
export const getPurchaseMajorsList = post<
  { purchaseOrderId: Id } & Paging,
  { colorList: { childMajors: BoughtMaterial[] }[] }[]
>('purchaseOrderMajors/getPurchaseMajorsList')
export const queryMaterialId = post<{ id: Id }, BoughtPackaging[]>('purchaseOrderMaterial/queryMaterialId', {
  rows: true,
})
export const purchaseOrderPrintDetail = post('purchaseOrder/printDetail')
/**
 * Answers one sheet for one id, not a list.
 */
export const printOutOrderDetail = post<{ id: Id }, BatchSheet>('purchaseOrder/printOutOrderDetail')
export const getPurchaseOrderMajorsDetailList = post('purchaseOrderMajors/getPurchaseOrderDetailList')
export const purchaseRecordSemiProductList = postWhole('purchaseRecord/semiProductList', { isShowLoading: true })
/**
 * Shares filter and answer types with `purchaserMajorDetailList`, so code written for the lines of
 * one fits the other.
 */
export const purchaserSemiProductDetailList = postWhole<BoughtLineFilter & Paging, BoughtLine[]>(
  'purchaseOrderMajors/purchaserSemiProductDetailList',
  {
    isShowLoading: true,
  },
)
export const getPurchasedMajorPriceBySemiProduct = post<{ templateIds: string }, MaterialPrices[]>(
  'purchaseOrderMajors/getPurchasedMajorPriceBySemiProduct',
  { rows: true },
)
/**
 * The one call here that passes `type: 'finance'`.
 */
export const boughtNumStatistic = post('financeBillDetail/boughtNumStatistic', { type: 'finance' })
export const systemControl = get('systemControl/list')
export const purchaseOrderMajorsCheck = post<{ ids: Id }, null>('purchaseOrderMajors/check', { isShowLoading: true })
export const purchaseOrderMajorsCancelCheck = post<{ ids: Id }, null>('purchaseOrderMajors/cancelCheck', {
  isShowLoading: true,
})
export const purchaseRecordMajorList = postWhole('purchaseRecord/majorList', { isShowLoading: true })
export const purchaserMajorDetailList = postWhole<BoughtLineFilter & Paging, BoughtLine[]>(
  'purchaseOrderMajors/purchaserMajorDetailList',
  {
    isShowLoading: true,
  },
)
/**
 * Its counterpart is `cancelOutInvalid`, at the end of the file.
 */
export const purchaseOrderOutInvalid = post<{ ids: Id }, null>('purchaseOrder/outInvalid')
export const completeOutOrder = post<{ ids: Id }, null>('purchaseOrder/completeOutOrder')
export const cancelCompleteOutOrder = post<{ ids: Id }, null>('purchaseOrder/cancelCompleteOutOrder')
/**
 * Takes a single string, so structured data has to be serialised before the call.
 */
export const majorsStripPurchaseDetailList = post<{ jsonArr: string }, DeliveredStrip[]>(
  'majorsStrip/purchaseDetailList',
)
export const getCategoryFirstOutBatchId = get('productionOrder/getCategoryFirstOutBatchId')
/**
 * Can answer null, so check the result before reading the scanned code.
 */
export const purchaseRecordGetScanInfo = get<{ recordId: Id }, ScannedCode | null>('purchaseRecord/getScanInfo')
export const purchaseOrderAddShrunk = post<{ id: Id }, null>('purchaseOrder/addShrunk', { isShowLoading: true })
/**
 * A mark of its own, with another path than `purchaseOrderMajorsCheck`; cancel it with
 * `massProductionCancelCheck`, not with `purchaseOrderMajorsCancelCheck`.
 */
export const massProductionCheck = post<{ ids: Id }, null>('purchaseOrderMajors/massProductionCheck')
export const massProductionCancelCheck = post<{ ids: Id }, null>('purchaseOrderMajors/massProductionCancelCheck')
export const cancelOutInvalid = post<{ ids: Id }, null>('purchaseOrder/cancelOutInvalid')
