// What is stocked, where it lies, and what moved it.

/** 0 finished products, 2 fabrics and trims, 4 packaging. Depots, their positions and their stock belong to one. */
export type GoodsFamily = 0 | 2 | 4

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
}

/** The depots that some receipts book into, where the company has set one. */
export interface DepotConfig {
  purchaseProduct: number | ''
  inferiorWeibu: number | ''
  inferiorSample: number | ''
}

/** What the user reads when a scanned position is not for his goods. */
export const foreignPosition = {
  0: '请扫描成品仓位二维码',
  2: '请扫描物料仓位二维码',
  4: '请扫描包材仓位二维码',
} satisfies Record<GoodsFamily, string>

/** One movement of one kind of goods: what was added (above 0) and taken. */
export interface LedgerEntry {
  id: number
  /** A code of `inOutStorageTypeFun`. */
  type: string
  userName: string
  createTime: string
  entryBillNum?: string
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

export interface LedgerFilter {
  goodsStockId: number | ''
  type: string
  orderId: string
  categoryNum: string
  /** Which list asks. */
  entryType: number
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
  receiveWay: 0 | 1
  /** Incoming: received and not yet put away. */
  number: number
  shelveNumber: number
  lockNumber: number
  useableNumber: number
  strips: number
  shelvesStripNumber: number
  useableStripNumber: number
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
  receiveWay: 0 | 1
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
  color: string
  unit: number
  stripList: IncomingStrip[]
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
