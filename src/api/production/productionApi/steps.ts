import type { Id } from '@/domain/id'
import type { anyPaidOrder, PaidOrder, StepPriceSet } from '@/domain/styles/prices/factoryPrices'
import type { StepStyle, StepStyleFilter } from '@/domain/styles/prices/pricedStyle'
import type { LibraryStep, SentLibraryStep, ShownRates, StepClass, TypedRates } from '@/domain/styles/steps'
import { get, loadingWholeOnDemand, type Paging, post, postWhole, query, queryWhole } from '../../action'

export const priceIsZero = get<{ categoryId: Id }, number>('/categoryPrice/priceIsZero')
export const batchUpdateClass = post<{ commonCodeId: Id; stepIds: Id }, null>('production/batchUpdateClass')
export const categoryFactoryPriceDelete = post<{ categoryPriceId: Id }, null>('production/categoryFactoryPriceDelete')
export const categoryFactoryPriceList = query<{ categoryId: Id; factoryId: Id } & Paging, StepPriceSet[]>(
  'production/categoryFactoryPriceList',
  { lists: ['price'] },
)
export const categoryFactoryPriceSave = post<{ factoryPrice: string; deleteIds: string; categoryId: Id }, null>(
  'production/categoryFactoryPriceSave',
)
export const categoryStepList = loadingWholeOnDemand(
  query<Partial<StepStyleFilter> & Paging, StepStyle[]>('production/categoryStepList'),
)
export const categoryWages = query<{ id: Id }, Omit<ShownRates, 'priceMemo'> | null>('production/categoryWages')
export const customAdd = postWhole<
  Pick<SentLibraryStep, 'stepTypeId' | 'type' | 'isDefault' | 'name' | 'price'> & { miPrice: Id },
  null
>('production/customAdd', { wanted: [10000] })
export const customDelete = post('production/customDelete')
export const historyOrderPrice = queryWhole<Partial<typeof anyPaidOrder> & Paging, PaidOrder[]>(
  'production/historyOrderPrice',
  { rows: true },
)
export const saveCategoryStep = post<{ steps: string; stepTypeId: Id }, null>('production/saveCategoryStep')
export const saveDetail = post('production/saveDetail')
export const saveExaminePrice = post<
  { categoryStepId: Id; examinePrice: Id; examineUnit: Id; isPriceIncluded: 0 | 1 },
  null
>('production/saveExaminePrice')
export const saveExamineUnit = post('production/saveExamineUnit')
export const stepClassAdd = postWhole<{ type: Id; name: string }, null>('production/stepClassAdd', { wanted: [10000] })
export const stepClassDelete = post<{ id: Id }, null>('production/stepClassDelete')
export const stepClassList = query<{ type: Id }, StepClass[]>('production/stepClassList')
export const stepCustomAdd = post<SentLibraryStep, null>('production/stepCustomAdd')
export const stepCustomDelete = post<{ id: Id }, null>('production/stepCustomDelete')
export const stepCustomUpdate = post<SentLibraryStep, null>('production/stepCustomUpdate')
export const stepeList = query<{ stepTypeId: Id; type: Id }, LibraryStep[]>('production/stepeList')
export const stepListByPage = queryWhole<{ type: Id; name: string; commonCodeId: Id; id: '' } & Paging, LibraryStep[]>(
  'production/stepListByPage',
  { rows: true },
)
export const synchronousPrice = post<{ categoryId?: Id }, null>('production/synchronousPrice')
export const tempSave = post('production/tempSave')
export const typeList = query<object, { id: number; name: string; classId: number }[]>('production/typeList')
export const updateWages = post<TypedRates & { id: Id; num: string }, null>('production/updateWages')
export const updateWagesStatus = post<{ wagesStatus: 0 | 1; id: Id; num: string }, null>('production/updateWagesStatus')
