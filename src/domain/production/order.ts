// A production order: what one factory, or the own workshop, does for one purchase order. It passes through cutting,
// workshop and tail, as far as it covers them.
import type { DeliveryTotals } from '../deliveries/orderDeliveries'
import type { Id } from '../id'

export interface ProductionOrder extends DeliveryTotals {
  id: number
  /** Its number, as people read it; `orderId` is that of the purchase order. */
  batchNum: string
  orderId: string
  purchaseOrderId: number
  /** The putting-out that holds the order. */
  outBatchId: number
  categoryId: number
  categoryNum: string
  name: string
  img: string
  /** The stages that it covers, joined by ","; or `craftsOnly`. */
  productionType: string | number
  sourceTenantName: string
  factoryName: string
  tagName: string
  createTime: string
  deliveryDate: string
  totalOrder: number
  osQty: number | ''
  /** Pieces on the order's fei tickets. */
  cuttingBedNum: number | ''
  /** Pieces cut elsewhere; 0 while nobody knows them. */
  outCutNum: number
  merchandiserName: string
  bed: number | ''
  carFactoryName: string
  /** From 0 to 1. */
  progress: number
}

/** One colour and size of the order. */
export interface OrderSku {
  skuId: number
  code: string
  color: string
  size: string
  quantity: number | null
  deliveryQuantity: number
}

export interface PatternFile {
  url: string
  name?: string
}

export interface ProductionOrderDetail extends ProductionOrder {
  producOrderDetailList?: OrderSku[] | null
  /** JSON: ids of style classes; colours, each with its `label`. */
  categoryClass: string
  ksxxKsys: string
  /** Joined by ",". */
  size: string
  brand: string
  remark: string
  memo: string
  paperAttach?: PatternFile[] | null
  /** 1: the pattern files may not be downloaded. */
  paperLockStatus: 0 | 1
  patternExpiryTime: string
  productionOrderExtend?: OrderExtension | null
}

/** What the makers of a style have to mind: markup, and codes of three option tables. */
interface OrderExtension {
  crafts?: string
  /** JSON lists. */
  shrinkageProduction?: string
  cuttingBed?: string
  /** Joined by ",". */
  fabricResilience?: string
}

export const anyOrder = {
  orderId: '',
  startTime: '',
  endTime: '',
  deliverStartTime: '',
  deliverEndTime: '',
  categoryNum: '',
  batchNum: '',
}

/** What orders are searched by; `osStatus` 1 finds those with too few pieces. */
export type OrderFilter = typeof anyOrder & { osStatus?: 1 }

export interface OrderTotals {
  total?: number
  totalCut?: number
}

/** Pieces of an order that are told SKU by SKU: ordered, on fei tickets, cut elsewhere. */
export const pieceCounts = { ordered: 1, onTickets: 2, cutElsewhere: 3 } as const

/** Where a step is done. The first three are an order's stages; finishing is tail work on delivered pieces. */
export const stepTypes = {
  cutting: 0,
  workshop: 1,
  tail: 2,
  inspection: 3,
  fabricCraft: 4,
  pieceCraft: 5,
  garmentCraft: 6,
  workshopCraft: 7,
  workshopDetail: 8,
  finishing: 10,
  rework: 13,
} as const

export const stageNames = ['裁床', '车间', '尾部'] as const

export const stages = [stepTypes.cutting, stepTypes.workshop, stepTypes.tail] as const
export type Stage = (typeof stages)[number]
/** Goods are handed over to these. */
export type LaterStage = Exclude<Stage, typeof stepTypes.cutting>

/** What the company answers that has a tail section. */
export const withTail = 0

/** What an order for crafts has in place of stages. */
export const craftsOnly = 3

export const stageMarks = { received: 2, finished: 4 } as const

/** Codes of `stageMarks`, or 0. */
export interface StageStatuses {
  bedFinishStatus: number
  carFinishStatus: number
  tailFinishStatus: number
  carReceiveStatus: number
  tailReceiveStatus: number
}

export interface StageState {
  name: (typeof stageNames)[Stage]
  ifFinsh: boolean
  receiveStatus?: boolean
  closeFinsh?: boolean
}

/** A SKU of an order whose workshop or tail is to be finished. */
export interface FinishSku {
  id: number
  code: string
  /** What the workshop has finished of it, and what the tail has. */
  number: number
  tailRegisterQuantity: number | null
}

export const nothingFinished = '还没有完成的货，不能完工'

export interface StageFinish {
  id: Id
  outBatchId: Id
  /** JSON: a list of ids of `FinishSku`, each with its `carFinishQuantity` or `tailFinishQuantity`. */
  finish: string
}

/** A SKU of a purchase order; `num` is the style's number. */
export interface OrderedSku {
  categoryId: number
  num: string
  skuId: number
  code: string
}
