// What a purchase line gives once its refunds are off: material to stock in, metres to cut, garments to make.
import { accAdd, accDiv, accSub, keepTwoDecimal, Mul, sumBy, type Quantity } from '../../arithmetic'
import { isSameCode } from '../../options'
import { getTypes } from '../../styles/materials/material'
import { calculateSuggestNumJs } from '../../styles/materials/materialNeed'
import { isCounted, isKilograms } from '../units'
import type { BoughtLine } from './boughtLine'
import { dueQuantity } from './receipt'

type Measured = Pick<
  BoughtLine,
  | 'actualNum'
  | 'refundNumber'
  | 'stripNum'
  | 'refundStripNumber'
  | 'spaceDifference'
  | 'paperTube'
  | 'getType'
  | 'consumption'
  | 'outNumber'
  | 'shrinkRate'
  | 'unit'
>

const measuresOf = (line: Measured) => ({
  unit: line.unit,
  quantity: line.actualNum ? accSub(line.actualNum, line.refundNumber) : 0,
  strips: line.stripNum ? accSub(line.stripNum, line.refundStripNumber) : 0,
})

export const isFromStock = ({ getType }: Pick<BoughtLine, 'getType'>) => isSameCode(getType, getTypes.fromStock)

const allowanceOf = (line: Measured) => (isFromStock(line) ? 0 : line.spaceDifference)

/** The allowance with the paper tube. */
const tareOf = (line: Measured) => accAdd(allowanceOf(line), line.paperTube)

export function yieldOf(line: Measured) {
  const bought = measuresOf(line)
  if (!bought.quantity) return { due: 0, metres: 0, garments: 0 }
  const due = dueQuantity({ ...bought, spaceDifference: allowanceOf(line) })
  const usable = dueQuantity({ ...bought, spaceDifference: tareOf(line) })
  const metres = isKilograms(line.unit) ? Mul(usable, line.outNumber) : usable
  return {
    due: keepTwoDecimal(due),
    /** What is counted has none. */
    metres: isCounted(line.unit) ? ('' as const) : keepTwoDecimal(metres),
    garments: keepTwoDecimal(accDiv(isCounted(line.unit) ? bought.quantity : metres, line.consumption)),
  }
}

/** How much there was to buy for so many garments. */
export const suggestedFor = (line: Measured, garments: Quantity) =>
  calculateSuggestNumJs(
    { ...line, count: garments, stripNum: measuresOf(line).strips, spaceDifference: tareOf(line) },
    line.unit,
  )

type Row = Pick<BoughtLine, 'color' | 'orderId' | 'refId' | 'detailId'>

/** Rows of one line that follow each other are one card, which the first of them tells. */
export const withoutRepeats = <Each extends Row>(rows: readonly Each[]) =>
  rows.filter((row, place) => {
    const before = rows[place - 1]
    const names = ['color', 'orderId', 'refId', 'detailId'] as const
    return !before || names.some((name) => row[name] !== before[name])
  })

type Allocated = Pick<BoughtLine, 'part' | 'color' | 'orderId' | 'count' | 'sizeList' | 'doNumbers'>

export const orderedPieces = ({ sizeList }: Pick<BoughtLine, 'sizeList'>) => sumBy(sizeList || [], 'skuNum')

/** The garments that a line is for: where nobody has shared them out, all of its colour. */
export function allocatedTo(line: Allocated, lines: readonly Allocated[]) {
  const isSame = (each: Allocated) =>
    each.part === line.part && each.color === line.color && each.orderId === line.orderId
  if (Number(line.count) || lines.filter(isSame).length > 1) return line.count || 0
  if (!line.doNumbers || line.part === mainFabric) return orderedPieces(line)
  return sumBy(
    line.doNumbers.filter(({ color }) => color === line.color),
    'doNumber',
  )
}

const mainFabric = '主面料'

/** What a unit is said to cost: the last price, if it was lower. */
export function referencePrice(line: Pick<BoughtLine, 'getType' | 'suggestPrice'>, lastPrice?: Quantity) {
  if (isFromStock(line)) return 0
  return Number(lastPrice) && Number(lastPrice) < Number(line.suggestPrice) ? lastPrice : line.suggestPrice
}
