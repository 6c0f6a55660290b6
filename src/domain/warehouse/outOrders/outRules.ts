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

export const isOutType = (code: string): code is OutType => code in outRules

/** The types that issue such goods. */
const outTypesOf = (goods: GoodsFamily) =>
  (Object.keys(outRules) as OutType[]).filter((type) => outRules[type].goods === goods)

const names = Object.entries(outRules).map(([value, { name: label }]) => ({ value, label }))
const exchanges = ['4', '6', '8'].map((value) => ({ value, label: '采购换货' }))

/** What an out order is for. Its first types, up to 8, are known as texts only. */
export const outStockType = optionTable(
  [...names, ...exchanges],
  (value, code) => value === code || (Number(code) > 8 && value === String(code)),
)

export const outTypeOptions = (goods: GoodsFamily) =>
  outTypesOf(goods).map((value) => ({ value, label: outRules[value].name }))
