// A delivery: finished pieces of one production order that a factory brings at one time. The factory calls it its
// delivery note; the company carries it through receipt, finishing and inspection.
import { accSub } from '../arithmetic'
import type { Id } from '../codes/scannedCode'
import type { CodeOf } from '../options'
import { stateLabel, type StateLabel, type openOrDone } from '../states'

/** Where a delivery is: its `deliveryStatus`. */
export const deliveryStages = {
  booked: 0,
  returned: 1,
  receiving: 2,
  finishing: 4,
  inspection: 6,
  through: 8,
} as const
export type DeliveryStage = CodeOf<typeof deliveryStages>

/** How its SKUs stand at the receipt. One is held until the factory has checked the receiver's counts. */
export const signStatuses = { unsigned: 0, signed: 1, held: 2, received: 3 } as const
export type SignStatus = CodeOf<typeof signStatuses>

export const signStates: Record<SignStatus, StateLabel> = {
  [signStatuses.unsigned]: stateLabel('未签收'),
  [signStatuses.signed]: stateLabel('已签收'),
  [signStatuses.held]: stateLabel('挂起'),
  [signStatuses.received]: stateLabel('确认收货'),
}

/** What the factory says to the receiver's counts. */
export const rechecks = { agreed: 0, disagreed: 1 } as const
/** Empty before it has answered. */
export type Recheck = CodeOf<typeof rechecks> | ''

export const recheckStates: Record<CodeOf<typeof rechecks>, StateLabel> = {
  [rechecks.agreed]: stateLabel('同意'),
  [rechecks.disagreed]: stateLabel('不同意'),
}

interface Checked {
  signStatus: SignStatus
  confirmStatus: Recheck
}

/** The factory answers for all counts that are held; an answer of SKUs that were received before is over. */
export function recheckOf(skus: readonly Checked[]): Recheck {
  const open = skus.filter(({ signStatus }) => signStatus !== signStatuses.received)
  return (open.length ? open : skus).find(({ confirmStatus }) => confirmStatus !== '')?.confirmStatus ?? ''
}

/** How a delivery stands at the receipt: what its factory has answered, or else how its SKUs stand, as "1,2". */
export function receiptState(signStatus: string, recheck: Recheck): StateLabel {
  if (recheck !== '') return recheckStates[recheck]
  const labels = { ...signStates, [signStatuses.received]: stateLabel('同意') }
  const states = signStatus.split(',').filter(Boolean) as unknown as SignStatus[]
  return [states.map((status) => labels[status][0]).join('、'), labels[states[0] ?? signStatuses.unsigned][1]]
}

/** What comes: pieces as ordered, or what had gone back to be done again. */
export const deliveryTypes = { ordered: 0, rework: 2 } as const
export type DeliveryType = CodeOf<typeof deliveryTypes>

export const deliveryTypeNames: Record<DeliveryType, string> = {
  [deliveryTypes.ordered]: '正常交货',
  [deliveryTypes.rework]: '返工交货',
}

/** How a note stands for the factory. */
export function noteState({ signStatus, deliveryStatus }: { signStatus: number; deliveryStatus: number }): StateLabel {
  if (deliveryStatus === deliveryStages.returned) return stateLabel('已退回')
  if (signStatus > signStatuses.held) return stateLabel('已确认收货')
  if (signStatus === signStatuses.held) return stateLabel('待复核数量')
  if (signStatus === signStatuses.signed) return stateLabel('对方已签收')
  return deliveryStatus ? stateLabel('预约完成') : stateLabel('已预约')
}

/** One SKU that a factory books. */
export interface BookingLine {
  skuId: number
  quantity: Id
  qualifiedQuantity: Id
  inferiorQuantity: Id
  productionOrderId: number
  /** In a pack batch each line tells it. */
  deliveryType?: DeliveryType
}

/** One SKU of a production order as its factory may deliver it. */
export interface DeliverableSku {
  skuId: number
  productionOrderId: number
  code: string
  color: string
  size: string
  deliveryQuantity: number
  carFinishQuantity: number
  tailFinishQuantity: number
  /** Delivered before. */
  deliveryTotalQuantity: number
  /** Of these, what the factory has back to be done again. */
  returnQuantity?: number
  inferiorQuantity: number | ''
}

export interface DeliverableOrder {
  batchNum: string
  orderId: string
  categoryNum: string
  /** The company that ordered. */
  sourceTenant: number
  /** `completedBatch`: nothing more is delivered on its putting-out. */
  outBatchStatus: number
  detail: DeliverableSku[]
}

/** How far an order has been delivered; it is finished when all has come that will. */
export const orderDeliveries = { notBegun: 0, underWay: 2, finished: 4 } as const

export interface DeliveryTotals {
  deliveryStatus: CodeOf<typeof orderDeliveries>
  /** 1: the factory has to check counts of the receiver. */
  isNeedReview: 0 | 1
  /** Pieces received, and sent back to be done again. */
  confirmedTotal: number
  returnQuantity: number
}

type Delivered = Pick<DeliveryTotals, 'confirmedTotal' | 'returnQuantity'>

/** What has been received, and not sent back. */
export const keptPieces = ({ confirmedTotal, returnQuantity }: Delivered) => accSub(confirmedTotal, returnQuantity)

/** What the factory still has of the cut pieces. */
export const piecesToCome = ({ cutNum, ...delivered }: Delivered & { cutNum: number }) =>
  cutNum ? accSub(cutNum, keptPieces(delivered)) : 0

/** What a factory finds its orders by, beside what all orders are found by. */
export interface DeliveryDeskFilter {
  /** Only orders that are delivered to the company. */
  tailConfirm?: 1
  /** The finished ones; or 0 for the others, of which `detailStatus` chooses. */
  deliveryStatus?: Id
  detailStatus?: Id
  isNeedReview?: 1 | ''
  flowId?: Id
}

export const deliveryProgress: Record<DeliveryTotals['deliveryStatus'], StateLabel> = {
  [orderDeliveries.notBegun]: stateLabel('未交货'),
  [orderDeliveries.underWay]: stateLabel('交货中'),
  [orderDeliveries.finished]: stateLabel('交货完成'),
}

/** Several deliveries of one factory, booked and received together. */
export interface PackBatch {
  id: number
  num: string
}

export const fromFactory = 0

/** What every list tells of a delivery. Pieces count whole. */
export interface DeliveryFlow {
  id: number
  deliveryNum: string
  deliveryStatus: DeliveryStage
  /** `fromFactory`: it belongs to a production order; else a stall has brought it. */
  type: number
  deliveryType: DeliveryType
  productionOrderId: number
  productionNum: string
  outBatchId: number
  /** The putting-out's number. */
  batchNum: string
  purchaseOrderId: number
  purchaseOrderType: number
  orderId: string
  num: string
  categoryNum: string
  isNew: 0 | 1
  img: string
  factoryId: number
  factoryName: string
  createTime: string
  deliveryTimeSlot: string
  /** When the booking was agreed to, and when all was received. */
  receiveTime: string
  qualityTime: string
  position: string
  deliverySpotCheckStatus: CodeOf<typeof openOrDone>
  osQty: number
  /** Ordered, delivered, received. */
  quantity: number
  deliveryNumber: number
  quantityNumber: number
}

/** One SKU of a delivery. */
export interface DeliverySku {
  id: number
  deliveryId: number
  flowId: number
  /** The number in its codes. */
  num: string
  skuId: number
  code: string
  color: string
  size: string
  categoryNum: string
  status: SignStatus
  signStatus: SignStatus
  confirmStatus: Recheck
  osQty: number
  quantity: number
  /** As the factory declares them. */
  deliveryQualified: number
  deliveryInferior: number
  /** As counted when the difference was held. */
  signQualifiedQuantity: number | ''
  signInferiorQuantity: number | ''
  signReworkQuantity: number | ''
  /** As received. */
  qualifiedQuantity: number | ''
  inferiorQuantity: number | ''
  qualityRework: number | ''
  reworkQuantity: number | ''
  depotPosition: string
}

/** A delivery at the receipt. */
export interface ReceivingFlow extends Omit<DeliveryFlow, 'id'> {
  id: number
  /** Those of its SKUs, joined by ",". */
  signStatus: string
  confirmStatus: Recheck
  /** 1: the company's counts hold without the factory's answer. */
  isAgreement: 0 | 1
  /** Tail steps that no factory has got: above 0 the company finishes the pieces first. */
  endStepNumber: number
  signUser: string
  signTime: string
  deliveryTimeEnd: string
  detail: DeliverySku[]
}

/** Nobody has the work; somebody has it and has registered nothing; and so on. */
export const workStatuses = { unassigned: 0, untouched: 1, underWay: 2, finished: 3 } as const
export type WorkStatus = CodeOf<typeof workStatuses>

export const workStates: Record<WorkStatus, StateLabel> = {
  [workStatuses.unassigned]: stateLabel('未分配'),
  [workStatuses.untouched]: stateLabel('未登记'),
  [workStatuses.underWay]: stateLabel('登记中'),
  [workStatuses.finished]: stateLabel('已完成'),
}

/** A booked delivery, or one that the company finishes itself. */
export interface FinishingFlow extends DeliveryFlow {
  flowStatus: WorkStatus
  qualityNum: string
  /** Submitted for stock-in. */
  confirmQuantity: number
  needEndQuantity: number
  endQualifiedQuantity: number
  endInferiorQuantity: number
  endReworkQuantity: number
}

/** A piece count by SKU and step of the defects or the rework that finishing or inspection has found. */
export interface FaultCount {
  code: string
  type: number
  stepName: string
  inferiorQuantity: number
  reworkQuantity: number
}

/** A delivery in the factory's own list of an order. */
export interface DeliveryNote {
  id: number
  flowId: number
  deliveryNum: string
  categoryNum: string
  totalQuantity: number
  returnQuantity: number
  confirmedTotal: number
  createTime: string
  deliveryTimeSlot: string
  signStatus: SignStatus
  deliveryStatus: DeliveryStage
  confirmStatus: Recheck
  /** Its good and defective pieces are those that were delivered. */
  deliveryList: DeliverySku[]
}

/** And in the list of all that it has delivered. */
export interface DeliveryRecord {
  deliveryFlowId: number
  deliveryNum: string
  deliveryType: DeliveryType
  deliveryStatus: DeliveryStage
  orderId: string
  categoryNum: string
  deliveryTotal: number
  createTime: string
  /** The day and the slot in which it comes. */
  deliveryTimeSlot: string
  detail: (Pick<DeliverySku, 'id' | 'color' | 'size' | 'quantity'> & { confirmedTotal: number })[]
}

export interface DeliveryRecordQuery {
  sourceTenantName?: string
  tailConfirm?: 1
  categoryNum?: string
  orderId?: string
  /** Several are joined by ",". */
  deliveryStatus?: Id
  deliveryBatchNum?: string
  deliveryNum?: string
  createTimeStart?: string
  createTimeEnd?: string
}

/** What the desks search deliveries by; each sends its part of it, and nothing typed finds all. */
export interface DeliveryQuery {
  deliveryStatus?: Id
  isQuality?: Id
  flowId?: Id
  deliveryId?: Id
  deliveryBatchId?: Id
  skuId?: Id
  productionOrderId?: Id
  deliveryNum?: string
  qualityNum?: string
  productionNum?: string
  batchNum?: string
  orderId?: string
  num?: string
  categoryNum?: string
  deliveryType?: Id
  isNew?: Id
  factoryId?: Id
  /** 0 the own workshop, 1 others. */
  factoryType?: Id
  flowStatus?: Id
  /** 1 inspection comes next, 2 finishing does. */
  transferrStatus?: Id
  /** Whether somebody has work on it. */
  distributeStatus?: Id
  deliverySpotCheckStatus?: Id
  signUserId?: Id
  deliveryTimeStart?: string
  deliveryTimeEnd?: string
  signTimeStart?: string
  signTimeEnd?: string
  qualityTimeStart?: string
  qualityTimeEnd?: string
  /** Whether finishing is through. */
  endFinishStatus?: Id
}

/** One SKU as the receiver counts it. */
export interface ReceiptLine {
  flowId: number
  skuId: number
  number: Id
  qualifiedQuantity: Id
  inferiorQuantity: Id
  reworkQuantity: Id
  outBatchId: Id
}

export interface HoldLine {
  flowId: number
  skuId: number
  signQualifiedQuantity: Id
  signInferiorQuantity: Id
  signReworkQuantity: Id
  outBatchId: Id
}

/** A delivery, and a SKU of it, to choose from: pieces delivered and received. */
export interface DeliveryChoice {
  id: number
  deliveryNum: string
  deliveryQuantity: number
  confirmedTotal: number
}

export interface DeliverySkuChoice {
  deliveryId: number
  code: string
  deliveryQuantity: number
  confirmedTotal: number
}

/** Delivered goods that lie at a place. */
export interface DeliveredAt {
  img: string[]
  code: string
  deliveryNum: string
  orderId: string
  quantity: number
  confirmedTotal: number
}

/** What a garment's sticker or hang tag tells. */
export interface TagRow {
  /** 0: its code names the SKU alone, not the delivery. */
  stickerType: number
  skuId: number
  orderId: string
  lineGoodsNum: string
  lineGoodsName: string
  lineSize: string
  lineColor: string
  classExeStandard: string
  exeStandard: string
  securityCategory: string
  producer: string
  productAddress: string
  createTime: string
  batchTime: string
  identifer: string
}
