// Inspected pieces on their way into stock: they wait, somebody submits them, the warehouse books them in.
import type { Id } from '../codes/scannedCode'
import type { StateLabel } from '../states'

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
  /** A code of `entryStatusFun`. */
  status: string
}

export interface StockInQuery {
  /** "0,1" open, "4" done. */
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

const shopStates: Record<string, string> = {
  Creating: '草拟',
  WaitConfirm: '待审核',
  Confirmed: '已确认',
  Finished: '已完成',
  Cancelled: '已作废',
}

/** Why the shop system takes nothing in on a purchase order. Type 1 is made in-house. */
export function shopOrderRefusal({ status, created, type }: { status: string; created: string | null; type: number }) {
  const day = created ? created.slice(0, 10) : '暂无时间'
  const made = Number(type) === 1 ? '自主生产' : '外包生产'
  return `当前采购单状态为【${shopStates[status] ?? ''}】不允许入库，下单时间为${day}。(${made})`
}

/** How far a line has come in, by its code of `entryStatusFun`. */
export const stockInStates: Record<string, StateLabel> = {
  '-1': ['未入库', 'idle'],
  0: ['部分入库', 'attention'],
  1: ['全部入库', 'done'],
  2: ['超额入库', 'refused'],
  3: ['完成入库', 'done'],
}

export function stockInStatus(submitted: number, stocked: number, isBillDone: boolean) {
  if (isBillDone) return '3'
  if (!stocked) return '-1'
  if (stocked < submitted) return '0'
  return stocked === submitted ? '1' : '2'
}
