import type { ScannedCode } from '@/domain/codes/scannedCode'
import type { Id } from '@/domain/id'
import type { CountedDefect } from '@/domain/warehouse/defects'
import type { BoughtPackaging } from '@/domain/warehouse/purchases/boughtLine'
import type {
  CountedGoods,
  DeliveryFilter,
  LabelMaterial,
  StripChoice,
  SupplierDelivery,
} from '@/domain/warehouse/purchases/deliveries'
import type { EntryBill, ReceivedSku } from '@/domain/warehouse/purchases/garmentReceipt'
import { settledCode, type PurchaseDetail, type ReceiptRecord } from '@/domain/warehouse/purchases/receipt'
import type { StripCorrection } from '@/domain/warehouse/purchases/strip'
import { type Paging, post, postWhole, query } from '../../action'
import type { PurchaseLineQuery } from './putAway'

interface MaterialOfOrder {
  orderId: string
  templateName: string
}

type DeliveryQuery = DeliveryFilter & Paging & { queryType: 1 | 2 }

export const bindingSequence = post<{ num: string; refId: Id; type: 0 }, null>('depot/bindingSequence')
export const confirmSignBatch = post<{ ids: string }, null>('depot/confirmSignBatch')
export const getMajorsCheckStatus = query<{ purchaseOrderId: Id; detailId: Id }, 0 | 1>('depot/getMajorsCheckStatus')
export const getSkuStoreInfo = query<{ skuId: Id }, CountedDefect>('depot/getSkuStoreInfo')
export const getWeibuPurchaseStoreInfo = query<{ orderId: string }, CountedDefect[]>(
  'depot/getWeibuPurchaseStoreInfo',
  {
    rows: true,
  },
)
export const getWeibuSkuStoreInfo = query<{ skuId: Id }, CountedDefect[]>('depot/getWeibuSkuStoreInfo', { rows: true })
export const inferiorSampleAdd = post<{ entryDetail: string }, null>('depot/inferiorSampleAdd')
export const jstClothesCheck = query<{ skuCode: string }, { haveStock: number; type: number }>('depot/jstClothesCheck')
export const jstPurchaseinUpdate = post<{ orderId: string }, null>('depot/jstPurchaseinUpdate')
export const majorPurchaseQuantityList = query<MaterialOfOrder, CountedGoods[]>('depot/majorPurchaseQuantityList')
export const majorPurchaseStripList = query<MaterialOfOrder & { stripIds: string }, CountedGoods[]>(
  'depot/majorPurchaseStripList',
)
export const majorsStripRefStorageAdd = post<{ strips: string }, null>('depot/majorsStripRefStorageAdd')
export const majorsStripRefStorageUpdate = post<StripCorrection, null>('depot/majorsStripRefStorageUpdate')
export const majorStockQuantityList = query<{ templateName: string }, CountedGoods[]>('depot/majorStockQuantityList')
export const majorStockStripList = query<{ templateName: string; stripIds: string }, CountedGoods[]>(
  'depot/majorStockStripList',
)
export const materialOnShelfDetail = query<
  PurchaseLineQuery,
  Pick<BoughtPackaging, 'materialId'> & { materialName: string }
>('depot/materialOnShelfDetail')
export const materialQueryEntryDetail = query<{ id: Id } & Paging, BoughtPackaging[]>(
  'depot/materialQueryEntryDetail',
  {
    rows: true,
  },
)
export const orderStatus = query<{ purchaseOrderId: Id }, { status: string; created: string; type: number } | null>(
  'depot/orderStatus',
)
export const otherProductEntry = post<{ detail: string }, null>('depot/otherProductEntry')
export const otherProductEntrySelf = post<{ detail: string }, null>('depot/otherProductEntrySelf')
export const purchaseOrderProductGetScanInfo = query<{ id: Id }, ScannedCode>('depot/purchaseOrderProductGetScanInfo')
export const purchaseProductDetailList = query<{ orderId: string; skuId: Id } & Paging, ReceivedSku[]>(
  'depot/purchaseProductDetailList',
)
export const purchaseRecordStorageList = query<PurchaseLineQuery & { type: Id }, ReceiptRecord[]>(
  'depot/purchaseRecordStorageList',
)
export const scanLabelMajorBaseList = query<MaterialOfOrder, LabelMaterial[]>('depot/scanLabelMajorBaseList')
export const scanLabelPurchaseStripList = query<MaterialOfOrder, StripChoice[]>('depot/scanLabelPurchaseStripList')
export const scanLabelStockStripList = query<{ templateName: string }, StripChoice[]>('depot/scanLabelStockStripList')
export const signListOfGarmentAccessory = query<DeliveryQuery, SupplierDelivery[]>('depot/signListOfGarmentAccessory', {
  rows: true,
})
export const signListOfShellFabric = query<DeliveryQuery, SupplierDelivery[]>('depot/signListOfShellFabric', {
  rows: true,
})
export const stockEntryBill = query<{ status: Id } & Paging, EntryBill[]>('depot/stockEntryBill', {
  rows: true,
})
export const stockEntryBillDetailAdd = postWhole<{ entryDetail: string }, null>('depot/stockEntryBillDetailAdd', {
  wanted: [settledCode],
})
export const storageDelete = post<{ id: Id }, null>('depot/storageDelete')
export const storageMajors = query<PurchaseLineQuery, PurchaseDetail>('depot/storageMajors')
export const storageMajorsForMajor = query<PurchaseLineQuery & { type: Id }, PurchaseDetail>(
  'depot/storageMajorsForMajor',
)
export const storageUpdateAveOutMeter = post<{ ids: string; aveOutMeter: number }, null>(
  'depot/storageUpdateAveOutMeter',
)
export const weibuSampleAdd = post<{ entryDetail: string }, null>('depot/weibuSampleAdd')
