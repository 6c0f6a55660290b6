// One record for each type of out order.
import { optionTable } from '../../options'
import { goodsFamilies, type GoodsFamily } from '../goods'
import { garmentOut } from './garmentOut'
import type { LineRules, OutRules } from './issuing'
import { materialOut } from './materialOut'
import type { ListedOutOrder, OutType } from './outOrder'
import { packagingOut } from './packagingOut'

/** The types whose lines are of materials or packaging. */
export type LineType = keyof typeof materialOut | keyof typeof packagingOut

export type LineOrder = ListedOutOrder & { type: LineType }

export const lineRules: Record<LineType, LineRules> = { ...materialOut, ...packagingOut }

export const isPackaging = (type: LineType) => lineRules[type].goods === goodsFamilies.packaging

export const outRules: Record<OutType, OutRules> = { ...lineRules, ...garmentOut }

export const isOutType = (code: number): code is OutType => code in outRules

const outTypeCodes = Object.keys(outRules).map(Number) as OutType[]

/** The types that issue such goods. */
const outTypesOf = (goods: GoodsFamily) => outTypeCodes.filter((type) => outRules[type].goods === goods)

const names = outTypeCodes.map((value) => ({ value, label: outRules[value].name }))
const exchanges = [4, 6, 8].map((value) => ({ value, label: '采购换货' }))

/** What an out order is for. */
export const outStockType = optionTable<{ value: number; label: string }>([...names, ...exchanges])

export const outTypeOptions = (goods: GoodsFamily) =>
  outTypesOf(goods).map((value) => ({ value, label: outRules[value].name }))
