/*
 * Callers for processing factories on the same paths as the module of this name under partners.
 * The factory records and their switches are typed here, while capacity, debts, sums and work in
 * hand are not, and no helper options are passed. Since the two modules export the same names, the
 * import path decides which types and options a screen gets.
 */
import type { anyFactory, Factory, FactoryFields } from '@/domain/partners/factory'
import type { Tenant } from '@/domain/people/tenant'
import { get, type Paging, post, query } from './action'

/**
 * Partial makes each factory filter optional, but Paging is added outside it, so leaving out
 * filters doesn't loosen what Paging requires.
 */
export const processingFactoryList = query<Partial<typeof anyFactory> & Paging, Factory[]>('processingFactory/list')
export const tenantList = query<{ name: string } & Paging, Tenant[]>('customer/getTelantList')
/**
 * The type demands both id and factoryName, even when the name stays the same.
 */
export const processingFactoryUpdate = post<FactoryFields & { id: number; factoryName: string }, null>(
  'processingFactory/update',
)
/**
 * isDefault is the literal 1, so a variable typed as number has to be narrowed before it is
 * accepted.
 */
export const processingFactoryAdd = post<FactoryFields & { isDefault: 1 }, null>('processingFactory/addNew')
export const processingFactoryEnableAuto = post<{ factoryIds: string }, null>('processingFactory/enableAuto')
export const processingFactoryDisableAuto = post<{ factoryIds: string }, null>('processingFactory/disableAuto')
/**
 * One status of 0 or 2 applies to all factories named in the string, so factories that need
 * different statuses need separate calls.
 */
export const updateOutBatchDataStatus = post<{ outBatchDataStatus: 0 | 2; factoryIds: string }, null>(
  'processingFactory/updateOutBatchDataStatus',
)
/**
 * Called without the `detail` list option that the partners module passes, so a screen moved
 * between the modules may see that field handled differently.
 */
export const statisticsList = get('processingFactory/statisticsList')
export const PatternCategoryClassList = get('categoryClass/list')
export const factoryCapacitySave = post('factoryCapacity/save')
export const factoryCapacityDetailList = get('factoryCapacityDetail/list')
export const factoryCapacityDetailSave = post('factoryCapacityDetail/save')
/**
 * This and the packaging call after it use different paths, outMajors and outMaterial, for two
 * kinds of debt.
 */
export const statisFactoryNeedReturn = query('outMajors/statisFactoryNeedReturn')
export const outMaterialStatisFactoryNeedReturn = query('outMaterial/statisFactoryNeedReturn')
export const factoryMaterialList = get('factoryMaterial/list')
export const factoryMaterialUpdate = post('factoryMaterial/update')
export const outBatchSkuBatchList = get('outBatchSku/batchList')
export const outBatchSkuBatchSum = get('outBatchSku/batchSum')
export const jstPurchaseOrderList = get('jst/purchaseOrderList')
export const jstPurchaseOrderSum = get('jst/purchaseOrderSum')
export const processingFactoryDelete = post<{ id: number }, null>('processingFactory/delete')
/**
 * Same path as PatternCategoryClassList above, so both names send the same request for the same
 * fields.
 */
export const categoryClassList = get('categoryClass/list')
export const handQuantityDetail = get('processingFactory/handQuantityDetail')
export const handDeliveredDetail = get('processingFactory/handDeliveredDetail')
export const cutNumQuantityDetail = get('processingFactory/cutNumQuantityDetail')
export const deliveredAndReworkDetail = get('processingFactory/deliveredAndReworkDetail')
/**
 * The factories go in as one string under `ids`; processingFactorySetUnable takes the same
 * argument for the opposite state.
 */
export const processingFactorySetEnable = post<{ ids: string }, null>('processingFactory/setEnable')
export const processingFactorySetUnable = post<{ ids: string }, null>('processingFactory/setUnable')
export const statisticsOrderDetail = get('processingFactory/statisticsOrderDetail')
export const factoryUpdateMemo = post('processingFactory/updateMemo')
export const factoryStatisticsDetail = get('processingFactory/statisticsDetail')
