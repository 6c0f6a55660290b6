/*
 * Binds endpoints for stock, shelf positions, stock checks and entry bills to typed functions.
 * What is read goes through `query`, `get` or `getWhole`; what changes something goes through
 * `post`, whose typed calls answer null, so new quantities have to be read again afterwards. Many
 * posts carry their rows as one string, which the compiler can't look into: a wrong field inside
 * it compiles. The functions share no state here.
 */
import type { Id } from '@/domain/id'
import type { ListedPackaging } from '@/domain/styles/materials/packaging'
import type { Sku } from '@/domain/styles/style'
import type { FoundSku } from '@/domain/styles/styleLookup'
import type { LedgerEntry, LedgerFilter } from '@/domain/warehouse/ledger'
import type { PlacedGoods, PlacedGoodsFilter, PositionChoice } from '@/domain/warehouse/positions'
import type { EntryBill, ReceivedSku, Settlement } from '@/domain/warehouse/purchases/garmentReceipt'
import type { ShrinkingStrip } from '@/domain/warehouse/purchases/strip'
import type { PackagingDetail, StockDetail } from '@/domain/warehouse/putAway'
import type {
  DefectStock,
  DefectStockFilter,
  MaterialStock,
  MaterialStockFilter,
  PackagingStock,
  PackagingStockFilter,
  ProductStock,
  ProductStockFilter,
  StockLock,
  StockStrip,
} from '@/domain/warehouse/stock'
import { get, getWhole, type Paging, post, query } from '../action'

/**
 * With `mergeIds` "4,7" and `assignId` 9, the stocks 4 and 7 go into 9. Both merges below take
 * this shape.
 */
interface Merge {
  /** Joined by ",". */
  mergeIds: string
  /** The stock that takes theirs in. */
  assignId: Id
}

/** `supplier` is the packaging's class. */
type PackagingQuery = { name: string; supplier: Id; type: Id; brandId: Id }

/**
 * `detail` is text made by the caller, so its contents go unchecked by the compiler.
 * `addStockForBag` takes the same shape, and swapping the two compiles.
 */
export const addStock = post<{ detail: string }, null>('goodsStock/addStock')
export const addStockForBag = post<{ detail: string }, null>('goodsStock/addStockForBag')
export const addStockForProduct = post('goodsStock/addStockForProduct')
export const bindingSequence = post<{ num: string; refId: Id; type: 0 }, null>('printSequence/bindingSequence')
export const categorySkuList = get<{ ids: Id }, Sku[]>('categorySku/skuList')
export const deleteInferiorSample = post<{ id: Id }, null>('goodsStockDetail/deleteInferiorSample')
export const deleteOtherStock = post<{ id: Id }, null>('goodsStockDetail/deleteOtherStock')
/**
 * Typed without `unit`, as is `depotMaterialInfo`: who needs the unit has to get it elsewhere.
 */
export const depotMajorInfo = get<{ id: Id }, Omit<StockDetail, 'unit'>>('goodsStock/depotMajorInfo')
export const depotMaterialInfo = get<{ id: Id }, Omit<PackagingDetail, 'unit'>>('goodsStock/depotMaterialInfo')
/**
 * This list and the next two, for materials and products, share filter and row types; just the
 * path tells them apart.
 */
export const depotPositionListMajor = query<PlacedGoodsFilter & Paging, PlacedGoods[]>('goodsDepotPosition/listMajor', {
  rows: true,
})
export const depotPositionListMaterial = query<PlacedGoodsFilter & Paging, PlacedGoods[]>(
  'goodsDepotPosition/listMaterial',
  { rows: true },
)
export const depotPositionListProduct = query<PlacedGoodsFilter & Paging, PlacedGoods[]>(
  'goodsDepotPosition/listProduct',
  { rows: true },
)
/**
 * Both `type` and `purchaseType` are fixed to 0 by their literal types and still have to be
 * passed.
 */
export const getSkuList = query<{ num: string; type: 0; purchaseType: 0 } & Paging, FoundSku[]>('category/getSkuList')
export const goodsStockDetailCancelLock = post<{ jsonArr: string }, null>('goodsStockDetail/cancelLock')
export const goodsStockDetailDelete = post<{ id: Id }, null>('goodsStockDetail/delete')
export const goodsStockDetailList = get('goodsStockDetail/list')
/**
 * Takes the same argument as `goodsStockMajorMergeByQuantity`: the way of merging is chosen by the
 * function called, not by a field.
 */
export const goodsStockMajorMerge = post<Merge, null>('goodsStock/majorMerge')
export const goodsStockMajorMergeByQuantity = post<Merge, null>('goodsStock/majorMergeByQuantity')
/**
 * Demands the full `MaterialStockFilter`, while the function of the same name in
 * `depotApi/stock.ts` takes any part of it along with a `refId`.
 */
export const goodsStockMajorsList = getWhole<MaterialStockFilter & Paging, MaterialStock[]>('goodsStock/majorsList')
export const goodsStockProductList = get<ProductStockFilter & Paging, ProductStock[]>('goodsStock/productList')
export const inferiorProductList = get<DefectStockFilter & Paging, DefectStock[]>('goodsStock/inferiorProductList')
export const listDepotDetail = query<{ part: string }, PositionChoice[]>('stockEntryBillDetail/listDepotDetail', {
  rows: true,
})
export const listDepotDetailForMaterial = query<object, PositionChoice[]>(
  'stockEntryBillDetail/listDepotDetailForMaterial',
  {
    rows: true,
  },
)
export const listMajorInTemporary = query<PlacedGoodsFilter & Paging, PlacedGoods[]>(
  'goodsDepotPosition/listMajorInTemporary',
  { rows: true },
)
/**
 * Made with `get`, though its counterpart `listMajorInTemporary` uses `query`; equal types don't
 * mean that the two are built alike.
 */
export const listMaterialInTemporary = get<PlacedGoodsFilter & Paging, PlacedGoods[]>(
  'goodsDepotPosition/listMaterialInTemporary',
  { rows: true },
)
/**
 * Takes the filter of `listMaterialInTemporary` without paging, and answers a bare number.
 */
export const listMaterialInTemporarySum = get<PlacedGoodsFilter, number>(
  'goodsDepotPosition/listMaterialInTemporarySum',
)
/**
 * Both ids are required, so the entries asked for are those of one stock item at one position.
 */
export const listOnOffDetail = query<{ goodsStockId: Id; depotDetailId: Id } & Paging, LedgerEntry[]>(
  'goodsDepotPosition/listOnOffDetail',
  { rows: true },
)
export const listStorageMajors = query('purchaseOrderMajors/listStorageMajors')
export const majorAddToShelf = post<{ goodsDepotPositions: string }, null>('goodsStockDetail/majorAddToShelf')
export const majorList = query<{ status: Id } & Paging, EntryBill[]>('stockEntryBill/majorList')
export const majorsLockList = get<{ majorsId: Id } & Paging, StockLock[]>('goodsStockDetail/majorsLockList')
export const majorsStripSplit = post<{ strips: string }, null>('majorsStrip/split')
export const materialAddToShelf = post<{ goodsDepotPositions: string }, null>('goodsStockDetail/materialAddToShelf')
export const materialCommonList = query<PackagingQuery & Paging, ListedPackaging[]>('material/commonList')
/**
 * Four clearings, by quantity or by strip, for a position or a store, take the same `jsonArray`
 * text, so a wrong pick among them compiles.
 */
export const positionClearingByQuantity = post<{ jsonArray: string }, null>(
  'goodsStockCheck/positionClearingByQuantity',
)
export const positionClearingByStrip = post<{ jsonArray: string }, null>('goodsStockCheck/positionClearingByStrip')
export const productAddBatch = post<{ check: string }, null>('goodsStockCheck/productAddBatch')
/**
 * The key is `goodsStockDetailId` here but `id` in `goodsStockDetailDelete`.
 */
export const productCancelStock = post<{ goodsStockDetailId: Id }, null>('goodsStockDetail/productCancelStock')
export const productInStock = get<PlacedGoodsFilter & Paging, PlacedGoods[]>('goodsDepot/productInStock', {
  rows: true,
})
/**
 * The sum comes wrapped: read its `number`, whereas `listMaterialInTemporarySum` answers the
 * number itself.
 */
export const productInStockSum = get<PlacedGoodsFilter, { number: number }>('goodsDepot/productInStockSum')
export const productList = get<{ goodsStockId: Id; depotType: 1 | 2 } & Paging, LedgerEntry[]>(
  'goodsStockDetail/productList',
)
export const productStock = post<{ entryDetail: string }, null>('stockEntryBillDetail/add')
/**
 * `productStock` answers null, so the `ids` wanted here can't be taken from its answer.
 */
export const productStockConfirm = post<{ ids: string }, null>('stockEntryBillDetail/confirmEntry')
/**
 * The one call here that passes `type: 'finance'`; its path lies under `financeBillDetail/`, as
 * that of `boughtNumStatistic` does.
 */
export const remainingPaymentQuery = query<{ jsonStr: string }, Settlement[]>(
  'financeBillDetail/remainingPaymentQuery',
  { rows: true, type: 'finance' },
)
/**
 * The key is `goodStockId`, without the "s" that `listOnOffDetail` has in its own.
 */
export const repertoryList = query<{ storageStatus: number; goodStockId: Id } & Paging, StockStrip[]>(
  'majorsStrip/repertoryList',
)
/**
 * `storageDetailList` has the same types under another path, so the compiler can't tell one from
 * the other.
 */
export const spaceDetailList = query<LedgerFilter & Paging, LedgerEntry[]>('goodsStockDetail/spaceDetailList')
export const stockMaterialList = get<PackagingStockFilter & Paging, PackagingStock[]>('goodsStock/materialList')
/**
 * `orderId` must be a string; a numeric id has to be converted first.
 */
export const stockedStripQuery = get<{ orderId: string }, ShrinkingStrip[]>('majorsStrip/stockedStripQuery', {
  rows: true,
})
export const storageDetailList = query<LedgerFilter & Paging, LedgerEntry[]>('goodsStockDetail/storageDetailList')
export const storeClearingByQuantity = post<{ jsonArray: string }, null>('goodsStockCheck/storeClearingByQuantity')
export const storeClearingByStrip = post<{ jsonArray: string }, null>('goodsStockCheck/storeClearingByStrip')
export const updateShrunkBreadth = post<{ strips: string }, null>('majorsStrip/updateShrunkBreadth')
export const listStorageProduct = query<{ purchaseOrderId: Id }, ReceivedSku[]>(
  'purchaseOrderProduct/listStorageProduct',
  { rows: true },
)
