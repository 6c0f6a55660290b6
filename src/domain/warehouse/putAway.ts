// Received goods are put onto a position: whole strips, a measured quantity, or pieces.
import type { Id } from '../id'
import { faultInNumber, isSome, isTyped } from '../numberRules'
import type { CodeOf } from '../options'
import { receiveWays } from '../styles/materials/material'
import { amountRule } from './goods'
import type { StoredAt } from './positions'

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
  depotDetailList?: StoredAt[]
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
  depotDetailList?: StoredAt[]
  shelvedNumber?: number
}

/** Of finished goods. */
export interface ShelvingProduct {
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
  depotDetailList?: StoredAt[]
}

/** Of defects. */
export interface ShelvingDefects extends ShelvingProduct {
  goodsStockId: number
}

export interface ChosenPosition {
  id: Id
  position: string
  depotId?: Id
  /** One that was scanned stays when other goods are scanned; the others belong to the goods. */
  scanned?: boolean
}

/** What the user has chosen so far. */
export interface PutAway {
  strips: IncomingStrip[]
  quantity: number | string
  position?: ChosenPosition
}

/** What waits in incoming stock, and how it is counted. */
export interface Waiting {
  unit?: number
  receiveWay?: CodeOf<typeof receiveWays>
  /** What can still be put away. */
  number: number
  /** All that has come in, where the server tells. */
  received?: number
  strips?: IncomingStrip[]
}

export const noPosition = '请选择仓位'

/** What is still missing before these goods can be put away. */
export function missingAmount({ strips, quantity }: PutAway, waiting: Waiting) {
  if (waiting.receiveWay === receiveWays.strips && !strips.length)
    return waiting.strips?.length ? '请选择入库条数' : '请填写入库条数'
  return isTyped(quantity) ? faultInNumber(isSome, quantity) : '请填写数量'
}

export const exceedsIncoming = ({ quantity }: PutAway, { number }: Waiting, message = '上架数量不能大于暂存位库存') =>
  Number(quantity) > number ? message : undefined

/** Why fabrics and trims can't be put away like this. */
export function faultInMaterial(putAway: PutAway, waiting?: Waiting) {
  if (!putAway.position) return noPosition
  if (!waiting) return '请扫描已入库的物料'
  return missingAmount(putAway, waiting) ?? exceedsIncoming(putAway, waiting)
}

/** The same for what is counted in pieces. */
export function faultInPieces(putAway: PutAway, waiting?: Waiting, excess?: string) {
  if (!putAway.position) return noPosition
  if (!amountRule(waiting?.unit)(putAway.quantity)) return '请输入入库数(正整数)'
  if (!waiting || waiting.received === 0) return '请先入库,再上架'
  return exceedsIncoming(putAway, waiting, excess)
}

/** What waits of these goods becomes less by what is put away. */
export const bookingsOf = (goods: Id = '', { quantity }: PutAway, waiting?: Waiting) => ({
  [goods]: [waiting?.number, -Number(quantity)] as const,
})

type Named = Omit<PutAwayLine, 'shelvesNumber' | 'depotDetailId' | 'majorsStripId'>

/** A line for each strip, or one for the quantity. */
export function putAwayLines({ strips, quantity, position }: PutAway, goods: Named): PutAwayLine[] {
  const line = { ...goods, depotDetailId: position!.id }
  if (!strips.length) return [{ ...line, shelvesNumber: quantity }]
  return strips.map(({ id, quantity }) => ({ ...line, majorsStripId: id, shelvesNumber: quantity }))
}
