/*
 * Gives the approval pages their typed calls to the backend, from filing an application to
 * checking returned samples. Each constant pairs a path with the fields it takes and the answer it
 * promises; `get`, `post` and `query` turn that into a function that sends its request when
 * called. Lists join `Paging` to their filter, while the matching sums take the filter without it
 * or with it optional. The domain modules are imported as types only, so they add nothing to the
 * bundle, and a changed field there shows up as a compile error at the callers.
 */
import type { ApplicationSearch, ApplicationType, ById, Filing } from '@/domain/approvals/application'
import type { anyStatistic, OffShelfStatistic } from '@/domain/approvals/kinds/offShelf'
import type {
  ListedReplenishment,
  Replenishment,
  ReplenishmentSearch,
  SupplyableOrder,
} from '@/domain/approvals/kinds/replenishment'
import type { SettlementDraft, TailFilter, TailSum, TailWork } from '@/domain/finance/wages'
import type { Id } from '@/domain/id'
import type { Choice } from '@/domain/options'
import type { LentFilter, LentGarment, LentSamples } from '@/domain/samples/lending/borrowing'
import type { ReturnedPiece, SampleReturn } from '@/domain/samples/lending/sampleReturn'
import type {
  anyBorrowing,
  anyKept,
  BorrowingStatistic,
  KeptFilter,
  KeptSample,
  KeptStatistic,
} from '@/domain/samples/lending/statistics'
import type { OrderWithSkus, StyleWithOrders } from '@/domain/styles/styleLookup'
import { get, type Paging, post, query } from '../action'

/** Rows and details also have the fields of their kind. */
export const reimbursementApplyList = get<ApplicationSearch & Paging, any[]>('reimbursement/applyList')
/**
 * `typeof anyBorrowing` reads the filter's type off an object in the domain module: a field added
 * to that object becomes part of what callers give here.
 */
export const borrowSampleClothesStatList = get<typeof anyBorrowing & Paging, BorrowingStatistic[]>(
  'reimbursement/borrowSampleClothesStatList',
)
/**
 * The sum comes wrapped in an object, unlike that of `banApplyStatSum`, which is a bare number.
 */
export const borrowSampleClothesStatSum = get<typeof anyBorrowing, { totalDiff: number }>(
  'reimbursement/borrowSampleClothesStatSum',
)
export const findByOrderId = get<{ orderId: string } & Paging, OrderWithSkus[]>('purchaseOrderSku/findByOrderId', {
  rows: true,
})
/** The pieces in stock that nobody has locked. */
export const findBySkuId = get<{ skuId: Id }, number | null>('jstInventory/findBySkuId')
/**
 * Null and 0 are different answers, so test with `??` or `=== null`: a check for truth would treat
 * an empty stock as an unknown one.
 */
export const getQty = get<{ skuId: Id }, number | null>('jstInventory/getQty')
/**
 * Many SKUs go out as one text and come back as rows. Each row names its `skuId`, so match by that
 * rather than by position.
 */
export const getQtyBatch = get<{ skuIds: string }, { skuId: number; qty: number }[]>('jstInventory/getQtyBatch')
/**
 * `type` must be a known `ApplicationType`, but the fields that belong to one type are `unknown`
 * to the checker: a wrong name or value among them compiles.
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
/**
 * Both paging fields are required beside the style number, so a search for a single style still
 * has to say which page it wants.
 */
export const findByCategoryNum = get<{ num: string } & Paging, StyleWithOrders[]>('categorySku/findByCategoryNum', {
  rows: true,
})
export const tailRegisterStat = get<TailFilter & Paging, TailWork[]>('productionRegister/tailRegisterStat', {
  rows: true,
})
export const tailRegisterSum = get<TailFilter, TailSum>('productionRegister/tailRegisterSum')
export const reimbursementDetailDelete = post<{ id: Id }, null>('reimbursementDetail/delete')
/**
 * A POST that `query` marks with `reads: true`, as it changes nothing. Keep that maker when the
 * path or the types change.
 */
export const banApplyStatList = query<typeof anyStatistic & Paging, OffShelfStatistic[]>(
  'reimbursement/banApplyStatList',
)
export const banApplyStatSum = query<typeof anyStatistic & Partial<Paging>, number>('reimbursement/banApplyStatSum')
export const reimbursementSupplyMajors = get<ReplenishmentSearch & Paging, ListedReplenishment[]>(
  'reimbursementSupplyMajors/list',
)
/** One row, or none when there is no such order. */
export const reimbursementSupplyMajorsMajorsLiists = get<{ purchaseCode: string }, SupplyableOrder[]>(
  'reimbursementSupplyMajors/majorsList',
)
/**
 * The lines travel as text in `details`, because `Sent` allows no array of objects among the
 * fields. A new list of records here has to be typed `string` and stringified by the caller too.
 */
export const reimbursementSupplyMajorsAdd = post<Filing & { type: Choice; factoryId: Id; details: string }, null>(
  'reimbursementSupplyMajors/add',
)
export const reimbursementSupplyMajorsDetail = get<{ id: Id }, Replenishment>('reimbursementSupplyMajors/detail')
/** Says what a shop has not brought back of some SKUs; nothing when that is nothing. */
export const getUnBackSampleClothes = get<{ brandId: Id; skuCodes: string }, string | null>(
  'reimbursementDetail/getUnBackSampleClothes',
)
export const updateAccess = post<{ id: Id; access: Choice }, null>('reimbursementSupplyMajors/updateAccess')
/** What somebody has begun to write; everybody has one. */
export const reimbursementTempAdd = post<SettlementDraft, null>('reimbursementTemp/add')
/**
 * `type` is a literal, so the checker refuses another number. Null has to be handled as having no
 * draft.
 */
export const reimbursementTempDetail = get<{ type: 7 }, SettlementDraft | null>('reimbursementTemp/detail')
/** The newest return of a borrowing. */
export const backSampleClothes = get<{ id: Id }, SampleReturn | null>('reimbursementDetail/backSampleClothes')
/** Makes those that are missing, and answers how many there are of each line. */
export const generate = post<
  { id: Id },
  Pick<LentSamples, 'extCategoryNum' | 'extSkuCode' | 'generatedSampleQuantity'>[]
>('reimbursementSampleClothes/generate')
/**
 * Narrows to the garments of one line by `detailId`, whereas `listByApply` takes the whole
 * application by `reimbursementId` and adds a filter.
 */
export const generatedList = get<{ detailId: Id } & Paging, LentGarment[]>('reimbursementSampleClothes/generatedList', {
  lists: ['img'],
})
export const listByApply = get<LentFilter & { reimbursementId: Id } & Paging, LentGarment[]>(
  'reimbursementSampleClothes/listByApply',
  { lists: ['img'] },
)
/**
 * Takes several garments at once, their ids in one string; an array would not compile.
 */
export const reimbursementSampleClothesDelete = post<{ sampleClothesIds: string }, null>(
  'reimbursementSampleClothes/delete',
)
/**
 * One status goes to all the garments named in the call, with one reason and one picture. Garments
 * that differ in these need calls of their own.
 */
export const setBackStatus = post<{ status: number; sampleClothesIds: string; reason?: string; img?: string }, null>(
  'reimbursementSampleClothes/setBackStatus',
)
/** Refuses when one of them is back, or on its way. */
export const getBack = query<{ sampleClothesIds: string }, null>('reimbursementSampleClothes/getBack')
export const notReturnStatList = get<typeof anyKept & Paging, KeptStatistic[]>(
  'reimbursementSampleClothes/notReturnStatList',
  { lists: ['img'] },
)
/**
 * `notReturn` may be absent from the answer, so give it a fallback before showing it or adding to
 * it.
 */
export const notReturnStatSum = get<typeof anyKept, { notReturn?: number }>(
  'reimbursementSampleClothes/notReturnStatSum',
)
/**
 * Opens up one SKU of one application: `applyId` and `skuCode` are required on top of the filter
 * and the paging.
 */
export const notReturnDetailList = get<KeptFilter & { applyId: Id; skuCode: string } & Paging, KeptSample[]>(
  'reimbursementSampleClothes/notReturnDetailList',
  { lists: ['img'] },
)
/**
 * Counterpart of `uncheckList`: both take the same two fields and answer the same type, so one
 * component can show either. Neither is paged.
 */
export const checkedList = get<{ applyId: Id; categoryNum: string }, ReturnedPiece[]>(
  'reimbursementSampleClothes/checkedList',
)
export const uncheckList = get<{ applyId: Id; categoryNum: string }, ReturnedPiece[]>(
  'reimbursementSampleClothes/uncheckList',
)
/**
 * Works on a single garment, named by `sampleClothesId` beside `id`.
 * `reimbursementSampleClothesCancel` takes the same pair, so a caller can keep it for both.
 */
export const reimbursementSampleClothesCheck = post<{ id: Id; sampleClothesId: Id }, null>(
  'reimbursementSampleClothes/check',
)
export const reimbursementSampleClothesCancel = post<{ id: Id; sampleClothesId: Id }, null>(
  'reimbursementSampleClothes/cancel',
)
/** All pieces of a line. */
export const forceCheck = post<{ detailId: Id }, null>('reimbursementSampleClothes/forceCheck')
/** All pieces of a return. */
export const batchForceCheck = post<{ id: Id }, null>('reimbursementSampleClothes/batchForceCheck')
