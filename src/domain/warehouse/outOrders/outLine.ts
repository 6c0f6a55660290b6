// What an out order issues, line by line.
import { optionTable, type CodeOf } from '../../options'
import type { getTypes, receiveWays } from '../../styles/materials/material'
import type { GoodsFamily, GoodsKind } from '../goods'
import type { PositionEntry, StockPick } from './outPlaces'
import type { OutStrip } from './outStrips'

/** One thing that an out order issues. */
export interface OutLine {
  id: number
  outOrderId: number
  depotType: GoodsFamily
  refId: number
  kind: GoodsKind
  /** The purchase line that it belongs to; of garments their SKU line. */
  detailId?: number
  /** How much somebody wants, and how much is to be issued. */
  asked: number
  quantity: number
  picks: StockPick[]
  /** Whole strips, or what is cut off them. */
  strips: { id: number; cutNum: number }[]
  memo: string
  /** It is issued while it has some. */
  bookingIds: number[]
  /** Who has received it at the factory. */
  receivedBy?: string
}

/** How an issued line's `status` reads depends on the type of its order. */
export const outLineStatuses = { open: 0, issued: 1, confirmed: 2 } as const

/** How a saved line names its goods: not by their family. */
export const lineGoods = { materials: 0, packaging: 2, garments: 4 } as const

export const returnStatuses = { open: 0, issued: 1, deleted: 2 } as const

export const returnStatusFun = optionTable(
  [
    { value: returnStatuses.open, label: '未出库' },
    { value: returnStatuses.issued, label: '已出库' },
    { value: returnStatuses.deleted, label: '删除' },
  ],
  (value, code) => value === code,
  '未出库',
)

/** Whether a factory has confirmed what was issued to it. */
export const factoryReceipts = { waiting: 0, received: 2 } as const

/** A line as the pages read it. What is asked for and what is issued are called differently in each type of order. */
export interface ListedOutLine {
  id: number
  outOrderId: number
  purchaseOrderId: number | ''
  detailId: number | ''
  refId: number
  goodsId: number
  majorsId?: number
  templateId?: number
  materialId?: number
  skuId?: number
  categoryNum?: string
  templateName: string
  materialName: string
  name: string
  code: string
  skuCode: string
  part: string
  /** Of the garment, and of the material. */
  color: string
  majorColor: string
  img: string
  supplier: number | ''
  supplierName: string
  classId?: number
  className?: string
  type?: number
  unit: number
  price: number | ''
  amount: number | ''
  getType: CodeOf<typeof getTypes>
  receiveWay: CodeOf<typeof receiveWays>
  memo: string
  materialMemo?: string
  status: CodeOf<typeof outLineStatuses>
  returnStatus: CodeOf<typeof returnStatuses>
  receiveStatus: CodeOf<typeof factoryReceipts>
  /** Spelled so. */
  receiveFacroty: string
  /** The choice, as JSON; empty without one. */
  numberStr: string
  depotName: string
  depotDetailName: string
  /** Where issued goods came from. */
  depotDetailList: PositionEntry[]
  storageStrips: OutStrip[]
  selectedTripIds: string
  selectedTripNum: number
  outedTripIds: string
  outSourceNumber?: number
  storingNum?: number
  shelvesNumber?: number
  useableNumber?: number
  purchaseNumber?: number
  number?: number
  addNumber?: number
  addQuantity?: number
  refundNumber?: number
  returnNumber?: number
  newRefundNum?: number
  backNumber?: number
  quantity?: number
}

/** Materials or packaging that were issued to a factory, which confirms them. */
export interface IssuedMaterial {
  id: number
  templateName: string
  materialName: string
  part: string
  color: string
  outSourceNumber: number
  unit: number
  createTime: string
  receiveStatus: CodeOf<typeof factoryReceipts>
}
