// Spoilt garments are stocked and kept apart from the good ones of the same SKU.
import type { Id } from '../codes/scannedCode'
import { isSameCode } from '../options'
import type { StateLabel } from '../states'
import { goodsKinds, type DefectKind, type DepotConfig } from './stock'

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
