// Goods come off their positions again: into incoming stock, or onto another one.
import type { Id } from '../id'
import { isPositiveDigits, isSome } from '../numberRules'
import { isSameCode } from '../options'
import { receiveWays } from '../styles/materials/material'
import type { PlacedStrip, ToldGoods } from './positions'

/** A put-away that can still be taken back. */
export interface OnShelfRecord extends ToldGoods {
  id: Id
  createTime: string
}

/** The same of finished goods. */
export interface OnShelfPieces extends Pick<OnShelfRecord, 'depotName' | 'position' | 'orderId' | 'createTime'> {
  detailId: Id
  shelvesNumber: number
}

/** Something on a position, and how much of it is to come off. */
export interface OffShelfRow extends PlacedStrip {
  check: boolean
  shelvesNumber: Id
}

const isSamePlace = (one: PlacedStrip, other: PlacedStrip) =>
  one.goodsStockId === other.goodsStockId &&
  one.depotDetailId === other.depotDetailId &&
  one.majorStripId === other.majorStripId

/** Strips come off whole, quantities as typed. What was ticked and typed before stays. */
export const offShelfRows = (
  found: readonly PlacedStrip[],
  before: readonly OffShelfRow[] = [],
  proposed: (row: PlacedStrip) => Id = () => '',
): OffShelfRow[] =>
  found.map((row) => {
    const former = before.find((each) => isSamePlace(each, row))
    const isTyped = former && !isSameCode(former.shelvesNumber, proposed(former))
    const quantity = isTyped ? former.shelvesNumber : proposed(row)
    return {
      ...row,
      check: !!former?.check,
      shelvesNumber: row.receiveWay === receiveWays.strips ? row.number : quantity,
    }
  })

/** What lies on these positions becomes less by what leaves them. */
export const bookingsOf = (rows: readonly OffShelfRow[]) =>
  Object.fromEntries(
    rows.map(({ goodsStockId, depotDetailId, majorStripId, number, shelvesNumber }) => [
      [goodsStockId, depotDetailId, majorStripId].join(' '),
      [number, -Number(shelvesNumber)] as const,
    ]),
  )

/** Why a quantity of what lies somewhere can't come off. All that lies there can, however it was measured. */
export function faultInPieces(quantity: Id, there: number) {
  if (Number(quantity) > there) return exceedsPosition
  const isAll = isSome(quantity) && Number(quantity) === there
  if (!isAll && !isPositiveDigits(quantity)) return isPositiveDigits.message
}

export const faultInMeasure = (quantity: Id, there: number) =>
  Number(quantity) > there ? exceedsPosition : isSome(quantity) ? undefined : '下架数量不能小于等于0'

const exceedsPosition = '下架数量不能大于仓位数量'
