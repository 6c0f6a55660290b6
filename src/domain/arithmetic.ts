// Quantities and amounts, computed on their decimal digits: 0.1 + 0.2 is 0.3.
import Big from 'big.js'

/** A number, the text of one, or nothing, which counts as 0. */
export type Quantity = string | number | null | undefined

/** To compute more than one step without leaving the decimals. */
export function exact(quantity: Quantity) {
  const number = Number(quantity)
  return Big(Number.isFinite(number) ? number : 0)
}

export const accAdd = (one: Quantity, other: Quantity) => exact(one).plus(exact(other)).toNumber()
export const accSub = (one: Quantity, other: Quantity) => exact(one).minus(exact(other)).toNumber()
export const Mul = (one: Quantity, other: Quantity) => exact(one).times(exact(other)).toNumber()

type Countable<Row> = keyof { [Key in keyof Row as Row[Key] extends Quantity ? Key : never]: unknown }

/** Adds up what rows hold under a name, or what is computed from each of them. */
export const sumBy = <Row>(rows: readonly Row[], count: Countable<Row> | ((row: Row) => Quantity)) =>
  rows
    .reduce(
      (sum, row) => sum.plus(exact(typeof count === 'function' ? count(row) : (row[count] as Quantity))),
      exact(0),
    )
    .toNumber()

/** Nothing divided by 0 is 0: a page shows no share of an empty total. */
export function accDiv(one: Quantity, other: Quantity) {
  const divisor = exact(other)
  return divisor.eq(0) ? 0 : exact(one).div(divisor).toNumber()
}

/** Rounds down. A third, taken three times, is whole again. */
function cut(quantity: Quantity, decimals: number) {
  const value = exact(quantity).round(10)
  return value.round(decimals, value.lt(0) ? Big.roundUp : Big.roundDown)
}

export const keepTwoDecimal = (quantity: Quantity) => cut(quantity, 2).toNumber()

/** The same for display: 2 reads 2.00. */
export const showTwoDecimals = (quantity: Quantity) => cut(quantity, 2).toFixed(2)

/** To the cent, or what was converted to another unit and back: 59.996 yards are 60. */
export const toTwoDecimals = (quantity: Quantity) => exact(quantity).round(2).toNumber()

/** A price down to its last digit: 2 reads 2.00, and 0.125 stays. */
export function showPrice(price: Quantity) {
  const text = exact(price).toFixed()
  return /\.\d\d/.test(text) ? text : exact(price).toFixed(2)
}

/** Whole pieces. */
export const roundingFun = (quantity: Quantity) => cut(quantity, 0).toNumber()
