// The ledger of the stock: what moved it, and when.
import { optionRows, type Choice, type CodeOf } from '../options'

export const ledgerCodes = {
  purchaseReceipt: 0,
  productionReceipt: 1,
  puttingOut: 2,
  purchaseReturn: 4,
  miscellaneousReceipt: 5,
  purchaseLock: 6,
  puttingOutLock: 7,
  exchange: 8,
  packagingRequisition: 9,
  sale: 10,
  otherReceipt: 12,
  tailDefectPutAway: 13,
  putAway: 14,
  split: 16,
  stockCheck: 18,
  inspectedPutAway: 19,
  move: 20,
  sampleDefectReceipt: 22,
  sampleDefectIssue: 24,
  tailDefectReceipt: 26,
  tailDefectIssue: 28,
  reworkReturn: 30,
  unlock: 32,
  paidReplenishment: 34,
  shortageReplenishment: 36,
  materialRequisition: 38,
  offShelf: 39,
  sampleDefectPutAway: 40,
  preProductionReceipt: 42,
} as const
export type LedgerCode = CodeOf<typeof ledgerCodes>

/** How people call them. */
export const inOutStorageTypeFun = optionRows([
  { value: ledgerCodes.purchaseReceipt, label: '采购入库' },
  { value: ledgerCodes.productionReceipt, label: '生产入库' },
  { value: ledgerCodes.puttingOut, label: '外发出库' },
  { value: ledgerCodes.purchaseReturn, label: '退货出库' },
  { value: ledgerCodes.purchaseLock, label: '采购仓库调用' },
  { value: ledgerCodes.puttingOutLock, label: '外发物料仓库调用' },
  { value: ledgerCodes.exchange, label: '换货' },
  { value: ledgerCodes.packagingRequisition, label: '领用出库' },
  { value: ledgerCodes.sale, label: '线下销售' },
  { value: ledgerCodes.otherReceipt, label: '其它入库' },
  { value: ledgerCodes.tailDefectPutAway, label: '尾部次品上架' },
  { value: ledgerCodes.putAway, label: '上架' },
  { value: ledgerCodes.split, label: '面料拆分' },
  { value: ledgerCodes.stockCheck, label: '盘点' },
  { value: ledgerCodes.inspectedPutAway, label: '质检成品上架' },
  { value: ledgerCodes.move, label: '移仓' },
  { value: ledgerCodes.sampleDefectReceipt, label: '样衣次品入库' },
  { value: ledgerCodes.sampleDefectIssue, label: '样衣次品出库' },
  { value: ledgerCodes.tailDefectReceipt, label: '尾部次品入库' },
  { value: ledgerCodes.tailDefectIssue, label: '尾部次品出库' },
  { value: ledgerCodes.reworkReturn, label: '返工退货' },
  { value: ledgerCodes.unlock, label: '取消锁单' },
  { value: ledgerCodes.paidReplenishment, label: '工厂出钱补发' },
  { value: ledgerCodes.shortageReplenishment, label: '工厂少数补发' },
  { value: ledgerCodes.materialRequisition, label: '领用出库' },
  { value: ledgerCodes.offShelf, label: '下架' },
  { value: ledgerCodes.sampleDefectPutAway, label: '样衣次品上架' },
  { value: ledgerCodes.preProductionReceipt, label: '产前版入库' },
  { value: ledgerCodes.miscellaneousReceipt, label: '其他入库' },
])

/** One movement of one kind of goods: what was added (above 0) and taken. */
export interface LedgerEntry {
  id: number
  /** One of `ledgerCodes`. */
  type: number
  userName: string
  /** The same once more, as some lists call them. */
  createUserName: string
  outNum?: string
  createTime: string
  entryBillNum?: string
  deliveryNum?: string
  /** The purchase order's number. */
  orderId?: string
  categoryNum?: string
  outOrderNum?: string
  opeDesc?: string
  /** In incoming stock; in the movements of positions, on these. */
  number: number
  shelvesNumber: number
  lockNumber: number
  /** Strips that took part, and by how many they became more or fewer. */
  stripNum: number
  stripNumber: number
  shelvesStripNumber: number
  /** Where goods were put. */
  depotName?: string
  depotDetailName?: string
}

/** What the movements of finished goods are asked for. */
export const movementsOf = { positions: 1, locks: 2 } as const

export interface LedgerFilter {
  goodsStockId: number | ''
  type: Choice
  orderId: string
  categoryNum: string
  /** Which list asks. */
  entryType: number
  createTimeStart?: string
  /** The day after the last one. */
  createTimeEnd?: string
  opeDesc?: string
}
