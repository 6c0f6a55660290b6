/*
 * Turns the warehouse's reading endpoints under `depot/` into typed functions, built by `query`
 * from a path, the shape sent and the shape answered. Nothing is kept between calls here. The
 * types are gone at run time, so an answer of another shape passes unnoticed until its fields are
 * used. Several names, such as `depotPositionListMajor` and `stockMaterialList`, are exported by
 * `stockApi.ts` too, with other paths: the import decides which endpoint is asked.
 */
import type { Id } from '@/domain/id'
import type { GoodsFamily } from '@/domain/warehouse/goods'
import type {
  Depot,
  DepotConfig,
  Place,
  PlacedGoods,
  Position,
  PositionChoice,
  StoredStrip,
  ToldGoods,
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

/**
 * `goodsStockListGoods` answers this whole shape; `goodsStockListMaterialGoods` promises just
 * `id`, `templateName` and `unit`.
 */
interface StockedMaterial {
  id: number
  templateName: string
  templateId: number
  receiveWay: 0 | 1
  /** Without it fractions are taken. */
  unit?: number
}

export const depotConfigFind = query<object, DepotConfig>('depot/depotConfigFind')
/**
 * `type` has the literal type 0, so it must be passed, and another number does not compile.
 */
export const depotDetailList = query<{ depotId: Id; type: 0 } & Paging, PositionChoice[]>('depot/depotDetailList')
export const depotDetailMajorList = query<{ templateId: Id; part: string }, PositionChoice[]>(
  'depot/depotDetailMajorList',
)
/**
 * Both ids are optional, so a call that names neither compiles as well; `findMajorStock` demands
 * both.
 */
export const depotPositionListMajor = query<{ templateId?: Id; depotDetailId?: Id } & Paging, ToldGoods[]>(
  'depot/depotPositionListMajor',
  { rows: true },
)
export const depotPositionListMaterial = query<
  { refId?: Id; depotDetailId?: Id } & Paging,
  (ToldGoods & { refId: number })[]
>('depot/depotPositionListMaterial', { rows: true })
export const findMajorStock = query<{ templateId: Id; depotDetailId: Id }, ToldGoods[]>('depot/findMajorStock', {
  rows: true,
})
/**
 * Differs from its two neighbours in the key of its first id. `Id` is one type for all three, so a
 * sku's id given as `materialId` is not caught.
 */
export const findMaterialStock = query<{ materialId: Id; depotDetailId: Id }, ToldGoods[]>('depot/findMaterialStock', {
  rows: true,
})
export const findProductStock = query<{ skuId: Id; depotDetailId: Id }, ToldGoods[]>('depot/findProductStock', {
  rows: true,
})
/**
 * The answer may be null, which has to be ruled out before `depotName` is read.
 */
export const getDepotDetail = query<{ id: Id; type: GoodsFamily }, (Position & { depotName: string }) | null>(
  'depot/getDepotDetail',
)
export const getStoredQuantity = query<StockAt, number>('depot/getStoredQuantity')
export const goodsListDepot = query<{ depotDetailId: Id } & Paging, Pick<PlacedGoods, 'depotId' | 'depotType'>[]>(
  'depot/goodsListDepot',
  { rows: true },
)
/**
 * The key is `goodStockId`; `listOnOffDetail` in `stockApi.ts` spells its own `goodsStockId`, so a
 * filter can't be carried over unchanged.
 */
export const goodsStockListDepotDetail = query<{ depotId: Id; goodStockId?: Id }, PositionChoice[]>(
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
  Pick<StockedMaterial, 'id' | 'templateName' | 'unit'>[]
>('depot/goodsStockListMaterialGoods', { rows: true })
export const goodsStockMajorsList = query<{ refId: Id } & Partial<MaterialStockFilter> & Paging, MaterialStock[]>(
  'depot/goodsStockMajorsList',
)
export const listDepotDetailForMaterial = query<object, PositionChoice[]>('depot/listDepotDetailForMaterial', {
  rows: true,
})
/**
 * Paging may be left out here, unlike in `goodsListDepot`.
 */
export const listDepotPosition = query<{ depotDetailId: Id } & Partial<Paging>, (Place & Pick<Depot, 'depotType'>)[]>(
  'depot/listDepotPosition',
  { rows: true },
)
export const listStoredStrip = query<StockAt, StoredStrip[]>('depot/listStoredStrip', { rows: true })
export const listWholeMajor = query<{ depotDetailId: Id } & Paging, ToldGoods[]>('depot/listWholeMajor', {
  rows: true,
})
/**
 * The two flags can be 0 or absent; 1 does not compile.
 */
export const majorsSearchList = query<
  { templateName: string; isEnable?: 0; notIncludeZero?: 0 } & Paging,
  (MaterialStock & { supplier: number })[]
>('depot/majorsSearchList')
export const productDepotDetail = query<{ skuId: Id }, Place[]>('depot/productDepotDetail', { rows: true })
/**
 * This and the next two queries share their types and differ in the path, so a mix-up compiles.
 */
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
