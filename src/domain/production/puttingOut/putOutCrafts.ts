// The special processes that are put out with a style's steps, each to its own factory.
import { sumBy, type Quantity } from '../../arithmetic'
import { faultInNumber, isSome, isTyped, isUnsigned } from '../../numberRules'
import { isSameCode } from '../../options'
import type { ShownCraft } from '../../styles/steps'
import type { PutOutCraft } from './puttingOut'

export interface CraftRow extends ShownCraft {
  /** How much of it is put out, in its unit. */
  quantity: number | string
  check: boolean
}

const everywhere = '默认全部'

/** Never above what was reviewed; that price holds alone when it is for another unit. */
function priceOf({ price, examinePrice, unit, examineUnit }: ShownCraft) {
  if (!Number(examinePrice)) return price
  return isSameCode(unit, examineUnit) ? Math.min(Number(price), Number(examinePrice)) : examinePrice
}

/** Those in use that have a price of their own; what was put out before begins with its factory and quantity. */
export function craftRows(crafts: ShownCraft[], before: PutOutCraft[]): CraftRow[] {
  const earlier = new Map(before.map((each) => [each.id, each]))
  return crafts
    .filter(({ id, isEnable }) => isEnable === 1 && earlier.get(id)?.isPriceIncluded !== 1)
    .sort((one, other) => one.type - other.type)
    .map((craft) => {
      const { factoryId, outNumber } = earlier.get(craft.id) ?? {}
      const again = factoryId && outNumber ? { factoryId, quantity: outNumber } : { quantity: '' }
      return {
        ...craft,
        part: craft.part || everywhere,
        categoryColor: craft.categoryColor || everywhere,
        price: priceOf(craft),
        check: true,
        ...again,
      }
    })
}

export const tickedCrafts = (crafts: CraftRow[]) => crafts.filter(({ check }) => check)

export function faultInCrafts(crafts: CraftRow[]) {
  for (const { price, examinePrice, quantity } of tickedCrafts(crafts)) {
    if (!isSome(price)) return '请填写工艺工序中的单价'
    if (!Number(examinePrice)) return '没有审核单价的工艺工序不能外发'
    const fault = isTyped(quantity) && faultInNumber(isUnsigned, quantity, '工艺外发数量')
    if (fault) return fault
  }
}

/** Bought material that a craft is paid by, with what is still to come into stock of it. */
export interface CraftMaterial {
  img: string
  part: string
  /** A code of `partTypeFun`. */
  type: number
  color: string
  unit: number
  templateName: string
  actualNum: number
  shouldEntryMeter: number
  shouldEntryMa: number
  shouldEntryKg: number
  /** Joined by ",". */
  stepName: string
}

type Measured = 'shouldEntryMeter' | 'shouldEntryMa' | 'shouldEntryKg' | 'actualNum'

export const sumOf = (materials: CraftMaterial[], name: Measured) => sumBy(materials, name)

const byUnit: Measured[] = ['shouldEntryKg', 'shouldEntryMeter', 'shouldEntryMa', 'shouldEntryKg']

/** Fabric is measured; its crafts can be counted by it. */
export const isMeasured = ({ type, unit }: Pick<CraftRow, 'type' | 'unit'>) => type === 4 && unit < byUnit.length

export const quantityBy = (materials: CraftMaterial[], unit: Quantity) =>
  sumOf(materials, byUnit[Number(unit)] ?? 'actualNum')
