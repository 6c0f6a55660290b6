/*
 * Binds the backend's paths for the warehouse to callable actions: stock and its details, shelf
 * positions, strips of material, locks, merges and stock checks. The first type given to an action
 * describes its fields and the second its answer; actions without types take the defaults of `get`
 * and `post`. Each constant is independent, and the path decides what is reached: a similar
 * constant name does not mean a similar path.
 */
import type { Id } from '@/domain/codes/scannedCode'
import type {
  LedgerEntry,
  LedgerFilter,
  MaterialStock,
  MaterialStockFilter,
  Position,
  StockDetail,
  StockLock,
  StockStrip,
} from '@/domain/warehouse/stock'
import { get, getWhole, post, type Paging } from './action'

/**
 * Shared by both merges. `mergeIds` lists the stocks that are taken in and `assignId` the one that
 * remains, so swapping them would keep the wrong stock. With `mergeIds` "4,5" and `assignId` 3,
 * stocks 4 and 5 go into 3.
 */
interface Merge {
  /** Joined by ",". */
  mergeIds: string
  /** The stock that takes theirs in. */
  assignId: Id
}

export const addStock = post('goodsStock/addStock')
export const addStockForBag = post('goodsStock/addStockForBag')
export const addStockForProduct = post('goodsStock/addStockForProduct')
/**
 * Ties a printed number to the record `refId`; the literal type allows no `type` but 0.
 */
export const bindingSequence = post<{ num: string; refId: Id; type: 0 }, null>('printSequence/bindingSequence')
export const categorySkuList = get('categorySku/skuList')
export const deleteInferiorSample = post<{ id: Id }, null>('goodsStockDetail/deleteInferiorSample')
export const deleteOtherStock = post<{ id: Id }, null>('goodsStockDetail/deleteOtherStock')
export const depotMajorInfo = get<{ id: Id }, StockDetail>('goodsStock/depotMajorInfo')
export const depotMaterialInfo = get('goodsStock/depotMaterialInfo')
export const depotPositionListMajor = post('goodsDepotPosition/listMajor')
export const depotPositionListMaterial = post('goodsDepotPosition/listMaterial')
export const depotPositionListProduct = post('goodsDepotPosition/listProduct')
export const getSkuList = post('category/getSkuList')
/**
 * The locks go as serialised text in one field, so the caller turns its array into a string first.
 */
export const goodsStockDetailCancelLock = post<{ jsonArr: string }, null>('goodsStockDetail/cancelLock')
export const goodsStockDetailDelete = post<{ id: Id }, null>('goodsStockDetail/delete')
export const goodsStockDetailList = get('goodsStockDetail/list')
/**
 * Takes the same fields as `goodsStockMajorMergeByQuantity`, so the compiler can't tell a wrong
 * choice between the two.
 */
export const goodsStockMajorMerge = post<Merge, null>('goodsStock/majorMerge')
export const goodsStockMajorMergeByQuantity = post<Merge, null>('goodsStock/majorMergeByQuantity')
/**
 * Built with `getWhole`, unlike the other lists here, so what a caller receives may differ in
 * shape; don't swap the helper without checking the callers.
 */
export const goodsStockMajorsList = getWhole<MaterialStockFilter & Paging, MaterialStock[]>('goodsStock/majorsList')
export const goodsStockProductList = get('goodsStock/productList')
export const inferiorProductList = get('goodsStock/inferiorProductList')
export const listDepotDetail = post<{ part: string }, Position[]>('stockEntryBillDetail/listDepotDetail')
export const listDepotDetailForMaterial = post('stockEntryBillDetail/listDepotDetailForMaterial')
export const listMajorInTemporary = post('goodsDepotPosition/listMajorInTemporary')
export const listMaterialInTemporary = get('goodsDepotPosition/listMaterialInTemporary')
export const listMaterialInTemporarySum = get('goodsDepotPosition/listMaterialInTemporarySum')
export const listOnOffDetail = post('goodsDepotPosition/listOnOffDetail')
export const listStorageMajors = post('purchaseOrderMajors/listStorageMajors')
/**
 * The positions are a single string, not an array: the caller has to put them together before the
 * call.
 */
export const majorAddToShelf = post<{ goodsDepotPositions: string }, null>('goodsStockDetail/majorAddToShelf')
export const majorList = post('stockEntryBill/majorList')
export const majorsLockList = get<{ majorsId: Id } & Paging, StockLock[]>('goodsStockDetail/majorsLockList')
export const majorsStripSplit = post<{ strips: string }, null>('majorsStrip/split')
export const materialAddToShelf = post('goodsStockDetail/materialAddToShelf')
export const materialCommonList = post('material/commonList')
/**
 * Clearing comes in four actions: a position or a store, each by quantity or by strip. Choose by
 * how the material is counted.
 */
export const positionClearingByQuantity = post('goodsStockCheck/positionClearingByQuantity')
export const positionClearingByStrip = post('goodsStockCheck/positionClearingByStrip')
export const productAddBatch = post('goodsStockCheck/productAddBatch')
export const productCancelStock = post<{ goodsStockDetailId: Id }, null>('goodsStockDetail/productCancelStock')
export const productInStock = get('goodsDepot/productInStock')
export const productInStockSum = get('goodsDepot/productInStockSum')
export const productList = get('goodsStockDetail/productList')
/**
 * Adds a detail to an entry bill, and `productStockConfirm` then confirms entries under the same
 * path prefix.
 */
export const productStock = post('stockEntryBillDetail/add')
export const productStockConfirm = post('stockEntryBillDetail/confirmEntry')
export const remainingPaymentQuery = post('financeBillDetail/remainingPaymentQuery', { type: 'finance' })
/**
 * `storageStatus` and `goodStockId` are both mandatory, so strips are listed for one stock at a
 * time.
 */
export const repertoryList = post<{ storageStatus: number; goodStockId: Id } & Paging, StockStrip[]>(
  'majorsStrip/repertoryList',
)
/**
 * Shares its filter and entry types with `storageDetailList`, so one screen can show either ledger
 * by switching the action.
 */
export const spaceDetailList = post<LedgerFilter & Paging, LedgerEntry[]>('goodsStockDetail/spaceDetailList')
/**
 * Stock of material, whereas `materialCommonList` asks under `material/` for the materials
 * themselves.
 */
export const stockMaterialList = get('goodsStock/materialList')
export const stockedStripQuery = get('majorsStrip/stockedStripQuery')
export const storageDetailList = post<LedgerFilter & Paging, LedgerEntry[]>('goodsStockDetail/storageDetailList')
export const storeClearingByQuantity = post('goodsStockCheck/storeClearingByQuantity')
export const storeClearingByStrip = post('goodsStockCheck/storeClearingByStrip')
export const updateShrunkBreadth = post('majorsStrip/updateShrunkBreadth')
export const listStorageProduct = post('purchaseOrderProduct/listStorageProduct')
