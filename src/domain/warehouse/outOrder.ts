// Out orders: the documents by which the warehouse issues goods. A putting-out causes one, but is none.
import type { Id } from '../codes/scannedCode'
import { optionTable } from '../options'
import type { StateLabel } from '../states'
import { positionNamed, type GoodsFamily, type Place } from './stock'

export interface OutOrder {
  id: number
  num: string
  /** A code of `outStockType`. */
  type: string
  purchaseOrderId?: number
  productionOrderId?: number
  factoryId?: number
  /** "0" to audit, "1" audited, "2" deleted. */
  status: '0' | '1' | '2'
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
  kind: 0 | 3 | 4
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

/** The ledger's type for what an order issues. */
export const ledgerTypes: Record<string, string> = {
  0: '2',
  1: '4',
  2: '2',
  5: '4',
  7: '4',
  9: '9',
  10: '10',
  11: '2',
  12: '34',
  13: '36',
  14: '38',
  16: '24',
  18: '28',
}

/** Goods that go back to whom they were bought from. */
export const isReturn = (type: string) => ['1', '5', '7'].includes(type)

/** An issued line's `status` is "1", or "2" in these orders. */
export const issuedStatus = (type: string) => (['9', '10', '14', '16', '18'].includes(type) ? '2' : '1')

export const outOrderStates: Record<OutOrder['status'], StateLabel> = {
  0: ['待审核', 'attention'],
  1: ['已审核', 'done'],
  2: ['删除', 'refused'],
}

export const returnStatusFun = optionTable(
  [
    { value: '0', label: '未出库' },
    { value: '1', label: '已出库' },
    { value: '2', label: '删除' },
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
  /** 0 not in yet, 2 incoming, 4 on a position, 6 gone. */
  entryStatus: 0 | 2 | 4 | 6
  /** 0 free, 1 with a factory, 2 gone otherwise, 3 chosen for a line that is still open. */
  outStatus: 0 | 1 | 2 | 3
  /** 1: it is the asking line that has chosen it. */
  isSelected: 0 | 1
  refId: number | ''
}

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
  getType: string
  receiveWay: 0 | 1
  memo: string
  materialMemo?: string
  status: string
  returnStatus: string
  receiveStatus: 0 | 2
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
  /** 2 received. */
  receiveStatus: 0 | 2
}
