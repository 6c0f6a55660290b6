/*
 * Gives the screens for samples typed access to the backend: garments and their borrowing, sample
 * runs, procurement periods and records, storage places and order intentions. Each constant pairs
 * one path with the type of the fields it takes and, second, the type of its answer, so a mistake
 * in a caller's fields shows when compiling. Lookups go through `query` or `queryWhole`, changes
 * through `post`, mostly with `null` as their answer. The options after a path belong to that
 * action and hold for each call. No state is shared between the actions; a caller that changes
 * something has to ask for its list again.
 */
import type { ReturnTarget } from '@/domain/approvals/review'
import type { Id } from '@/domain/id'
import type { Choice } from '@/domain/options'
import type { TenantUsers, TenantUserSearch } from '@/domain/people/user'
import type { SamplingPeriod } from '@/domain/samples/factorySampling'
import type { GarmentShare, SampleGarment, SamplePlace, SampleRecord } from '@/domain/samples/garment'
import type {
  BorrowedBeforeFilter,
  BorrowedFilter,
  BorrowedGarment,
  GarmentFilter,
  OwnGarmentFilter,
} from '@/domain/samples/garmentFilters'
import type { anyProcurement, OrderedLine, ProcurementFields, ProcurementRecord } from '@/domain/samples/procurement'
import type { RunFilter, SampleRun, SampleType } from '@/domain/samples/runs/run'
import type { ListedIntention } from '@/domain/styles/notices/orderIntention'
import type { StyleRow } from '@/domain/styles/styleList'
import type { ColourFilter, ColourRow, StageFilter } from '@/domain/styles/styleStages'
import { type Paging, post, query, queryWhole } from './action'
import type { StyleQuery } from './styles/styleApi'

/**
 * `Partial` covers the filter and not `Paging`, so a caller may leave out any filter but still has
 * to meet what `Paging` demands.
 */
type RunQuery = Partial<RunFilter> & Paging
/**
 * Unlike `RunQuery`, this keeps the seven picked filters as required or optional as `RunFilter`
 * declares them. A filter outside the seven is refused by the compiler when written in a literal,
 * so widen the `Pick` before sending another one.
 */
interface OwnRunQuery
  extends
    Pick<RunFilter, 'num' | 'classIds' | 'brandId' | 'typeId' | 'status' | 'versionStartTime' | 'versionEndTime'>,
    Paging {
  /** The account, not the member. */
  userId: Id
  /**
   * This and `progressNode` are mandatory, so a caller has to settle on a role and a step before
   * it can list its own runs.
   */
  userType: number
  progressNode: number
}

/**
 * Both places are required, while `ids` may be left out; such a call names nothing but where from
 * and where to.
 */
export const batchMoveByLocation = post<{ locationId: Id; toLocationId: Id; ids?: string }, null>(
  'sample/batchMoveByLocation',
)
/**
 * The answer pairs each colour with the number of its logo, so look a logo up by `color` and not
 * by position.
 */
export const categoryColorLogo = queryWhole<
  { categoryClass: string; store: Id; color: string },
  { color: string; logoMngId: number }[]
>('sample/categoryColorLogo', { rows: true })
export const categoryCopy = post('sample/categoryCopy')
/**
 * The records travel as text in a single field. The type takes a string, so the caller has to
 * serialise them before the call; the other actions with `jsonStr` work alike.
 */
export const categoryOrderIntendingAdd = post<{ jsonStr: string }, null>('sample/categoryOrderIntendingAdd')
/**
 * Takes and answers the same types as `categoryOrderIntendingList`. The compiler won't notice if
 * the two are swapped, so check the path when changing a caller.
 */
export const categoryOrderIntendingCommonList = queryWhole<{ categoryId: Id } & Paging, ListedIntention[]>(
  'sample/categoryOrderIntendingCommonList',
)
export const categoryOrderIntendingDelete = post<{ ids: Id }, null>('sample/categoryOrderIntendingDelete')
export const categoryOrderIntendingList = queryWhole<{ categoryId: Id } & Paging, ListedIntention[]>(
  'sample/categoryOrderIntendingList',
)
export const categoryProgressCarSign = post('sample/categoryProgressCarSign')
export const categoryProgressExamine = post<{ id: number }, null>('sample/categoryProgressExamine')
export const categoryProgressSubmit = post<{ progressNode: number; categoryProgressId: number }, null>(
  'sample/categoryProgressSubmit',
)
/**
 * The two filters are joined first and made partial afterwards, so each field of either may be
 * missing.
 */
export const categoryQuery3List = query<Partial<StageFilter & ColourFilter> & Paging, ColourRow[]>(
  'sample/categoryQuery3List',
)
/**
 * The answer is `null`: a caller learns the outcome from whether the call succeeds, not from a
 * value.
 */
export const categoryValidateNotifyOrder = query<{ ids: string }, null>('sample/categoryValidateNotifyOrder')
export const clothesBatchTransferTo = post<{ jsonStr: string }, null>('sample/clothesBatchTransferTo')
/**
 * Each action here that answers `SampleGarment` rows names `img` under `lists`. Keep that when
 * adding another, so that the field is handled alike in all of them.
 */
export const clothesListBySample = queryWhole<Partial<GarmentFilter> & Paging, SampleGarment[]>(
  'sample/clothesListBySample',
  { rows: true, lists: ['img'] },
)
export const confirmedCategory = post<{ id: Id }, null>('sample/confirmedCategory')
export const CPtypographerDistrubute = post<{ jsonStr: string }, null>('sample/CPtypographerDistrubute')
export const draftList = query<StyleQuery, StyleRow[]>('sample/draftList')
/**
 * Same types as `draftList`, but with `rows: true`. The option belongs to this path, so don't copy
 * it to the other when merging the two.
 */
export const draftListPlusPurchase = query<StyleQuery, StyleRow[]>('sample/draftListPlusPurchase', { rows: true })
export const fetchGoodsPeriodAdd = post<{ title: string }, null>('sample/fetchGoodsPeriodAdd')
export const fetchGoodsPeriodDelete = post<{ id: number }, null>('sample/fetchGoodsPeriodDelete')
/**
 * `title` and `num` are not partial here, so both have to be sent even when a search uses one of
 * them.
 */
export const fetchGoodsPeriodList = query<{ title: string; num: string } & Paging, SamplingPeriod[]>(
  'sample/fetchGoodsPeriodList',
)
/**
 * Wants the whole period, where adding takes its title alone. A caller should start from the
 * listed row and change that.
 */
export const fetchGoodsPeriodUpdate = post<SamplingPeriod, null>('sample/fetchGoodsPeriodUpdate')
/**
 * A new record is tied to its period by `periodId`; an update names the record by its own `id`
 * instead.
 */
export const fetchGoodsRecordAdd = post<ProcurementFields & { periodId: Id }, null>('sample/fetchGoodsRecordAdd')
/**
 * Despite its plural name, `ids` is typed as one number, so several records take several calls.
 */
export const fetchGoodsRecordDelete = post<{ ids: number }, null>('sample/fetchGoodsRecordDelete')
/**
 * The filter's type is taken from the value `anyProcurement`: a field added to that object becomes
 * a filter here too. The import is type-only and therefore gone at run time. `periodId` stands
 * outside the `Partial` and stays mandatory.
 */
export const fetchGoodsRecordList = queryWhole<
  Partial<typeof anyProcurement> & { periodId: Id } & Paging,
  ProcurementRecord[]
>('sample/fetchGoodsRecordList')
export const fetchGoodsRecordUpdate = post<ProcurementFields & { id: number }, null>('sample/fetchGoodsRecordUpdate')
export const findByPurchaseOrderId = query<{ purchaseOrderId: Id }, OrderedLine[]>('sample/findByPurchaseOrderId', {
  rows: true,
})
/**
 * Needs a `userId` on top of the common filters, which `lastReviewList` does not ask for.
 */
export const firstReviewList = query<RunQuery & { userId: Id }, SampleRun[]>('sample/firstReviewList')
export const getinfo = query<{ id: number } & Paging, SampleRecord[]>('sample/getinfo', { rows: true, lists: ['img'] })
export const lastReviewList = query<RunQuery, SampleRun[]>('sample/lastReviewList')
export const listBorrowedRecord = queryWhole<BorrowedFilter & Paging, BorrowedGarment[]>('sample/listBorrowedRecord', {
  rows: true,
  lists: ['img'],
})
export const listByCategory = query<{ num: string }, SampleGarment[]>('sample/listByCategory', {
  rows: true,
  lists: ['img'],
})
/**
 * Answers an entry for a style with its colours and sizes nested in `categorySkuList`, so match
 * entries by `categoryId`.
 */
export const listByCategoryId = query<
  { categoryIds: string },
  { categoryId: number; categorySkuList: { color: string; size: string }[] }[]
>('sample/listByCategoryId', { rows: true })
export const listBySampleForBuyer = queryWhole<Partial<GarmentFilter> & Paging, SampleGarment[]>(
  'sample/listBySampleForBuyer',
  { rows: true, lists: ['img'] },
)
export const listBySampleForProgress = queryWhole<Partial<GarmentFilter> & Paging, SampleGarment[]>(
  'sample/listBySampleForProgress',
  { rows: true, lists: ['img'] },
)
export const listTenantUsers = query<TenantUserSearch, TenantUsers>('sample/listTenantUsers')
export const myselfDraftList = query<StyleQuery, StyleRow[]>('sample/myselfDraftList')
/**
 * Lists runs, although its name sounds like a change; the change is posted by
 * `patternTaskDistrubute`. The same holds for `typographerDistrubute` and its posting partner
 * `CPtypographerDistrubute`.
 */
export const patternMakerDistrubute = query<RunQuery, SampleRun[]>('sample/patternMakerDistrubute', { rows: true })
export const patternTaskDistrubute = post<{ jsonStr: string }, null>('sample/patternTaskDistrubute')
export const personalList = query<OwnRunQuery, SampleRun[]>('sample/personalList')
export const processNodeList = query<{ processId: number }, ReturnTarget[]>('sample/processNodeList')
export const progressTypeCommonList = query<Paging, SampleType[]>('sample/progressTypeCommonList')
export const reimbursementSampleClothesList = queryWhole<Partial<GarmentFilter> & Paging, SampleGarment[]>(
  'sample/reimbursementSampleClothesList',
  { lists: ['img'] },
)
/**
 * The literal type pins `status` to 2, as in `returnRecordToPerson`, while
 * `sampleClothesRecordAdd` pins it to 0. Mixing up these actions therefore fails when compiling.
 */
export const returnRecord = post<{ sampleClothesId: number; id: Id; status: 2 }, null>('sample/returnRecord')
export const returnRecordToPerson = post<{ sampleClothesId: number; id: Id; userId: ''; status: 2 }, null>(
  'sample/returnRecordToPerson',
)
export const sampleClothesBatchDelete = post<{ ids: string }, null>('sample/sampleClothesBatchDelete')
export const sampleClothesCancelMain = post<{ ids: string }, null>('sample/sampleClothesCancelMain')
export const sampleClothesDelete = post<{ id: number }, null>('sample/sampleClothesDelete')
export const sampleClothesDistributeList = query<
  { groupByType: number; userName: string; locationId: Id; userType: Choice } & Paging,
  GarmentShare[]
>('sample/sampleClothesDistributeList')
export const sampleClothesEdit = post<{ id: number; locationId: Id }, null>('sample/sampleClothesEdit')
export const sampleClothesRecordAdd = post<{ sampleClothesId: number; id: Id; status: 0 }, null>(
  'sample/sampleClothesRecordAdd',
)
export const sampleClothesRecordBatchGet = post<{ jsonStr: string }, null>('sample/sampleClothesRecordBatchGet')
export const sampleClothesRecordBatchRec = post<{ ids: string }, null>('sample/sampleClothesRecordBatchRec')
export const sampleClothesRecordEditMemo = post<{ id: number; memo: string }, null>(
  'sample/sampleClothesRecordEditMemo',
)
export const sampleClothesRequireAdd = post<{ sampleId: number }, null>('sample/sampleClothesRequireAdd')
/**
 * `userId` is joined on after the `Partial`: filters and times may be missing, the user may not.
 */
export const sampleClothesSelfList = query<
  Partial<OwnGarmentFilter & { startTime: string; endTime: string }> & { userId: Id } & Paging,
  SampleGarment[]
>('sample/sampleClothesSelfList', { lists: ['img'] })
/**
 * Takes no particular fields and answers three counts in one object, which spares a caller loading
 * the lists just to count them.
 */
export const sampleClothesSelfListCount = query<
  object,
  { selfListNum: number; selfListRecNum: number; selfListBorrowedNum: number }
>('sample/sampleClothesSelfListCount')
export const sampleClothesSetMain = post<{ ids: string }, null>('sample/sampleClothesSetMain')
export const sampleClothesUpdateMemo = post<{ id: number; memo: string }, null>('sample/sampleClothesUpdateMemo')
export const sampleClothesWaitRecList = query<Partial<OwnGarmentFilter> & Paging, SampleGarment[]>(
  'sample/sampleClothesWaitRecList',
  { lists: ['img'] },
)
export const selfBorrowedList = query<Partial<BorrowedBeforeFilter> & Paging, SampleGarment[]>(
  'sample/selfBorrowedList',
  { lists: ['img'] },
)
/**
 * Answers the same places as `storageLcationList` but asks for no paging, which suits a picker.
 */
export const storageLcationCommonList = query<object, SamplePlace[]>('sample/storageLcationCommonList')
export const storageLcationList = queryWhole<Paging, SamplePlace[]>('sample/storageLcationList')
export const tagCommonList = queryWhole<{ type: 4; userId: Id } & Paging, { id: number; name: string }[]>(
  'sample/tagCommonList',
)
export const transferToCancelOrder = post<{ ids: string }, null>('sample/transferToCancelOrder')
export const transferToNextYear = post<{ ids: string }, null>('sample/transferToNextYear')
export const typographerDistrubute = query<RunQuery, SampleRun[]>('sample/typographerDistrubute', { rows: true })
