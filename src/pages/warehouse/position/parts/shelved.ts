// The lists of what lies on positions.
import {
  depotPositionListMajor,
  depotPositionListMaterial,
  depotPositionListProduct,
  positionClearingByQuantity,
  positionClearingByStrip,
} from '@/api/stockApi'
import type { PlacedGoods } from '@/domain/warehouse/stock'
import type { ClearingStep, StockList } from './stockList'

const placeOf = ({ goodsStockId, depotId, depotDetailId }: PlacedGoods) => ({ goodsStockId, depotId, depotDetailId })

/** 0 garments, 1 fabrics and trims, 2 packaging: not the codes of their families. */
const clearing = (type: 0 | 1 | 2): ClearingStep[] => [
  { lineOf: (row) => row.receiveWay === 0 && placeOf(row), act: positionClearingByStrip },
  {
    lineOf: (row) => row.receiveWay !== 0 && row.number !== 0 && { ...placeOf(row), type },
    act: positionClearingByQuantity,
  },
]

const place = [
  ['position', '仓位'],
  ['depotName', '仓库名'],
] as const

export const shelvedGarments: StockList = {
  family: 0,
  load: depotPositionListProduct,
  line: { name: 'categoryNum', placeholder: '请输入款式编号' },
  texts: [['code', '商品编码'], ...place],
  present: 'notIncludeZero',
  clearRight: 'goodsStockCheckPositionClearingProduct',
  clearing: clearing(0),
}

export const shelvedMaterials: StockList = {
  family: 2,
  load: depotPositionListMajor,
  line: { name: 'code', placeholder: '请输入商品编号' },
  texts: [['categoryNum', '入库款式编号'], ['orderId', '入库采购单号'], ...place],
  present: 'notIncludeZero',
  clearRight: 'goodsStockCheckPositionClearingMajor',
  clearing: clearing(1),
}

export const shelvedPackaging: StockList = {
  family: 4,
  load: depotPositionListMaterial,
  line: { name: 'code', placeholder: '请输入商品编码' },
  texts: place,
  present: 'notIncludeZero',
  clearRight: 'goodsStockCheckPositionClearingMaterial',
  clearing: clearing(2),
}
