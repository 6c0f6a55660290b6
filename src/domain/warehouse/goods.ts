// What is stocked, of whatever family.
import type { Quantity } from '../arithmetic'
import { faultInNumber, isPositiveWhole, isSome } from '../numberRules'
import type { CodeOf } from '../options'
import type { receiveWays } from '../styles/materials/material'
import { isIndivisible, units } from './units'

/** Depots, their positions and their stock belong to one. The materials are fabrics and trims. */
export const goodsFamilies = { garments: 0, materials: 2, packaging: 4 } as const
export type GoodsFamily = CodeOf<typeof goodsFamilies>

/** Garments and packaging are whole pieces, fabrics and trims may be measured. */
export const isInPieces = (family: GoodsFamily) => family !== goodsFamilies.materials

/** Why so much can't come in; `none` is for a figure that is missing. */
export const faultInAmount = (quantity: Quantity, none: string, unit: number = units.pieces) =>
  isSome(quantity) ? faultInNumber(isIndivisible(unit) ? isPositiveWhole : isSome, quantity) : none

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
