import type { Id } from '@/domain/codes/scannedCode'
import type { CountedGoods, Delivery, DeliveryFilter, LabelMaterial, StripChoice } from '@/domain/warehouse/deliveries'
import { settledCode, type PurchaseDetail, type ReceiptRecord, type StripCorrection } from '@/domain/warehouse/receipt'
import type { DepotConfig, GoodsFamily, Position, ShelvingDetail } from '@/domain/warehouse/stock'
import { post, postWhole, type Paging } from './action'

interface PurchaseLineQuery {
  purchaseOrderId: Id
  detailId: Id
  recordId?: Id
}

interface MaterialOfOrder {
  orderId: string
  templateName: string
}

type DeliveryQuery = DeliveryFilter & Paging & { queryType: 1 | 2 }

export const addInferiorSample = post('depot/addInferiorSample')
export const addInferiorWeibu = post('depot/addInferiorWeibu')
export const addMaterialNew = post('depot/addMaterialNew')
export const addTypeQuantity = post<{ goodsDepotPositions: string }, null>('depot/addTypeQuantity')
export const bindingSequence = post<{ num: string; refId: Id; type: 0 }, null>('depot/bindingSequence')
export const checkByQuantity = post('depot/checkByQuantity')
export const checkByStrip = post('depot/checkByStrip')
export const clearPosition = post('depot/clearPosition')
export const confirmSignBatch = post<{ ids: string }, null>('depot/confirmSignBatch')
export const depotConfigFind = post<object, DepotConfig>('depot/depotConfigFind')
export const depotDetailList = post('depot/depotDetailList')
export const depotDetailMajorList = post<{ templateId: Id; part: string }, Position[]>('depot/depotDetailMajorList')
export const depotMajorInfo = post('depot/depotMajorInfo')
export const depotMaterialInfo = post('depot/depotMaterialInfo')
export const depotPositionListMajor = post('depot/depotPositionListMajor')
export const depotPositionListMaterial = post('depot/depotPositionListMaterial')
export const findByOrderSku = post('depot/findByOrderSku')
export const findFlowByPosition = post('depot/findFlowByPosition')
export const findMajorOnShelfRecords = post('depot/findMajorOnShelfRecords')
export const findMajorStock = post('depot/findMajorStock')
export const findMaterialOnShelfRecords = post('depot/findMaterialOnShelfRecords')
export const findMaterialStock = post('depot/findMaterialStock')
export const findOrderDetail = post('depot/findOrderDetail')
export const findProductStock = post('depot/findProductStock')
export const getDepotDetail = post<{ id: Id; type: GoodsFamily }, (Position & { depotName: string }) | null>(
  'depot/getDepotDetail',
)
export const getMajorsCheckStatus = post('depot/getMajorsCheckStatus')
export const getProductCommonUseableNumberList = post('depot/getProductCommonUseableNumberList')
export const getProductRefundList = post('depot/getProductRefundList')
export const getShelvingMajorsInfo = post<PurchaseLineQuery, ShelvingDetail | null>('depot/getShelvingMajorsInfo')
export const getShelvingMajorsInfoForMajor = post<PurchaseLineQuery, ShelvingDetail | null>(
  'depot/getShelvingMajorsInfoForMajor',
)
export const getShelvingMajorsInfoQuantity = post<PurchaseLineQuery, ShelvingDetail | null>(
  'depot/getShelvingMajorsInfoQuantity',
)
export const getShelvingSkuInfo = post('depot/getShelvingSkuInfo')
export const getSkuStoreInfo = post('depot/getSkuStoreInfo')
export const getStoredQuantity = post('depot/getStoredQuantity')
export const getUseableNumberList = post('depot/getUseableNumberList')
export const getWeiBuInferiorUseableNumberList = post('depot/getWeiBuInferiorUseableNumberList')
export const getWeibuPurchaseStoreInfo = post('depot/getWeibuPurchaseStoreInfo')
export const getWeibuShelvingSkuInfo = post('depot/getWeibuShelvingSkuInfo')
export const getWeibuSkuStoreInfo = post('depot/getWeibuSkuStoreInfo')
export const goodsDepotMoveByQuantityBatch = post('depot/goodsDepotMoveByQuantityBatch')
export const goodsListDepot = post('depot/goodsListDepot')
export const goodsStockCheckList = post('depot/goodsStockCheckList')
export const goodsStockCheckMaterialList = post('depot/goodsStockCheckMaterialList')
export const goodsStockDetailAdd = post<{ goodsDepotPositions: string }, null>('depot/goodsStockDetailAdd')
export const goodsStockListDepotDetail = post('depot/goodsStockListDepotDetail')
export const goodsStockListDepots = post('depot/goodsStockListDepots')
export const goodsStockListGoods = post('depot/goodsStockListGoods')
export const goodsStockListMaterialGoods = post('depot/goodsStockListMaterialGoods')
export const goodsStockMajorsList = post('depot/goodsStockMajorsList')
export const goodsStockQuantityRefPurchaeDetailList = post('depot/goodsStockQuantityRefPurchaeDetailList')
export const inferiorHistoryPosition = post('depot/inferiorHistoryPosition')
export const inferiorSampleAdd = post('depot/inferiorSampleAdd')
export const inferiorSampleConfirmOut = post('depot/inferiorSampleConfirmOut')
export const inferiorWeibuConfirmOut = post('depot/inferiorWeibuConfirmOut')
export const isTailReceiveDepot = post('depot/isTailReceiveDepot')
export const jstBusiness = post('depot/jstBusiness')
export const jstClothesCheck = post('depot/jstClothesCheck')
export const jstInfo = post('depot/jstInfo')
export const jstPurchaseinUpdate = post('depot/jstPurchaseinUpdate')
export const listDepotDetailForInferiorSample = post('depot/listDepotDetailForInferiorSample')
export const listDepotDetailForMaterial = post('depot/listDepotDetailForMaterial')
export const listDepotDetailForWeibuSample = post('depot/listDepotDetailForWeibuSample')
export const listDepotPosition = post('depot/listDepotPosition')
export const listStoredStrip = post('depot/listStoredStrip')
export const listWholeMajor = post('depot/listWholeMajor')
export const majorAddToShelf = post('depot/majorAddToShelf')
export const majorOffShelf = post('depot/majorOffShelf')
export const majorOnShelfRecordDelete = post('depot/majorOnShelfRecordDelete')
export const majorOutStatistic = post('depot/majorOutStatistic')
export const majorOutStatisticList = post('depot/majorOutStatisticList')
export const majorPurchaseQuantityList = post<MaterialOfOrder, CountedGoods[]>('depot/majorPurchaseQuantityList')
export const majorPurchaseStripList = post<MaterialOfOrder & { stripIds: string }, CountedGoods[]>(
  'depot/majorPurchaseStripList',
)
export const majorsSearchList = post('depot/majorsSearchList')
export const majorsStripRefStorageAdd = post<{ strips: string }, null>('depot/majorsStripRefStorageAdd')
export const majorsStripRefStorageUpdate = post<StripCorrection, null>('depot/majorsStripRefStorageUpdate')
export const majorStockQuantityList = post<{ templateName: string }, CountedGoods[]>('depot/majorStockQuantityList')
export const majorStockStripList = post<{ templateName: string; stripIds: string }, CountedGoods[]>(
  'depot/majorStockStripList',
)
export const majorStoreStatistic = post('depot/majorStoreStatistic')
export const materialAddToShelf = post('depot/materialAddToShelf')
export const materialEntryList = post('depot/materialEntryList')
export const materialEntrySum = post('depot/materialEntrySum')
export const materialOffShelf = post('depot/materialOffShelf')
export const materialOnShelfDetail = post('depot/materialOnShelfDetail')
export const materialOnShelfDetailNew = post('depot/materialOnShelfDetailNew')
export const materialOnShelfRecordDelete = post('depot/materialOnShelfRecordDelete')
export const materialOutStatistic = post('depot/materialOutStatistic')
export const materialOutStatisticList = post('depot/materialOutStatisticList')
export const materialQueryEntryDetail = post('depot/materialQueryEntryDetail')
export const mobileProductEntryt = post('depot/mobileProductEntryt')
export const moveByBatch = post('depot/moveByBatch')
export const moveByQuantity = post('depot/moveByQuantity')
export const moveByQuantityBatch = post('depot/moveByQuantityBatch')
export const moveByStrip = post('depot/moveByStrip')
export const moveByStripBatch = post('depot/moveByStripBatch')
export const orderStatus = post('depot/orderStatus')
export const otherProductEntry = post('depot/otherProductEntry')
export const otherProductEntrySelf = post('depot/otherProductEntrySelf')
export const outDetailInferiorList = post('depot/outDetailInferiorList')
export const outMajorsReturnProductDetail = post('depot/outMajorsReturnProductDetail')
export const outOrderProductDetail = post('depot/outOrderProductDetail')
export const outOrderProductList = post('depot/outOrderProductList')
export const outOrderRevoke = post('depot/outOrderRevoke')
export const outOrderRevokeProduct = post('depot/outOrderRevokeProduct')
export const outProductConfirmOut = post('depot/outProductConfirmOut')
export const outProductList = post('depot/outProductList')
export const outProductSave = post('depot/outProductSave')
export const productAdd = post('depot/productAdd')
export const productCancelOnShelf = post('depot/productCancelOnShelf')
export const productDepositDepotDetail = post('depot/productDepositDepotDetail')
export const productDepotDetail = post('depot/productDepotDetail')
export const productDepotList = post('depot/productDepotList')
export const productInferiorListStock = post('depot/productInferiorListStock')
export const productionEntryList = post('depot/productionEntryList')
export const productListStock = post('depot/productListStock')
export const productMovePosition = post('depot/productMovePosition')
export const productOffShelf = post('depot/productOffShelf')
export const productOnShelf = post('depot/productOnShelf')
export const productOnShelfDetail = post('depot/productOnShelfDetail')
export const productOnShelfList = post('depot/productOnShelfList')
export const productOutConfirm = post('depot/productOutConfirm')
export const productOutStat = post('depot/productOutStat')
export const productOutStatSum = post('depot/productOutStatSum')
export const productSelfAdd = post('depot/productSelfAdd')
export const productWeibuListStock = post('depot/productWeibuListStock')
export const purchaseOrderProductGetScanInfo = post('depot/purchaseOrderProductGetScanInfo')
export const purchaseProductDetailList = post('depot/purchaseProductDetailList')
export const purchaseProductOnShelf = post('depot/purchaseProductOnShelf')
export const purchaseProductOnShelfDetail = post('depot/purchaseProductOnShelfDetail')
export const purchaseRecordStorageList = post<PurchaseLineQuery & { type: Id }, ReceiptRecord[]>(
  'depot/purchaseRecordStorageList',
)
export const queryPurchaseInfo = post('depot/queryPurchaseInfo')
export const scanLabelMajorBaseList = post<MaterialOfOrder, LabelMaterial[]>('depot/scanLabelMajorBaseList')
export const scanLabelPurchaseStripList = post<MaterialOfOrder, StripChoice[]>('depot/scanLabelPurchaseStripList')
export const scanLabelStockStripList = post<{ templateName: string }, StripChoice[]>('depot/scanLabelStockStripList')
export const signListOfGarmentAccessory = post<DeliveryQuery, Delivery[]>('depot/signListOfGarmentAccessory')
export const signListOfShellFabric = post<DeliveryQuery, Delivery[]>('depot/signListOfShellFabric')
export const stockEntryBill = post('depot/stockEntryBill')
export const stockEntryBillDetailAdd = postWhole<{ entryDetail: string }, null>('depot/stockEntryBillDetailAdd', {
  wanted: [settledCode],
})
export const stockMaterialList = post('depot/stockMaterialList')
export const storageDelete = post<{ id: Id }, null>('depot/storageDelete')
export const storageMajors = post<PurchaseLineQuery, PurchaseDetail>('depot/storageMajors')
export const storageMajorsForMajor = post<PurchaseLineQuery & { type: Id }, PurchaseDetail>(
  'depot/storageMajorsForMajor',
)
export const storageUpdateAveOutMeter = post<{ ids: string; aveOutMeter: number }, null>(
  'depot/storageUpdateAveOutMeter',
)
export const tailReceiveList = post('depot/tailReceiveList')
export const updateZone = post('depot/updateZone')
export const weibuProductList = post('depot/weibuProductList')
export const weibuSampleAdd = post('depot/weibuSampleAdd')
