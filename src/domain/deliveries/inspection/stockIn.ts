// Inspected pieces on their way into stock: they wait, somebody submits them, the warehouse books them in.
import type { Id } from '../../id'
import { isSameCode } from '../../options'
import { stateLabel, type StateLabel } from '../../states'
import { purchaseKinds } from '../../warehouse/purchases/purchaseOrder'
import { shopStates } from '../../warehouse/purchases/shopOrder'

/** Good pieces of one worker at the last step of the inspection. */
export interface AwaitingLine {
  id: number
  img: string
  qualityNum: string
  outBatchNum: string
  orderId: string
  categoryNum: string
  code: string
  registerUserName: string
  qualifiedQuantity: number
}

export interface AwaitingQuery {
  orderId?: string
  outBatchNum?: string
  categoryNum?: string
  registerUser?: Id
}

/** What a worker has submitted of one SKU of a delivery. */
export interface StockInLine {
  id: number
  num: string
  billId: number
  enreyNum: string
  flowId: number
  deliveryNum: string
  batchNum: string
  purchaseOrderId: number
  orderId: string
  categoryNum: string
  img: string
  skuId: number
  code: string
  lineGoodsNum: string
  /** Who submitted, and who did the work. */
  username: string
  registerUser: number
  createTime: string
  depotName: string
  osQty: number
  submitNumber: number
  /** In stock already. */
  number: number
  /** A code of `stockInStatuses`. */
  status: number
}

/** The `billStatus` of a delivery that has come in as a whole. */
export const finishedBill = 4

export interface StockInQuery {
  /** "0,1" for open ones, or `finishedBill`. */
  billStatus?: string
  deliveryNum?: string
  enreyNum?: string
  orderId?: string
  categoryNum?: string
  code?: string
  status?: string
  startTime?: string
  endTime?: string
  userId?: Id
  createTime?: string
  flowId?: Id
  skuId?: Id
  productionOrderId?: Id
}

/** A quantity that the warehouse books in. */
export interface StockInEntry {
  id: number
  addNumber: Id
  skuId: number
  billId: number
  flowId: number
}

/** What the shop system calls a submission's factory and goods: empty where nobody has entered it. */
export interface ShopCodes {
  num: string
  jstCode: string
  lineGoodsNum: string
}

/** Pieces of some goods that the shop system knows. */
export interface ShopQuantity {
  code: string
  qty: number
}

/** Why the shop system takes nothing in on a purchase order. */
export function shopOrderRefusal({ status, created, type }: { status: string; created: string | null; type: number }) {
  const day = created ? created.slice(0, 10) : '暂无时间'
  const made = isSameCode(type, purchaseKinds.ownProduction) ? '自主生产' : '外包生产'
  return `当前采购单状态为【${shopStates[status] ?? ''}】不允许入库，下单时间为${day}。(${made})`
}

/** How far a line has come in. */
export const stockInStatuses = { nothing: -1, part: 0, all: 1, more: 2, finished: 3 } as const

export const stockInStates: Record<string, StateLabel> = {
  [stockInStatuses.nothing]: stateLabel('未入库'),
  [stockInStatuses.part]: stateLabel('部分入库'),
  [stockInStatuses.all]: stateLabel('全部入库'),
  [stockInStatuses.more]: stateLabel('超额入库'),
  [stockInStatuses.finished]: stateLabel('完成入库'),
}

export function stockInStatus(submitted: number, stocked: number, isBillDone: boolean) {
  if (isBillDone) return stockInStatuses.finished
  if (!stocked) return stockInStatuses.nothing
  if (stocked < submitted) return stockInStatuses.part
  return stocked === submitted ? stockInStatuses.all : stockInStatuses.more
}
