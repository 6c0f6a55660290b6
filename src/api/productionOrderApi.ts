import type {
  GoodAgainstStocked,
  GoodAgainstStockedFilter,
  GoodPieces,
  OrderedAgainstCut,
  OrderedAgainstCutFilter,
} from '@/domain/deliveries/purchaseReports'
import type { SpotCheckFields, SpotCheckProblem } from '@/domain/deliveries/spotCheck'
import type { StepUser } from '@/domain/production/stepUser'
import type { StepSummary, WorkDone, WorkQuery, WorkSummary, WorkTotals } from '@/domain/production/workStatistics'
import type { Id } from '@/domain/codes/scannedCode'
import type {
  CuttingDifference,
  CuttingDifferenceFilter,
  MetreDifference,
  MetreDifferenceFilter,
  ReceiptDifference,
  ReceiptDifferenceFilter,
  StripDifference,
} from '@/domain/warehouse/differences'
import { get, getWhole, post, type Paging } from './action'

export const cancelSubmitMass = post('productionSpotCheck/cancelSubmitMass')
export const categoryOsList = getWhole('jstInventory/categoryOsList', { isShowLoading: true })
export const categoryOsSum = get('jstInventory/categoryOsSum')
export const entryDiffStatisList = getWhole<ReceiptDifferenceFilter & Paging, ReceiptDifference[]>(
  'purchaseOrderMajors/entryDiffStatisList',
  { isShowLoading: true },
)
export const fabricMeterDiffList = getWhole<MetreDifferenceFilter & Paging, MetreDifference[]>(
  'purchaseOrderMajors/fabricMeterDiffList',
  { isShowLoading: true },
)
export const finalCategoryCount = get('productionOrder/finalCategoryCount')
export const finalCategoryDetail = getWhole('productionOrder/finalCategoryDetail', { isShowLoading: true })
export const lastNotifyUser = get('productionSpotCheck/lastNotifyUser')
export const majorEntryDiffList = getWhole<CuttingDifferenceFilter & Paging, CuttingDifference[]>(
  'purchaseOrderMajors/majorEntryDiffList',
  { isShowLoading: true },
)
export const majorsStripListDiffStrip = get<{ purchaseOrderId: Id; detailId: Id } & Paging, StripDifference[]>(
  'majorsStrip/listDiffStrip',
  { rows: true },
)
export const modelDetail = getWhole('productionOrder/modelDetail', { isShowLoading: true })
export const modelDetailCount = get('productionOrder/modelDetailCount')
export const outCategoryCount = get('productionOrder/outCategoryCount')
export const outCategoryDetail = getWhole('productionOrder/outCategoryDetail', { isShowLoading: true })
export const personalRegisterStatistics = getWhole<WorkQuery & Paging, WorkTotals & { detail: WorkDone[] }>(
  'productionRegister/personalRegisterStatistics',
  {
    isShowLoading: true,
  },
)
export const personalStatistics = get<{ userId: Id }, WorkSummary>('productionRegister/personalStatistics')
export const personalStepStatistics = get<{ userId: Id }, StepSummary[]>('productionRegister/personalStepStatistics', {
  rows: true,
})
export const problemClassImgList = getWhole('problemClass/imgList')
export const productionRegisterStatistics = get<WorkQuery, WorkTotals>(
  'productionRegister/productionRegisterStatistics',
)
export const productionRegisterStatisticsDetail = getWhole<WorkQuery & Paging, WorkDone[]>(
  'productionRegister/productionRegisterStatisticsDetail',
  { rows: true, isShowLoading: true },
)
export const productionSpotCheckAdd = post<SpotCheckFields, null>('productionSpotCheck/add')
export const productionSpotCheckDelete = post('productionSpotCheck/delete')
export const productionSpotCheckImgList = getWhole('productionSpotCheck/imgList')
export const productionSpotCheckList = getWhole('productionSpotCheck/list', { isShowLoading: true })
export const productionSpotCheckUpdate = post<SpotCheckFields, null>('productionSpotCheck/update')
export const productionStatistics = get<{ userId: Id }, WorkSummary>('productionRegister/productionStatistics')
export const productionStepStatistics = get<{ userId: Id }, StepSummary[]>(
  'productionRegister/productionStepStatistics',
  { rows: true },
)
export const purchaseCategoryDetail = getWhole('productionOrder/purchaseCategoryDetail', { isShowLoading: true })
export const purchaseCategoryDetailCount = get('productionOrder/purchaseCategoryDetailCount')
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
export const returnRateList = getWhole('goodsSellRecord/returnRateList', { isShowLoading: true })
export const saveMassResult = post('productionSpotCheck/saveMassResult')
export const sendMassMsg = post('productionSpotCheck/sendMassMsg')
export const spotCheckProblemAdd = post('productionSpotCheckProblem/add')
export const spotCheckProblemDelete = post('productionSpotCheckProblem/delete')
export const spotCheckProblemList = get<object, SpotCheckProblem[]>('productionSpotCheckProblem/list')
export const spotCheckProblemUpdate = post('productionSpotCheckProblem/update')
export const statisticsCutDiffList = getWhole<OrderedAgainstCutFilter & Paging, OrderedAgainstCut[]>(
  'statisticsCutDiff/list',
  { isShowLoading: true },
)
export const statisticsCutDiffListSum = get<
  OrderedAgainstCutFilter,
  { moreQuantity: number; lessQuantity: number } | null
>('statisticsCutDiff/listSum', { isShowLoading: true })
export const stepUser = get<object, StepUser[]>('stepUser/list')
export const submitMass = post('productionSpotCheck/submitMass')
export const updateDealResult = post('productionSpotCheck/updateDealResult')
export const updateFine = post('productionSpotCheck/updateFine')
export const updateFollowMemo = post<{ id: number; diffMemo: string }, null>('purchaseMajorsDetail/updateFollowMemo')
export const workingData = get('productionOrder/workingData')
export const workingDataConfirmedDetail = getWhole('productionOrder/workingDataConfirmedDetail', {
  isShowLoading: true,
})
export const workingDataConfirmedSum = get('productionOrder/workingDataConfirmedSum')
export const workingDataInferiorDetail = getWhole('productionOrder/workingDataInferiorDetail', { isShowLoading: true })
export const workingDataInferiorSum = get('productionOrder/workingDataInferiorSum')
export const workingDataQualifiedDetail = getWhole('productionOrder/workingDataQualifiedDetail', {
  isShowLoading: true,
})
export const workingDataQualifiedSum = get('productionOrder/workingDataQualifiedSum')
export const workingDataReworkDetail = getWhole('productionOrder/workingDataReworkDetail', { isShowLoading: true })
export const workingDataReworkSum = get('productionOrder/workingDataReworkSum')
