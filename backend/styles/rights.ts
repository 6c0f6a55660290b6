import type { PermissionCode } from '@/config/functions'
import type { Caller } from '../people/sessions'
import { Refusal } from '../refusal'

const holdsAny = (caller: Caller, rights: readonly PermissionCode[]) => rights.some((right) => caller.may(right))

/** For actions that several buttons call. */
export function demandAny(caller: Caller, ...rights: PermissionCode[]) {
  if (!holdsAny(caller, rights)) throw new Refusal('您没有此操作的权限')
}

/** Whoever sets a material's price, or puts it into a style with it, has to see it. */
export const seesMaterialPrices = (caller: Caller) =>
  holdsAny(caller, [
    'majorListPrice',
    'majorsAdd',
    'majorsUpdate',
    'categoryMajorsCopy',
    'categoryMajorsTemplateReplaceAdd',
    'relaceMaterialAdd',
    'categoryDraftEdit',
  ])

/** Whoever keeps the steps, prices a style or puts it out has to see what its steps cost. */
export const seesStepPrices = (caller: Caller) =>
  holdsAny(caller, [
    'categoryStepList',
    'productionStepManage',
    'productionStepSave',
    'productionUpdateWages',
    'outOrderLookPrice',
  ])

/** Whoever draws up a style or opens it sees what its special processes cost, too. */
export const seesCraftPrices = (caller: Caller) =>
  seesStepPrices(caller) || holdsAny(caller, ['categoryDetail', 'purchasedCategoryGetDetail', 'categoryDraftEdit'])

export const seesOutsourcedPrices = (caller: Caller) =>
  holdsAny(caller, ['categoryPriceList', 'productionUpdateWages', 'outOrderLookPrice'])
