// Submitted pieces of a delivery that the warehouse counts in by their tags.
import { accSub, sumBy } from '../../arithmetic'
import type { StockInEntry } from '../inspection/stockIn'

/** What somebody has submitted of a SKU, with what has come into stock of it. */
export interface SubmittedLine {
  id: number
  billId: number
  flowId: number
  skuId: number
  code: string
  /** Who has submitted it. */
  registerUser: number
  username: string
  /** `finishedBill`: all of the delivery is in. */
  billStatus: number
  submitNumber: number | null
  number: number | null
  color: string
  size: string
  img: string
  classId: number | ''
  osQty: number | null
}

const openOf = ({ submitNumber, number }: SubmittedLine) => accSub(submitNumber, number)

/** All that was submitted of a SKU, whoever has done so; nothing when that is none. */
export function submittedSku(lines: readonly SubmittedLine[], code: string) {
  const own = lines.filter((line) => line.code === code)
  if (!own.length) return
  return {
    ...own[0],
    submitted: sumBy(own, 'submitNumber'),
    stocked: sumBy(own, 'number'),
    open: sumBy(own, openOf),
  }
}

/** Counted pieces of a SKU as they are booked: onto the lines that are still open, whoever has submitted them. */
export function entriesFor(lines: readonly SubmittedLine[], code: string, count: number): StockInEntry[] {
  let left = count
  return lines.flatMap((line) => {
    const addNumber = line.code === code ? Math.min(openOf(line), left) : 0
    if (addNumber <= 0) return []
    left = accSub(left, addNumber)
    const { id, skuId, billId, flowId } = line
    return { id, addNumber, skuId, billId, flowId }
  })
}
