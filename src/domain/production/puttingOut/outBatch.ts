// One putting-out of a purchase order, as the merchandiser follows it.
import { isAmount, isTyped } from '../../numberRules'
import { isSameCode, optionTable, type CodeOf } from '../../options'
import type { openOrDone } from '../../states'
import { dueStatuses } from '../options'

export const completedBatch = 3

/** Whose fault it is that it is late. */
export const overdueBlames = optionTable([
  { value: 1, label: '生产问题' },
  { value: 2, label: '采购问题' },
  { value: 3, label: '搭配摄影问题' },
  { value: 4, label: '尾部问题' },
  { value: 5, label: '生产+采购问题' },
  { value: 6, label: '设计问题' },
])

export interface BatchSku {
  /** The SKU's own id: a putting-out has each once. */
  id: number
  skuId: number
  skuCode: string
  cutNum: number
}

/** An order of the putting-out, with the steps that its factory does. */
export interface FollowedOrder {
  id: number
  batchNum: string
  factoryId: number
  factoryName: string
  workingProcedure: { id: number; name: string; type: number }[]
  /** 1 made in-house, 4 outsourced. */
  purchaseOrderType: number
  productionType: string | number
  priceDetail: RecordedPrice[]
  /** What the style costs in-house. */
  categoryWages: number | ''
  wages: number | ''
  /** Whether it was examined. */
  status: CodeOf<typeof openOrDone>
  extraFee: number
  memo: string
  examineUser: string
  examineTime: string
  /** That of its materials. */
  outOrderStatus: number
  sourceCategoryId: number
  categoryId: number
  purchaseOrderId: number
}

/** A craft of the putting-out. */
export interface FollowedCraft {
  /** The order; every craft of it has the same. */
  id: number
  productionStepId: number
  purchaseOrderId: number
  batchNum: string
  type: number
  stepName: string
  part: string
  categoryColor: string
  factoryId: number
  factoryName: string
  price: number | ''
  unit: number
  quantity: number | ''
  status: CodeOf<typeof openOrDone>
  extraFee: number
  memo: string
  examineUser: string
  examineTime: string
}

/** What an order was put out at, in one colour. */
export interface RecordedPrice {
  id: number
  productionOrderId: number
  outBatchId: number
  color: string
  price: number
  taxedPrice: number
}

/** A recorded price is put right in whole cents. One that was worked out keeps its decimals while nobody touches it. */
export const isCorrection = (typed: number | string, recorded: number) =>
  !isTyped(typed) || isSameCode(typed, recorded) || isAmount(typed)

/** Days until a day of delivery, or since. */
interface DueDay {
  status: CodeOf<typeof dueStatuses>
  days: number
}

/** In the last three days it is time to ask, unless all is done. */
export function dueDay(daysLeft: number, isDone = false): DueDay {
  const { later, today, soon, over, kept } = dueStatuses
  const status = daysLeft < 0 ? over : isDone ? kept : daysLeft === 0 ? today : daysLeft <= 3 ? soon : later
  return { status, days: Math.abs(daysLeft) }
}

/** A putting-out in the follow-up list, with the sums of its deliveries. */
export interface FollowedBatch {
  id: number
  outBatchNum: string
  createTime: string
  categoryImg: string
  orderId: string
  purchaseOrderId: number
  /** The first of its orders. */
  productionOrderId: number | ''
  categoryNum: string
  isNew: 0 | 1
  quantity: number
  selfMerchandiserName: string
  expireStatus: number
  expireDays: number
  endExpireStatus: number
  endExpireDays: number
  expireSubCutStatus: number | ''
  expireSubCut: number | ''
  overdueBlame: string
  memo: string
  createUser: string
  /** Holds `completedBatch` once it is completed. */
  status: number
  cutNum: number
  /** Without what others have cut and handed to it. */
  ownCutNum?: number
  /** What the factory still owes of all SKUs: see `piecesOwed`. */
  undeliveredNumber?: number
  extraFee: number
  cutUseTime: number | ''
  registerReturnTime: number | ''
  /** Good at the last step of inspection; in stock; defects; sent back; delivered; received. */
  lastStepQualified: number
  storageQuantity: number
  inferiorQuantity: number
  returnQuantity: number
  deliveryTotal: number
  confirmedTotal: number
  /** Rework that isn't counted yet, isn't sent back yet, isn't signed for yet. */
  notConfirm: number
  notReturn: number
  notSign: number
}

export const isCompleted = ({ status }: Pick<FollowedBatch, 'status'>) => isSameCode(status, completedBatch)

/** A price at which a style was put out once, beside what was paid before. */
export interface PastPrice {
  id: number
  categoryNum: string
  color: string
  /** The order's number. */
  purchaseOrderId: string
  outBatchTotalQuantity: number
  factory: string
  price: number
  taxedPrice: number
  /** More (above 0) or less than the last time. */
  diff4Last: number
  lowestPrice: number
  outBatchTime: string
}

export interface PastPriceFilter {
  /** Digits of the style's number. */
  numDigit: string
  factoryId: number | string
  outBatchStartTime: string
  outBatchEndTime: string
}
