// Designed and purchased styles are listed and reviewed alike. Here stands where they differ.
import * as purchasedStyleApi from '@/api/styles/purchasedStyleApi'
import * as styleApi from '@/api/styles/styleApi'
import * as api from '@/api/styles/styleMaterialApi'
import type { PermissionCode } from '@/config/functions'

/**
 * Every list has to match the signature of this one, so that a page can change tabs without
 * changing how it asks.
 */
type Load = typeof styleApi.getCategoryList

interface Tab {
  title: string
  /**
   * Left out where the tab is bound to no right of its own, as with 全部 in both kinds.
   */
  right?: PermissionCode
  load: Load
}

/**
 * The types are taken from the calls for designed styles. Those for purchased styles must fit
 * them, or the object below does not compile.
 */
interface Calls {
  detail: typeof styleApi.categoryGetDetail
  check: typeof styleApi.checkCategory
  finalCheck: typeof styleApi.finalCheckCategory
  enable: typeof styleApi.setEnable
  disable: typeof styleApi.setUnable
  remove: typeof styleApi.categoryDel
  annul: typeof styleApi.verifyPurchased
  renumber: typeof styleApi.categoryNumUpdate
}

/**
 * Every call but `detail` needs a right, and three further steps have a right but no call here. A
 * call added to `Calls` thus becomes a step, and both kinds must then name its right.
 */
type Step = Exclude<keyof Calls, 'detail'> | 'documents' | 'packaging' | 'sizes'

export interface ListedKind {
  title: string
  isPurchased: boolean
  /** Which list its marks belong to, and with which `type` its page opens. */
  marks: 1 | 3
  /**
   * Together with the drafts, which use 2 and 4, these are the keys by which `openStyle` picks the
   * right to look at a style. The marks are shared out likewise: 0 and 2 for drafts, 1 and 3 here.
   */
  type: 1 | 5
  /**
   * Both kinds list the same five titles in the same order, and differ in loaders and rights.
   */
  tabs: Tab[]
  /** All of them, drafts included. */
  loadAll: Load
  calls: Calls
  rights: Record<Step, PermissionCode>
  /** The pickers by their names in the settings. */
  designers?: string
  /**
   * Both kinds have this picker, while `designers` is optional because purchased styles go
   * without.
   */
  documenters: string
}

/**
 * The calls come from `styleApi`, the lists behind the narrower tabs and `loadAll` from
 * `styleMaterialApi`.
 */
export const designed: ListedKind = {
  title: '设计款式',
  isPurchased: false,
  marks: 1,
  type: 1,
  tabs: [
    { title: '全部', load: styleApi.getCategoryList },
    { title: '模板款', right: 'categoryTemplateList', load: api.categoryGetTemplateList },
    { title: '已下单款', right: 'categoryOrderedList', load: api.categoryOrderedList },
    { title: '收藏款', right: 'categoryCollectListForCategory', load: api.categoryCollectList },
    { title: '套版款', right: 'categoryCoverList', load: api.categoryCoverList },
  ],
  loadAll: api.categoryDraftListPlusPurchase,
  calls: {
    detail: styleApi.categoryGetDetail,
    check: styleApi.checkCategory,
    finalCheck: styleApi.finalCheckCategory,
    enable: styleApi.setEnable,
    disable: styleApi.setUnable,
    remove: styleApi.categoryDel,
    annul: styleApi.verifyPurchased,
    renumber: styleApi.categoryNumUpdate,
  },
  rights: {
    check: 'categoryCheck',
    finalCheck: 'categoryFinalCheck',
    documents: 'categoryExtend2UpdateDocumentExamineInfo',
    packaging: 'categoryExtend2ConfirmMaterialCa',
    sizes: 'categoryDetailToArt',
    enable: 'categorySetEnable',
    disable: 'categorySetUnable',
    remove: 'categoryDelete',
    annul: 'categoryDiable',
    renumber: 'categoryCategoryNumUpdate',
  },
  designers: '设计款式列表设计师',
  documenters: '设计款式列表设计资料员',
}

/**
 * Several functions have the same names in both modules, such as `setEnable` and
 * `verifyPurchased`, so the prefix alone tells which kind is changed. `detail` is the exception:
 * for purchased styles, too, it comes from `styleApi`, under a name of its own.
 */
export const purchased: ListedKind = {
  title: '外采款式',
  isPurchased: true,
  marks: 3,
  type: 5,
  tabs: [
    { title: '全部', load: purchasedStyleApi.purchasedCategoryList },
    { title: '模板款', right: 'purchasedCategoryTemplateList', load: api.purchasedCategoryGetTemplateList },
    { title: '已下单款', right: 'purchasedCategoryOrderedList', load: api.purchasedCategoryOrderedList },
    { title: '收藏款', right: 'purchasedCategoryCollectList', load: api.purchasedCategoryCollectList },
    { title: '套版款', right: 'purchasedCategoryCoverList', load: api.purchasedCategoryCoverList },
  ],
  loadAll: api.purchasedCategoryDraftListPlusPurchase,
  calls: {
    detail: styleApi.purchasedCategoryGetDetail,
    check: purchasedStyleApi.checkCategory,
    finalCheck: purchasedStyleApi.finalCheck,
    enable: purchasedStyleApi.setEnable,
    disable: purchasedStyleApi.setUnable,
    remove: purchasedStyleApi.del,
    annul: purchasedStyleApi.verifyPurchased,
    renumber: purchasedStyleApi.categoryNumUpdate,
  },
  rights: {
    check: 'purchasedCategoryCheckCategory',
    finalCheck: 'purchasedCategoryFinalCheck',
    documents: 'categoryExtend2UpdateDocumentExamineInfoPurchase',
    packaging: 'categoryExtend2ConfirmMaterialPa',
    sizes: 'outCategoryDetailToArt',
    enable: 'purchasedCategorySetEnable',
    disable: 'purchasedCategorySetUnable',
    remove: 'purchasedCategoryDelete',
    annul: 'purchasedCategoryInvalid',
    renumber: 'outCategoryNumUpdate',
  },
  documenters: '外采成品列表设计资料员',
}
