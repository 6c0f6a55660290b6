// What is stocked, where it lies, and what moved it.
import type { Id } from '../codes/scannedCode'
import type { CodeOf } from '../options'
import type { receiveWays } from '../styles/materials/material'

/** Depots, their positions and their stock belong to one. The materials are fabrics and trims. */
export const goodsFamilies = { garments: 0, materials: 2, packaging: 4 } as const
export type GoodsFamily = CodeOf<typeof goodsFamilies>

/** Spoilt garments are stocked apart from the others, by where they were found. */
export const goodsKinds = { sound: 0, sampleDefects: 3, tailDefects: 4 } as const
export type GoodsKind = CodeOf<typeof goodsKinds>
export type DefectKind = Exclude<GoodsKind, typeof goodsKinds.sound>

/** What moved a stock, as the table `inOutStorageTypeFun` words it. */
export const ledgerCodes = {
  purchaseReceipt: '0',
  productionReceipt: '1',
  puttingOut: '2',
  purchaseReturn: '4',
  miscellaneousReceipt: '5',
  purchaseLock: '6',
  puttingOutLock: '7',
  exchange: '8',
  packagingRequisition: '9',
  sale: '10',
  otherReceipt: '12',
  tailDefectPutAway: '13',
  putAway: '14',
  split: '16',
  stockCheck: '18',
  inspectedPutAway: '19',
  move: '20',
  sampleDefectReceipt: '22',
  sampleDefectIssue: '24',
  tailDefectReceipt: '26',
  tailDefectIssue: '28',
  reworkReturn: '30',
  unlock: '32',
  paidReplenishment: '34',
  shortageReplenishment: '36',
  materialRequisition: '38',
  offShelf: '39',
  sampleDefectPutAway: '40',
  preProductionReceipt: '42',
} as const
export type LedgerCode = CodeOf<typeof ledgerCodes>

export interface Depot {
  id: number
  name: string
  depotType: GoodsFamily
}

export interface Position {
  id: number
  depotId: number
  position: string
  /** The garment parts whose materials it is kept for, joined by ","; for all when empty. */
  part: string
  /** Which zone of the receiving area it belongs to. */
  zone?: number
}

/** Where goods lie, as lists tell it: on a position, or in incoming stock, which is depot and position -1. */
export interface Place {
  depotId: number
  depotName: string
  depotDetailId: number
  position: string
}

export const incomingStock: Place = { depotId: -1, depotName: '进货仓', depotDetailId: -1, position: '暂存位' }

/** Ids as pages send them: incoming stock is position 0, under whatever name it comes. */
export const positionNamed = ({ depotId, depotDetailId }: { depotId?: Id; depotDetailId?: Id | null }) =>
  Number(depotId) === -1 ? 0 : Math.max(Number(depotDetailId) || 0, 0)

/** What is stocked, told alike for all families. */
export interface StockedThing {
  goodsStockId: number
  depotType: GoodsFamily
  /** The SKU, the fabric or trim, or the packaging; once more under its own name. */
  refId: number
  skuId?: number
  templateId?: number
  materialId?: number
  code: string
  img: string
  unit: number
  receiveWay: CodeOf<typeof receiveWays>
  /** One of `materialTypes`, of `packagingTypes`, or of `goodsKinds`. */
  type?: number
  categoryNum?: string
  color?: string
  size?: string
  part?: string
  supplierName?: string
  classId?: number
  className?: string
}

/** All that lies of something at one place. */
export interface PlacedGoods extends StockedThing, Place {
  number: number
  stripNumber: number
  createTime: string
  updateTime: string
}

/** Where goods are kept by strips, one of them; a quantity has none of these. */
export interface PlacedStrip extends PlacedGoods {
  stripId?: number
  majorStripId?: number
  majorsStripId?: number
  stripNum?: string
  orderId?: string
}

/** Empty fields let everything through; each list offers some of them. */
export interface PlacedGoodsFilter {
  code?: string
  categoryNum?: string
  /** The purchase order's number. */
  orderId?: string
  position?: string
  depotName?: string
  /** One of `materialTypes`. */
  majorType?: Id
  /** Joined by ",". */
  part?: string
  materialType?: Id
  classId?: Id
  createTimeStart?: string
  /** The day after the last one. */
  createTimeEnd?: string
  /** 1: only what is there. Three lists call it differently. */
  notIncludeZero?: Id
  notIncludeZeroCheck?: Id
  isZero?: Id
}

/** A put-away that can still be taken back. */
export interface OnShelfRecord extends StockedThing, Place {
  id: string
  /** The same id, as finished goods call it. */
  detailId: string
  number: number
  shelvesNumber: number
  orderId: string
  createTime: string
  majorStripId?: number
  majorsStripId?: number
  stripNum?: string
}

/** A strip where it lies. */
export interface StoredStrip {
  id: number
  majorStripId: number
  num: string
  number: number
  orderId: string
}

/** The depots that some receipts book into, where the company has set one. */
export interface DepotConfig {
  purchaseProduct: number | ''
  inferiorWeibu: number | ''
  inferiorSample: number | ''
  /** Where delivered goods lie before they are stock. */
  tailReceive: number | ''
}

/** What the user reads when a scanned position is not for his goods. */
export const foreignPosition = {
  [goodsFamilies.garments]: '请扫描成品仓位二维码',
  [goodsFamilies.materials]: '请扫描物料仓位二维码',
  [goodsFamilies.packaging]: '请扫描包材仓位二维码',
} satisfies Record<GoodsFamily, string>

/** One movement of one kind of goods: what was added (above 0) and taken. */
export interface LedgerEntry {
  id: number
  /** One of `ledgerCodes`. */
  type: string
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
  type: string
  orderId: string
  categoryNum: string
  /** Which list asks. */
  entryType: number
  createTimeStart?: string
  /** The day after the last one. */
  createTimeEnd?: string
  opeDesc?: string
}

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

/** Goods that are put onto a position: a strip, or a quantity. */
export interface PutAwayLine {
  goodsStockId: number
  shelvesNumber: number | string
  depotDetailId: number | string
  majorsStripId?: number
  templateId?: number
  purchaseOrderId?: number
  /** The purchase line, where a purchase label named the goods. */
  refId?: number | string
  purchaseRecordId?: number | string
}

/** Where goods lie already. */
export interface StoredAt {
  id: number
  position: string
  storedNum: number
}

/** What can be put away of some material. */
interface Incoming {
  templateName: string
  part: string
  img: string
  receiveWay: CodeOf<typeof receiveWays>
  /** In incoming stock. */
  number: number
  /** The positions that it may go onto, by their number. */
  depotDetailNum: number
  /** Where it lies already. */
  depotDetailList: StoredAt[]
}

/** A strip that waits in incoming stock. */
export interface IncomingStrip {
  id: number
  num: string
  width: string
  quantity: number
}

/** Of a purchase. */
export interface ShelvingDetail extends Incoming {
  goodsStockId: number
  purchaseOrderId: number
  /** The order's number. */
  orderId: string
  templateId: number
  supplierColor: string
  unit: number
  shelvedNumber: number
  majorsStripVoList: IncomingStrip[]
}

/** Of a whole stock. */
export interface StockDetail extends Incoming {
  id: number
  templateId: number
  color: string
  unit: number
  stripList: IncomingStrip[]
}

/** Of packaging, the whole stock or what came in on a purchase. */
export interface PackagingDetail extends Pick<Incoming, 'templateName' | 'img' | 'number'> {
  id: number
  goodsStockId: number
  /** Its name once more, as some pages call it. */
  name: string
  materialName: string
  unit: number
  className: string
  type: number
  /** What it is for, as its type says. */
  typeName: string
  depotDetailNum: number
  depotDetailList: StoredAt[]
  shelvedNumber?: number
}

/** Of finished goods or defects. */
export interface ShelvingProduct {
  goodsStockId: number
  skuId: number
  /** The bill that they came in on. */
  billId: number | ''
  purchaseOrderId: number | ''
  code: string
  img: string
  color: string
  size: string
  classId: number | ''
  className: string
  receiveWay: typeof receiveWays.quantity
  /** All that came in and is there, what is put away included. */
  number: number
  shelvesNumber: number
  shelvedNumber: number
  /** The position that they should go onto. */
  depotDetailNum: string
  depotDetailList: StoredAt[]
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

/** A piece that a strip is cut into. */
export interface SplitPiece {
  sourceStripId: number
  width: string
  quantity: number
  weight?: number
  meter?: number
}

/** Why the stock of some materials can't become one; nothing when it can. */
export function mergeRefusal(stocks: Pick<MaterialStock, 'unit' | 'receiveWay'>[]) {
  const [first, ...others] = stocks
  if (others.some(({ unit }) => unit !== first.unit)) return '单位不同的物料不能进行合并'
  if (others.some(({ receiveWay }) => receiveWay !== first.receiveWay)) return '收货方式不同的物料不能进行合并'
}
