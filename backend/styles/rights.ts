import type { PermissionCode } from '@/config/functions'
import type { ProductionStep } from '@/domain/production/orderSteps'
import type { Caller } from '../people/sessions'

const holdsAny = (caller: Caller, rights: readonly PermissionCode[]) => rights.some((right) => caller.may(right))

/** For whoever reads a style's own page. */
export const opensStyles = [
  'categoryDetail',
  'categoryDraftDetail',
  'purchasedCategoryGetDetail',
  'purchasedDraftCategoryGetDetail',
] as const

/** For whoever fills in the form of a style. */
export const editsStyles = ['categoryDraftEdit', 'categoryEdit', 'categoryExtendEdit', 'categoryUpdate'] as const

/** For whoever fills in the form of a material. */
export const keepsMaterials = [
  'majorsAdd',
  'majorsUpdate',
  'categoryMajorsCopy',
  'categoryMajorsTemplateReplaceAdd',
  'relaceMaterialAdd',
] as const

/** Whoever sets a material's price, or puts it into a style with it, has to see it. */
export const seesMaterialPrices = (caller: Caller) =>
  holdsAny(caller, [...keepsMaterials, 'majorListPrice', 'categoryDraftEdit'])

/** Whoever keeps the steps, prices a style or puts it out has to see what its steps cost. */
export const seesStepPrices = (caller: Caller) =>
  holdsAny(caller, [
    'categoryStepList',
    'productionStepManage',
    'productionStepSave',
    'productionUpdateWages',
    'outOrderLookPrice',
  ])

/** The phone of whoever puts orders out sends what was agreed with their factories, even where it shows him nothing. */
const sendsPrices = (caller: Caller) => caller.may('productionPuttingList')

/** What a style's steps cost in all, and at its factories. */
export const seesRates = (caller: Caller) => seesStepPrices(caller) || sendsPrices(caller)

/** What a step pays is told to its workers only where its price is open. */
export const stepFor = <Step extends Pick<ProductionStep, 'price' | 'miPrice' | 'isOpen'>>(
  caller: Caller,
  step: Step,
) => (step.isOpen === 0 || seesStepPrices(caller) ? step : { ...step, price: '' as const, miPrice: '' as const })

/** Whoever puts orders out, or follows them up, sees what their factories get. */
export const seesPutOutPrices = (caller: Caller) =>
  holdsAny(caller, [
    'productionFollowList',
    'productionUpdateWages',
    'outOrderLookPrice',
    'orderStepPriceWatch',
    'outBatchPriceHistory',
  ])

/** Whoever draws up a style or opens it sees what its special processes cost, too. */
export const seesCraftPrices = (caller: Caller) =>
  seesRates(caller) || holdsAny(caller, ['categoryDetail', 'purchasedCategoryGetDetail', 'categoryDraftEdit'])

export const seesOutsourcedPrices = (caller: Caller) =>
  sendsPrices(caller) || holdsAny(caller, ['categoryPriceList', 'productionUpdateWages', 'outOrderLookPrice'])
