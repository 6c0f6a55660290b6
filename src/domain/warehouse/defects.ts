// Spoilt garments are stocked and kept apart from the good ones of the same SKU.
import type { Id } from '../id'
import { isSameCode, optionTable } from '../options'
import type { StateLabel } from '../states'
import { goodsKinds, type DefectKind, type GoodsKind } from './goods'
import type { DepotConfig } from './positions'

export const defectNames: Record<DefectKind, string> = {
  [goodsKinds.sampleDefects]: '样衣次品',
  [goodsKinds.tailDefects]: '尾部次品',
}

export const isDefect = (kind?: number): kind is DefectKind => kind !== undefined && kind in defectNames

/** Marks it among good pieces. */
export const defectState = (kind?: number): StateLabel | undefined =>
  isDefect(kind) ? [defectNames[kind], 'refused'] : undefined

const homes = {
  [goodsKinds.sampleDefects]: 'inferiorSample',
  [goodsKinds.tailDefects]: 'inferiorWeibu',
} as const

/** Why garments of a kind can't lie in a depot, where the company has set one for defects. */
export function faultInDepot(kind: number | undefined, depotId: Id, config: DepotConfig) {
  if (!isDefect(kind)) {
    const isForDefects = isSameCode(depotId, config.inferiorSample) || isSameCode(depotId, config.inferiorWeibu)
    return isForDefects && !isSameCode(depotId, config.purchaseProduct) ? '次品仓库的仓位不能放正品' : undefined
  }
  const home = config[homes[kind]]
  if (home && !isSameCode(depotId, home)) return `只能扫设置的${defectNames[kind]}默认仓库的仓位`
}

/** What the garments in a depot are. */
export function kindIn(depotId: Id, config: DepotConfig | null): GoodsKind {
  if (!config || isSameCode(depotId, config.purchaseProduct)) return goodsKinds.sound
  const kinds = [goodsKinds.sampleDefects, goodsKinds.tailDefects]
  return kinds.find((kind) => isSameCode(depotId, config[homes[kind]])) ?? goodsKinds.sound
}

/** Where garments wait, by what they are. */
export const incomingDepot = optionTable([
  { value: goodsKinds.sound, label: '(成品)进货仓' },
  { value: goodsKinds.sampleDefects, label: '(样衣次品)进货仓' },
  { value: goodsKinds.tailDefects, label: '(尾部次品)进货仓' },
])

/** A SKU whose defects are counted by their tags. */
export interface CountedDefect {
  skuId: number
  code: string
  img: string
  color: string
  size: string
  classId: number | ''
  /** The purchase order that it was made for, if one was named. */
  purchaseOrder?: number
}
