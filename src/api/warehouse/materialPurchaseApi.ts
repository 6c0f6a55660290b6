/*
 * Binds purchase endpoints to typed functions: `query`, `queryWhole` and `get` for what is read,
 * `post` for what changes something. The posts are typed to answer null, so a caller who needs the
 * new state has to read it again. Checking, mass production checking, invalidating and completing
 * each have a counterpart that takes the same `ids` and reverses the step.
 */
import type { ScannedCode } from '@/domain/codes/scannedCode'
import type { Id } from '@/domain/id'
import type { BatchSheet } from '@/domain/production/sheets/orderSheet'
import type {
  BoughtLine,
  BoughtLineFilter,
  BoughtMaterial,
  BoughtPackaging,
  PaidLine,
} from '@/domain/warehouse/purchases/boughtLine'
import type { DeliveredStrip } from '@/domain/warehouse/purchases/deliveries'
import { get, type Paging, post, query, queryWhole } from '../action'

/** What was paid for a material before. */
interface MaterialPrices {
  /**
   * Tells which of the requested templates the prices belong to; match by it rather than by
   * position.
   */
  templateId: number
  minPrice: number
  lastPurchasedPrice: number
}

export const purchaseDelete = post<{ id: number }, null>('purchaseOrder/delete')
export const purchaseList = query<Paging, { id: number; type: number; orderId?: string }[]>(
  'purchaseOrder/getCommonList',
)
/**
 * Answers groups under string keys, not a list, so a lookup by key can miss and give undefined.
 */
export const getPurchaseOrderDetailListNew = query<{ purchaseOrderId: Id } & Paging, Record<string, BoughtMaterial[]>>(
  'purchaseOrderMajors/getPurchaseOrderDetailListNew',
)
/**
 * Nested twice: two entries with three colours of one material each hold 6 `BoughtMaterial`,
 * reached through `colorList` and then `childMajors`.
 */
export const getPurchaseMajorsList = query<
  { purchaseOrderId: Id } & Paging,
  { colorList: { childMajors: BoughtMaterial[] }[] }[]
>('purchaseOrderMajors/getPurchaseMajorsList')
export const queryMaterialId = query<{ id: Id }, BoughtPackaging[]>('purchaseOrderMaterial/queryMaterialId', {
  rows: true,
})
/**
 * Names no types, so the defaults of `query` decide what callers may pass and read.
 */
export const purchaseOrderPrintDetail = query('purchaseOrder/printDetail')
export const printOutOrderDetail = query<{ id: Id }, BatchSheet>('purchaseOrder/printOutOrderDetail')
/**
 * The path ends in `getPurchaseOrderDetailList`, unlike the constant: search for the path when
 * following a request.
 */
export const getPurchaseOrderMajorsDetailList = query('purchaseOrderMajors/getPurchaseOrderDetailList')
export const purchaseRecordSemiProductList = queryWhole('purchaseRecord/semiProductList', { isShowLoading: true })
export const purchaserSemiProductDetailList = queryWhole<BoughtLineFilter & Paging, BoughtLine[]>(
  'purchaseOrderMajors/purchaserSemiProductDetailList',
  { isShowLoading: true },
)
/**
 * The ids travel as one string, so a list has to be joined before the call.
 */
export const getPurchasedMajorPriceBySemiProduct = query<{ templateIds: string }, MaterialPrices[]>(
  'purchaseOrderMajors/getPurchasedMajorPriceBySemiProduct',
  { rows: true },
)
/** Takes lists of {`purchaseOrderId`, `detailId`, `purchaseType`}. */
export const boughtNumStatistic = query<{ jsonStr: string }, PaidLine[]>('financeBillDetail/boughtNumStatistic', {
  type: 'finance',
  rows: true,
})
export const systemControl = get('systemControl/list')
export const purchaseOrderMajorsCheck = post<{ ids: Id }, null>('purchaseOrderMajors/check', { isShowLoading: true })
export const purchaseOrderMajorsCancelCheck = post<{ ids: Id }, null>('purchaseOrderMajors/cancelCheck', {
  isShowLoading: true,
})
export const purchaseRecordMajorList = queryWhole('purchaseRecord/majorList', { isShowLoading: true })
export const purchaserMajorDetailList = queryWhole<BoughtLineFilter & Paging, BoughtLine[]>(
  'purchaseOrderMajors/purchaserMajorDetailList',
  { isShowLoading: true },
)
export const purchaseOrderOutInvalid = post<{ ids: Id }, null>('purchaseOrder/outInvalid')
export const completeOutOrder = post<{ ids: Id }, null>('purchaseOrder/completeOutOrder')
export const cancelCompleteOutOrder = post<{ ids: Id }, null>('purchaseOrder/cancelCompleteOutOrder')
/**
 * `jsonArr` is typed as text: a list has to be serialised first, as an array does not compile.
 */
export const majorsStripPurchaseDetailList = query<{ jsonArr: string }, DeliveredStrip[]>(
  'majorsStrip/purchaseDetailList',
)
export const getCategoryFirstOutBatchId = get('productionOrder/getCategoryFirstOutBatchId')
/**
 * Null is one of the typed answers, so check for it before reading the code.
 */
export const purchaseRecordGetScanInfo = get<{ recordId: Id }, ScannedCode | null>('purchaseRecord/getScanInfo')
export const purchaseOrderAddShrunk = post<{ id: Id }, null>('purchaseOrder/addShrunk', { isShowLoading: true })
export const massProductionCheck = post<{ ids: Id }, null>('purchaseOrderMajors/massProductionCheck')
export const massProductionCancelCheck = post<{ ids: Id }, null>('purchaseOrderMajors/massProductionCancelCheck')
export const cancelOutInvalid = post<{ ids: Id }, null>('purchaseOrder/cancelOutInvalid')
