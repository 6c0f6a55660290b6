// Received goods are put onto a position: whole strips, or a quantity.
import type { Id } from '../codes/scannedCode'
import type { IncomingStrip, PutAwayLine } from './stock'

/** What the user has chosen so far. */
export interface PutAway {
  strips: IncomingStrip[]
  quantity: number | string
  /** One that was scanned stays when other goods are scanned; the others belong to the goods. */
  position?: { id: Id; position: string; scanned?: boolean }
}

/** What waits in incoming stock, and how it is counted. */
export interface Waiting {
  unit: number
  receiveWay: 0 | 1
  number: number
  strips: IncomingStrip[]
}

export const noPosition = '请选择仓位'

/** What is still missing before these goods can be put away. */
export function missingAmount({ strips, quantity }: PutAway, waiting: Waiting) {
  if (waiting.receiveWay === 0 && !strips.length) return waiting.strips.length ? '请选择入库条数' : '请填写入库条数'
  if (quantity === '') return '请填写数量'
  if (!(Number(quantity) > 0)) return '填写的数量要大于0'
}

export const exceedsIncoming = ({ quantity }: PutAway, { number }: Waiting) =>
  Number(quantity) > number ? '上架数量不能大于暂存位库存' : undefined

type Named = Omit<PutAwayLine, 'shelvesNumber' | 'depotDetailId' | 'majorsStripId'>

/** A line for each strip, or one for the quantity. */
export function putAwayLines({ strips, quantity, position }: PutAway, goods: Named): PutAwayLine[] {
  const line = { ...goods, depotDetailId: position!.id }
  if (!strips.length) return [{ ...line, shelvesNumber: quantity }]
  return strips.map(({ id, quantity }) => ({ ...line, majorsStripId: id, shelvesNumber: quantity }))
}
