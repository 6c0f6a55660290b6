// Goods go from positions to another one of their family.
import { isAmount, isWhole } from '../numberRules'
import { optionTable } from '../options'
import { goodsFamilies, isInPieces } from './goods'
import type { OffShelfRow } from './offShelf'

export const positionFamily = optionTable([
  { value: goodsFamilies.garments, label: '成品仓位' },
  { value: goodsFamilies.materials, label: '物料仓位' },
  { value: goodsFamilies.packaging, label: '包材仓位' },
])

/** Why these can't move. All that lies there can, however it was measured. */
export function faultInMove(rows: readonly OffShelfRow[], nothing = '请填写移入数量') {
  const parts = rows.filter(({ shelvesNumber, number }) => shelvesNumber !== number)
  if (!parts.every(({ shelvesNumber }) => isAmount(shelvesNumber))) return '请输入保留两位小数的值'
  if (parts.some((part) => isInPieces(part) && !isWhole(part.shelvesNumber))) return isWhole.message
  if (rows.some(({ shelvesNumber, number }) => Number(shelvesNumber) > number)) return '移出数量不能大于仓库数量'
  if (!rows.some(({ shelvesNumber }) => Number(shelvesNumber))) return nothing
}
