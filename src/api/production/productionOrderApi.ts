import type {
  anyBoardRun,
  anyCheckPicture,
  anyProblemPicture,
  CheckPicture,
  ProblemPicture,
  anyFinalStyle,
  BoardDays,
  BoardQuery,
  BoardStyle,
  BoardTotals,
  ReturnRate,
  Shortage,
  ShortageTotals,
  WorkingData,
} from '@/domain/deliveries/dataBoard'
import type { SpotCheckFields, SpotCheckProblem } from '@/domain/deliveries/inspection/spotCheck'
import type { anySpotCheck, ListedSpotCheck } from '@/domain/deliveries/inspection/spotCheckFollowing'
import type {
  GoodAgainstStocked,
  GoodAgainstStockedFilter,
  GoodPieces,
  OrderedAgainstCut,
  OrderedAgainstCutFilter,
} from '@/domain/deliveries/purchaseReports'
import type { Id } from '@/domain/id'
import type { StepUser } from '@/domain/production/pieceWork/stepUser'
import type {
  StepSummary,
  WorkDone,
  WorkQuery,
  WorkSummary,
  WorkTotals,
} from '@/domain/production/pieceWork/workStatistics'
import type {
  CuttingDifference,
  CuttingDifferenceFilter,
  MetreDifference,
  MetreDifferenceFilter,
  ReceiptDifference,
  ReceiptDifferenceFilter,
  StripDifference,
} from '@/domain/warehouse/purchases/differences'
import { get, getWhole, post, type Paging } from '../action'

/** `type`: 1 at the top, 2 below another one, 3 a change. */
interface SentProblem {
  name: string
  sort: number | string
  parentId: number
  type: 1 | 2 | 3
}

type RunFilter = Partial<typeof anyBoardRun> & { suspendStatus?: number }

export const cancelSubmitMass = post<{ ids: Id }, null>('productionSpotCheck/cancelSubmitMass')
export const categoryOsList = getWhole<{ categoryNum: string } & Paging, Shortage[]>('jstInventory/categoryOsList', {
  isShowLoading: true,
})
export const categoryOsSum = get<{ categoryNum: string }, ShortageTotals>('jstInventory/categoryOsSum')
export const entryDiffStatisList = getWhole<ReceiptDifferenceFilter & Paging, ReceiptDifference[]>(
  'purchaseOrderMajors/entryDiffStatisList',
  { isShowLoading: true },
)
export const fabricMeterDiffList = getWhole<MetreDifferenceFilter & Paging, MetreDifference[]>(
  'purchaseOrderMajors/fabricMeterDiffList',
  { isShowLoading: true },
)
export const finalCategoryCount = get<BoardQuery & Partial<typeof anyFinalStyle>, { type: number; quantity: number }[]>(
  'productionOrder/finalCategoryCount',
)
export const finalCategoryDetail = getWhole<BoardQuery & Partial<typeof anyFinalStyle> & Paging, BoardStyle[]>(
  'productionOrder/finalCategoryDetail',
  { isShowLoading: true },
)
export const lastNotifyUser = get<object, string | null>('productionSpotCheck/lastNotifyUser')
export const majorEntryDiffList = getWhole<CuttingDifferenceFilter & Paging, CuttingDifference[]>(
  'purchaseOrderMajors/majorEntryDiffList',
  { isShowLoading: true },
)
export const majorsStripListDiffStrip = get<{ purchaseOrderId: Id; detailId: Id } & Paging, StripDifference[]>(
  'majorsStrip/listDiffStrip',
  { rows: true },
)
export const modelDetail = getWhole<BoardQuery & RunFilter & Paging, BoardStyle[]>('productionOrder/modelDetail', {
  isShowLoading: true,
})
export const modelDetailCount = get<BoardQuery & RunFilter, BoardTotals>('productionOrder/modelDetailCount')
export const outCategoryCount = get<BoardQuery, BoardTotals>('productionOrder/outCategoryCount')
export const outCategoryDetail = getWhole<BoardQuery & Paging, BoardStyle[]>('productionOrder/outCategoryDetail', {
  isShowLoading: true,
})
export const personalRegisterStatistics = getWhole<WorkQuery & Paging, WorkTotals & { detail: WorkDone[] }>(
  'productionRegister/personalRegisterStatistics',
  {
    isShowLoading: true,
    lists: ['detail'],
  },
)
export const personalStatistics = get<{ userId: Id }, WorkSummary>('productionRegister/personalStatistics')
export const personalStepStatistics = get<{ userId: Id }, StepSummary[]>('productionRegister/personalStepStatistics', {
  rows: true,
})
export const problemClassImgList = getWhole<typeof anyProblemPicture & Paging, ProblemPicture[]>('problemClass/imgList')
export const productionRegisterStatistics = get<WorkQuery, WorkTotals>(
  'productionRegister/productionRegisterStatistics',
)
export const productionRegisterStatisticsDetail = getWhole<WorkQuery & Paging, WorkDone[]>(
  'productionRegister/productionRegisterStatisticsDetail',
  { rows: true, isShowLoading: true },
)
export const productionSpotCheckAdd = post<SpotCheckFields, null>('productionSpotCheck/add')
export const productionSpotCheckDelete = post<{ id: number }, null>('productionSpotCheck/delete')
export const productionSpotCheckImgList = getWhole<typeof anyCheckPicture & Paging, CheckPicture[]>(
  'productionSpotCheck/imgList',
)
export const productionSpotCheckList = getWhole<Partial<typeof anySpotCheck> & Paging, ListedSpotCheck[]>(
  'productionSpotCheck/list',
  { isShowLoading: true },
)
export const productionSpotCheckUpdate = post<SpotCheckFields, null>('productionSpotCheck/update')
export const productionStatistics = get<{ userId: Id }, WorkSummary>('productionRegister/productionStatistics')
export const productionStepStatistics = get<{ userId: Id }, StepSummary[]>(
  'productionRegister/productionStepStatistics',
  { rows: true },
)
export const purchaseCategoryDetail = getWhole<BoardQuery & Paging, BoardStyle[]>(
  'productionOrder/purchaseCategoryDetail',
  { isShowLoading: true },
)
export const purchaseCategoryDetailCount = get<BoardQuery, BoardTotals>('productionOrder/purchaseCategoryDetailCount')
export const purchaseReport = getWhole<GoodAgainstStockedFilter & Paging, GoodAgainstStocked[]>(
  'purchaseOrder/purchaseReport',
  { isShowLoading: true },
)
export const purchaseReportSum = get<GoodAgainstStockedFilter, { moreQty: number; lessQty: number } | null>(
  'purchaseOrder/purchaseReportSum',
)
export const reportQualifiedDetail = get<GoodAgainstStockedFilter & { purchaseOrderId: Id; skuId: Id }, GoodPieces[]>(
  'purchaseOrder/reportQualifiedDetail',
  { isShowLoading: true, rows: true },
)
export const returnRateList = getWhole<{ categoryNum: string } & Paging, ReturnRate[]>(
  'goodsSellRecord/returnRateList',
  { isShowLoading: true },
)
export const saveMassResult = post<{ spotCheckId: number; massDealResult: string }, null>(
  'productionSpotCheck/saveMassResult',
)
export const sendMassMsg = post<
  { notifyUsers: string; content: string; notifyWay: string; dingDingGroupRobotIds: string; img: string },
  null
>('productionSpotCheck/sendMassMsg')
export const spotCheckProblemAdd = post<SentProblem, null>('productionSpotCheckProblem/add')
export const spotCheckProblemDelete = post<{ id: number }, null>('productionSpotCheckProblem/delete')
export const spotCheckProblemList = get<object, SpotCheckProblem[]>('productionSpotCheckProblem/list')
export const spotCheckProblemUpdate = post<SentProblem & { id: number }, null>('productionSpotCheckProblem/update')
export const statisticsCutDiffList = getWhole<OrderedAgainstCutFilter & Paging, OrderedAgainstCut[]>(
  'statisticsCutDiff/list',
  { isShowLoading: true },
)
export const statisticsCutDiffListSum = get<
  OrderedAgainstCutFilter,
  { moreQuantity: number; lessQuantity: number } | null
>('statisticsCutDiff/listSum', { isShowLoading: true })
export const stepUser = get<object, StepUser[]>('stepUser/list')
export const submitMass = post<{ ids: Id }, null>('productionSpotCheck/submitMass')
export const updateDealResult = post<{ id: number; dealResult: string }, null>('productionSpotCheck/updateDealResult')
export const updateFine = post<{ spotCheckId: number; fine: number | string }, null>('productionSpotCheck/updateFine')
export const updateFollowMemo = post<{ id: number; diffMemo: string }, null>('purchaseMajorsDetail/updateFollowMemo')
export const workingData = get<BoardDays, WorkingData>('productionOrder/workingData')
export const workingDataConfirmedDetail = getWhole<BoardQuery & Paging, BoardStyle[]>(
  'productionOrder/workingDataConfirmedDetail',
  {
    isShowLoading: true,
  },
)
export const workingDataConfirmedSum = get<BoardQuery, BoardTotals>('productionOrder/workingDataConfirmedSum')
export const workingDataInferiorDetail = getWhole<BoardQuery & Paging, BoardStyle[]>(
  'productionOrder/workingDataInferiorDetail',
  { isShowLoading: true },
)
export const workingDataInferiorSum = get<BoardQuery, BoardTotals>('productionOrder/workingDataInferiorSum')
export const workingDataQualifiedDetail = getWhole<BoardQuery & Paging, BoardStyle[]>(
  'productionOrder/workingDataQualifiedDetail',
  {
    isShowLoading: true,
  },
)
export const workingDataQualifiedSum = get<BoardQuery, BoardTotals>('productionOrder/workingDataQualifiedSum')
export const workingDataReworkDetail = getWhole<BoardQuery & Paging, BoardStyle[]>(
  'productionOrder/workingDataReworkDetail',
  { isShowLoading: true },
)
export const workingDataReworkSum = get<BoardQuery, BoardTotals>('productionOrder/workingDataReworkSum')
