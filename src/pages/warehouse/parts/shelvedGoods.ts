// What lies on positions: fabrics and trims, garments and packaging, each with the actions that know them.
import {
  depotConfigFind,
  depotPositionListMajor,
  depotPositionListMaterial,
  findMajorStock,
  findProductStock,
} from '@/api/warehouse/depotApi'
import type { ScannedCode } from '@/domain/codes/scannedCode'
import { asId, type Id } from '@/domain/id'
import { isSameCode } from '@/domain/options'
import { receiveWays } from '@/domain/styles/materials/material'
import { defectNames, isDefect, kindIn } from '@/domain/warehouse/defects'
import { goodsFamilies, type GoodsFamily } from '@/domain/warehouse/goods'
import type { PlacedStrip, ToldGoods } from '@/domain/warehouse/positions'
import { everyRow } from '@/utils/lists'
import { garmentOn, materialOn, packagingOn } from './labelledGoods'

export interface ShelvedGoods {
  /** How the ids of its goods are called. */
  idName: 'templateId' | 'skuId' | 'materialId'
  /** The goods that a label names; nothing for other labels. */
  goodsOn: (label: ScannedCode) => Promise<Id | undefined>
  /** All positions where they lie. */
  placesOf: (goods: Id) => Promise<PlacedStrip[]>
  /** What the user reads when there are none. */
  nowhere: string
  /** What lies on some positions: of all goods, or of one. */
  stockOn: (positions: readonly Id[], goods?: Id) => Promise<PlacedStrip[]>
}

/** What has a strip's id is a strip. */
function placed(depotType: GoodsFamily, row: ToldGoods): PlacedStrip {
  const majorStripId = row.majorStripId ?? row.majorsStripId
  const receiveWay = row.receiveWay ?? (majorStripId ? receiveWays.strips : receiveWays.quantity)
  return { ...row, depotType, majorStripId, receiveWay }
}

/** A SKU's good pieces first; its defects are goods of their own, which their depot tells. */
async function garments(skuId: Id, depotDetailId: string) {
  const [rows, config] = await Promise.all([findProductStock({ skuId, depotDetailId }), depotConfigFind()])
  return rows
    .map((row) => {
      const type = kindIn(row.depotId, config)
      const code = isDefect(type) ? `${row.code}（${defectNames[type]}）` : row.code
      return { ...placed(goodsFamilies.garments, row), type, code }
    })
    .sort((one, other) => one.type - other.type)
}

async function packaging(refId: Id, depotDetailId: Id) {
  const rows = await everyRow((paging) => depotPositionListMaterial({ refId, depotDetailId, ...paging }), 200)
  return rows.map((row) => ({ ...placed(goodsFamilies.packaging, row), materialId: row.refId }))
}

async function materials(templateId: Id) {
  const rows = await everyRow((paging) => depotPositionListMajor({ templateId, ...paging }), 200)
  return rows.map((row) => ({ ...placed(goodsFamilies.materials, row), templateId: asId(templateId) }))
}

/** The goods among those that lie there. A label may be older than the merge of their stock with another one. */
export async function findNamed<Row extends PlacedStrip>(
  { idName, placesOf }: Pick<ShelvedGoods, 'idName' | 'placesOf'>,
  id: Id,
  there: readonly Row[],
) {
  const named = there.find((row) => isSameCode(row[idName], id))
  if (named || !there.length) return named
  const places = await placesOf(id)
  return there.find(({ goodsStockId }) => places.some((place) => place.goodsStockId === goodsStockId))
}

export const shelvedGoods: Record<GoodsFamily, ShelvedGoods> = {
  0: {
    idName: 'skuId',
    goodsOn: garmentOn,
    placesOf: (skuId) => garments(skuId, ''),
    nowhere: '未在仓库中查询到当前成品',
    stockOn: (positions, skuId = '') => garments(skuId, positions.join()),
  },
  2: {
    idName: 'templateId',
    goodsOn: materialOn,
    placesOf: materials,
    nowhere: '未在仓库中查询到当前物料',
    async stockOn(positions, templateId = '') {
      const rows = await findMajorStock({ templateId, depotDetailId: positions.join() })
      return rows.map((row) => placed(goodsFamilies.materials, row))
    },
  },
  4: {
    idName: 'materialId',
    goodsOn: packagingOn,
    placesOf: (refId) => packaging(refId, ''),
    nowhere: '未在仓库中查询到当前包材',
    stockOn: async (positions, materialId = '') =>
      (await Promise.all(positions.map((id) => packaging(materialId, id)))).flat(),
  },
}
