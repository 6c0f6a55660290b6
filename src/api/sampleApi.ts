import type { ReturnTarget } from '@/domain/approvals/review'
import type { TenantUsers, TenantUserSearch } from '@/domain/people/user'
import type { Id } from '@/domain/codes/scannedCode'
import type { ListedIntention } from '@/domain/styles/orderIntention'
import type { StyleRow } from '@/domain/styles/styleList'
import type { StyleQuery } from './styleApi'
import { post, postWhole, type Paging } from './action'

export const batchMoveByLocation = post('sample/batchMoveByLocation')
export const categoryColorLogo = postWhole<
  { categoryClass: string; store: Id; color: string },
  { color: string; logoMngId: number }[]
>('sample/categoryColorLogo', { reads: true, rows: true })
export const categoryCopy = post('sample/categoryCopy')
export const categoryOrderIntendingAdd = post<{ jsonStr: string }, null>('sample/categoryOrderIntendingAdd')
export const categoryOrderIntendingCommonList = postWhole<{ categoryId: Id } & Paging, ListedIntention[]>(
  'sample/categoryOrderIntendingCommonList',
)
export const categoryOrderIntendingDelete = post<{ ids: Id }, null>('sample/categoryOrderIntendingDelete')
export const categoryOrderIntendingList = postWhole<{ categoryId: Id } & Paging, ListedIntention[]>(
  'sample/categoryOrderIntendingList',
)
export const categoryProgressCarSign = post('sample/categoryProgressCarSign')
export const categoryProgressExamine = post('sample/categoryProgressExamine')
export const categoryProgressSubmit = post('sample/categoryProgressSubmit')
export const categoryQuery3List = post('sample/categoryQuery3List')
export const categoryValidateNotifyOrder = post('sample/categoryValidateNotifyOrder')
export const clothesBatchTransferTo = post('sample/clothesBatchTransferTo')
export const clothesListBySample = post('sample/clothesListBySample')
export const confirmedCategory = post<{ id: Id }, null>('sample/confirmedCategory')
export const CPtypographerDistrubute = post('sample/CPtypographerDistrubute')
export const draftList = post<StyleQuery, StyleRow[]>('sample/draftList')
export const draftListPlusPurchase = post<StyleQuery, StyleRow[]>('sample/draftListPlusPurchase', {
  reads: true,
  rows: true,
})
export const fetchGoodsPeriodAdd = post('sample/fetchGoodsPeriodAdd')
export const fetchGoodsPeriodDelete = post('sample/fetchGoodsPeriodDelete')
export const fetchGoodsPeriodList = post('sample/fetchGoodsPeriodList')
export const fetchGoodsPeriodUpdate = post('sample/fetchGoodsPeriodUpdate')
export const fetchGoodsRecordAdd = post('sample/fetchGoodsRecordAdd')
export const fetchGoodsRecordList = post('sample/fetchGoodsRecordList')
export const fetchGoodsRecordUpdate = post('sample/fetchGoodsRecordUpdate')
export const findByPurchaseOrderId = post('sample/findByPurchaseOrderId')
export const firstReviewList = post('sample/firstReviewList')
export const getinfo = post('sample/getinfo')
export const lastReviewList = post('sample/lastReviewList')
export const listBorrowedRecord = post('sample/listBorrowedRecord')
export const listByCategory = post('sample/listByCategory')
export const listByCategoryId = post<
  { categoryIds: string },
  { categoryId: number; categorySkuList: { color: string; size: string }[] }[]
>('sample/listByCategoryId', { rows: true })
export const listBySampleForBuyer = post('sample/listBySampleForBuyer')
export const listBySampleForProgress = post('sample/listBySampleForProgress')
export const listTenantUsers = post<TenantUserSearch, TenantUsers>('sample/listTenantUsers')
export const myselfDraftList = post<StyleQuery, StyleRow[]>('sample/myselfDraftList')
export const patternMakerDistrubute = post('sample/patternMakerDistrubute')
export const patternTaskDistrubute = post('sample/patternTaskDistrubute')
export const personalList = post('sample/personalList')
export const processNodeList = post<{ processId: number }, ReturnTarget[]>('sample/processNodeList')
export const progressTypeCommonList = post('sample/progressTypeCommonList')
export const reimbursementSampleClothesList = post('sample/reimbursementSampleClothesList')
export const returnRecord = post('sample/returnRecord')
export const returnRecordToPerson = post('sample/returnRecordToPerson')
export const sampleClothesBatchDelete = post('sample/sampleClothesBatchDelete')
export const sampleClothesCancelMain = post('sample/sampleClothesCancelMain')
export const sampleClothesDelete = post('sample/sampleClothesDelete')
export const sampleClothesDistributeList = post('sample/sampleClothesDistributeList')
export const sampleClothesEdit = post('sample/sampleClothesEdit')
export const sampleClothesRecordAdd = post('sample/sampleClothesRecordAdd')
export const sampleClothesRecordBatchGet = post('sample/sampleClothesRecordBatchGet')
export const sampleClothesRecordBatchRec = post('sample/sampleClothesRecordBatchRec')
export const sampleClothesRecordEditMemo = post('sample/sampleClothesRecordEditMemo')
export const sampleClothesRequireAdd = post('sample/sampleClothesRequireAdd')
export const sampleClothesSelfList = post('sample/sampleClothesSelfList')
export const sampleClothesSelfListCount = post('sample/sampleClothesSelfListCount')
export const sampleClothesSetMain = post('sample/sampleClothesSetMain')
export const sampleClothesUpdateMemo = post('sample/sampleClothesUpdateMemo')
export const sampleClothesWaitRecList = post('sample/sampleClothesWaitRecList')
export const selfBorrowedList = post('sample/selfBorrowedList')
export const storageLcationCommonList = post('sample/storageLcationCommonList')
export const storageLcationList = post('sample/storageLcationList')
export const tagCommonList = postWhole<{ type: 4; userId: Id } & Paging, { id: number; name: string }[]>(
  'sample/tagCommonList',
)
export const transferToCancelOrder = post('sample/transferToCancelOrder')
export const transferToNextYear = post('sample/transferToNextYear')
export const typographerDistrubute = post('sample/typographerDistrubute')
