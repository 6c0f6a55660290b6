import type { Id } from '@/domain/id'
import type { GoodsFamily } from '@/domain/warehouse/goods'
import type {
  Depot,
  DepotConfig,
  Place,
  PlacedGoods,
  PlacedStrip,
  Position,
  StoredStrip,
} from '@/domain/warehouse/positions'
import type { SequencedStrip } from '@/domain/warehouse/purchases/strip'
import type {
  MaterialStock,
  MaterialStockFilter,
  PackagingStock,
  PackagingStockFilter,
  ProductStock,
} from '@/domain/warehouse/stock'
import { type Paging, query } from '../../action'

/** A stock item at a place. */
interface StockAt {
  id: Id
  depotId: Id
  depotDetailId: Id
}

interface StockedMaterial {
  id: number
  templateName: string
  templateId: number
  receiveWay: 0 | 1
}

export const depotConfigFind = query<object, DepotConfig>('depot/depotConfigFind')
export const depotDetailList = query<{ depotId: Id; type: 0 } & Paging, Position[]>('depot/depotDetailList')
export const depotDetailMajorList = query<{ templateId: Id; part: string }, Position[]>('depot/depotDetailMajorList')
export const depotPositionListMajor = query<{ templateId?: Id; depotDetailId?: Id } & Paging, PlacedGoods[]>(
  'depot/depotPositionListMajor',
  { rows: true },
)
export const depotPositionListMaterial = query<{ refId?: Id; depotDetailId?: Id } & Paging, PlacedGoods[]>(
  'depot/depotPositionListMaterial',
  { rows: true },
)
export const findMajorStock = query<{ templateId: Id; depotDetailId: Id }, PlacedStrip[]>('depot/findMajorStock', {
  rows: true,
})
export const findMaterialStock = query<{ materialId: Id; depotDetailId: Id }, PlacedGoods[]>(
  'depot/findMaterialStock',
  {
    rows: true,
  },
)
export const findProductStock = query<{ skuId: Id; depotDetailId: Id }, PlacedGoods[]>('depot/findProductStock', {
  rows: true,
})
export const getDepotDetail = query<{ id: Id; type: GoodsFamily }, (Position & { depotName: string }) | null>(
  'depot/getDepotDetail',
)
export const getStoredQuantity = query<StockAt, number>('depot/getStoredQuantity')
export const goodsListDepot = query<{ depotDetailId: Id } & Paging, PlacedGoods[]>('depot/goodsListDepot', {
  rows: true,
})
export const goodsStockListDepotDetail = query<{ depotId: Id; goodStockId?: Id }, Position[]>(
  'depot/goodsStockListDepotDetail',
  { rows: true },
)
export const goodsStockListDepots = query<{ goodStockId?: Id }, Pick<Depot, 'id' | 'name'>[]>(
  'depot/goodsStockListDepots',
  { rows: true },
)
export const goodsStockListGoods = query<{ templateName: string; id: Id }, StockedMaterial[]>(
  'depot/goodsStockListGoods',
  { rows: true },
)
export const goodsStockListMaterialGoods = query<
  { templateName: string; refId: Id },
  Pick<StockedMaterial, 'id' | 'templateName'>[]
>('depot/goodsStockListMaterialGoods', { rows: true })
export const goodsStockMajorsList = query<{ refId: Id } & Partial<MaterialStockFilter> & Paging, MaterialStock[]>(
  'depot/goodsStockMajorsList',
)
export const listDepotDetailForMaterial = query<object, Position[]>('depot/listDepotDetailForMaterial', { rows: true })
export const listDepotPosition = query<{ depotDetailId: Id } & Partial<Paging>, (Place & Pick<Depot, 'depotType'>)[]>(
  'depot/listDepotPosition',
  { rows: true },
)
export const listStoredStrip = query<StockAt, StoredStrip[]>('depot/listStoredStrip', { rows: true })
export const listWholeMajor = query<{ depotDetailId: Id } & Paging, PlacedStrip[]>('depot/listWholeMajor', {
  rows: true,
})
export const majorsSearchList = query<
  { templateName: string; isEnable?: 0; notIncludeZero?: 0 } & Paging,
  (MaterialStock & { supplier: number })[]
>('depot/majorsSearchList')
export const productDepotDetail = query<{ skuId: Id }, PlacedGoods[]>('depot/productDepotDetail', { rows: true })
export const productInferiorListStock = query<{ categoryNum: string; type: 0 } & Paging, ProductStock[]>(
  'depot/productInferiorListStock',
  { rows: true },
)
export const productListStock = query<{ categoryNum: string; type: 0 } & Paging, ProductStock[]>(
  'depot/productListStock',
  { rows: true },
)
export const productWeibuListStock = query<{ categoryNum: string; type: 0 } & Paging, ProductStock[]>(
  'depot/productWeibuListStock',
  { rows: true },
)
export const queryPurchaseInfo = query<{ num: string }, SequencedStrip | null>('depot/queryPurchaseInfo')
export const stockMaterialList = query<PackagingStockFilter & Paging, PackagingStock[]>('depot/stockMaterialList')
