import type { Id } from '@/domain/id'
import type { LedgerEntry } from '@/domain/warehouse/ledger'
import type { IssuedMaterial, ListedOutLine } from '@/domain/warehouse/outOrders/outLine'
import type { ListedOutOrder, OutOrderFilter } from '@/domain/warehouse/outOrders/outOrder'
import type { PositionEntry } from '@/domain/warehouse/outOrders/outPlaces'
import type { OutStrip } from '@/domain/warehouse/outOrders/outStrips'
import type {
  FactoryMaterial,
  FactoryStyle,
  ReturnableMaterial,
  ReturnableOrder,
  ReturnablePackaging,
} from '@/domain/warehouse/purchases/returns'
import { type Paging, post, query } from '../../action'

/** What lies of a material; of a return only what was bought on its purchase line. */
interface StockQuery {
  majorId: Id
  purchaseOrderId?: Id
  refId?: Id
}

/** Strips of an out order's line. */
interface StripQuery {
  refId: Id
  majorsId?: Id
  majorId?: Id
  purchaseOrderId?: Id
  detailId?: Id
  getType?: Id
  returnAvailableStatus?: 1
}

/** By garment part, then by the garment's colour. */
type ReturnableParts = { part: string; colorList: { color: string; childMajors: ReturnableMaterial[] }[] }[]

type PurchaseMove = Pick<LedgerEntry, 'type' | 'number' | 'stripNumber' | 'userName' | 'createTime'> & {
  orderId: string
  categoryNum: string
}

/** `batchNum`: the production order whose factory gets the goods. */
export const addOutOrderAdd = post<{ purchaseOrderId: Id; type: Id; detailJsonStr: string; batchNum?: string }, null>(
  'production/addOutOrderAdd',
)
export const addProductionExtraFee = post<{ ids: string }, null>('production/addProductionExtraFee')
export const confirmReceive = post<{ ids: string }, null>('production/confirmReceive')
export const factoryMajorDetailList = query<{ purchaseOrderId: Id }, FactoryMaterial[]>(
  'production/factoryMajorDetailList',
)
export const factoryMajorList = query<
  { orderId: string; factoryIds: string; categoryNum: string } & Paging,
  FactoryStyle[]
>('production/factoryMajorList')
export const getMajorRefundList = query<{ orderId: string } & Paging, ReturnableOrder[]>(
  'production/getMajorRefundList',
)
export const getMaterialRefundList = query<{ orderId: string } & Paging, ReturnableOrder[]>(
  'production/getMaterialRefundList',
)
export const getUseableStockNumberList = query<StockQuery, PositionEntry[]>('production/getUseableStockNumberList')
export const getUseableStockNumberListForMaterial = query<StockQuery, PositionEntry[]>(
  'production/getUseableStockNumberListForMaterial',
  { rows: true },
)
export const getUseableStockStripList = query<{ majorId: Id }, OutStrip[]>('production/getUseableStockStripList')
export const inStorageListSelected = query('production/inStorageListSelected')
export const majorsDetail = query<{ id: Id }, ListedOutLine[]>('production/majorsDetail', {
  rows: true,
})
export const majorsStripPurchaseList = query('production/majorsStripPurchaseList')
export const majorsStripRefBatchUpdate = post<{ strips: string; refId: Id }, null>(
  'production/majorsStripRefBatchUpdate',
)
export const majorsStripRefRefundList = query('production/majorsStripRefRefundList')
export const majorsStripRefStoredAdd = post('production/majorsStripRefStoredAdd')
export const outCommonDetailMaterialConfirmOutNew = post<{ jsonStr: string }, null>(
  'production/outCommonDetailMaterialConfirmOutNew',
)
export const outCommonDetailMaterialList = query<{ outOrderId: Id }, ListedOutLine[]>(
  'production/outCommonDetailMaterialList',
)
export const outCommonDetailMaterialSave = post<{ details: string }, null>('production/outCommonDetailMaterialSave')
export const outFinishStripList = query<StripQuery, OutStrip[]>('production/outFinishStripList')
export const outingStripList = query<StripQuery, OutStrip[]>('production/outingStripList')
export const outMajorsPurchasedDetail = query<{ productionOrderId: Id }, ReturnableParts>(
  'production/outMajorsPurchasedDetail',
  { rows: true },
)
export const outMajorsPurchasedMajorDetail = query<{ productionOrderId: Id }, ReturnableParts>(
  'production/outMajorsPurchasedMajorDetail',
  { rows: true },
)
export const outMajorsUpdate = post<{ jsonStr: string }, null>('production/outMajorsUpdate')
export const outMaterialAdd = post<{ jsonStr: string }, null>('production/outMaterialAdd')
export const outMaterialsConfirm = post<{ jsonStr: string }, null>('production/outMaterialsConfirm')
export const outMaterialUpdate = post<{ jsonStr: string }, null>('production/outMaterialUpdate')
export const outOrderAdd = post<{ type: Id; productionOrderId?: ''; factoryId?: Id }, null>('production/outOrderAdd')
export const outOrderAddMemo = post<{ id: Id; memo: string }, null>('production/outOrderAddMemo')
export const outOrderCancelCheck = post<{ id: Id }, null>('production/outOrderCancelCheck')
export const outOrderCheck = post<{ id: Id }, null>('production/outOrderCheck')
export const outOrderDelete = post<{ id: Id; type: Id }, null>('production/outOrderDelete')
export const outOrderDetail = query<{ outOrderId: Id }, ListedOutLine[]>('production/outOrderDetail', {
  rows: true,
})
export const outOrderMajorsList = query<OutOrderFilter & Paging, ListedOutOrder[]>('production/outOrderMajorsList')
export const outOrderMaterialDetail = query<{ outOrderId: Id }, ListedOutLine[]>('production/outOrderMaterialDetail', {
  rows: true,
})
export const outOrderMaterialList = query<OutOrderFilter & Paging, ListedOutOrder[]>('production/outOrderMaterialList')
export const outOrderMaterialsDetail = query<{ id: Id }, ListedOutLine[]>('production/outOrderMaterialsDetail', {
  rows: true,
})
export const outOrderRevoke = post<{ ids: string; type: Id }, null>('production/outOrderRevoke')
export const outOrderRevokeMaterial = post<{ ids: string; type: Id }, null>('production/outOrderRevokeMaterial')
export const outOverStorageStripList = query<StripQuery, OutStrip[]>('production/outOverStorageStripList')
export const outStorageStripList = query<StripQuery, OutStrip[]>('production/outStorageStripList')
export const outStripList = query('production/outStripList')
export const printSequence = post<{ quantity: Id; getData: true }, string[]>('production/printSequence', { rows: true })
export const purchaseSpaceDetailList = query<
  { goodsStockId: Id; depotDetailId: Id; purchaseOrderId: Id } & Paging,
  PurchaseMove[]
>('production/purchaseSpaceDetailList')
export const receive = post<{ ids: string }, null>('production/receive')
export const receiveMajorsList = query<{ productionOrderId: Id }, IssuedMaterial[]>('production/receiveMajorsList')
export const receiveMaterial = query<{ id: Id }, IssuedMaterial[]>('production/receiveMaterial', { rows: true })
export const returnGoodsAddMajor = post<{ details: string }, null>('production/returnGoodsAddMajor')
export const returnGoodsApplyUseOut = post<{ jsonStr: string }, null>('production/returnGoodsApplyUseOut')
export const returnGoodsDelete = post<{ ids: string }, null>('production/returnGoodsDelete')
export const returnGoodsMaterialOutConfirm = post<{ jsonStr: string }, null>('production/returnGoodsMaterialOutConfirm')
export const returnGoodsReturnConfirm = post<{ jsonStr: string }, null>('production/returnGoodsReturnConfirm')
export const returnGoodsUpdate = post<{ jsonStr: string }, null>('production/returnGoodsUpdate')
export const returnMaterialDetail = query<{ productionOrderId: Id }, ReturnablePackaging[]>(
  'production/returnMaterialDetail',
  { rows: true },
)
export const useableStorageList = query('production/useableStorageList')
export const outMajorsConfirm = post<{ jsonStr: string }, null>('production/outMajorsConfirm')
