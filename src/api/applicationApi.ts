/*
 * Turns backend paths for applications, stock, wages and sample clothes into typed functions. Each
 * constant comes from `get`, `post` or `query`, which send nothing on import: a request goes out
 * when the constant is called with its params, and the promise carries the answer. Path, method
 * and flags also hang on the function as properties, so `getQty.url` is 'jstInventory/getQty'. The
 * types are checked at compile time only, so an answer of another shape gets through at run time.
 */
import type { ApplicationSearch, ApplicationType, ById, Filing } from '@/domain/approvals/application'
import type { anyStatistic, OffShelfStatistic } from '@/domain/approvals/offShelf'
import type {
  ListedReplenishment,
  Replenishment,
  ReplenishmentSearch,
  SupplyableOrder,
} from '@/domain/approvals/replenishment'
import type { Id } from '@/domain/codes/scannedCode'
import type { SettlementDraft, TailFilter, TailSum, TailWork } from '@/domain/finance/wages'
import type { OrderWithSkus, StyleWithOrders } from '@/domain/styles/styleLookup'
import { get, type Paging, post, query } from './action'

/** Rows and details also have the fields of their kind. */
export const reimbursementApplyList = get<ApplicationSearch & Paging, any[]>('reimbursement/applyList')
/**
 * Without type arguments, `Fields` falls back to `never` and `Answer` to `unknown`. The checker
 * then accepts neither a call without params nor an ordinary object, and it lets nobody read
 * fields of the answer unchecked.
 */
export const borrowSampleClothesStatList = get('reimbursement/borrowSampleClothesStatList')
export const borrowSampleClothesStatSum = get('reimbursement/borrowSampleClothesStatSum')
/**
 * `Paging` is joined to the filter, so `currentPage` and `pageSize` are required beside the order
 * id. The `rows` flag is stored on the line and goes along with each request.
 */
export const findByOrderId = get<{ orderId: string } & Paging, OrderWithSkus[]>('purchaseOrderSku/findByOrderId', {
  rows: true,
})
/** The pieces in stock that nobody has locked. */
export const findBySkuId = get<{ skuId: Id }, number | null>('jstInventory/findBySkuId')
export const getQty = get('jstInventory/getQty')
export const getQtyBatch = get('jstInventory/getQtyBatch')
/**
 * The index signature lets each type of application bring fields of its own. The price is that a
 * misspelt extra field passes the checker.
 */
export const reimbursementCreate = post<Filing & { type: ApplicationType; [own: string]: unknown }, null>(
  'reimbursement/create',
)
export const reimbursementApplyDetail = get<ById, any>('reimbursement/applyDetail')
/** How many pieces a factory has been paid for. */
export const getBilledInfo = get<{ skuId: Id; orderId: string; factoryId: Id }, { payQuantity: number } | null>(
  'productionBill/getBilledInfo',
)
/** What approvers have changed in a filed application. */
export const saveOrUpdate = post<
  Partial<Filing> & { id: number | string; type: ApplicationType; [own: string]: unknown },
  null
>('reimbursementDetail/saveOrUpdate')
export const findByCategoryNum = get<{ num: string } & Paging, StyleWithOrders[]>('categorySku/findByCategoryNum', {
  rows: true,
})
export const tailRegisterStat = get<TailFilter & Paging, TailWork[]>('productionRegister/tailRegisterStat', {
  rows: true,
})
/**
 * Takes the same filter as `tailRegisterStat` but no paging, and answers one `TailSum` instead of
 * a list.
 */
export const tailRegisterSum = get<TailFilter, TailSum>('productionRegister/tailRegisterSum')
export const reimbursementDetailDelete = post<{ id: Id }, null>('reimbursementDetail/delete')
/**
 * Sent by POST, yet marked `reads: true` by `query`. Made with `post` it would lose that mark.
 */
export const banApplyStatList = query<typeof anyStatistic & Paging, OffShelfStatistic[]>(
  'reimbursement/banApplyStatList',
)
/**
 * Paging is optional here, so a page can pass the very object it asked the list with, or the
 * filter alone.
 */
export const banApplyStatSum = query<typeof anyStatistic & Partial<Paging>, number>('reimbursement/banApplyStatSum')
export const reimbursementSupplyMajors = get<ReplenishmentSearch & Paging, ListedReplenishment[]>(
  'reimbursementSupplyMajors/list',
)
/** One row, or none when there is no such order. */
export const reimbursementSupplyMajorsMajorsLiists = get<{ purchaseCode: string }, SupplyableOrder[]>(
  'reimbursementSupplyMajors/majorsList',
)
/**
 * `details` is text: `Sent` turns a list of records into a string, so an array of objects would
 * not compile here. Callers stringify the rows first.
 */
export const reimbursementSupplyMajorsAdd = post<Filing & { type: string; factoryId: Id; details: string }, null>(
  'reimbursementSupplyMajors/add',
)
export const reimbursementSupplyMajorsDetail = get<{ id: Id }, Replenishment>('reimbursementSupplyMajors/detail')
export const getUnBackSampleClothes = get('reimbursementDetail/getUnBackSampleClothes')
export const updateAccess = post<{ id: Id; access: string }, null>('reimbursementSupplyMajors/updateAccess')
/** What somebody has begun to write; everybody has one. */
export const reimbursementTempAdd = post<SettlementDraft, null>('reimbursementTemp/add')
/**
 * The answer may be null, so whoever opens the draft must be able to start with none.
 */
export const reimbursementTempDetail = get<{ type: 7 }, SettlementDraft | null>('reimbursementTemp/detail')
export const backSampleClothes = get('reimbursementDetail/backSampleClothes')
/**
 * Only the params are typed. The answer stays `unknown` and has to be narrowed before use.
 */
export const generate = post<{ id: number }>('reimbursementSampleClothes/generate')
export const generatedList = get('reimbursementSampleClothes/generatedList')
export const listByApply = get('reimbursementSampleClothes/listByApply')
export const reimbursementSampleClothesDelete = post('reimbursementSampleClothes/delete')
export const setBackStatus = post('reimbursementSampleClothes/setBackStatus')
export const notReturnStatList = get('reimbursementSampleClothes/notReturnStatList')
export const notReturnStatSum = get('reimbursementSampleClothes/notReturnStatSum')
export const checkedList = get('reimbursementSampleClothes/checkedList')
export const uncheckList = get('reimbursementSampleClothes/uncheckList')
export const reimbursementSampleClothesCheck = post('reimbursementSampleClothes/check')
export const reimbursementSampleClothesCancel = post('reimbursementSampleClothes/cancel')
export const notReturnDetailList = get('reimbursementSampleClothes/notReturnDetailList')
export const batchForceCheck = post('reimbursementSampleClothes/batchForceCheck')
export const forceCheck = post('reimbursementSampleClothes/forceCheck')
export const getBack = query('reimbursementSampleClothes/getBack')
