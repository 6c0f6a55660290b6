// The stock of one thing each, as the lists tell it.
import type { Id } from '../id'
import type { CodeOf } from '../options'
import type { receiveWays } from '../styles/materials/material'
import type { DefectKind, goodsKinds } from './goods'
import type { IncomingStrip } from './putAway'

export interface MaterialStockFilter {
  num: string
  part: string
  supplier: string
  orderId: string
  categoryNum: string
  /** 1: only what can be used. */
  notIncludeZero: 0 | 1
  type: 1
}

export const anyMaterialStock: MaterialStockFilter = {
  num: '',
  part: '',
  supplier: '',
  orderId: '',
  categoryNum: '',
  notIncludeZero: 1,
  type: 1,
}

/** The stock of one fabric or trim. */
export interface MaterialStock {
  id: number
  /** The material. */
  refId: number
  num: string
  img: string
  part: string
  supplierName: string
  color: string
  unit: number
  receiveWay: CodeOf<typeof receiveWays>
  /** Incoming: received and not yet put away. */
  number: number
  shelveNumber: number
  lockNumber: number
  useableNumber: number
  strips: number
  shelvesStripNumber: number
  useableStripNumber: number
}

/** The stock of a SKU: good pieces, or defects of one kind. */
export interface ProductStock {
  id: number
  refId: number
  img: string
  categoryNum: string
  num: string
  unit: number
  number: number
  shelvesNumber: number
  lockNumber: number
}

export interface ProductStockFilter {
  num?: string
  orderId?: string
  categoryNum?: string
  availableStart?: Id
  availableEnd?: Id
  /** 1: only what is there. */
  notIncludeZero?: Id
  type?: typeof goodsKinds.sound
}

export interface DefectStockFilter extends Omit<ProductStockFilter, 'availableStart' | 'availableEnd' | 'type'> {
  totalStart?: Id
  totalEnd?: Id
}

/** The defects of a SKU, both kinds side by side. */
export interface DefectStock extends Pick<ProductStock, 'img' | 'categoryNum' | 'num' | 'unit'> {
  detailList: { id: number; type: DefectKind; number: number; shelvesNumber: number }[]
}

/** The stock of a packaging material. */
export interface PackagingStock {
  id: number
  refId: number
  name: string
  img: string
  type: number
  classId: number
  className: string
  brandNameList: string[]
  unit: number
  number: number
  shelveNumber: number
  useableNumber: number
}

export interface PackagingStockFilter {
  refId?: Id
  name?: string
  materialType?: Id
  classId?: Id
  orderId?: string
  notIncludeZeroCheck?: Id
}

/** A part of a stock that is kept for a purchase order. */
export interface StockLock {
  /** The order's number. */
  num: string
  lockNumber: number
  purchaseOrderId: number
  goodsStockId: number
}

/** A strip in stock. */
export interface StockStrip extends IncomingStrip {
  unit: number
  sequenceNum: string
  shrunkBreadth: number | ''
  /** The strip that it was cut from. */
  sourceStripNum: string
  orderId: string
  depotName: string
  position: string
  createTime: string
}

/** Why the stock of some materials can't become one; nothing when it can. */
export function mergeRefusal(stocks: Pick<MaterialStock, 'unit' | 'receiveWay'>[]) {
  const [first, ...others] = stocks
  if (others.some(({ unit }) => unit !== first.unit)) return '单位不同的物料不能进行合并'
  if (others.some(({ receiveWay }) => receiveWay !== first.receiveWay)) return '收货方式不同的物料不能进行合并'
}
