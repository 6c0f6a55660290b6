// What is stocked, of whatever family.
import type { Quantity } from '../arithmetic'
import { faultInNumber, isPositiveWhole, isSome, isUnsigned, isWhole } from '../numberRules'
import type { CodeOf } from '../options'
import type { receiveWays } from '../styles/materials/material'
import { isIndivisible, units } from './units'

/** Depots, their positions and their stock belong to one. The materials are fabrics and trims. */
export const goodsFamilies = { garments: 0, materials: 2, packaging: 4 } as const
export type GoodsFamily = CodeOf<typeof goodsFamilies>

/** Garments are whole pieces; of all else the unit tells. */
export const isInPieces = ({ depotType, unit }: { depotType: GoodsFamily; unit?: number }) =>
  depotType === goodsFamilies.garments || isIndivisible(unit)

/** What can be counted of it: nothing, too. */
export const countRule = (unit?: number) => (isIndivisible(unit) ? isWhole : isUnsigned)

/** What can come in or leave. Garments tell no unit. */
export const amountRule = (unit: number = units.pieces) => (isIndivisible(unit) ? isPositiveWhole : isSome)

/** Why so much can't come in; `none` is for a figure that is missing. */
export const faultInAmount = (quantity: Quantity, none: string, unit?: number) =>
  isSome(quantity) ? faultInNumber(amountRule(unit), quantity) : none

/** Spoilt garments are stocked apart from the others, by where they were found. */
export const goodsKinds = { sound: 0, sampleDefects: 3, tailDefects: 4 } as const
export type GoodsKind = CodeOf<typeof goodsKinds>
export type DefectKind = Exclude<GoodsKind, typeof goodsKinds.sound>

/** What is stocked, told alike for all families. */
export interface StockedThing {
  goodsStockId: number
  depotType: GoodsFamily
  /** The SKU, the fabric or trim, or the packaging; once more under its own name. */
  refId: number
  skuId?: number
  templateId?: number
  materialId?: number
  code: string
  img: string
  unit: number
  receiveWay: CodeOf<typeof receiveWays>
  /** One of `materialTypes`, of `packagingTypes`, or of `goodsKinds`. */
  type?: number
  categoryNum?: string
  color?: string
  size?: string
  part?: string
  supplierName?: string
  classId?: number
  className?: string
}
