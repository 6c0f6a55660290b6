// Received goods are put onto a position: whole strips, a measured quantity, or pieces.
import type { Id } from '../codes/scannedCode'
import { faultInNumber, isPositiveWhole, isSome, isTyped } from '../numberRules'
import type { CodeOf } from '../options'
import { receiveWays } from '../styles/materials/material'
import type { IncomingStrip, PutAwayLine } from './stock'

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
  if (!isPositiveWhole(putAway.quantity)) return '请输入入库数(正整数)'
  if (!waiting || waiting.received === 0) return '请先入库,再上架'
  return exceedsIncoming(putAway, waiting, excess)
}

type Named = Omit<PutAwayLine, 'shelvesNumber' | 'depotDetailId' | 'majorsStripId'>

/** A line for each strip, or one for the quantity. */
export function putAwayLines({ strips, quantity, position }: PutAway, goods: Named): PutAwayLine[] {
  const line = { ...goods, depotDetailId: position!.id }
  if (!strips.length) return [{ ...line, shelvesNumber: quantity }]
  return strips.map(({ id, quantity }) => ({ ...line, majorsStripId: id, shelvesNumber: quantity }))
}
