// What lies on positions: fabrics and trims, garments and packaging, each with the actions that know them.
import {
  depotPositionListMajor,
  depotPositionListMaterial,
  findMajorStock,
  findMaterialStock,
  findProductStock,
} from '@/api/warehouse/depotApi'
import type { ScannedCode } from '@/domain/codes/scannedCode'
import type { Id } from '@/domain/id'
import { isSameCode } from '@/domain/options'
import { defectNames, isDefect } from '@/domain/warehouse/defects'
import type { GoodsFamily } from '@/domain/warehouse/goods'
import type { PlacedGoods, PlacedStrip } from '@/domain/warehouse/positions'
import { garmentOn, materialOn, packagingOn } from './labelledGoods'

export interface ShelvedGoods {
  /** How the ids of its goods are called. */
  idName: 'templateId' | 'skuId' | 'materialId'
  /** The goods that a label names; nothing for other labels. */
  goodsOn: (label: ScannedCode) => Promise<Id | undefined>
  /** All positions where they lie. */
  placesOf: (goods: Id) => Promise<PlacedGoods[]>
  /** What the user reads when there are none. */
  nowhere: string
  /** What lies on some positions: of all goods, or of one. */
  stockOn: (positions: readonly Id[], goods?: Id) => Promise<PlacedStrip[]>
}

/** A SKU's good pieces first; its defects are goods of their own. */
export const toldApart = <Row extends PlacedGoods>(rows: Row[]) =>
  rows
    .map((row) => (isDefect(row.type) ? { ...row, code: `${row.code}（${defectNames[row.type]}）` } : row))
    .sort((one, other) => Number(one.type ?? 0) - Number(other.type ?? 0))

/** The goods among those that lie there. A label may be older than the merge of their stock with another one. */
export async function findNamed<Row extends PlacedGoods>(
  { idName, placesOf }: Pick<ShelvedGoods, 'idName' | 'placesOf'>,
  id: Id,
  there: readonly Row[],
) {
  const named = there.find((row) => isSameCode(row[idName], id))
  if (named || !there.length) return named
  const places = await placesOf(id)
  return there.find(({ goodsStockId }) => places.some((place) => place.goodsStockId === goodsStockId))
}

const firstPage = { currentPage: 1, pageSize: 200 }

export const shelvedGoods: Record<GoodsFamily, ShelvedGoods> = {
  0: {
    idName: 'skuId',
    goodsOn: garmentOn,
    placesOf: (skuId) => findProductStock({ skuId, depotDetailId: '' }).then(toldApart),
    nowhere: '未在仓库中查询到当前成品',
    stockOn: (positions, skuId = '') => findProductStock({ skuId, depotDetailId: positions.join() }).then(toldApart),
  },
  2: {
    idName: 'templateId',
    goodsOn: materialOn,
    placesOf: (templateId) => depotPositionListMajor({ templateId, ...firstPage }),
    nowhere: '未在仓库中查询到当前物料',
    stockOn: (positions, templateId = '') => findMajorStock({ templateId, depotDetailId: positions.join() }),
  },
  4: {
    idName: 'materialId',
    goodsOn: packagingOn,
    placesOf: (refId) => depotPositionListMaterial({ refId, depotDetailId: '', ...firstPage }),
    nowhere: '未在仓库中查询到当前包材',
    stockOn: (positions, materialId = '') => findMaterialStock({ materialId, depotDetailId: positions.join() }),
  },
}
