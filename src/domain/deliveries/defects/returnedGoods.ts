// Goods that came back to the factory: what it signs for, and the steps that it does again.
import { sumBy } from '../../arithmetic'
import type { Id } from '../../id'
import { isPositiveAmount } from '../../numberRules'
import { tooMuch } from '../../production/rework'
import type { ReturnLine } from './returnNote'

export const returnedPieces = (lines: readonly ReturnLine[]) => sumBy(lines, 'returnQuantity')

/** The lines of each SKU, by the company's code or by what the factory calls it. */
export function returnedSkus(lines: readonly ReturnLine[], key: 'code' | 'factorySkuId') {
  const groups = new Map<unknown, ReturnLine[]>()
  for (const line of lines) groups.set(line[key], [...(groups.get(line[key]) ?? []), line])
  return [...groups.values()].map((detail) => {
    const [{ code, factorySkuId, factoryCategoryId }] = detail
    return { code, factorySkuId, factoryCategoryId, detail, quantity: returnedPieces(detail) }
  })
}

export interface StepAgain {
  name: string
  price: Id
  memo: string
}

/** Why the steps of the SKUs can't be ordered. */
export function faultInStepsAgain(stepsOfSkus: readonly (readonly StepAgain[])[]) {
  for (const { price } of stepsOfSkus.flat()) {
    if (!isPositiveAmount(price)) return isPositiveAmount.message
    if (Number(price) >= 1000) return tooMuch
  }
  if (stepsOfSkus.some((steps) => !steps.length)) return '选择工序，进行返工'
}
