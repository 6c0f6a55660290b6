// Purchase orders whose production is given to factories.
import { optionTable, type Choice, type CodeOf } from '../../options'
import { purchaseKinds } from '../../warehouse/purchases/purchaseOrder'

/** How far the order is put out. */
export const outOrderStatuses = { notBegun: 0, underWay: 2, finished: 4 } as const

export const outOrderStatus = optionTable([
  { value: outOrderStatuses.notBegun, label: '未外发' },
  { value: outOrderStatuses.underWay, label: '外发中' },
  { value: outOrderStatuses.finished, label: '外发完成' },
])

/** An order that is planned ahead is held until it is released: then everybody may put it out. */
export const openStatuses = { held: 1, released: 2 } as const

/** The `outInvalidStatus` of an order that is no longer to be put out. */
export const putOutNoMore = 2

export interface PurchaseToPutOut {
  id: number
  /** The number that people read. */
  orderId: string
  /** 1 made in the company's own name, 4 bought from one factory as a whole. */
  type: number
  categoryId: number
  /** Of an order for several styles; joined by ",". */
  categoryIds?: string
  categoryNum: string
  /** The last of the style's classes. */
  classId: number
  name: string
  img: string
  createTime: string
  quantity: number
  outOrderStatus: number
  outInvalidStatus: 0 | typeof putOutNoMore
  openStatus: CodeOf<typeof openStatuses>
  /** What the shop system has in stock. */
  jstQty: number | ''
  /** Good pieces of the inspection's last step. */
  purchaseLastStepQualified: number
  /** Spelled so. Joined by ",". */
  facrotyName: string
  tagRelationVoList: { id: number; style?: string }[]
  /** How many pieces the bought fabric of a colour makes. */
  doNumbers: { color: string; doNumber: number }[]
  /** The main fabrics. */
  categoryMajors: { supplierColor: string }[]
  outorderMemo: string
  sampleClothTime: string
  provideClothTime: string
  productionSampleTime: string
}

/** The kinds of purchases whose garments are made for the company. */
export const purchasesToMake = [purchaseKinds.ownProduction, purchaseKinds.outsourced].join()

/** What the user of the desk searches by; several codes are joined by ",". */
export const anyPurchaseToPutOut = {
  purchaseType: purchasesToMake,
  orderId: '',
  /** Numbers of purchase orders. */
  orderIds: undefined as string | undefined,
  /** Nothing until the user chooses; then "" stands for all. */
  openStatus: undefined as Choice | undefined,
  categoryNum: '',
  /** A production order's number. */
  batchNum: '',
  selfMerchandiser: '' as number | string,
  factoryId: '' as number | string,
  brandIds: '',
  classIds: '',
  tagId: '' as number | string,
  parts: '',
  orderExamineStatus: '' as Choice,
  checkStatus: undefined as Choice | undefined,
  partEntryStatus: undefined as Choice | undefined,
  storageStatus: '',
  mainSignStatus: '',
  isCanOut: '',
  isPurchasedMajor: '' as Choice,
  isNew: '' as Choice,
  restDay: '',
  bedNotExamine: '',
  outSkuStatus: undefined as Choice | undefined,
  outQuantityStatus: undefined as Choice | undefined,
  orderTimeStart: '',
  orderTimeEnd: '',
  onShelveStartTime: '',
  onShelveEndTime: '',
  outBatchTimeStart: '',
  outBatchTimeEnd: '',
  outFinishTimeStart: undefined as string | undefined,
  outFinishTimeEnd: undefined as string | undefined,
  productionFetchTimeStart: undefined as string | undefined,
  productionFetchTimeEnd: undefined as string | undefined,
  entryTimeStart: undefined as string | undefined,
  entryTimeEnd: undefined as string | undefined,
}

export type PuttingOutFilter = typeof anyPurchaseToPutOut & {
  /** Two digits each: `outOrderStatus` and `outInvalidStatus`. */
  outCombineStatus: string
  type: 1
  examineStatus: ''
}

/** One SKU that can be put out. */
export interface SkuToPutOut {
  skuId: number
  code: string
  color: string
  size: string
  skuNum: number
  orderedNum: number
  /** Cut, or given to somebody to cut, while nobody is to sew them yet. */
  unsewnNum?: number
  /** Sewn, or given to somebody to sew, while nobody has the tail yet. */
  unfinishedNum?: number
}

/** A style that was not ordered for long is locked until somebody lifts it. */
export interface OrderLock {
  /** 1 locked. */
  lockStatus: 0 | 1
  days: number
  content: string
}

/** What one factory gets, as both forms send it. */
export interface SentOrder {
  purchaseOrderId: number
  tenantId: number
  selfMerchandiser: number
  deliveryDate: string
  memo: string
  batchMemo?: string
  wages: number
  /** Stages, or `craftsOnly`; the whole garment where it is missing. */
  productionType?: string | number
  /** The style's steps, or its crafts; joined by ",". */
  categoryStepIds?: string
  /** Spelled so. */
  colorPirce: { color: string; price: number; taxedPrice?: number; categoryId?: number }[]
  skuInfo: { skuId: number; skuNum: number | string }[]
  categoryStepInfo?: {
    stepId: number
    quantity?: number | string
    part: string
    categoryColor: string
    memo: string
  }[]
}

export interface PuttingOutRequest {
  /** JSON: a list of `SentOrder`. */
  jsonStr: string
  wages: number
  endDate: string
  /** 1: examined at once. */
  isExamine: 1 | ''
  /** The style's tail steps that nobody got, joined by ",". */
  notUsedStep?: string
  outSkuQuantity?: string
}

/** What a factory has in work, and how much it may have; no limit while that is empty. */
export interface UnsettledAmount {
  factoryId: number
  name: string
  unsettledAmount: number
  cooperationAmount: number | ''
}

/** A craft of the style that was put out for the purchase order before. */
export interface PutOutCraft {
  /** The style's craft. */
  id: number
  isPriceIncluded: 0 | 1
  factoryId: number | ''
  outNumber: number | ''
}
