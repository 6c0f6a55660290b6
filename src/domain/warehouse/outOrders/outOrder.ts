// Out orders: the documents by which the warehouse issues goods. A putting-out causes one, but is none.
import type { Id } from '../../codes/scannedCode'
import { optionTable, type CodeOf } from '../../options'
import { stateLabel, type StateLabel } from '../../states'
import type { getTypes, receiveWays } from '../../styles/materials/material'
import { positionNamed, type GoodsFamily, type GoodsKind, type Place } from '../stock'

/** What an out order is for. */
export const outTypes = {
  putOut: '0',
  materialReturn: '1',
  packagingPutOut: '2',
  packagingReturn: '5',
  garmentReturn: '7',
  packagingRequisition: '9',
  sale: '10',
  /** Packaging that a factory gets ahead of its orders. */
  advance: '11',
  /** A factory gets material once more: it pays for it, or had got too little. */
  paidReplenishment: '12',
  shortReplenishment: '13',
  materialRequisition: '14',
  sampleDefects: '16',
  tailDefects: '18',
} as const
export type OutType = CodeOf<typeof outTypes>

export const auditStatuses = { toAudit: '0', audited: '1', deleted: '2' } as const

export interface OutOrder {
  id: number
  num: string
  type: OutType
  purchaseOrderId?: number
  productionOrderId?: number
  factoryId?: number
  status: CodeOf<typeof auditStatuses>
  memo: string
  createUserName: string
  createTime: string
  examineUserName: string
  examineTime: string
}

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

/** A quantity from one place, of one receipt if that was named. */
export interface StockPick {
  depotDetailId: number
  purchaseRecordId?: number
  quantity: number
}

/** What lies at one place, as it is offered for a line; and what is chosen of it. */
export interface PositionEntry extends Place {
  id: string
  goodsStockId: number
  purchaseRecordId: number | ''
  /** In incoming stock. Finished goods tell it for every place. */
  number: number
  shelvesNumber: number
  lockNumber: number
  quantity: number | ''
}

type SentEntry = { depotId?: Id; depotDetailId?: Id; purchaseRecordId?: Id; [quantity: string]: Id | undefined }

/** Choices come as a list or as its text. Where they say no quantity, it stands in the field for their place. */
export function picksIn(numberStr: string | SentEntry[] | undefined): StockPick[] {
  const entries: SentEntry[] = typeof numberStr === 'string' ? JSON.parse(numberStr || '[]') : (numberStr ?? [])
  return entries
    .map(({ purchaseRecordId, quantity, number, shelvesNumber, ...place }) => {
      const depotDetailId = positionNamed(place)
      return {
        depotDetailId,
        purchaseRecordId: Number(purchaseRecordId) || undefined,
        quantity: Number(quantity ?? (depotDetailId ? shelvesNumber : number)) || 0,
      }
    })
    .filter((pick) => pick.quantity > 0)
}

export const outOrderStates: Record<OutOrder['status'], StateLabel> = {
  [auditStatuses.toAudit]: stateLabel('待审核'),
  [auditStatuses.audited]: stateLabel('已审核'),
  [auditStatuses.deleted]: stateLabel('删除'),
}

/** How an issued line's `status` reads depends on the type of its order. */
export const outLineStatuses = { open: '0', issued: '1', confirmed: '2' } as const

/** How a saved line names its goods: not by their family. */
export const lineGoods = { materials: 0, packaging: 2, garments: 4 } as const

export const returnStatuses = { open: '0', issued: '1', deleted: '2' } as const

export const returnStatusFun = optionTable(
  [
    { value: returnStatuses.open, label: '未出库' },
    { value: returnStatuses.issued, label: '已出库' },
    { value: returnStatuses.deleted, label: '删除' },
  ],
  (value, code) => value === code,
  '未出库',
)

export interface OutOrderFilter {
  num?: string
  purchaseOrderNum?: string
  type?: string
  /** Name or code of the goods; or the material that was scanned. */
  templateName?: string
  templateId?: Id
  status?: string
  /** "0" something is not issued yet, "1" all is. */
  outStoreStatus?: string
  /** Joined by ",". */
  productionFactoryIds?: string
  factoryIds?: string
  /** Only those whose garments are missing. */
  isQty?: Id | boolean
  examineUser?: Id
  createUser?: Id
  startTime?: string
  /** The day after the last one. */
  endTime?: string
}

export const anyOutOrder = {
  num: '',
  purchaseOrderNum: '',
  type: '',
  templateName: '',
  status: '',
  outStoreStatus: '',
  startTime: '',
  endTime: '',
}

export interface ListedOutOrder extends Omit<OutOrder, 'factoryId'> {
  purchaseOrderNum: string
  orderNum: string
  categoryNum: string
  categoryClass: string
  factoryName: string
  productionFactoryName: string
  /** Garments of the purchase order that are still missing. */
  osQty: number | ''
}

/** A style's classes, from paths like "[1,4],[1,6]": the last one of each. */
export const lastClasses = (paths: string) => [
  ...new Set((JSON.parse(`[${paths || ''}]`) as number[][]).map((path) => path.at(-1))),
]

/** Whether a strip is in the warehouse. */
export const stripPlaces = { toCome: 0, incoming: 2, onPosition: 4, gone: 6 } as const

/** Whether it is free, left with a putting-out or otherwise, or is chosen for a line that is still open. */
export const stripUses = { free: 0, putOut: 1, gone: 2, chosen: 3 } as const

/** A strip as it is chosen for a line, or was issued with it. */
export interface OutStrip extends Place {
  id: number
  majorStripId: number
  num: string
  width: string
  weight: number | ''
  meter: number | ''
  quantity: number
  refQuantity: number
  cutNum: number | ''
  entryStatus: CodeOf<typeof stripPlaces>
  outStatus: CodeOf<typeof stripUses>
  /** 1: it is the asking line that has chosen it. */
  isSelected: 0 | 1
  refId: number | ''
}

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
