/*
 * Binds server paths to typed request callers for production orders, cutting and sewing steps,
 * quality checks, deliveries, defects and the materials that go with them. The constants are built
 * once, while the module loads, by the helpers from ./action, and share no state here. A helper is
 * given the path string and never the constant's name, so a constant can be renamed freely while a
 * path can't. Type arguments describe the parameters and the answer but are erased at run time.
 * Many callers have identical types, so the compiler won't notice when one is used in place of
 * another.
 */
import type { BusinessSetting } from '@/domain/businessSetting'
import type {
  DefectClass,
  DefectCounts,
  DefectEntry,
  DefectLine,
  DefectQuery,
  DefectRecord,
  DefectSums,
  DefectTurn,
  FactoryDefects,
  FactoryDefectsQuery,
  WaitingDefects,
} from '@/domain/deliveries/defectRecord'
import type {
  DeliverableOrder,
  DeliveryDeskFilter,
  DeliverableSku,
  DeliveryChoice,
  DeliveryNote,
  DeliveryQuery,
  DeliveryRecord,
  DeliveryRecordQuery,
  DeliverySku,
  DeliveryType,
  FaultCount,
  FinishingFlow,
  PackBatch,
  ReceivingFlow,
  TagRow,
} from '@/domain/deliveries/deliveryFlow'
import type { BookedDay } from '@/domain/deliveries/deliverySlots'
import type {
  CountCorrections,
  InspectedGoods,
  QualityFlow,
  QualityQuery,
  SkuClearing,
  SkuCorrection,
} from '@/domain/deliveries/qualityFlow'
import type {
  ConfirmedRework,
  ConfirmedReworkQuery,
  FactoryRework,
  FoundRework,
  FoundReworkQuery,
  ReceivedReturn,
  ReturnLine,
  ReturnNote,
  ReturnNoteQuery,
  ReturnedSku,
  ReworkConfirmation,
  ReworkConfirming,
  ReworkLine,
} from '@/domain/deliveries/returnNote'
import type { AwaitingLine, AwaitingQuery } from '@/domain/deliveries/stockIn'
import type { DeliveredTask } from '@/domain/deliveries/tasks'
import type { ListedApplication } from '@/domain/approvals/application'
import type { Id, ScannedCode } from '@/domain/codes/scannedCode'
import type { PrintedTag } from '@/domain/labels/tagLabels'
import type { CutInfo } from '@/domain/production/cutInfo'
import type { CutFinish, CutTask, CutTaskFilter, Cutter, CutterAssignment } from '@/domain/production/cutting'
import type {
  BundleAtWork,
  BundleGroup,
  BundleToMove,
  ComingGroup,
  FeiTicket,
  LabelledTicket,
  ScannedBundle,
} from '@/domain/production/feiTicket'
import type {
  HandoverFlow,
  HandoverRequest,
  SkuHandover,
  WaitingBundle,
  WaitingSku,
} from '@/domain/production/handover'
import type { FactoryName, FactoryToPutOut } from '@/domain/partners/factory'
import type {
  FinishSku,
  HistoryOrder,
  HistoryOrderFilter,
  OrderedSku,
  OrderFilter,
  OrderStep,
  OrderTotals,
  ProductionOrder,
  ProductionOrderDetail,
  StageFinish,
  StageStatuses,
} from '@/domain/production/order'
import type { AssignedStep, Distribution, GoodsInWork, GoodsQuery } from '@/domain/production/stepProgress'
import type { WorkshopFilter, WorkshopTask } from '@/domain/production/workerTasks'
import type { PackagingClass } from '@/domain/styles/packaging'
import type { anyPaidOrder, PaidOrder, StepPriceSet } from '@/domain/styles/factoryPrices'
import type { ListedMaterial, MaterialFilter } from '@/domain/styles/material'
import type { StepStyle, StepStyleFilter } from '@/domain/styles/pricedStyle'
import type { LibraryStep, SentLibraryStep, ShownRates, StepClass, TypedRates } from '@/domain/styles/steps'
import type {
  OrderLock,
  PurchaseToPutOut,
  PutOutCraft,
  PuttingOutFilter,
  PuttingOutRequest,
  SkuToPutOut,
  UnsettledAmount,
} from '@/domain/production/puttingOut'
import type { FollowedCraft, RecordedPrice } from '@/domain/production/outBatch'
import type {
  IssuedMaterial,
  ListedOutLine,
  ListedOutOrder,
  OutOrderFilter,
  OutStrip,
  PositionEntry,
} from '@/domain/warehouse/outOrder'
import type {
  FactoryMaterial,
  FactoryStyle,
  ReturnableMaterial,
  ReturnableOrder,
  ReturnablePackaging,
} from '@/domain/warehouse/purchaseReturn'
import type { LedgerEntry } from '@/domain/warehouse/stock'
import type { ExtraFee, ExtraFeeFilter, FlowFee, NewExtraFee } from '@/domain/production/extraFee'
import type { DefectOrder, DefectOrderFilter, SentDefectOrder } from '@/domain/production/defectOrder'
import type {
  PreProductionSample,
  SampleFilter,
  SampleLink,
  SampleNotes,
} from '@/domain/production/preProductionSample'
import type {
  InternalRework,
  OwnRework,
  ReworkBatch,
  ReworkCount,
  ReworkDistribution,
  ReworkFilter,
} from '@/domain/production/rework'
import type { BatchSheet, OrderSheet } from '@/domain/production/orderSheet'
import type { CraftMaterial } from '@/domain/production/putOutCrafts'
import type { StyleSales } from '@/domain/styles/styleList'
import type { EnteredWork, EnteredWorkFilter, TypedWorkEntry } from '@/domain/production/enteredWork'
import { get, getWhole, loadingWholeOnDemand, post, postWhole, type Paging } from './action'

/** What lies of a material; of a return only what was bought on its purchase line. */
interface StockQuery {
  /**
   * The one required key. `{ majorId: 7 }` type-checks by itself, while a query with just
   * purchaseOrderId or refId doesn't.
   */
  majorId: Id
  purchaseOrderId?: Id
  /**
   * Optional here and required in StripQuery, while majorId is the other way round, so a value of
   * one type can't simply be passed as the other.
   */
  refId?: Id
}

/** Strips of an out order's line. */
interface StripQuery {
  /**
   * The one key a strip query can't do without; the other keys may be left out one by one.
   */
  refId: Id
  /**
   * Stands beside majorId as a separate optional key. Filling one doesn't fill the other, and the
   * type accepts a query with both or neither, so the caller must know which one its list goes by.
   */
  majorsId?: Id
  majorId?: Id
  purchaseOrderId?: Id
  detailId?: Id
  getType?: Id
  /**
   * Either 1 or left out. A 0 for "off" doesn't compile, so a caller that switches the condition
   * off drops the key.
   */
  returnAvailableStatus?: 1
}

/** By garment part, then by the garment's colour. */
type ReturnableParts = { part: string; colorList: { color: string; childMajors: ReturnableMaterial[] }[] }[]

/**
 * The five picked fields follow LedgerEntry: renaming one there breaks the build here. orderId and
 * categoryNum are declared on this type itself and are plain strings.
 */
type PurchaseMove = Pick<LedgerEntry, 'type' | 'number' | 'stripNumber' | 'userName' | 'createTime'> & {
  orderId: string
  categoryNum: string
}

/**
 * Shares its request and answer types with productionOrderAddOutOrder. Calling the wrong one of
 * the two compiles and still yields a number, so check the path when changing either.
 */
export const productionOrderAddBatchNew = postWhole<PuttingOutRequest, number>('productionOrder/addBatchNew', {
  isShowLoading: true,
})
export const productionOrderAddOutOrder = postWhole<PuttingOutRequest, number>('productionOrder/addOutOrder', {
  isShowLoading: true,
})
export const followList = getWhole<ExtraFeeFilter & Paging, ExtraFee[]>('productionExtraFee/followList')
/**
 * Starts three pairs of examine and cancel calls: produce, personnel and finance. They take the
 * same single extraFeeId, and no order among the three is enforced here; a screen that needs one
 * has to keep it itself.
 */
export const produceExamine = post<{ extraFeeId: Id }, null>('productionExtraFee/produceExamine')
export const cancelProduceExamine = post<{ extraFeeId: Id }, null>('productionExtraFee/cancelProduceExamine')
export const personnelExamine = post<{ extraFeeId: Id }, null>('productionExtraFee/personnelExamine')
export const cancelPersonnelExamine = post<{ extraFeeId: Id }, null>('productionExtraFee/cancelPersonnelExamine')
export const financeExamine = post<{ extraFeeId: Id }, null>('productionExtraFee/financeExamine')
export const cancelFinanceExamine = post<{ extraFeeId: Id }, null>('productionExtraFee/cancelFinanceExamine')
/**
 * Accepts name, amount and img; other fields of NewExtraFee aren't part of the update. The fee
 * goes under `id` here, but under `extraFeeId` in the examine calls and `ids` in extraFeeDelete.
 */
export const extraFeeUpdate = post<Pick<NewExtraFee, 'name' | 'amount' | 'img'> & { id: Id }, null>(
  'productionExtraFee/update',
)
export const extraFeeDelete = post<{ ids: Id }, null>('productionExtraFee/delete')
export const singleAdd = post<NewExtraFee, null>('productionExtraFee/singleAdd')
/**
 * Takes a ready string, where singleAdd takes a typed NewExtraFee. The caller builds the string,
 * and the compiler can't check the fees inside it.
 */
export const productionExtraFeeAdd = post<{ jsonStr: string }, null>('productionExtraFee/add')
/**
 * The text of a row is under `value`, whereas findByPurchase puts it under `name` and adds
 * factoryName, so the two can't share one mapping to picker options.
 */
export const findByCategory = get<{ categoryId: Id }, { id: number; value: string }[]>('purchaseOrder/findByCategory', {
  rows: true,
})
export const findByPurchase = get<{ purchaseOrderId: Id }, { id: number; name: string; factoryName: string }[]>(
  'productionOrder/findByPurchase',
  { rows: true },
)
/**
 * A reason is required to hang flows, but cancelHangFlow takes the flow ids alone.
 */
export const hangFlow = post<{ flowIds: Id; hangReason: Id }, null>('productionQualityFlow/hangFlow')
export const cancelHangFlow = post<{ flowIds: Id }, null>('productionQualityFlow/cancelHangFlow')
export const updateMemo = post<{ id: Id; memo: string }, null>('productionQualityFlow/updateMemo')
/**
 * The answer is a number, although the name reads like a yes or no. Comparing it with `true` under
 * `===` doesn't compile; test the number.
 */
export const priceIsZero = get<{ categoryId: Id }, number>('/categoryPrice/priceIsZero')
export const cancelBatchSpotCheck = post<{ ids: Id }, null>('productionQualityFlow/cancelBatchSpotCheck')
export const cutDistrInfo = get<{ productionOrderId: Id }, CutterAssignment[]>('/productionFeiStep/cutDistrInfo', {
  rows: true,
})
export const mobileCutWork = get<CutTaskFilter & Paging, CutTask[]>('/productionFeiStep/mobileCutWork', { rows: true })
export const bedAdd = post<{ register: string }, null>('/productionRegister/bedAdd')
export const productionDetailList = get<{ productionOrderId: Id }, { id: number; code: string }[]>(
  'categorySku/productionDetailList',
)
/**
 * The samples travel as one string in jsonArr, so their shape is checked neither here nor by the
 * compiler. preProductionCategoryList reads them back as typed records.
 */
export const preProductionCategoryAdd = post<{ jsonArr: string }, null>('preProductionCategory/add')
export const preProductionCategoryList = getWhole<SampleFilter & Paging, PreProductionSample[]>(
  'preProductionCategory/list',
)
export const preProductionCategoryDelete = post<{ ids: Id }, null>('preProductionCategory/delete')
export const divertToSampleCloth = post<{ ids: Id }, null>('preProductionCategory/divertToSampleCloth')
export const divertToEntry = post<{ ids: Id }, null>('preProductionCategory/divertToEntry')
/**
 * The constant is spelled differently from its path. The path is what goes to the helper, so a
 * search for one spelling doesn't find the other.
 */
export const preProductionCategorSetLost = post<{ ids: Id }, null>('preProductionCategory/setLost')
export const preProductionCategorCancelLost = post<{ ids: Id }, null>('preProductionCategory/cancelLost')
export const preTransferInferior = post<{ ids: Id }, null>('productionDeliveryFlow/preTransferInferior')
/**
 * Notes may be sent singly, but id and replyImgs are required each time. A change of just
 * confirmTime must therefore still carry the images string along.
 */
export const preProductionCategoryUpdate = post<{ id: Id; replyImgs: string } & Partial<SampleNotes>, null>(
  'preProductionCategory/update',
)
export const maintainProductionId = post<SampleLink, null>('preProductionCategory/maintainProductionId')
export const findByProductionOrder = get<{ productionOrderId: Id }, RecordedPrice[]>(
  'outBatchPrice/findByProductionOrder',
  { rows: true },
)
export const entryDetail = get<{ flowId: Id }, { name: string; quantity: number }[]>(
  'productionQualityFlow/entryDetail',
  { rows: true },
)
/**
 * `object` as the parameter type means no named filters: callers pass `{}`. Misspelt keys in a
 * variable passed here wouldn't be caught by the compiler.
 */
export const hangReasonCount = get<object, { id: number; quantity: number }[]>(
  'productionQualityFlow/hangReasonCount',
  { rows: true },
)
export const stickerTagList = get<{ categoryNum: string; orderId: string }, PrintedTag[]>('goods/stickerTagList')
/**
 * Takes no flow id. The time span and stepName are the whole selection a caller can give, so it
 * can't be aimed at one single flow.
 */
export const correctStepStatus = post<{ startTime: string; endTime: string; stepName: string }, null>(
  'productionQualityFlow/correctStepStatus',
)
/**
 * Asks by flowId and skuId and gives a single tag, where stickerTagList asks by categoryNum and
 * orderId and gives an array of the same PrintedTag.
 */
export const stickerTagInfo = get<{ flowId: Id; skuId: Id }, PrintedTag>('goods/stickerTagInfo')
export const factoryInferiorList = getWhole<FactoryDefectsQuery & Paging, FactoryDefects[]>(
  'productionDeliveryFlow/factoryInferiorList',
)
export const factoryInferiorAgree = post<{ flowIds: Id }, null>('productionDeliveryFlow/factoryInferiorAgree')
export const factoryInferiorCancelAgree = post<{ flowIds: Id }, null>(
  'productionDeliveryFlow/factoryInferiorCancelAgree',
)
export const factoryReworkList = get<object, FactoryRework[]>('productionDelivery/factoryReworkList')
export const reworkCount = get<{ factoryId: Id }, { notConfirm: number; confirmed: number }>(
  'productionRegister/reworkCount',
)
/**
 * First of eight corrections that share SkuCorrection, from addRework to reworkToInferior. The
 * direction lies in the choice of caller: adding, subtracting or moving between the two kinds are
 * separate paths, and mixing them up still compiles.
 */
export const addRework = post<SkuCorrection, null>('productionQualityFlowDetail/addRework')
export const subtractRework = post<SkuCorrection, null>('productionQualityFlowDetail/subtractRework')
export const addInferior = post<SkuCorrection, null>('productionQualityFlowDetail/addInferior')
export const subtractInferior = post<SkuCorrection, null>('productionQualityFlowDetail/subtractInferior')
export const addTotal = post<SkuCorrection, null>('productionQualityFlowDetail/addTotal')
export const subtractTotal = post<SkuCorrection, null>('productionQualityFlowDetail/subtractTotal')
export const inferiorToRework = post<SkuCorrection, null>('productionQualityFlowDetail/inferiorToRework')
export const reworkToInferior = post<SkuCorrection, null>('productionQualityFlowDetail/reworkToInferior')
/**
 * clearAll, clearStepFs and clearUserFs take the same SkuClearing, so how far the clearing reaches
 * depends on the path alone. None of them answers with data; reload the figures to show the
 * result.
 */
export const clearAll = post<SkuClearing, null>('productionQualityFlowDetail/clearAll')
export const clearStepFs = post<SkuClearing, null>('productionQualityFlowDetail/clearStepFs')
export const clearUserFs = post<SkuClearing, null>('productionQualityFlowDetail/clearUserFs')
/**
 * stepNames is one string even though several steps can be asked about, so an array has to be
 * joined by the caller first.
 */
export const listRepeatedStep = get<{ purchaseOrderId: Id; stepNames: string }, { name: string }[]>(
  'productionOrder/listRepeatedStep',
  { rows: true },
)
/**
 * `reads` and `rows` are settings for the helper and are given per endpoint. They don't follow
 * from the answer type: felList also answers an array and passes neither. Look at ./action before
 * copying them to another caller.
 */
export const personlOrderBatchDetailCraft = post<{ outBatchId: Id }, FollowedCraft[]>(
  'purchaseOrder/personlOrderBatchDetailCraft',
  { reads: true, rows: true },
)
export const updateCarAndTailReceive = post<{ handoverId: Id; number: Id }, null>(
  'productionHandoverFlow/updateCarAndTailReceive',
)
export const updateCarTailFinishStatus = post<{ feiStepId: Id }, null>('productionFeiStep/updateCarTailFinishStatus')
export const carBatchAdd = post<{ register: string }, null>('productionRegister/carBatchAdd')
export const carClearRegister = post<{ feiStepId: Id }, null>('productionFeiStep/carClearRegister')
export const tailClearRegister = post<{ feiStepId: Id }, null>('productionFeiStep/tailClearRegister')
export const craftFeePurchasList = get<{ purchaseOrderId: Id }, CraftMaterial[]>(
  'purchaseOrderMajors/craftFeePurchasList',
)
/**
 * Answers ScannedCode or null, as do findSkuByLineNum and getIdByNum. The three lookups start from
 * different keys, a delivery id, a line number and a number, yet one handler can take their
 * results.
 */
export const getFlowInfo = get<{ deliveryId: Id }, ScannedCode | null>('productionDelivery/flowInfo', {
  isShowLoading: true,
})
/**
 * The first of three examinations of a sample, with separate notes: QC sends approveTime,
 * replyInfo and images, design sends designApproveTime and designReplyMemo, the final one
 * confirmTime. Each has a cancel call that takes ids alone. Nothing here makes them run in that
 * order.
 */
export const productionQcExamine = post<
  { ids: Id; replyImgs: string } & Pick<SampleNotes, 'approveTime' | 'replyInfo'>,
  null
>('preProductionCategory/qcExamine')
export const productionCancelQcExamine = post<{ ids: Id }, null>('preProductionCategory/cancelQcExamine')
export const productionDesignExamine = post<
  { ids: Id } & Pick<SampleNotes, 'designApproveTime' | 'designReplyMemo'>,
  null
>('preProductionCategory/designExamine')
export const cancelDesignExamine = post<{ ids: Id }, null>('preProductionCategory/cancelDesignExamine')
export const productionFinalExamine = post<{ ids: Id } & Pick<SampleNotes, 'confirmTime'>, null>(
  'preProductionCategory/finalExamine',
)
export const cancelFinalExamine = post<{ ids: Id }, null>('preProductionCategory/cancelFinalExamine')
/**
 * Carries the same two notes as productionDesignExamine but goes by `id` rather than `ids`, so the
 * parameters of one don't fit the other.
 */
export const updateDesignInfo = post<{ id: Id } & Pick<SampleNotes, 'designApproveTime' | 'designReplyMemo'>, null>(
  'preProductionCategory/updateDesignInfo',
)
export const getPurchaseOrderId = get<{ id: Id }, { type: number; id: Id }>('preProductionCategory/getPurchaseOrderId')
export const purchaseOrderOpen = post<{ ids: Id }, null>('purchaseOrder/open')
/**
 * outCombineStatus comes as a string. A lookup with a numeric status finds nothing under strict
 * comparison, since '1' === 1 is false; convert one side first.
 */
export const getAvailableListCount = post<{ jsonArr: string }, { outCombineStatus: string; quantity: number }[]>(
  'purchaseOrder/getAvailableListCount',
  { rows: true },
)
export const inferiorListCount = get<object, DefectCounts>('productionDelivery/inferiorListCount')
export const purchaseOrderCancelOpen = post<{ ids: Id }, null>('purchaseOrder/cancelOpen')
/**
 * One of three date setters, each with its own field and path. Saving two dates takes two
 * requests, and one can fail after the other has gone through, so handle their results separately.
 */
export const setSampleClothTime = post<{ purchaseOrderId: Id; sampleClothTime: string }, null>(
  'purchaseOrderExtend/setSampleClothTime',
)
export const setProductionSampleTime = post<{ purchaseOrderId: Id; productionSampleTime: string }, null>(
  'purchaseOrderExtend/setProductionSampleTime',
)
export const updateProvideClothTime = post<{ purchaseOrderId: Id; provideClothTime: string }, null>(
  'purchaseOrderExtend/updateProvideClothTime',
)
/**
 * No type arguments are given, so the parameters and the answer have whatever types `post` falls
 * back on. The same holds for the other bare `post` calls below, such as saveDetail and tempSave.
 * Add types before relying on the compiler there.
 */
export const updateOrderStatus = post('jstPurchaseOrder/updateOrderStatus')
export const inferiorExtraFee = get<{ deliveryFlowId: Id }, FlowFee[]>('productionExtraFee/inferiorExtraFee', {
  rows: true,
})
export const addByBatch = post<{ jsonStr: string; deliveryBatchId: Id }, null>('production/addByBatch')
/**
 * `delivery` is a string built by the caller. deliveryType sets this call apart from packBatchAdd,
 * which takes the same first two fields and a sourceTenant instead.
 */
export const addDelivery = post<{ delivery: string; deliveryTime: string; deliveryType: DeliveryType }, null>(
  'production/addDelivery',
)
/**
 * Answers with deliveryNum and flowId, where the add calls next to it answer null. Keep the
 * result: it is what ties the screen to the flow just taken.
 */
export const addOccupyFlow = post<{ productionOrderId: Id }, { deliveryNum: string; flowId: number }>(
  'production/addOccupyFlow',
)
export const addOutOrderAdd = post<{ purchaseOrderId: Id; type: Id; detailJsonStr: string }, null>(
  'production/addOutOrderAdd',
)
/**
 * `ids` is a string here but an Id in many other calls. A bare number such as 12 doesn't compile
 * and must be passed as '12'.
 */
export const addProductionExtraFee = post<{ ids: string }, null>('production/addProductionExtraFee')
/**
 * Creates a work entry from TypedWorkEntry. updataProductionRegister takes the same fields plus
 * registerId, and deleteProductionRegister takes registerId alone, so a form can be shared as long
 * as the id is added for a change.
 */
export const addProductionRegister = post<TypedWorkEntry, null>('production/addProductionRegister')
export const batchInferiorSave = post<{ flowIds: string; reason: string }, null>('production/batchInferiorSave')
/**
 * Paging is Partial, so the batch can be asked for without a page. In most paged lists here the
 * Paging fields are merged in as they stand.
 */
export const batchQualityList = postWhole<
  { deliveryBatchId: Id; categoryNum?: string } & Partial<Paging>,
  DeliveredTask[]
>('production/batchQualityList')
export const batchUpdateClass = post<{ commonCodeId: Id; stepIds: Id }, null>('production/batchUpdateClass')
export const bedCancelFinish = post<{ id: Id }, null>('production/bedCancelFinish')
/**
 * Cutting finishes with a CutFinish of its own, while carConfirm and tailConfirm share
 * StageFinish. The matching cancel calls for the three stages take just an id.
 */
export const bedConfirm = post<CutFinish, null>('production/bedConfirm')
/**
 * productionStepId is typed as one fixed literal: the key has to be written out, yet it can't
 * carry a real step. The steps go in the feiSteps string. The order is under `productionOrder`
 * here and under `productionOrderId` in bedFeiStep; these keys are part of the request, so don't
 * unify them.
 */
export const bedDistributeStep = post<{ feiSteps: string; productionOrder: Id; productionStepId: '' }, null>(
  'production/bedDistributeStep',
)
export const bedFeiStep = post<{ productionOrderId: Id }, Cutter[]>('production/bedFeiStep', {
  reads: true,
  rows: true,
})
/**
 * Needs the delivery, the flow and the rework record together. cancelReturn also takes deliveryId
 * and reworkInferiorId but has returnDetailId in place of flowId.
 */
export const cancelConfirmRework = post<{ deliveryId: Id; flowId: Id; reworkInferiorId: Id }, null>(
  'production/cancelConfirmRework',
)
export const cancelFinish = post<{ ids: Id }, null>('production/cancelFinish')
export const cancelInferiorExamine = post<{ flowIds: Id }, null>('production/cancelInferiorExamine')
export const cancelReturn = post<{ returnDetailId: Id; reworkInferiorId: Id; deliveryId: Id }, null>(
  'production/cancelReturn',
)
export const cancelSpotCheck = post<{ ids: Id }, null>('production/cancelSpotCheck')
/**
 * The answer can be null, so check it before reading `step` or `feiDetail`. The steps and the
 * bundles arrive as two separate arrays, and pairing them is up to the caller;
 * carBatchDistributeStep then takes the outcome as one string.
 */
export const carBatchDistributeDetail = post<
  { productionOrderId: Id; userId: Id },
  { step: { id: number; name: string }[]; feiDetail: BundleAtWork[] } | null
>('production/carBatchDistributeDetail')
export const carBatchDistributeStep = post<{ feiSteps: string }, null>('production/carBatchDistributeStep')
export const carCancelFinish = post<{ id: Id }, null>('production/carCancelFinish')
export const carConfirm = post<StageFinish, null>('production/carConfirm')
export const carDelete = post<{ ids: string }, null>('production/carDelete')
/**
 * Has the same types as tailDistributeDetail, just as carDistributeStep matches
 * tailDistributeStep. One screen can serve both stages if it is handed the right pair; reading
 * from one stage and writing to the other would compile.
 */
export const carDistributeDetail = post<GoodsQuery, GoodsInWork[]>('production/carDistributeDetail', { rows: true })
export const carDistributeStep = post<Distribution, null>('production/carDistributeStep')
export const carNotReceiveList = postWhole<{ receiveStatus: Id; categoryNum: string } & Paging, ComingGroup[]>(
  'production/carNotReceiveList',
)
export const carSkuList = post<{ productionOrderId: Id }, WaitingSku[]>('production/carSkuList')
export const carWorkQuantity = post<object, { status: number; notReceive: number }>('production/carWorkQuantity', {
  reads: true,
})
export const categoryFactoryPriceDelete = post<{ categoryPriceId: Id }, null>('production/categoryFactoryPriceDelete')
/**
 * Takes Paging but is built with `post`, while goodsSellRecordCategory has no Paging and uses
 * `postWhole`. The parameters don't tell which helper is behind a caller, so check that before
 * handling its result.
 */
export const categoryFactoryPriceList = post<{ categoryId: Id; factoryId: Id } & Paging, StepPriceSet[]>(
  'production/categoryFactoryPriceList',
)
/**
 * Prices to store and ids to remove travel in one request, both as strings. A form that saves
 * through this call doesn't need a separate categoryFactoryPriceDelete for each removed row.
 */
export const categoryFactoryPriceSave = post<{ factoryPrice: string; deleteIds: string; categoryId: Id }, null>(
  'production/categoryFactoryPriceSave',
)
/**
 * Every parameter is optional, paging included, so `{}` type-checks. A caller that forgets its
 * filter gets no warning.
 */
export const categoryMajorsTemplateList = post<Partial<MaterialFilter & Paging> & { id?: Id }, ListedMaterial[]>(
  'production/categoryMajorsTemplateList',
)
export const categoryOrderCategory = post('production/categoryOrderCategory')
export const categoryOrderIntendingStatistic = post('production/categoryOrderIntendingStatistic')
/**
 * The one caller here wrapped in loadingWholeOnDemand. `post` builds the inner caller first and
 * the wrapper receives it as its argument, so the export is what the wrapper returns and may not
 * be used as if it were a plain `post` caller.
 */
export const categoryStepList = loadingWholeOnDemand(
  post<Partial<StepStyleFilter> & Paging, StepStyle[]>('production/categoryStepList'),
)
export const categoryToOrder = post('production/categoryToOrder')
/**
 * null stands for a style without rates, and a form must cope with it. Reading gives ShownRates
 * while updateWages takes TypedRates with id and num, so map the values between the two instead of
 * sending the answer back.
 */
export const categoryWages = post<{ id: Id }, ShownRates | null>('production/categoryWages', { reads: true })
/**
 * CountCorrections also serves tailUpdateQuantity; the stage whose counts change is decided by the
 * caller chosen, not by a field known here.
 */
export const checkUpdateQuantity = post<CountCorrections, null>('production/checkUpdateQuantity')
/**
 * feiClear takes the same parameter and also answers null but has another path. The compiler can't
 * tell the two apart.
 */
export const clearFelList = post<{ productionOrder: Id }, null>('production/clearFelList')
/**
 * `version` is fixed to 1 by its type and must be sent along; leaving it out doesn't compile.
 */
export const confirmInferior = post<{ ids: string; returnStr: string; version: 1 }, null>('production/confirmInferior')
/**
 * One endpoint sets both states: 1 or 0 in confirmStatus, instead of the confirm and cancel pairs
 * used elsewhere.
 */
export const confirmQuantity = post<{ flowId: Id; confirmStatus: 0 | 1 }, null>('production/confirmQuantity')
export const confirmReceive = post<{ ids: string }, null>('production/confirmReceive')
/**
 * Uses postWhole although the answer type is null, like stepClassAdd. These two are also the
 * callers that pass `wanted`, so keep that option when reshaping them after a plain add call.
 * miPrice is declared here and isn't picked from SentLibraryStep.
 */
export const customAdd = postWhole<
  Pick<SentLibraryStep, 'stepTypeId' | 'type' | 'isDefault' | 'name' | 'price'> & { miPrice: Id },
  null
>('production/customAdd', { wanted: [10000] })
export const customDelete = post('production/customDelete')
export const cutNumDetail = post<{ productionOrderId: Id }, { code: string; cutNum: number }[]>(
  'production/cutNumDetail',
  { rows: true },
)
export const deleteProductionRegister = post<{ registerId: Id }, null>('production/deleteProductionRegister')
export const delivery = post<{ delivery: string }, null>('production/delivery')
/**
 * The filters may be left out but Paging may not. `type` is either 1 or absent.
 */
export const deliveryBatchList = postWhole<
  { num?: string; deliveryBatchId?: Id; flowId?: Id; type?: 1 } & Paging,
  PackBatch[]
>('production/deliveryBatchList')
export const deliveryFactoryReworkList = postWhole<
  { status?: string; deliveryNum?: string } & Paging,
  ReceivedReturn[]
>('production/deliveryFactoryReworkList', { rows: true })
export const deliveryFlowReturn = post<{ ids: Id }, null>('production/deliveryFlowReturn')
export const deliveryList = post<{ productionOrderId: Id }, DeliveryNote[]>('production/deliveryList')
export const deliveryReturn = post<{ ids: Id }, null>('production/deliveryReturn')
/**
 * returnFlow and skuStr are both strings, so swapping them at the call is caught by their key
 * names alone, not by their types.
 */
export const deliveryReturnAdd = post<{ factoryId: Id; returnFlow: string; skuStr: string }, null>(
  'production/deliveryReturnAdd',
)
export const deliveryReturnSave = post<ReworkConfirming, null>('production/deliveryReturnSave')
/**
 * Pairs with inferiorListSum, which takes the same DefectQuery without Paging. Pass both the same
 * filter, or the sums won't belong to the rows on screen.
 */
export const deliveryRework = postWhole<DefectQuery & Paging, DefectRecord[]>('production/deliveryRework', {
  rows: true,
})
export const deliverySku = post<{ flowId: Id }, DeliverySku[]>('production/deliverySku', { reads: true, rows: true })
export const dropOrderTemporary = post('production/dropOrderTemporary')
/**
 * outBatchId is optional here, as in qualityDistributeDetail, which also allows a skuId. Both give
 * InspectedGoods, so their rows can be shown by the same code.
 */
export const endDistributeDetail = post<{ flowId: Id; outBatchId?: Id }, InspectedGoods[]>(
  'production/endDistributeDetail',
  { rows: true },
)
export const endList = post<{ flowId: Id }, { skuId: number; code: string; categoryNum: string; quantity: number }[]>(
  'production/endList',
)
/**
 * One of four calls that move a qualified quantity to inferior or rework, from the end or the
 * quality stage. Their parameters are identical: feiStepId, quantity and registerTime. Both the
 * stage and the target are fixed by the path, so a wrong import books the quantity elsewhere
 * without a compile error.
 */
export const endQualifiedTurnInferior = post<{ feiStepId: Id; quantity: Id; registerTime: string }, null>(
  'production/endQualifiedTurnInferior',
)
export const endQualifiedTurnRework = post<{ feiStepId: Id; quantity: Id; registerTime: string }, null>(
  'production/endQualifiedTurnRework',
)
/**
 * `ids` is a number despite the plural, as in factoryOpenOutExamine. Several orders need several
 * calls, because a joined string such as '3,4' doesn't compile.
 */
export const factoryCloseOutExamine = post<{ ids: number }, null>('production/factoryCloseOutExamine')
export const factoryList = post<object, FactoryName[]>('production/factoryList')
export const factoryMajorDetailList = post<{ purchaseOrderId: Id }, FactoryMaterial[]>(
  'production/factoryMajorDetailList',
)
export const factoryMajorList = post<
  { orderId: string; factoryIds: string; categoryNum: string } & Paging,
  FactoryStyle[]
>('production/factoryMajorList')
export const factoryOpenOutExamine = post<{ ids: number }, null>('production/factoryOpenOutExamine')
export const factoryReturn = post<{ flowId: Id }, null>('production/factoryReturn')
export const factorySign = post<{ ids: Id }, null>('production/factorySign')
export const factoryUnsettledAmount = post<{ factoryIds: string }, UnsettledAmount[]>(
  'production/factoryUnsettledAmount',
  { rows: true },
)
export const feiClear = post<{ productionOrder: Id }, null>('production/feiClear')
export const feiDistributeDetail = post<{ feiId: Id; productionOrderId: Id }, AssignedStep[]>(
  'production/feiDistributeDetail',
  { rows: true },
)
export const felList = post<{ productionOrder: Id }, FeiTicket[]>('production/felList')
export const felSave = post<{ feis: string }, null>('production/felSave')
/**
 * Rows hold both `id` and `skuId`. They are separate fields of the same type, so mixing them up
 * compiles; take care which one goes into a later call.
 */
export const findByCodeSku = post<{ code: string } & Paging, { id: number; skuId: number; code: string }[]>(
  'production/findByCodeSku',
  { rows: true },
)
/**
 * A bundle with its orderId, or null when there is none to give. Scanning code has to treat null
 * as an ordinary outcome.
 */
export const findByNum = post<{ num: string }, (ScannedBundle & { orderId: string }) | null>('production/findByNum')
export const findByPurchaseOrderId = post<{ purchaseOrderId: Id }, OrderedSku[]>('production/findByPurchaseOrderId', {
  rows: true,
})
/**
 * skuId is cut from the answer type. The caller has just sent it and must add it again if it needs
 * a full OrderedSku.
 */
export const findPurchaseById = post<
  { flowId: Id; skuId: Id; skuCode: string },
  Omit<OrderedSku, 'skuId'> & { orderId: string; purchaseOrderId: number }
>('production/findPurchaseById')
export const findSkuByLineNum = post<{ lineGoodsNum: string }, ScannedCode | null>('production/findSkuByLineNum')
export const finishStatus = post<{ productionOrderId: Id }, StageStatuses>('production/finishStatus', { reads: true })
/**
 * Filters and paging are optional together, so an empty query type-checks; narrowing by name,
 * skuId or purchaseOrderId is left to the caller.
 */
export const flowAndQuantity = post<
  { name?: string; skuId?: Id; purchaseOrderId?: Id } & Partial<Paging>,
  DeliveryChoice[]
>('production/flowAndQuantity', { reads: true, rows: true })
export const flowFinish = post<{ ids: Id }, null>('production/flowFinish')
export const flowReturn = post<{ ids: Id }, null>('production/flowReturn')
export const getAvailableList = postWhole<PuttingOutFilter & Paging, PurchaseToPutOut[]>('production/getAvailableList')
/**
 * Gives one PurchaseToPutOut by id, the same type as the rows of getAvailableList, so the result
 * can take the place of a single row in a loaded list.
 */
export const getAvailableListSimplified = post<{ id: Id }, PurchaseToPutOut>('production/getAvailableListSimplified')
export const getCategory = post<{ skuId: Id }, { id: number; num: string }>('production/getCategory')
export const getCategoryClasses = post<{ ids: string }, { id: number; name: string }[]>(
  'production/getCategoryClasses',
  { rows: true },
)
/**
 * getDistributingSku, getDistributingSkuForOutorder and getDistributingSkuNoVerify agree in
 * parameters, answer and options. Just the path differs, so a change to SkuToPutOut affects all
 * three, and a swap among them isn't visible to the compiler.
 */
export const getDistributingSku = post<{ purchaseOrderId: Id }, SkuToPutOut[]>('production/getDistributingSku', {
  rows: true,
})
export const getDistributingSkuForOutorder = post<{ purchaseOrderId: Id }, SkuToPutOut[]>(
  'production/getDistributingSkuForOutorder',
  { rows: true },
)
export const getDistributingSkuNoVerify = post<{ purchaseOrderId: Id }, SkuToPutOut[]>(
  'production/getDistributingSkuNoVerify',
  { rows: true },
)
export const getIdByNum = post<{ num: Id }, ScannedCode | null>('production/getIdByNum')
export const getMajorRefundList = post<{ orderId: string } & Paging, ReturnableOrder[]>('production/getMajorRefundList')
export const getMaterialRefundList = post<{ orderId: string } & Paging, ReturnableOrder[]>(
  'production/getMaterialRefundList',
)
/**
 * Answers a bare string. addOccupyFlow takes the same productionOrderId but answers an object with
 * deliveryNum and flowId, so the two results can't be handled alike.
 */
export const getOccupyNum = post<{ productionOrderId: Id }, string>('production/getOccupyNum')
export const getSku = post<{ productionOrder: Id }, DeliverableSku[]>('production/getSku', { rows: true })
/**
 * Shares StockQuery and PositionEntry with getUseableStockNumberListForMaterial, but that one
 * passes `rows` and this one doesn't. Keep the difference when moving the options about.
 */
export const getUseableStockNumberList = post<StockQuery, PositionEntry[]>('production/getUseableStockNumberList')
export const getUseableStockNumberListForMaterial = post<StockQuery, PositionEntry[]>(
  'production/getUseableStockNumberListForMaterial',
  { rows: true },
)
export const getUseableStockStripList = post<{ majorId: Id }, OutStrip[]>('production/getUseableStockStripList')
export const goodsSellRecordCategory = postWhole<{ nums: string }, StyleSales[]>('production/goodsSellRecordCategory', {
  rows: true,
})
export const groupChatList = post<object, { id: number; groupChat: string }[]>('production/groupChatList')
/**
 * Takes a typed HandoverRequest, while handoverCutAdd and handoverCarReceive take strings under
 * `handover` and `feis`. A changed field name is caught by the compiler just in this one.
 */
export const handoverAdd = post<HandoverRequest, null>('production/handoverAdd')
export const handoverCarReceive = post<{ feis: string }, null>('production/handoverCarReceive')
export const handoverCutAdd = post<{ handover: string }, null>('production/handoverCutAdd')
export const handoverFlowCarFlow = post<{ productionOrderId: Id }, HandoverFlow[]>('production/handoverFlowCarFlow', {
  rows: true,
})
export const handoverFlowTailFlow = post<{ productionOrderId: Id }, HandoverFlow[]>('production/handoverFlowTailFlow', {
  rows: true,
})
/**
 * The filter type is derived from the value anyPaidOrder, with its keys made optional. A field
 * added to that value becomes a permitted filter here by itself. The import is type-only, so the
 * value isn't loaded for this.
 */
export const historyOrderPrice = postWhole<Partial<typeof anyPaidOrder> & Paging, PaidOrder[]>(
  'production/historyOrderPrice',
  { reads: true, rows: true },
)
export const historyOrderStep = postWhole<HistoryOrderFilter & Paging, HistoryOrder[]>('production/historyOrderStep', {
  rows: true,
})
/**
 * rewokDetail has the same parameters and gives the same FaultCount rows, so one view can show
 * either when it is handed the caller.
 */
export const inferiorDetail = post<{ flowId: Id; outBatchId: Id; type: number }, FaultCount[]>(
  'production/inferiorDetail',
  { rows: true },
)
export const inferiorEntry = post<{ entryJson: string }, null>('production/inferiorEntry')
export const inferiorEntryDetail = post<{ flowId: Id }, DefectEntry>('production/inferiorEntryDetail')
export const inferiorExamine = post<{ flowIds: Id }, null>('production/inferiorExamine')
export const inferiorFinish = post<{ ids: Id }, null>('production/inferiorFinish')
export const inferiorList = post<{ flowId: Id; outBatchId?: Id }, DefectLine[]>('production/inferiorList', {
  rows: true,
})
export const inferiorListSum = post<DefectQuery, DefectSums>('production/inferiorListSum')
export const inferiorOnShelf = post<{ shelfJson: string }, null>('production/inferiorOnShelf')
/**
 * inferiorOrderUpdata takes the same SentDefectOrder, so the type doesn't say whether an order is
 * new or changed. The form has to remember that and pick the caller.
 */
export const inferiorOrderAdd = post<SentDefectOrder, null>('production/inferiorOrderAdd')
export const inferiorOrderDelete = post<{ id: Id }, null>('production/inferiorOrderDelete')
export const inferiorOrderList = postWhole<DefectOrderFilter & Paging, DefectOrder[]>('production/inferiorOrderList')
export const inferiorOrderUpdata = post<SentDefectOrder, null>('production/inferiorOrderUpdata')
export const inferiorStockDetail = post<{ flowId: Id }, WaitingDefects[]>('production/inferiorStockDetail', {
  rows: true,
})
export const inferiorTurnQualified = post<DefectTurn, null>('production/inferiorTurnQualified')
export const inferiorTurnRework = post<DefectTurn, null>('production/inferiorTurnRework')
export const inferiorUnFinish = post<{ ids: Id }, null>('production/inferiorUnFinish')
export const inspectionList = postWhole<QualityQuery & Paging, QualityFlow[]>('production/inspectionList')
export const inStorageListSelected = post('production/inStorageListSelected')
export const listOrderCategory = post('production/listOrderCategory')
/**
 * Locking and unlocking both answer null. To know the state afterwards, ask lockStatusQuery, which
 * gives an OrderLock.
 */
export const lockOrderLock = post<{ purchaseOrderId: Id }, null>('production/lockOrderLock')
export const lockOrderUnlock = post<{ purchaseOrderId: Id }, null>('production/lockOrderUnlock')
export const lockStatusQuery = post<{ purchaseOrderId: Id }, OrderLock>('production/lockStatusQuery')
export const majorsDetail = post<{ id: Id }, ListedOutLine[]>('production/majorsDetail', { rows: true })
export const majorsStripPurchaseList = post('production/majorsStripPurchaseList')
export const majorsStripRefBatchUpdate = post<{ strips: string; refId: Id }, null>(
  'production/majorsStripRefBatchUpdate',
)
export const majorsStripRefRefundList = post('production/majorsStripRefRefundList')
export const majorsStripRefStoredAdd = post('production/majorsStripRefStoredAdd')
export const materialClassCommonList = postWhole<object, PackagingClass[]>('production/materialClassCommonList')
export const mobileAppointDelivery = post<{ orderId?: string; categoryNum?: string } & Paging, DeliverableOrder[]>(
  'production/mobileAppointDelivery',
  { reads: true, rows: true },
)
export const mobileCarTask = postWhole<WorkshopFilter & Paging, WorkshopTask[]>('production/mobileCarTask', {
  rows: true,
})
/**
 * receivList takes the same DeliveryQuery but answers FinishingFlow, not ReceivingFlow. The filter
 * can be shared between the two screens; the row code can't.
 */
export const mobileDeliveryList = postWhole<DeliveryQuery & Paging, ReceivingFlow[]>('production/mobileDeliveryList')
export const mobileDeliveryRecordList = postWhole<DeliveryRecordQuery & Paging, DeliveryRecord[]>(
  'production/mobileDeliveryRecordList',
)
/**
 * The answer is an array of one kind or the other, never declared as a mix. Tell the kinds apart
 * by their fields before use; an empty array gives no clue, so handle that case first.
 */
export const mobileReturnDetail = post<{ returnFlowId: Id }, ReturnedSku[] | ReturnLine[]>(
  'production/mobileReturnDetail',
  { rows: true },
)
export const mobileReturnList = post<ReturnNoteQuery & Paging, ReturnNote[]>('production/mobileReturnList')
export const needEntryList = postWhole<AwaitingQuery & Paging, AwaitingLine[]>('production/needEntryList')
export const notHandFei = post<{ productionOrder: Id }, WaitingBundle[]>('production/notHandFei', { rows: true })
export const notOutTag = post<{ outBatchIds: Id }, TagRow[]>('production/notOutTag', { rows: true })
export const notReceiveFei = post<{ productionOrder: Id; outBatchId: Id }, WaitingBundle[]>(
  'production/notReceiveFei',
  { rows: true },
)
export const orderDetail = post<{ id: Id }, ProductionOrderDetail>('production/orderDetail')
/**
 * OrderFilter is Partial here, but productionOrderListSum wants it whole. A query with a few
 * fields is enough for the list and may not compile for the totals.
 */
export const orderList = postWhole<Partial<OrderFilter> & DeliveryDeskFilter & Paging, ProductionOrder[]>(
  'production/orderList',
)
export const osDetail = post<{ type: number; refId: Id }, { code: string; quantity: number }[]>('production/osDetail', {
  rows: true,
})
/**
 * May be null, so an editor needs starting values. outBatchUpdateCutInfo takes the CutInfo fields
 * and the id side by side, not nested.
 */
export const outBatchGetCutInfo = post<{ id: Id }, CutInfo | null>('production/outBatchGetCutInfo')
export const outBatchUpdateCutInfo = post<{ id: Id } & CutInfo, null>('production/outBatchUpdateCutInfo')
/**
 * The details are packed into jsonStr, as in the other out-material calls that use this key. Equal
 * parameter types don't mean equal contents: a string made for one endpoint compiles for the next,
 * so keep each builder next to its caller.
 */
export const outCommonDetailMaterialConfirmOutNew = post<{ jsonStr: string }, null>(
  'production/outCommonDetailMaterialConfirmOutNew',
)
export const outCommonDetailMaterialList = post<{ outOrderId: Id }, ListedOutLine[]>(
  'production/outCommonDetailMaterialList',
)
export const outCommonDetailMaterialSave = post<{ details: string }, null>('production/outCommonDetailMaterialSave')
/**
 * Gives two totals and no difference. With outQuantity 100 and receivedQuantity 60, the 40 still
 * out has to be worked out by the caller.
 */
export const outDiveryByPurchase = post<{ purchaseOrderId: Id }, { outQuantity: number; receivedQuantity: number }>(
  'production/outDiveryByPurchase',
  { reads: true },
)
/**
 * Four strip lists share StripQuery and OutStrip: this one, outingStripList,
 * outOverStorageStripList and outStorageStripList. The state of the strips is chosen by the path,
 * not by a parameter named here.
 */
export const outFinishStripList = post<StripQuery, OutStrip[]>('production/outFinishStripList')
export const outingStripList = post<StripQuery, OutStrip[]>('production/outingStripList')
/**
 * Materials sit two levels down: a part holds colours, and a colour holds childMajors. Two parts
 * with three colours each make six groups, so a flat list needs two nested loops.
 * outMajorsPurchasedMajorDetail has the same shape.
 */
export const outMajorsPurchasedDetail = post<{ productionOrderId: Id }, ReturnableParts>(
  'production/outMajorsPurchasedDetail',
)
export const outMajorsPurchasedMajorDetail = post<{ productionOrderId: Id }, ReturnableParts>(
  'production/outMajorsPurchasedMajorDetail',
)
export const outMajorsUpdate = post<{ jsonStr: string }, null>('production/outMajorsUpdate')
export const outMaterialAdd = post<{ jsonStr: string }, null>('production/outMaterialAdd')
export const outMaterialsConfirm = post<{ jsonStr: string }, null>('production/outMaterialsConfirm')
export const outMaterialUpdate = post<{ jsonStr: string }, null>('production/outMaterialUpdate')
/**
 * productionOrderId can be left out or given as one fixed literal, so an out order added this way
 * can't name a production order. `type` is required.
 */
export const outOrderAdd = post<{ type: Id; productionOrderId?: ''; factoryId?: Id }, null>('production/outOrderAdd')
export const outOrderAddMemo = post<{ id: Id; memo: string }, null>('production/outOrderAddMemo')
export const outOrderCancelCheck = post<{ id: Id }, null>('production/outOrderCancelCheck')
export const outOrderCheck = post<{ id: Id }, null>('production/outOrderCheck')
export const outOrderDelete = post<{ id: Id; type: Id }, null>('production/outOrderDelete')
export const outOrderDetail = post<{ outOrderId: Id }, ListedOutLine[]>('production/outOrderDetail', { rows: true })
export const outOrderMajorsList = post<OutOrderFilter & Paging, ListedOutOrder[]>('production/outOrderMajorsList')
export const outOrderMaterialDetail = post<{ outOrderId: Id }, ListedOutLine[]>('production/outOrderMaterialDetail', {
  rows: true,
})
export const outOrderMaterialList = post<OutOrderFilter & Paging, ListedOutOrder[]>('production/outOrderMaterialList')
/**
 * Goes by `id`, whereas outOrderMaterialDetail, one letter shorter, goes by `outOrderId`. Both
 * give ListedOutLine, so the parameter key is what reveals a wrong import.
 */
export const outOrderMaterialsDetail = post<{ id: Id }, ListedOutLine[]>('production/outOrderMaterialsDetail', {
  rows: true,
})
export const outOrderNotify = post<{ toDoStr: string }, null>('production/outOrderNotify')
/**
 * `type` goes along with the ids here and in outOrderRevokeMaterial and outOrderDelete, while
 * outOrderCheck and its cancel call need the id alone.
 */
export const outOrderRevoke = post<{ ids: string; type: Id }, null>('production/outOrderRevoke')
export const outOrderRevokeMaterial = post<{ ids: string; type: Id }, null>('production/outOrderRevokeMaterial')
export const outOverStorageStripList = post<StripQuery, OutStrip[]>('production/outOverStorageStripList')
export const outStepList = post<{ purchaseOrderId: Id; categoryId: Id }, PutOutCraft[]>('production/outStepList')
export const outStorageStripList = post<StripQuery, OutStrip[]>('production/outStorageStripList')
export const outStripList = post('production/outStripList')
export const packBatchAdd = post<{ delivery: string; deliveryTime: string; sourceTenant: Id }, null>(
  'production/packBatchAdd',
)
export const paperLoadRecordAdd = post<{ productionOrderId: Id; fileName: string }, null>(
  'production/paperLoadRecordAdd',
)
export const printerDetail = post<{ id: Id }, OrderSheet>('production/printerDetail')
/**
 * getData must be written as `true`; its type allows no other value. The answer is a plain list of
 * strings.
 */
export const printSequence = post<{ quantity: Id; getData: true }, string[]>('production/printSequence', { rows: true })
export const processingFactoryList = post<Paging, FactoryToPutOut[]>('production/processingFactoryList')
export const productionCancelEntry = post<{ feiStepId: Id }, null>('production/productionCancelEntry')
export const productionDeliveryCancelFinish = post<{ ids: Id }, null>('production/productionDeliveryCancelFinish')
export const productionDeliveryFinish = post<{ ids: Id }, null>('production/productionDeliveryFinish')
/**
 * productionOvercharge answers the same BusinessSetting, so don't store the two under one key: the
 * later answer would replace the earlier one.
 */
export const productionDeliveryLimit = post<object, BusinessSetting>('production/productionDeliveryLimit', {
  reads: true,
})
export const productionHang = post<{ jsonStr: string }, null>('production/productionHang')
export const productionInferiorClassList = post<object, DefectClass[]>('production/productionInferiorClassList')
export const productionOrderListSum = post<OrderFilter, OrderTotals | null>('production/productionOrderListSum')
export const productionOrderSkuList = post<{ productionOrderId: Id }, FinishSku[]>('production/productionOrderSkuList')
export const productionOvercharge = post<object, BusinessSetting>('production/productionOvercharge', { reads: true })
export const productionPrintOutOrderDetail = post<{ id: Id }, BatchSheet>('production/productionPrintOutOrderDetail')
export const productionQualityFlowList = postWhole<QualityQuery & Paging, QualityFlow[]>(
  'production/productionQualityFlowList',
)
export const productionSign = post<{ flowId: Id; deliveryIds?: string }, null>('production/productionSign')
export const productionStepList = post<{ productionOrder: Id; type: Id; businessType: number }, OrderStep[]>(
  'production/productionStepList',
)
export const productionTail = post<object, number>('production/productionTail', { reads: true })
export const productionTailDelete = post<{ ids: string }, null>('production/productionTailDelete')
export const purchaseOrderSimpleList = post<{ name: string } & Paging, { id: number; name: string }[]>(
  'production/purchaseOrderSimpleList',
)
export const purchaseSpaceDetailList = post<
  { goodsStockId: Id; depotDetailId: Id; purchaseOrderId: Id } & Paging,
  PurchaseMove[]
>('production/purchaseSpaceDetailList')
/**
 * Accepts a typed InternalRework or an object with a ready `rework` string. The first form is
 * checked field by field, the second isn't, so prefer the typed one where both would do.
 */
export const qualityAdd = post<InternalRework | { rework: string }, null>('production/qualityAdd')
export const qualityDistributeDetail = post<{ flowId: Id; skuId?: Id; outBatchId?: Id }, InspectedGoods[]>(
  'production/qualityDistributeDetail',
  { rows: true },
)
export const qualityQualifiedTurnInferior = post<{ feiStepId: Id; quantity: Id; registerTime: string }, null>(
  'production/qualityQualifiedTurnInferior',
)
export const qualityQualifiedTurnRework = post<{ feiStepId: Id; quantity: Id; registerTime: string }, null>(
  'production/qualityQualifiedTurnRework',
)
export const qualityReworkBatchCancelFinish = post<{ ids: Id }, null>('production/qualityReworkBatchCancelFinish')
/**
 * Removal takes a single `id`, while finishing and its cancel call take `ids`. Parameters for one
 * can't be reused for the other.
 */
export const qualityReworkBatchDelete = post<{ id: Id }, null>('production/qualityReworkBatchDelete')
export const qualityReworkBatchFinish = post<{ ids: Id }, null>('production/qualityReworkBatchFinish')
export const qualitySpotCheck = post('production/qualitySpotCheck')
export const qualitySubmitStock = post<{ ids: Id }, null>('production/qualitySubmitStock')
export const qualityUpdateReworkRegister = post<ReworkCount, null>('production/qualityUpdateReworkRegister')
export const quantityByDate = post<object, BookedDay[]>('production/quantityByDate', { reads: true, rows: true })
export const receive = post<{ ids: string }, null>('production/receive')
/**
 * Gives IssuedMaterial by production order; receiveMaterial gives the same type by `id`. An order
 * id passed to the wrong one under a renamed key would still compile.
 */
export const receiveMajorsList = post<{ productionOrderId: Id }, IssuedMaterial[]>('production/receiveMajorsList')
export const receiveMaterial = post<{ id: Id }, IssuedMaterial[]>('production/receiveMaterial', {
  reads: true,
  rows: true,
})
export const receivGoods = post<{ jsonStr: string; type: 0 | 1 }, null>('production/receivGoods')
export const receivList = postWhole<DeliveryQuery & Paging, FinishingFlow[]>('production/receivList')
export const receoviCancelSpotCheck = post<{ flowIds: Id }, null>('production/receoviCancelSpotCheck')
/**
 * Five identifying fields are picked from OwnRework, the row type of selfReworkList, and quantity
 * is given afresh. A listed row can thus supply the ids, leaving the worker's count to be filled
 * in.
 */
export const registerReworkBatchAdd = post<
  Pick<OwnRework, 'batchId' | 'productionStepId' | 'feiStepId' | 'skuId' | 'feiId'> & { quantity: Id },
  null
>('production/registerReworkBatchAdd')
/**
 * Looks for repeats by what was typed: type, detail and possibly a user.
 * reimbursementDetailRepeatById asks by the id of an application instead, so this is the one to
 * use while there is no id yet.
 */
export const reimbursementDetailRepeat = post<{ type: Id; detail: string; employUserId?: Id }, ListedApplication[]>(
  'production/reimbursementDetailRepeat',
  { rows: true },
)
export const reimbursementDetailRepeatById = post<{ id: Id }, ListedApplication[]>(
  'production/reimbursementDetailRepeatById',
  { rows: true },
)
export const returnDisDetail = post<{ batchIds: string }, ReworkDistribution[]>('production/returnDisDetail', {
  rows: true,
})
export const returnGoodsAddMajor = post<{ details: string }, null>('production/returnGoodsAddMajor')
export const returnGoodsApplyUseOut = post<{ jsonStr: string }, null>('production/returnGoodsApplyUseOut')
export const returnGoodsDelete = post<{ ids: string }, null>('production/returnGoodsDelete')
export const returnGoodsMaterialOutConfirm = post<{ jsonStr: string }, null>('production/returnGoodsMaterialOutConfirm')
export const returnGoodsReturnConfirm = post<{ jsonStr: string }, null>('production/returnGoodsReturnConfirm')
export const returnGoodsUpdate = post<{ jsonStr: string }, null>('production/returnGoodsUpdate')
export const returnMaterialDetail = post<{ productionOrderId: Id }, ReturnablePackaging[]>(
  'production/returnMaterialDetail',
  { rows: true },
)
export const returnReworkBatchDelete = post<{ id: Id }, null>('production/returnReworkBatchDelete')
export const returnReworkBatchFinish = post<{ ids: Id }, null>('production/returnReworkBatchFinish')
export const rewokDetail = post<{ flowId: Id; outBatchId: Id; type: number }, FaultCount[]>('production/rewokDetail', {
  rows: true,
})
export const reworkBatchAdd = post<{ productionOrderId: Id; feiId: Id; step: string }, null>(
  'production/reworkBatchAdd',
)
export const reworkBatchCancelFinish = post<{ ids: Id }, null>('production/reworkBatchCancelFinish')
/**
 * The car, quality and return lists of rework batches share ReworkFilter and ReworkBatch. A new
 * filter field reaches all three callers at once.
 */
export const reworkBatchCarList = postWhole<ReworkFilter & Paging, ReworkBatch[]>('production/reworkBatchCarList')
export const reworkBatchQualityList = postWhole<ReworkFilter & Paging, ReworkBatch[]>(
  'production/reworkBatchQualityList',
)
export const reworkBatchReturnAdd = post<{ flowIds: string; sku: string }, null>('production/reworkBatchReturnAdd')
export const reworkBatchReturnList = postWhole<ReworkFilter & Paging, ReworkBatch[]>('production/reworkBatchReturnList')
/**
 * Takes the query of reworkConfirmedList without its Paging. reworkNotConfirmDetail and
 * reworkNotConfirmList are split the same way over FoundReworkQuery, so the filter of a list can
 * be passed on to its details.
 */
export const reworkConfirmedDetail = post<ConfirmedReworkQuery, ReworkConfirmation[]>(
  'production/reworkConfirmedDetail',
  { rows: true },
)
export const reworkConfirmedList = postWhole<ConfirmedReworkQuery & Paging, ConfirmedRework[]>(
  'production/reworkConfirmedList',
)
export const reworkDelete = post<{ id: Id }, null>('production/reworkDelete')
export const reworkDistributeStep = post<{ feiSteps: string }, null>('production/reworkDistributeStep')
export const reworkNotConfirmDetail = post<FoundReworkQuery, ReworkLine[]>('production/reworkNotConfirmDetail', {
  rows: true,
})
/**
 * Has the fields of FactoryRework without quantity, which factoryReworkList does give. Code that
 * adds up quantities can't run on these rows. Both filters are optional.
 */
export const reworkNotConfirmFactory = post<{ skuId?: Id; deliveryFlowId?: Id }, Omit<FactoryRework, 'quantity'>[]>(
  'production/reworkNotConfirmFactory',
  { reads: true, rows: true },
)
export const reworkNotConfirmList = postWhole<FoundReworkQuery & Paging, FoundRework[]>(
  'production/reworkNotConfirmList',
)
export const saveCategoryStep = post<{ steps: string; stepTypeId: Id }, null>('production/saveCategoryStep')
export const saveDetail = post('production/saveDetail')
/**
 * isPriceIncluded is 0 or 1, not a boolean. A checkbox value has to be mapped, true to 1 and false
 * to 0, before it compiles.
 */
export const saveExaminePrice = post<
  { categoryStepId: Id; examinePrice: Id; examineUnit: Id; isPriceIncluded: 0 | 1 },
  null
>('production/saveExaminePrice')
export const saveExamineUnit = post('production/saveExamineUnit')
/**
 * Sends just the order, while felSave sends the tickets themselves in `feis`. Edited tickets
 * therefore can't be stored through this call.
 */
export const saveFei = post<{ productionOrder: Id }, null>('production/saveFei')
export const saveProductionStep = post<{ steps: string }, null>('production/saveProductionStep')
export const searchEditFeiDetail = post<{ productionOrder: Id }, LabelledTicket[]>('production/searchEditFeiDetail', {
  rows: true,
})
export const selfAddRegisterList = postWhole<EnteredWorkFilter & Paging, EnteredWork[]>(
  'production/selfAddRegisterList',
)
export const selfReworkList = postWhole<
  { batchNum: string; categoryNum: string; orderId: string } & Paging,
  OwnRework[]
>('production/selfReworkList')
export const simpleSkuList = post<{ productionOrderId: Id }, { skuId: number; code: string }[]>(
  'production/simpleSkuList',
)
export const spotCheck = post('production/spotCheck')
export const stepClassAdd = postWhole<{ type: Id; name: string }, null>('production/stepClassAdd', { wanted: [10000] })
export const stepClassDelete = post<{ id: Id }, null>('production/stepClassDelete')
export const stepClassList = post<{ type: Id }, StepClass[]>('production/stepClassList')
export const stepCustomAdd = post<SentLibraryStep, null>('production/stepCustomAdd')
export const stepCustomDelete = post<{ id: Id }, null>('production/stepCustomDelete')
/**
 * Takes the same SentLibraryStep as stepCustomAdd. Deleting goes by id alone, and customAdd uses a
 * different set of fields on another path.
 */
export const stepCustomUpdate = post<SentLibraryStep, null>('production/stepCustomUpdate')
export const stepeList = post<{ stepTypeId: Id; type: Id }, LibraryStep[]>('production/stepeList')
/**
 * `id` is required but fixed to one literal, so the list can't be narrowed to a step through it.
 * stepeList gives the same LibraryStep rows without paging, by stepTypeId and type.
 */
export const stepListByPage = postWhole<{ type: Id; name: string; commonCodeId: Id; id: '' } & Paging, LibraryStep[]>(
  'production/stepListByPage',
  { reads: true, rows: true },
)
/**
 * categoryId may be left out, and the request then names no style at all. Make sure it is set when
 * prices of one style are meant.
 */
export const synchronousPrice = post<{ categoryId?: Id }, null>('production/synchronousPrice')
export const tagList = post<{ type: 2 } & Paging, { id: number; name: string }[]>('production/tagList')
export const tailCancelFinish = post<{ id: Id }, null>('production/tailCancelFinish')
export const tailConfirm = post<StageFinish, null>('production/tailConfirm')
export const tailDistributeDetail = post<GoodsQuery, GoodsInWork[]>('production/tailDistributeDetail', { rows: true })
export const tailDistributeStep = post<Distribution, null>('production/tailDistributeStep')
export const tailSkuReceiveList = post<{ outBatchId: Id }, SkuHandover[]>('production/tailSkuReceiveList')
export const tailUpdateQuantity = post<CountCorrections, null>('production/tailUpdateQuantity')
export const tempSave = post('production/tempSave')
export const toDoBatchAdd = post('production/toDoBatchAdd')
export const toDoCommonAdd = post('production/toDoCommonAdd')
export const toDoCommonAddBatch = post('production/toDoCommonAddBatch')
export const toDoOutOrderNotify = post<{ toDoStr: string }, null>('production/toDoOutOrderNotify')
/**
 * Bundles come grouped, and BundleToMove is what a group holds here. Paging is merged with the
 * filter, so count groups, not bundles, when working with the rows of a page.
 */
export const transferList = postWhole<{ status: Id; categoryNum: string } & Paging, BundleGroup<BundleToMove>[]>(
  'production/transferList',
)
export const transferToWaitOrder = post('production/transferToWaitOrder')
export const typeList = post<object, { id: number; name: string; classId: number }[]>('production/typeList')
export const updataProductionRegister = post<TypedWorkEntry & { registerId: Id }, null>(
  'production/updataProductionRegister',
)
export const updateInferiorMemo = post<{ flowId: Id; inferiorMemo: string }, null>('production/updateInferiorMemo')
export const updateInferiorResult = post<{ flowIds: Id; inferiorResult: string }, null>(
  'production/updateInferiorResult',
)
export const updateOverdueBlame = post<{ outBatchId: Id; overdueBlame: string }, null>('production/updateOverdueBlame')
export const updateReason = post<{ id: Id; reason: string }, null>('production/updateReason')
export const updateReturnQuantity = post<{ returnId: Id; reworkInferiorId: Id; returnQuantity: Id }, null>(
  'production/updateReturnQuantity',
)
/**
 * Needs `type` on top of ReworkCount; qualityUpdateReworkRegister takes ReworkCount without it, so
 * the two aren't interchangeable.
 */
export const updateReworkRegister = post<ReworkCount & { type: Id }, null>('production/updateReworkRegister')
export const updateWages = post<TypedRates & { id: Id; num: string }, null>('production/updateWages')
/**
 * The status has a call of its own, apart from the rates in updateWages. Both need id and num, and
 * saving rates together with a new status takes two requests that can fail separately.
 */
export const updateWagesStatus = post<{ wagesStatus: 0 | 1; id: Id; num: string }, null>('production/updateWagesStatus')
export const useableStorageList = post('production/useableStorageList')
/**
 * `content` is one string for a single distribution. The list call gives just id and name, so the
 * text has to be fetched per entry when it is opened.
 */
export const userOutDistributionDetail = post<{ id: Id }, { id: number; content: string }>(
  'production/userOutDistributionDetail',
)
export const userOutDistributionList = post<object, { id: number; name: string }[]>(
  'production/userOutDistributionList',
)
export const outMajorsConfirm = post<{ jsonStr: string }, null>('production/outMajorsConfirm')
