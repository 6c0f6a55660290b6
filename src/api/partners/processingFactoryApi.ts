/*
 * Callers for processing factories: their records, switches, capacity, debts of material and
 * packaging, and work in hand. Lists take optional filters together with Paging, while the detail
 * calls need just a factoryId. The small interfaces at the top are combined by intersection into
 * the argument types, so a change to one of them reaches each caller built on it. Writes are typed
 * to return null, so a screen that needs the new state has to read it again.
 */
import type { Quantity } from '@/domain/arithmetic'
import type { Capacity } from '@/domain/partners/capacity'
import type { anyFactory, Factory, FactoryFields } from '@/domain/partners/factory'
import type {
  anyCutLine,
  anyMaterialDebt,
  anyPackagingAhead,
  anyPackagingDebt,
  anyStockedPurchase,
  CutLine,
  MaterialDebt,
  PackagingAhead,
  PackagingDebt,
  StockedPurchase,
} from '@/domain/partners/factoryDebts'
import type { FactoryFigures, FactoryTerms, FiguresFilter, WaitingOrder } from '@/domain/partners/factoryFigures'
import type { ClassDeliveries, ClassWork, StyleInHand } from '@/domain/partners/workInHand'
import type { Tenant } from '@/domain/people/tenant'
import type { StyleClass } from '@/domain/styles/styleClass'
import { get, type Paging, post, query } from '../action'

/**
 * Base of the per-factory requests. The id may be a number or a string, so a value taken from a
 * route or a form fits without conversion.
 */
interface OneFactory {
  factoryId: number | string
}

/** A record of packaging that a factory got ahead. */
interface FactoryPackaging extends OneFactory {
  id: string
}

/**
 * Both fields are required, so a class list request has to state the parent and the use status
 * even when the top level is wanted.
 */
interface ClassTree {
  parentNum: string
  useStatus: number
}

/**
 * `typeof anyFactory` takes the filter's type from a value in the domain module, so a field added
 * to that value becomes a valid filter here. Partial lets a caller leave out the fields it doesn't
 * filter by.
 */
export const processingFactoryList = query<Partial<typeof anyFactory> & Paging, Factory[]>('processingFactory/list')
export const tenantList = query<{ name: string } & Paging, Tenant[]>('customer/getTelantList')
/**
 * The id and factoryName are required on top of FactoryFields, so a caller can't send a changed
 * field on its own unless FactoryFields allows it and both are present.
 */
export const processingFactoryUpdate = post<FactoryFields & { id: number; factoryName: string }, null>(
  'processingFactory/update',
)
/**
 * A new factory has no id yet, and isDefault can be given as 1 only; any other value fails to
 * compile.
 */
export const processingFactoryAdd = post<FactoryFields & { isDefault: 1 }, null>('processingFactory/addNew')
/**
 * Several factories go into one string, so an array has to be turned into text before the call.
 * processingFactoryDisableAuto takes the same argument for the opposite switch.
 */
export const processingFactoryEnableAuto = post<{ factoryIds: string }, null>('processingFactory/enableAuto')
export const processingFactoryDisableAuto = post<{ factoryIds: string }, null>('processingFactory/disableAuto')
/**
 * The status is limited to 0 and 2, so a boolean or a plain 0/1 flag has to be mapped before it is
 * passed.
 */
export const updateOutBatchDataStatus = post<{ outBatchDataStatus: 0 | 2; factoryIds: string }, null>(
  'processingFactory/updateOutBatchDataStatus',
)
/**
 * Leaving out factoryId keeps the request open to more than one factory; with it, the same
 * endpoint is asked about that one.
 */
export const statisticsList = get<Partial<FiguresFilter> & { factoryId?: number | string } & Paging, FactoryFigures[]>(
  'processingFactory/statisticsList',
  { lists: ['detail'] },
)
/**
 * Same path and types as categoryClassList below, so a change to the endpoint has to be made in
 * both.
 */
export const PatternCategoryClassList = get<ClassTree, StyleClass[]>('categoryClass/list')
export const factoryCapacitySave = post<FactoryTerms & { factoryId: number }, null>('factoryCapacity/save')
export const factoryCapacityDetailList = get<OneFactory, Capacity[]>('factoryCapacityDetail/list')
/**
 * `detail` is a string although factoryCapacityDetailList returns Capacity rows, so edited rows
 * have to be serialized before they are saved.
 */
export const factoryCapacityDetailSave = post<OneFactory & { detail: string }, null>('factoryCapacityDetail/save')
export const statisFactoryNeedReturn = query<Partial<typeof anyMaterialDebt> & Paging, MaterialDebt[]>(
  'outMajors/statisFactoryNeedReturn',
  { rows: true },
)
export const outMaterialStatisFactoryNeedReturn = query<Partial<typeof anyPackagingDebt> & Paging, PackagingDebt[]>(
  'outMaterial/statisFactoryNeedReturn',
  { rows: true },
)
export const factoryMaterialList = get<Partial<typeof anyPackagingAhead> & Paging, PackagingAhead[]>(
  'factoryMaterial/list',
)
export const factoryMaterialUpdate = post<{ id: string; number: Quantity }, null>('factoryMaterial/update')
/**
 * Needs both the factoryId and the packaging record's id from FactoryPackaging; the cut line
 * filters are optional.
 */
export const outBatchSkuBatchList = get<Partial<typeof anyCutLine> & FactoryPackaging & Paging, CutLine[]>(
  'outBatchSku/batchList',
)
/**
 * Takes neither the line filters nor Paging, so a sum asked for here doesn't follow a filter set
 * on outBatchSkuBatchList. jstPurchaseOrderSum relates to jstPurchaseOrderList in the same way.
 */
export const outBatchSkuBatchSum = get<FactoryPackaging, number>('outBatchSku/batchSum')
export const jstPurchaseOrderList = get<
  Partial<typeof anyStockedPurchase> & FactoryPackaging & Paging,
  StockedPurchase[]
>('jst/purchaseOrderList')
export const jstPurchaseOrderSum = get<FactoryPackaging, number>('jst/purchaseOrderSum')
export const processingFactoryDelete = post<{ id: number }, null>('processingFactory/delete')
export const handQuantityDetail = get<OneFactory, ClassWork[]>('processingFactory/handQuantityDetail', { rows: true })
export const handDeliveredDetail = get<OneFactory, ClassWork[]>('processingFactory/handDeliveredDetail', {
  rows: true,
})
export const cutNumQuantityDetail = get<OneFactory, ClassWork[]>('processingFactory/cutNumQuantityDetail', {
  rows: true,
})
/**
 * Returns ClassDeliveries, not the ClassWork of the three detail calls before it, so its rows
 * can't be passed to code written for those.
 */
export const deliveredAndReworkDetail = get<OneFactory, ClassDeliveries[]>(
  'processingFactory/deliveredAndReworkDetail',
  { rows: true },
)
export const categoryClassList = get<ClassTree, StyleClass[]>('categoryClass/list')
/**
 * Keys the factories as `ids`, whereas the enableAuto and disableAuto calls use `factoryIds`; the
 * two kinds of argument aren't interchangeable.
 */
export const processingFactorySetEnable = post<{ ids: string }, null>('processingFactory/setEnable')
export const processingFactorySetUnable = post<{ ids: string }, null>('processingFactory/setUnable')
/** The key is spelled so. */
export const statisticsOrderDetail = get<{ ordeIds: string }, WaitingOrder[]>(
  'processingFactory/statisticsOrderDetail',
  { rows: true },
)
export const factoryUpdateMemo = post<{ id: number; memo: string }, null>('processingFactory/updateMemo')
export const factoryStatisticsDetail = get<OneFactory, StyleInHand[]>('processingFactory/statisticsDetail', {
  rows: true,
})
