import type { ReturnTarget } from '@/domain/approvals/review'
import type { TenantUsers, TenantUserSearch } from '@/domain/people/user'
import type { Id } from '@/domain/codes/scannedCode'
import type { ListedIntention } from '@/domain/styles/orderIntention'
import type { StyleRow } from '@/domain/styles/styleList'
import type { StyleQuery } from './styleApi'
import { type Paging, post, query, queryWhole } from './action'

export const batchMoveByLocation = post('sample/batchMoveByLocation')
export const categoryColorLogo = queryWhole<
  { categoryClass: string; store: Id; color: string },
  { color: string; logoMngId: number }[]
>('sample/categoryColorLogo', { rows: true })
export const categoryCopy = post('sample/categoryCopy')
export const categoryOrderIntendingAdd = post<{ jsonStr: string }, null>('sample/categoryOrderIntendingAdd')
export const categoryOrderIntendingCommonList = queryWhole<{ categoryId: Id } & Paging, ListedIntention[]>(
  'sample/categoryOrderIntendingCommonList',
)
export const categoryOrderIntendingDelete = post<{ ids: Id }, null>('sample/categoryOrderIntendingDelete')
export const categoryOrderIntendingList = queryWhole<{ categoryId: Id } & Paging, ListedIntention[]>(
  'sample/categoryOrderIntendingList',
)
export const categoryProgressCarSign = post('sample/categoryProgressCarSign')
export const categoryProgressExamine = post('sample/categoryProgressExamine')
export const categoryProgressSubmit = post('sample/categoryProgressSubmit')
export const categoryQuery3List = query('sample/categoryQuery3List')
export const categoryValidateNotifyOrder = query('sample/categoryValidateNotifyOrder')
export const clothesBatchTransferTo = post('sample/clothesBatchTransferTo')
export const clothesListBySample = query('sample/clothesListBySample')
export const confirmedCategory = post<{ id: Id }, null>('sample/confirmedCategory')
export const CPtypographerDistrubute = post('sample/CPtypographerDistrubute')
export const draftList = query<StyleQuery, StyleRow[]>('sample/draftList')
export const draftListPlusPurchase = query<StyleQuery, StyleRow[]>('sample/draftListPlusPurchase', { rows: true })
export const fetchGoodsPeriodAdd = post('sample/fetchGoodsPeriodAdd')
export const fetchGoodsPeriodDelete = post('sample/fetchGoodsPeriodDelete')
export const fetchGoodsPeriodList = query('sample/fetchGoodsPeriodList')
export const fetchGoodsPeriodUpdate = post('sample/fetchGoodsPeriodUpdate')
export const fetchGoodsRecordAdd = post('sample/fetchGoodsRecordAdd')
export const fetchGoodsRecordList = query('sample/fetchGoodsRecordList')
export const fetchGoodsRecordUpdate = post('sample/fetchGoodsRecordUpdate')
export const findByPurchaseOrderId = query('sample/findByPurchaseOrderId')
export const firstReviewList = query('sample/firstReviewList')
export const getinfo = query('sample/getinfo')
export const lastReviewList = query('sample/lastReviewList')
export const listBorrowedRecord = query('sample/listBorrowedRecord')
export const listByCategory = query('sample/listByCategory')
export const listByCategoryId = query<
  { categoryIds: string },
  { categoryId: number; categorySkuList: { color: string; size: string }[] }[]
>('sample/listByCategoryId', { rows: true })
export const listBySampleForBuyer = query('sample/listBySampleForBuyer')
export const listBySampleForProgress = query('sample/listBySampleForProgress')
export const listTenantUsers = query<TenantUserSearch, TenantUsers>('sample/listTenantUsers')
export const myselfDraftList = query<StyleQuery, StyleRow[]>('sample/myselfDraftList')
export const patternMakerDistrubute = query('sample/patternMakerDistrubute')
export const patternTaskDistrubute = post('sample/patternTaskDistrubute')
export const personalList = query('sample/personalList')
export const processNodeList = query<{ processId: number }, ReturnTarget[]>('sample/processNodeList')
export const progressTypeCommonList = query('sample/progressTypeCommonList')
export const reimbursementSampleClothesList = query('sample/reimbursementSampleClothesList')
export const returnRecord = post('sample/returnRecord')
export const returnRecordToPerson = post('sample/returnRecordToPerson')
export const sampleClothesBatchDelete = post('sample/sampleClothesBatchDelete')
export const sampleClothesCancelMain = post('sample/sampleClothesCancelMain')
export const sampleClothesDelete = post('sample/sampleClothesDelete')
export const sampleClothesDistributeList = query('sample/sampleClothesDistributeList')
export const sampleClothesEdit = post('sample/sampleClothesEdit')
export const sampleClothesRecordAdd = post('sample/sampleClothesRecordAdd')
export const sampleClothesRecordBatchGet = post('sample/sampleClothesRecordBatchGet')
export const sampleClothesRecordBatchRec = post('sample/sampleClothesRecordBatchRec')
export const sampleClothesRecordEditMemo = post('sample/sampleClothesRecordEditMemo')
export const sampleClothesRequireAdd = post('sample/sampleClothesRequireAdd')
export const sampleClothesSelfList = query('sample/sampleClothesSelfList')
export const sampleClothesSelfListCount = query('sample/sampleClothesSelfListCount')
export const sampleClothesSetMain = post('sample/sampleClothesSetMain')
export const sampleClothesUpdateMemo = post('sample/sampleClothesUpdateMemo')
export const sampleClothesWaitRecList = query('sample/sampleClothesWaitRecList')
export const selfBorrowedList = query('sample/selfBorrowedList')
export const storageLcationCommonList = query('sample/storageLcationCommonList')
export const storageLcationList = query('sample/storageLcationList')
export const tagCommonList = queryWhole<{ type: 4; userId: Id } & Paging, { id: number; name: string }[]>(
  'sample/tagCommonList',
)
export const transferToCancelOrder = post('sample/transferToCancelOrder')
export const transferToNextYear = post('sample/transferToNextYear')
export const typographerDistrubute = query('sample/typographerDistrubute')
