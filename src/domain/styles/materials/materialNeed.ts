// How much material garments need, and how many garments a material makes.
import { accAdd, accDiv, accSub, keepTwoDecimal, Mul, roundingFun, type Quantity } from '../../arithmetic'
import { isCounted, isKilograms, metresPerYard, units } from '../../warehouse/units'

interface Material {
  /** What one garment takes: metres, or pieces of what is counted. */
  consumption?: Quantity
  /** Metres in one kilogram. */
  outNumber?: Quantity
}

const metresPer = (unit: number, { outNumber }: Material) =>
  isKilograms(unit) ? outNumber : unit === units.yards ? metresPerYard : 1

/** To the next hundredth, so that the material suffices. */
const enough = (quantity: number) => -keepTwoDecimal(-quantity)

/** The garments that an order notice's total makes. */
export const orderNoticeDoNumber = (material: Material & { totalNum?: Quantity }, unit: number) =>
  roundingFun(accDiv(Mul(material.totalNum, metresPer(unit, material)), material.consumption))

/** The total that an order notice's garments need. */
export const orderNoticeTotalNum = (material: Material & { doNumber?: Quantity }, unit: number) =>
  enough(accDiv(Mul(material.doNumber, material.consumption), metresPer(unit, material)))

interface PurchaseLine extends Material {
  /** The garments to be made. */
  count: Quantity
  stripNum: Quantity
  /** What each strip weighs too much, or the part of each metre that can be used. */
  spaceDifference: Quantity
  /** Percent that the washed fabric loses. */
  shrinkRate: Quantity
}

/** How much to buy for the garments of a purchase line. */
export function calculateSuggestNumJs(line: PurchaseLine, unit: number) {
  const { count, consumption, shrinkRate, stripNum, spaceDifference } = line
  const used = Mul(count, consumption)
  if (isCounted(unit)) return enough(used)
  const unwashed = accDiv(used, accSub(1, accDiv(shrinkRate, 100)))
  const bought = accDiv(unwashed, metresPer(unit, line))
  return enough(
    isKilograms(unit) ? accAdd(bought, Mul(stripNum, spaceDifference)) : accDiv(bought, Number(spaceDifference) || 1),
  )
}
