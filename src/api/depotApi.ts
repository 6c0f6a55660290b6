/*
 * Binds the warehouse requests under `depot/`, each a ready call whose type arguments give the
 * body and the answer. Lookups go through `post` just as changes do, so the answer type tells them
 * apart: `null` alone marks a call made for its effect. Goods are looked up by order line, item or
 * position, then shelved, moved, counted or sent out by calls that share the body types declared
 * first. The `rows` option stands only on calls that answer an array, though not on all of those.
 * The module keeps no state between calls.
 */
import type { DeliveredAt } from '@/domain/deliveries/deliveryFlow'
import type { ShopCodes, ShopQuantity, StockInLine, StockInQuery } from '@/domain/deliveries/stockIn'
import type { Id, ScannedCode } from '@/domain/codes/scannedCode'
import type { CountedGoods, Delivery, DeliveryFilter, LabelMaterial, StripChoice } from '@/domain/warehouse/deliveries'
import type { Movement, MovementFilter } from '@/domain/warehouse/movements'
import type { ListedOutLine, ListedOutOrder, OutOrderFilter, PositionEntry } from '@/domain/warehouse/outOrder'
import {
  settledCode,
  type CountedDefect,
  type PurchaseDetail,
  type ReceiptRecord,
  type SequencedStrip,
  type StripCorrection,
} from '@/domain/warehouse/receipt'
import type { BoughtPackaging } from '@/domain/warehouse/boughtLine'
import type { EntryBill, ReceivedSku } from '@/domain/warehouse/purchaseOrder'
import type { ReturnableOrder, ReturnableSku } from '@/domain/warehouse/purchaseReturn'
import type {
  Depot,
  DepotConfig,
  GoodsFamily,
  MaterialStock,
  MaterialStockFilter,
  OnShelfRecord,
  PackagingDetail,
  PackagingStock,
  PackagingStockFilter,
  Place,
  PlacedGoods,
  PlacedStrip,
  Position,
  ProductStock,
  ShelvingDetail,
  ShelvingProduct,
  StockDetail,
  StoredStrip,
} from '@/domain/warehouse/stock'
import type { CheckFilter, ListedCheck } from '@/domain/warehouse/stockCheck'
import { post, postWhole, type Paging } from './action'

/**
 * Points at one line of a purchase order: order and detail are required, `recordId` may be left
 * out. Shelving and receipt lookups share it, so a field made required here is forced on all of
 * them.
 */
interface PurchaseLineQuery {
  purchaseOrderId: Id
  detailId: Id
  recordId?: Id
}

/**
 * Finds a material by name within an order. `orderId` is a plain string here, not an `Id` like
 * `purchaseOrderId` above, so a number has to be turned into text first.
 */
interface MaterialOfOrder {
  orderId: string
  templateName: string
}

/**
 * Holds the stock item and its destination only. The source is added by each call:
 * `moveByQuantity` and `moveByStrip` add `depotDetailId`, the quantity batches add `beforeStr`,
 * and `moveByStripBatch` adds nothing but the strips.
 */
interface Move {
  goodsStockId: Id
  afterDepotId: Id
  afterDepotDetailId: Id
}

/** A stock item at a place. */
interface StockAt {
  id: Id
  depotId: Id
  depotDetailId: Id
}

/**
 * The full shape comes from `goodsStockListGoods` alone. `goodsStockListMaterialGoods` picks `id`
 * and `templateName`, so code shared by the two can't rely on `templateId` or `receiveWay`.
 */
interface StockedMaterial {
  id: number
  templateName: string
  templateId: number
  receiveWay: 0 | 1
}

/**
 * Body of both `productOnShelf` and `purchaseProductOnShelf`. Every field is required, so a caller
 * that starts from a bill must still supply the purchase order, and the other way round.
 */
interface ProductPutAway {
  billId: Id
  skuId: Id
  purchaseOrderId: Id
  depotId: Id
  depotDetailId: Id
  shelvesNumber: Id
}

/**
 * Common part of the two stock count calls. The type fixes `source` at 0, so the compiler rejects
 * a count that gives another one.
 */
interface Counted {
  goodsStockId: Id
  depotId: Id
  depotDetailId: Id
  source: 0
}

/**
 * Both sign lists take this type. `queryType` has no default here, so each caller has to choose 1
 * or 2.
 */
type DeliveryQuery = DeliveryFilter & Paging & { queryType: 1 | 2 }

/**
 * `goodsDepotPositions` is one string, here and in the other calls that take it. A list of
 * positions has to be turned into text before the call, and the compiler checks nothing inside
 * that text.
 */
export const addInferiorSample = post<{ goodsDepotPositions: string }, null>('depot/addInferiorSample')
export const addInferiorWeibu = post<{ goodsDepotPositions: string }, null>('depot/addInferiorWeibu')
export const addMaterialNew = post<{ goodsDepotPositions: string }, null>('depot/addMaterialNew')
export const addTypeQuantity = post<{ goodsDepotPositions: string }, null>('depot/addTypeQuantity')
export const bindingSequence = post<{ num: string; refId: Id; type: 0 }, null>('depot/bindingSequence')
/**
 * Needs the figure from before the count as well as the new one: with 10 on record and 8 found,
 * `beforeQuantity` is 10 and `afterQuantity` is 8. Both are typed `Id`, not `number`.
 */
export const checkByQuantity = post<Counted & { beforeQuantity: Id; afterQuantity: Id; type: 1 | 2 }, null>(
  'depot/checkByQuantity',
)
/**
 * Counts by naming strips, so it takes neither the two quantities nor the `type` that
 * `checkByQuantity` requires.
 */
export const checkByStrip = post<Counted & { listStripStr: string }, null>('depot/checkByStrip')
export const clearPosition = post<{ depotDetailId: Id }, null>('depot/clearPosition')
export const confirmSignBatch = post<{ ids: string }, null>('depot/confirmSignBatch')
/**
 * The body type is `object`, so an empty `{}` is enough, and the compiler does not check the names
 * of any fields put into it.
 */
export const depotConfigFind = post<object, DepotConfig>('depot/depotConfigFind', { reads: true })
export const depotDetailList = post<{ depotId: Id; type: 0 } & Paging, Position[]>('depot/depotDetailList')
export const depotDetailMajorList = post<{ templateId: Id; part: string }, Position[]>('depot/depotDetailMajorList')
export const depotMajorInfo = post<{ id: Id }, StockDetail>('depot/depotMajorInfo')
export const depotMaterialInfo = post<{ id: Id }, PackagingDetail>('depot/depotMaterialInfo')
/**
 * Both keys are optional, so goods can be asked for by template, by position or by both. The
 * compiler also accepts a call with neither, so the caller has to make sure that the key it means
 * is set.
 */
export const depotPositionListMajor = post<{ templateId?: Id; depotDetailId?: Id } & Paging, PlacedGoods[]>(
  'depot/depotPositionListMajor',
  { reads: true, rows: true },
)
/**
 * Works like `depotPositionListMajor`, but the item goes under `refId` instead of `templateId`.
 * Both answer `PlacedGoods[]`, so one table can show either.
 */
export const depotPositionListMaterial = post<{ refId?: Id; depotDetailId?: Id } & Paging, PlacedGoods[]>(
  'depot/depotPositionListMaterial',
  { reads: true, rows: true },
)
/**
 * Orders and line numbers travel as two separate strings. `findOrderDetail` answers the same
 * `ShopQuantity[]` from `ids` alone.
 */
export const findByOrderSku = post<{ orderIds: string; lineGoodsNums: string }, ShopQuantity[]>(
  'depot/findByOrderSku',
  { rows: true },
)
export const findFlowByPosition = post<{ depotDetailId: Id }, DeliveredAt[]>('depot/findFlowByPosition', { rows: true })
export const findMajorOnShelfRecords = post<{ templateId: Id }, OnShelfRecord[]>('depot/findMajorOnShelfRecords', {
  rows: true,
})
/**
 * Answers strips, while `findMaterialStock` and `findProductStock` answer `PlacedGoods` for an
 * item at a position. Code that switches between the three has to handle both shapes.
 */
export const findMajorStock = post<{ templateId: Id; depotDetailId: Id }, PlacedStrip[]>('depot/findMajorStock', {
  rows: true,
})
export const findMaterialOnShelfRecords = post<{ materialId: Id }, OnShelfRecord[]>(
  'depot/findMaterialOnShelfRecords',
  { rows: true },
)
export const findMaterialStock = post<{ materialId: Id; depotDetailId: Id }, PlacedGoods[]>('depot/findMaterialStock', {
  rows: true,
})
export const findOrderDetail = post<{ ids: string }, ShopQuantity[]>('depot/findOrderDetail', { rows: true })
export const findProductStock = post<{ skuId: Id; depotDetailId: Id }, PlacedGoods[]>('depot/findProductStock', {
  rows: true,
})
/**
 * Answers the position with the name of its depot added. The answer can be `null`, so check it
 * before reading any field.
 */
export const getDepotDetail = post<{ id: Id; type: GoodsFamily }, (Position & { depotName: string }) | null>(
  'depot/getDepotDetail',
)
/**
 * The status is the number 0 or 1, not a boolean: test it for truthiness or against 1, since `===
 * true` never holds.
 */
export const getMajorsCheckStatus = post<{ purchaseOrderId: Id; detailId: Id }, 0 | 1>('depot/getMajorsCheckStatus')
/**
 * `getUseableNumberList` and `getWeiBuInferiorUseableNumberList` have the same body and answer
 * types as this call. Swapping one for another compiles without complaint, and only the path
 * decides which endpoint answers.
 */
export const getProductCommonUseableNumberList = post<{ refId: Id }, PositionEntry[]>(
  'depot/getProductCommonUseableNumberList',
)
export const getProductRefundList = post<{ orderId: string } & Paging, ReturnableOrder[]>('depot/getProductRefundList')
/**
 * The three lookups that begin with this name have identical types and differ only in their path,
 * so the compiler won't notice a mix-up. Each may answer `null` instead of a detail.
 */
export const getShelvingMajorsInfo = post<PurchaseLineQuery, ShelvingDetail | null>('depot/getShelvingMajorsInfo')
export const getShelvingMajorsInfoForMajor = post<PurchaseLineQuery, ShelvingDetail | null>(
  'depot/getShelvingMajorsInfoForMajor',
)
export const getShelvingMajorsInfoQuantity = post<PurchaseLineQuery, ShelvingDetail | null>(
  'depot/getShelvingMajorsInfoQuantity',
)
export const getShelvingSkuInfo = post<{ skuId: Id }, ShelvingProduct | null>('depot/getShelvingSkuInfo')
/**
 * Answers a single `CountedDefect`, while `getWeibuSkuStoreInfo` answers an array for the same
 * body. One can't replace the other without a change in the caller.
 */
export const getSkuStoreInfo = post<{ skuId: Id }, CountedDefect>('depot/getSkuStoreInfo')
/**
 * `StockAt` calls the stock item `id`, whereas the count calls expect it as `goodsStockId`. The
 * key has to be renamed when the same place is first looked up and then counted.
 */
export const getStoredQuantity = post<StockAt, number>('depot/getStoredQuantity')
export const getUseableNumberList = post<{ refId: Id }, PositionEntry[]>('depot/getUseableNumberList')
export const getWeiBuInferiorUseableNumberList = post<{ refId: Id }, PositionEntry[]>(
  'depot/getWeiBuInferiorUseableNumberList',
)
export const getWeibuPurchaseStoreInfo = post<{ orderId: string }, CountedDefect[]>('depot/getWeibuPurchaseStoreInfo', {
  rows: true,
})
export const getWeibuShelvingSkuInfo = post<{ skuId: Id }, ShelvingProduct | null>('depot/getWeibuShelvingSkuInfo')
export const getWeibuSkuStoreInfo = post<{ skuId: Id }, CountedDefect[]>('depot/getWeibuSkuStoreInfo', { rows: true })
/**
 * Takes the same body as `moveByQuantityBatch` but goes to its own path, so the caller must know
 * which of the two it needs.
 */
export const goodsDepotMoveByQuantityBatch = post<Move & { beforeStr: string; afterQuantity: Id }, null>(
  'depot/goodsDepotMoveByQuantityBatch',
)
export const goodsListDepot = post<{ depotDetailId: Id } & Paging, PlacedGoods[]>('depot/goodsListDepot', {
  rows: true,
})
export const goodsStockCheckList = post<CheckFilter & Paging, ListedCheck[]>('depot/goodsStockCheckList')
export const goodsStockCheckMaterialList = post<CheckFilter & Paging, ListedCheck[]>(
  'depot/goodsStockCheckMaterialList',
)
export const goodsStockDetailAdd = post<{ goodsDepotPositions: string }, null>('depot/goodsStockDetailAdd')
/**
 * The optional key is spelled `goodStockId`, here and in `goodsStockListDepots`, while `Move` and
 * the counts use `goodsStockId`. An object built for one does not fit the other.
 */
export const goodsStockListDepotDetail = post<{ depotId: Id; goodStockId?: Id }, Position[]>(
  'depot/goodsStockListDepotDetail',
  { rows: true },
)
export const goodsStockListDepots = post<{ goodStockId?: Id }, Pick<Depot, 'id' | 'name'>[]>(
  'depot/goodsStockListDepots',
  { reads: true, rows: true },
)
export const goodsStockListGoods = post<{ templateName: string; id: Id }, StockedMaterial[]>(
  'depot/goodsStockListGoods',
  { reads: true, rows: true },
)
/**
 * Sends the second key as `refId`, where `goodsStockListGoods` sends `id`; both are required next
 * to the name.
 */
export const goodsStockListMaterialGoods = post<
  { templateName: string; refId: Id },
  Pick<StockedMaterial, 'id' | 'templateName'>[]
>('depot/goodsStockListMaterialGoods', { reads: true, rows: true })
/**
 * The filter is partial, so a caller can send `refId` and the page without any filter field.
 */
export const goodsStockMajorsList = post<{ refId: Id } & Partial<MaterialStockFilter> & Paging, MaterialStock[]>(
  'depot/goodsStockMajorsList',
)
/**
 * The type fixes `type` at 4 and requires `outOrderId`, so this lookup needs an outgoing order
 * besides the purchase line. It answers `PositionEntry[]`, as the usable number lists do, so the
 * same picker can show it.
 */
export const goodsStockQuantityRefPurchaeDetailList = post<
  { purchaseOrderId: Id; detailId: Id; type: 4; outOrderId: Id },
  PositionEntry[]
>('depot/goodsStockQuantityRefPurchaeDetailList')
export const inferiorHistoryPosition = post<{ skuId: Id }, { position: string; number: number }[]>(
  'depot/inferiorHistoryPosition',
  { reads: true, rows: true },
)
export const inferiorSampleAdd = post<{ entryDetail: string }, null>('depot/inferiorSampleAdd')
export const inferiorSampleConfirmOut = post<{ details: string }, null>('depot/inferiorSampleConfirmOut')
export const inferiorWeibuConfirmOut = post<{ details: string }, null>('depot/inferiorWeibuConfirmOut')
/**
 * Answers a plain `number`, wider than the `0 | 1` of `getMajorsCheckStatus`, so the type does not
 * promise which values come back.
 */
export const isTailReceiveDepot = post<{ depotDetailId: Id }, number>('depot/isTailReceiveDepot')
export const jstBusiness = post<object, number>('depot/jstBusiness', { reads: true })
export const jstClothesCheck = post<{ skuCode: string }, { haveStock: number; type: number }>('depot/jstClothesCheck', {
  reads: true,
})
/**
 * `ids` takes a single `Id` here, while calls such as `confirmSignBatch` take a string under the
 * same key.
 */
export const jstInfo = post<{ ids: Id }, ShopCodes[]>('depot/jstInfo', { rows: true })
/**
 * The one call here without type arguments: its body and answer are not described in this module,
 * so a caller has to know them from elsewhere.
 */
export const jstPurchaseinUpdate = post('depot/jstPurchaseinUpdate')
export const listDepotDetailForInferiorSample = post<object, Position[]>('depot/listDepotDetailForInferiorSample', {
  rows: true,
})
export const listDepotDetailForMaterial = post<object, Position[]>('depot/listDepotDetailForMaterial', { rows: true })
export const listDepotDetailForWeibuSample = post<object, Position[]>('depot/listDepotDetailForWeibuSample', {
  rows: true,
})
/**
 * The page is optional here, unlike in `goodsListDepot`, which also looks up a position. Each
 * place comes with the `depotType` of its depot.
 */
export const listDepotPosition = post<{ depotDetailId: Id } & Partial<Paging>, (Place & Pick<Depot, 'depotType'>)[]>(
  'depot/listDepotPosition',
  { rows: true },
)
export const listStoredStrip = post<StockAt, StoredStrip[]>('depot/listStoredStrip', { rows: true })
export const listWholeMajor = post<{ depotDetailId: Id } & Paging, PlacedStrip[]>('depot/listWholeMajor', {
  rows: true,
})
export const majorAddToShelf = post<{ goodsDepotPositions: string }, null>('depot/majorAddToShelf')
export const majorOffShelf = post<{ offShelfJson: string }, null>('depot/majorOffShelf')
/**
 * Shares its body type with `majorOffShelf`, so only the path separates deleting a record from
 * taking goods off the shelf. The two `material` calls are paired in the same way.
 */
export const majorOnShelfRecordDelete = post<{ offShelfJson: string }, null>('depot/majorOnShelfRecordDelete')
/**
 * Gives the totals for the filter that `majorOutStatisticList` lists row by row. They are separate
 * requests, so a changed filter has to reach both, or the totals no longer fit the rows. The same
 * pairing holds for `materialOutStatistic` and its list, `materialEntrySum` and
 * `materialEntryList`, and `productOutStatSum` and `productOutStat`.
 */
export const majorOutStatistic = postWhole<MovementFilter & Paging, { number: number; stripNumber: number }>(
  'depot/majorOutStatistic',
  { reads: true },
)
export const majorOutStatisticList = postWhole<MovementFilter & Paging, Movement[]>('depot/majorOutStatisticList')
export const majorPurchaseQuantityList = post<MaterialOfOrder, CountedGoods[]>('depot/majorPurchaseQuantityList')
/**
 * Needs the strips as well as the order and material; `majorPurchaseQuantityList` does without
 * them. The stock pair, `majorStockStripList` and `majorStockQuantityList`, differs in the same
 * way and takes no order.
 */
export const majorPurchaseStripList = post<MaterialOfOrder & { stripIds: string }, CountedGoods[]>(
  'depot/majorPurchaseStripList',
)
/**
 * `isEnable` and `notIncludeZero` can be sent as 0 or left out; the type allows no 1. A caller
 * with a checkbox therefore has to drop the key for one of its two states.
 */
export const majorsSearchList = post<
  { templateName: string; isEnable?: 0; notIncludeZero?: 0 } & Paging,
  (MaterialStock & { supplier: number })[]
>('depot/majorsSearchList')
/**
 * Takes the strips as one string, whereas `majorsStripRefStorageUpdate` takes a typed
 * `StripCorrection`, so only the update has its fields checked by the compiler.
 */
export const majorsStripRefStorageAdd = post<{ strips: string }, null>('depot/majorsStripRefStorageAdd')
export const majorsStripRefStorageUpdate = post<StripCorrection, null>('depot/majorsStripRefStorageUpdate')
export const majorStockQuantityList = post<{ templateName: string }, CountedGoods[]>('depot/majorStockQuantityList')
export const majorStockStripList = post<{ templateName: string; stripIds: string }, CountedGoods[]>(
  'depot/majorStockStripList',
)
/**
 * Answers rows of `Movement`, not totals as `majorOutStatistic` does, in spite of the similar
 * name.
 */
export const majorStoreStatistic = postWhole<MovementFilter & Paging, Movement[]>('depot/majorStoreStatistic', {
  rows: true,
})
export const materialAddToShelf = post<{ goodsDepotPositions: string }, null>('depot/materialAddToShelf')
export const materialEntryList = postWhole<MovementFilter & Paging, Movement[]>('depot/materialEntryList')
export const materialEntrySum = postWhole<MovementFilter & Paging, number>('depot/materialEntrySum')
export const materialOffShelf = post<{ offShelfJson: string }, null>('depot/materialOffShelf')
/**
 * Answers only the id and the name of the material, and its type leaves out `null`.
 * `materialOnShelfDetailNew` takes the same query but answers a `PackagingDetail` or `null`, so a
 * caller that switches to it needs a check for `null`.
 */
export const materialOnShelfDetail = post<
  PurchaseLineQuery,
  Pick<BoughtPackaging, 'materialId'> & { materialName: string }
>('depot/materialOnShelfDetail')
export const materialOnShelfDetailNew = post<PurchaseLineQuery, PackagingDetail | null>(
  'depot/materialOnShelfDetailNew',
  { reads: true },
)
export const materialOnShelfRecordDelete = post<{ offShelfJson: string }, null>('depot/materialOnShelfRecordDelete')
export const materialOutStatistic = postWhole<MovementFilter & Paging, number>('depot/materialOutStatistic', {
  reads: true,
})
export const materialOutStatisticList = postWhole<MovementFilter & Paging, Movement[]>('depot/materialOutStatisticList')
export const materialQueryEntryDetail = post<{ id: Id } & Paging, BoughtPackaging[]>('depot/materialQueryEntryDetail', {
  rows: true,
})
/**
 * The other lists of `Movement` go through `postWhole` and this one through `post`, so don't
 * assume that its answer can be read as theirs is.
 */
export const mobileProductEntryt = post<MovementFilter & Paging, Movement[]>('depot/mobileProductEntryt', {
  rows: true,
})
/**
 * The whole batch sits in one string, so `Move` plays no part and a misspelled key inside the text
 * goes unnoticed by the compiler.
 */
export const moveByBatch = post<{ jsonStr: string }, null>('depot/moveByBatch')
export const moveByQuantity = post<Move & { depotDetailId: Id; afterQuantity: Id }, null>('depot/moveByQuantity')
export const moveByQuantityBatch = post<Move & { beforeStr: string; afterQuantity: Id }, null>(
  'depot/moveByQuantityBatch',
)
export const moveByStrip = post<Move & { depotDetailId: Id; listStripStr: string }, null>('depot/moveByStrip')
/**
 * Names the strips and the destination but no source position, which `moveByStrip` requires.
 */
export const moveByStripBatch = post<Move & { listStripStr: string }, null>('depot/moveByStripBatch')
export const orderStatus = post<{ purchaseOrderId: Id }, { status: string; created: string; type: number }>(
  'depot/orderStatus',
  { reads: true },
)
/**
 * The key is `detail`, where `productAdd` uses `entryDetail` and `outProductConfirmOut` uses
 * `details`. All hold a string, but a body built for one does not fit the others.
 */
export const otherProductEntry = post<{ detail: string }, null>('depot/otherProductEntry')
export const otherProductEntrySelf = post<{ detail: string }, null>('depot/otherProductEntrySelf')
export const outDetailInferiorList = post<{ outOrderId: Id }, ListedOutLine[]>('depot/outDetailInferiorList')
export const outMajorsReturnProductDetail = post<{ productionOrderId: Id }, ReturnableSku[]>(
  'depot/outMajorsReturnProductDetail',
  { rows: true },
)
export const outOrderProductDetail = post<{ outOrderId: Id }, ListedOutLine[]>('depot/outOrderProductDetail', {
  rows: true,
})
export const outOrderProductList = post<OutOrderFilter & Paging, ListedOutOrder[]>('depot/outOrderProductList')
/**
 * Orders to revoke go as one string with a single `type`, so orders of different types need
 * separate calls. `outOrderRevokeProduct` has the same body type.
 */
export const outOrderRevoke = post<{ ids: string; type: Id }, null>('depot/outOrderRevoke')
export const outOrderRevokeProduct = post<{ ids: string; type: Id }, null>('depot/outOrderRevokeProduct')
export const outProductConfirmOut = post<{ details: string }, null>('depot/outProductConfirmOut')
export const outProductList = post<{ outOrderId: Id }, ListedOutLine[]>('depot/outProductList')
export const outProductSave = post<{ details: string }, null>('depot/outProductSave')
export const productAdd = post<{ entryDetail: string }, null>('depot/productAdd')
export const productCancelOnShelf = post<{ detailIds: string }, null>('depot/productCancelOnShelf')
/**
 * The item is required, while `flowId` and `orderId` may each be left out; nothing in the type
 * forces a caller to give one of them.
 */
export const productDepositDepotDetail = post<
  { flowId?: Id; orderId?: string; skuId: Id },
  { position: string; number: number }[]
>('depot/productDepositDepotDetail', { rows: true })
export const productDepotDetail = post<{ skuId: Id }, PlacedGoods[]>('depot/productDepotDetail', { rows: true })
export const productDepotList = post<{ name: string } & Paging, { id: number; name: string }[]>(
  'depot/productDepotList',
)
/**
 * `productListStock` and `productWeibuListStock` take the same search, with `type` fixed at 0, and
 * answer the same `ProductStock[]`. A screen can switch between the three by swapping the call
 * alone.
 */
export const productInferiorListStock = post<{ categoryNum: string; type: 0 } & Paging, ProductStock[]>(
  'depot/productInferiorListStock',
  { reads: true, rows: true },
)
export const productionEntryList = postWhole<StockInQuery & Paging, StockInLine[]>('depot/productionEntryList')
export const productListStock = post<{ categoryNum: string; type: 0 } & Paging, ProductStock[]>(
  'depot/productListStock',
  { reads: true, rows: true },
)
export const productMovePosition = post<{ move: string }, null>('depot/productMovePosition')
export const productOffShelf = post<{ offShelfJson: string }, null>('depot/productOffShelf')
export const productOnShelf = post<ProductPutAway, null>('depot/productOnShelf')
/**
 * Works without a `flowId`, while `purchaseProductOnShelfDetail` insists on an `orderId`. Both
 * answer `ShelvingProduct` or `null`, so one form can serve both once it handles the empty case.
 */
export const productOnShelfDetail = post<{ flowId?: Id; skuId: Id }, ShelvingProduct | null>(
  'depot/productOnShelfDetail',
)
export const productOnShelfList = post<{ skuId: Id } & Paging, OnShelfRecord[]>('depot/productOnShelfList')
export const productOutConfirm = post<{ ids: string; outOrderId: Id }, null>('depot/productOutConfirm')
export const productOutStat = postWhole<MovementFilter & Paging, Movement[]>('depot/productOutStat', {
  reads: true,
  rows: true,
})
export const productOutStatSum = postWhole<MovementFilter & Paging, number>('depot/productOutStatSum')
export const productSelfAdd = post<{ entryDetail: string }, null>('depot/productSelfAdd')
export const productWeibuListStock = post<{ categoryNum: string; type: 0 } & Paging, ProductStock[]>(
  'depot/productWeibuListStock',
  { reads: true, rows: true },
)
export const purchaseOrderProductGetScanInfo = post<{ id: Id }, ScannedCode>('depot/purchaseOrderProductGetScanInfo')
export const purchaseProductDetailList = post<{ orderId: string; skuId: Id } & Paging, ReceivedSku[]>(
  'depot/purchaseProductDetailList',
)
export const purchaseProductOnShelf = post<ProductPutAway, null>('depot/purchaseProductOnShelf')
export const purchaseProductOnShelfDetail = post<{ orderId: string; skuId: Id }, ShelvingProduct | null>(
  'depot/purchaseProductOnShelfDetail',
)
export const purchaseRecordStorageList = post<PurchaseLineQuery & { type: Id }, ReceiptRecord[]>(
  'depot/purchaseRecordStorageList',
)
/**
 * May answer `null`, so a scanned number has to be checked for a match before any field of the
 * strip is read.
 */
export const queryPurchaseInfo = post<{ num: string }, SequencedStrip | null>('depot/queryPurchaseInfo')
export const scanLabelMajorBaseList = post<MaterialOfOrder, LabelMaterial[]>('depot/scanLabelMajorBaseList')
export const scanLabelPurchaseStripList = post<MaterialOfOrder, StripChoice[]>('depot/scanLabelPurchaseStripList')
export const scanLabelStockStripList = post<{ templateName: string }, StripChoice[]>('depot/scanLabelStockStripList')
export const signListOfGarmentAccessory = post<DeliveryQuery, Delivery[]>('depot/signListOfGarmentAccessory', {
  rows: true,
})
export const signListOfShellFabric = post<DeliveryQuery, Delivery[]>('depot/signListOfShellFabric', {
  reads: true,
  rows: true,
})
export const stockEntryBill = post<{ status: Id } & Paging, EntryBill[]>('depot/stockEntryBill', {
  reads: true,
  rows: true,
})
/**
 * Lists `settledCode` under `wanted` and goes through `postWhole`, so the caller should look at
 * the code of the answer; its data is typed `null` and tells nothing. `settledCode` is needed at
 * run time, so its import can't be made type-only like the others from the domain.
 */
export const stockEntryBillDetailAdd = postWhole<{ entryDetail: string }, null>('depot/stockEntryBillDetailAdd', {
  wanted: [settledCode],
})
export const stockMaterialList = post<PackagingStockFilter & Paging, PackagingStock[]>('depot/stockMaterialList')
export const storageDelete = post<{ id: Id }, null>('depot/storageDelete')
export const storageMajors = post<PurchaseLineQuery, PurchaseDetail>('depot/storageMajors', { reads: true })
/**
 * Answers the same `PurchaseDetail` as `storageMajors` but also requires a `type`, so the query
 * for that call is not enough here.
 */
export const storageMajorsForMajor = post<PurchaseLineQuery & { type: Id }, PurchaseDetail>(
  'depot/storageMajorsForMajor',
  { reads: true },
)
/**
 * Carries one `aveOutMeter` for all of `ids`; records that need different values take a call each.
 */
export const storageUpdateAveOutMeter = post<{ ids: string; aveOutMeter: number }, null>(
  'depot/storageUpdateAveOutMeter',
)
export const tailReceiveList = post<{ name: string } & Paging, { id: number; name: string }[]>('depot/tailReceiveList')
export const updateZone = post<{ depotDetailId: Id; zone: Id }, null>('depot/updateZone')
export const weibuProductList = post<{ outOrderId: Id }, ListedOutLine[]>('depot/weibuProductList')
export const weibuSampleAdd = post<{ entryDetail: string }, null>('depot/weibuSampleAdd')
