// The lists of what lies on positions.
import {
  depotPositionListMajor,
  depotPositionListMaterial,
  depotPositionListProduct,
  positionClearingByQuantity,
  positionClearingByStrip,
} from '@/api/warehouse/stockApi'
import type { CodeOf } from '@/domain/options'
import { receiveWays } from '@/domain/styles/materials/material'
import { goodsFamilies } from '@/domain/warehouse/goods'
import type { PlacedGoods } from '@/domain/warehouse/positions'
import { checkedGoods } from '@/domain/warehouse/stockCheck'
import type { ClearingStep, StockList } from './stockList'

/**
 * Picks the three ids out of a row, so that its other fields are not sent along. Shelved goods are
 * named by their position too, unlike the incoming ones, where the stock id is enough.
 */
const placeOf = ({ goodsStockId, depotId, depotDetailId }: PlacedGoods) => ({ goodsStockId, depotId, depotDetailId })

/**
 * Builds both steps for one kind of goods. `receiveWay` decides between them, not the strip
 * number: a row received as strips goes to the first step, any other to the second.
 */
const clearing = (type: CodeOf<typeof checkedGoods>): ClearingStep[] => [
  { lineOf: (row) => row.receiveWay === receiveWays.strips && placeOf(row), act: positionClearingByStrip },
  {
    // A row of 0 that is not in strips falls through both steps and is left out. With 3 pieces it
    // gives the three ids and `type`, which the strip step does without.
    lineOf: (row) => row.receiveWay !== receiveWays.strips && row.number !== 0 && { ...placeOf(row), type },
    act: positionClearingByQuantity,
  },
]

/**
 * `as const` keeps the names as literals, as `texts` requires. Without it they would widen to
 * `string` and the lists below would not compile.
 */
const place = [
  ['position', '仓位'],
  ['depotName', '仓库名'],
] as const

export const shelvedGarments: StockList = {
  family: goodsFamilies.garments,
  load: depotPositionListProduct,
  line: { name: 'categoryNum', placeholder: '请输入款式编号' },
  texts: [['code', '商品编码'], ...place],
  present: 'notIncludeZero',
  clearRight: 'goodsStockCheckPositionClearingProduct',
  clearing: clearing(checkedGoods.garments),
}

export const shelvedMaterials: StockList = {
  family: goodsFamilies.materials,
  load: depotPositionListMajor,
  line: { name: 'code', placeholder: '请输入商品编号' },
  texts: [['categoryNum', '入库款式编号'], ['orderId', '入库采购单号'], ...place],
  present: 'notIncludeZero',
  clearRight: 'goodsStockCheckPositionClearingMajor',
  clearing: clearing(checkedGoods.materials),
}

export const shelvedPackaging: StockList = {
  family: goodsFamilies.packaging,
  load: depotPositionListMaterial,
  line: { name: 'code', placeholder: '请输入商品编码' },
  texts: place,
  present: 'notIncludeZero',
  clearRight: 'goodsStockCheckPositionClearingMaterial',
  clearing: clearing(checkedGoods.packaging),
}
