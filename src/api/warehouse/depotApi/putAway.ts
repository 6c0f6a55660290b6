import type { Id } from '@/domain/id'
import type { OnShelfPieces, OnShelfRecord } from '@/domain/warehouse/offShelf'
import type { Position, PositionChoice } from '@/domain/warehouse/positions'
import type {
  PackagingDetail,
  ShelvingDefects,
  ShelvingDetail,
  ShelvingProduct,
  StockDetail,
} from '@/domain/warehouse/putAway'
import { type Paging, post, query } from '../../action'

export interface PurchaseLineQuery {
  purchaseOrderId: Id
  detailId: Id
  recordId?: Id
}

interface ProductPutAway {
  billId: Id
  skuId: Id
  purchaseOrderId: Id
  depotId: Id
  depotDetailId: Id
  shelvesNumber: Id
}

export const addInferiorSample = post<{ goodsDepotPositions: string }, null>('depot/addInferiorSample')
export const addInferiorWeibu = post<{ goodsDepotPositions: string }, null>('depot/addInferiorWeibu')
export const addMaterialNew = post<{ goodsDepotPositions: string }, null>('depot/addMaterialNew')
export const addTypeQuantity = post<{ goodsDepotPositions: string }, null>('depot/addTypeQuantity')
export const depotMajorInfo = query<{ id: Id }, StockDetail>('depot/depotMajorInfo')
export const depotMaterialInfo = query<{ id: Id }, PackagingDetail>('depot/depotMaterialInfo')
export const findMajorOnShelfRecords = query<{ templateId: Id }, OnShelfRecord[]>('depot/findMajorOnShelfRecords', {
  rows: true,
})
export const findMaterialOnShelfRecords = query<{ materialId: Id }, OnShelfRecord[]>(
  'depot/findMaterialOnShelfRecords',
  { rows: true },
)
export const getShelvingMajorsInfo = query<PurchaseLineQuery, ShelvingDetail | null>('depot/getShelvingMajorsInfo')
export const getShelvingMajorsInfoForMajor = query<PurchaseLineQuery, ShelvingDetail | null>(
  'depot/getShelvingMajorsInfoForMajor',
)
export const getShelvingMajorsInfoQuantity = query<PurchaseLineQuery, ShelvingDetail | null>(
  'depot/getShelvingMajorsInfoQuantity',
)
export const getShelvingSkuInfo = query<{ skuId: Id }, ShelvingDefects | null>('depot/getShelvingSkuInfo')
export const getWeibuShelvingSkuInfo = query<{ skuId: Id }, ShelvingDefects | null>('depot/getWeibuShelvingSkuInfo')
export const goodsStockDetailAdd = post<{ goodsDepotPositions: string }, null>('depot/goodsStockDetailAdd')
export const listDepotDetailForInferiorSample = query<object, PositionChoice[]>(
  'depot/listDepotDetailForInferiorSample',
  {
    rows: true,
  },
)
export const listDepotDetailForWeibuSample = query<object, Position[]>('depot/listDepotDetailForWeibuSample', {
  rows: true,
})
export const majorAddToShelf = post<{ goodsDepotPositions: string }, null>('depot/majorAddToShelf')
export const majorOnShelfRecordDelete = post<{ offShelfJson: string }, null>('depot/majorOnShelfRecordDelete')
export const materialAddToShelf = post<{ goodsDepotPositions: string }, null>('depot/materialAddToShelf')
export const materialOnShelfDetailNew = query<PurchaseLineQuery, PackagingDetail | null>(
  'depot/materialOnShelfDetailNew',
)
export const materialOnShelfRecordDelete = post<{ offShelfJson: string }, null>('depot/materialOnShelfRecordDelete')
export const productCancelOnShelf = post<{ detailIds: string }, null>('depot/productCancelOnShelf')
export const productDepositDepotDetail = query<
  { flowId?: Id; orderId?: string; skuId: Id },
  { position: string; number: number }[]
>('depot/productDepositDepotDetail', { rows: true })
export const productOnShelf = post<ProductPutAway, null>('depot/productOnShelf')
export const productOnShelfDetail = query<{ flowId?: Id; skuId: Id }, ShelvingProduct | null>(
  'depot/productOnShelfDetail',
)
export const productOnShelfList = query<{ skuId: Id } & Paging, OnShelfPieces[]>('depot/productOnShelfList')
export const purchaseProductOnShelf = post<ProductPutAway, null>('depot/purchaseProductOnShelf')
export const purchaseProductOnShelfDetail = query<{ orderId: string; skuId: Id }, ShelvingProduct | null>(
  'depot/purchaseProductOnShelfDetail',
)
