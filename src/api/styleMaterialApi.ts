/*
 * Connects the screens for styles and their materials to the backend, from factory prices,
 * materials and packaging to bookkeeping entries, tax terms, shots and work statistics. The first
 * part uses the paths of many resources, mostly with `isShowLoading`; from `appModel` on, each
 * path begins with `styleMaterial/` and is posted, lookups included. An action's first type is
 * what a caller sends and its second what comes back. Several jobs exist under two paths with
 * equal types, so the compiler won't catch a mix-up: follow the path, not the name. The usual
 * course is to list, change by `id` or `ids`, and list again.
 */
import type { BusinessSetting } from '@/domain/businessSetting'
import type { Id } from '@/domain/codes/scannedCode'
import type { AssistItem, EntryDetail, EntryFields, ExpenseClass, ProofItem } from '@/domain/finance/bookkeeping'
import type { Material } from '@/domain/styles/material'
import type { FactoryName } from '@/domain/partners/factory'
import type { InvoiceTerms, MaterialTerms, TaxRecipe } from '@/domain/partners/taxRecipe'
import type { Printer } from '@/domain/office/printer'
import type { CommonCode, CommonCodeSearch, NewCommonCode } from '@/domain/styles/commonCode'
import type { FabricTest, TestItem } from '@/domain/styles/materialTest'
import type { MaterialProblem, MaterialProblemFields } from '@/domain/styles/materialProblem'
import type {
  ListedMaterial,
  MaterialFields,
  MaterialFilter,
  MaterialPush,
  MaterialUse,
  ReplacementFilter,
} from '@/domain/styles/material'
import type {
  ListedPackaging,
  PackagingClass,
  PackagingClassFields,
  PackagingFields,
  PackagingFilter,
} from '@/domain/styles/packaging'
import type { Brand } from '@/domain/styles/brand'
import type { StyleClass } from '@/domain/styles/styleClass'
import type { UsedLogo } from '@/domain/styles/styleDetail'
import type { StageFilter, StageRow, StyleRow, StyleSales } from '@/domain/styles/styleList'
import type { StyleSummary } from '@/domain/styles/styleLookup'
import type { ShownCraft } from '@/domain/styles/steps'
import type { StyleQuery } from './styleApi'
import type { ImportedPrices, PriceReminder, SentReminder, StepPriceSet } from '@/domain/styles/factoryPrices'
import type { OutsourcedStyle, OutsourcedStyleFilter } from '@/domain/styles/pricedStyle'
import type { PastPrice, PastPriceFilter } from '@/domain/production/outBatch'
import { get, getWhole, loadingWholeOnDemand, post, postWhole, type Paging } from './action'

/**
 * The wrapper goes around a finished `get` action, so the fields and the answer are those of the
 * inner one and the path is given there.
 */
export const categoryPriceList = loadingWholeOnDemand(
  get<Partial<OutsourcedStyleFilter> & Paging, OutsourcedStyle[]>('categoryPrice/list'),
)
/**
 * `Partial` encloses the paging as well, so unlike most lists here this one can be called with no
 * fields at all.
 */
export const materialList = postWhole<Partial<PackagingFilter & Paging>, ListedPackaging[]>('material/list', {
  isShowLoading: true,
})
/**
 * Switches in both directions through one action: the caller passes the wanted state, 0 or 1, and
 * not a request to toggle, so repeating a call asks for the same state.
 */
export const enableFactory = post<{ ids: Id; enableFactory: 0 | 1 }, null>('categoryPrice/enableFactory', {
  isShowLoading: true,
})
/**
 * Names a price by its factory and style together. `categoryPriceDelete` takes the `id` of a
 * single price instead, so the two can't stand in for each other.
 */
export const deleteFactory = post<{ factoryId: Id; categoryId: Id }, null>('categoryPrice/deleteFactory', {
  isShowLoading: true,
})
/**
 * Takes the same filter as `outNumberSum`, plus paging. Give both the same filter, or the listed
 * prices and the sum beside them will speak of different batches.
 */
export const outBatchPriceHistory = getWhole<PastPriceFilter & Paging, PastPrice[]>('outBatchPrice/history', {
  rows: true,
  isShowLoading: true,
})
/**
 * The one field is a string, like that of `categoryPriceSave`, although that one saves under
 * another path.
 */
export const updatePrice = post<{ price: string }, null>('outBatchPrice/updatePrice', { isShowLoading: true })
export const outAppointList = getWhole<{ num: string; factoryId: Id } & Paging, ImportedPrices[]>(
  'categoryPrice/outAppointList',
  { isShowLoading: true },
)
/**
 * Compares by just these three fields, picked from the material's own type so that they follow its
 * changes. Passing a whole form as a literal won't compile.
 */
export const listSimiliarTemplate = getWhole<
  Pick<MaterialFields, 'id' | 'templateName' | 'supplier'>,
  ListedMaterial[]
>('categoryMajorsTemplate/listSimiliarTemplate', { rows: true, isShowLoading: true })
/**
 * The counterpart of `majorsSetCommon`: two actions and no flag, so the caller has to know the
 * present state to choose between them.
 */
export const majorsSetUnCommon = post<{ ids: Id }, null>('categoryMajorsTemplate/setUnCommon', { isShowLoading: true })
export const majorsSetCommon = post<{ ids: Id }, null>('categoryMajorsTemplate/setCommon', { isShowLoading: true })
/**
 * The path ends in `New` though the constant's name doesn't; so does the path of
 * `categoryMajorsUpdatePrice`. Search for the path when looking for the backend's side.
 */
export const addOrUpdateForDesign = post<{ jsonStr: string }, null>('majorTestRecord/addOrUpdateForDesignNew', {
  isShowLoading: true,
})
/**
 * Answers a number, while updating and deleting a replacement answer `null`. A caller that goes on
 * with the new record needs to take the number from here.
 */
export const majorsReplaceAdd = post<MaterialFields, number>('categoryMajorsTemplate/replaceAdd', {
  isShowLoading: true,
})
/**
 * The fields are those of adding, with a mandatory `id`, so one form can serve both if it adds the
 * `id` when editing.
 */
export const majorsReplaceUpdate = post<MaterialFields & { id: Id }, null>('categoryMajorsTemplate/updateReplace', {
  isShowLoading: true,
})
export const majorsReplaceList = getWhole<Partial<ReplacementFilter> & Paging, ListedMaterial[]>(
  'categoryMajorsTemplate/replaceList',
  { isShowLoading: true },
)
export const majorsReplaceDelete = post<{ id: Id }, null>('categoryMajorsTemplate/deleteReplace', {
  isShowLoading: true,
})
export const majorsSetNormal = post<{ ids: Id }, null>('categoryMajorsTemplate/setNormal', { isShowLoading: true })
/**
 * The pushed fields are joined with `templateId`, which names the material whose price is spread.
 */
export const categoryMajorsUpdatePrice = post<{ templateId: Id } & MaterialPush, null>(
  'categoryMajors/updatePriceNew',
  { isShowLoading: true },
)
export const updateDocumentExamineInfo = post<{ categoryId: Id }, null>('categoryExtend2/updateDocumentExamineInfo')
/**
 * The list has its own path, while adding, updating and deleting these records go through
 * `styleMaterial/`. Look in both places when changing how they work.
 */
export const sampleProductionCategoryList = getWhole('sampleProductionCategory/list')
export const categoryQuery2List = get('category/categoryQuery2List', { isShowLoading: true })
export const categoryFollowCollect = post<{ categoryId: Id }, null>('categoryFollow/collect', { isShowLoading: true })
/**
 * `categorySetCover` takes the same `id` under another path, and the cover and collect lists below
 * also have twins further down. A caller should stay with one family for changing and listing.
 */
export const purchasedCategorySetCover = post<{ id: Id }, null>('purchasedCategory/setCover', { isShowLoading: true })
export const purchasedCategoryCoverList = get<StyleQuery, StyleRow[]>('purchasedCategory/coverList', {
  isShowLoading: true,
})
export const purchasedCategoryCollectList = get<StyleQuery, StyleRow[]>('purchasedCategory/collectList', {
  isShowLoading: true,
})
/**
 * Adding a material answers a number; `updataModel` takes the same fields plus `id` and answers
 * `null`, and `delModel` needs the `id` alone.
 */
export const appModel = post<MaterialFields, number>('styleMaterial/appModel')
/** 1: of a class of expenses; 2: of a class of assets. */
export const assistItemCommon = post<{ type: '1' | '2'; refId: Id }, AssistItem[]>('styleMaterial/assistItemCommon', {
  rows: true,
})
export const brandListForCategory = postWhole<Paging, Brand[]>('styleMaterial/brandListForCategory', {
  reads: true,
  rows: true,
})
export const bridgeList = post('styleMaterial/bridgeList')
export const businessItemCommonList = post<{ code: string }, BusinessSetting[]>('styleMaterial/businessItemCommonList')
export const categoryClassList = post<object, StyleClass[]>('styleMaterial/categoryClassList')
export const categoryClassStatList = post('styleMaterial/categoryClassStatList')
export const categoryCollectList = post<StyleQuery, StyleRow[]>('styleMaterial/categoryCollectList')
export const categoryCoverList = post<StyleQuery, StyleRow[]>('styleMaterial/categoryCoverList')
/**
 * Has the same types and options as `purchasedCategoryDraftListPlusPurchase` but another path.
 * Change the options in both places if the two lists are to stay alike.
 */
export const categoryDraftListPlusPurchase = post<StyleQuery, StyleRow[]>(
  'styleMaterial/categoryDraftListPlusPurchase',
  { reads: true, rows: true },
)
/**
 * Prices are asked for one style at one factory; both are mandatory, so there is no listing across
 * factories here.
 */
export const categoryFactoryPriceList = post<{ categoryId: Id; factoryId: Id } & Paging, StepPriceSet[]>(
  'styleMaterial/categoryFactoryPriceList',
)
/**
 * Answers a bare number and no record, and takes no particular fields.
 */
export const categoryGetMaxNum = postWhole<object, number>('styleMaterial/categoryGetMaxNum', { reads: true })
export const categoryGetTemplateList = post<StyleQuery, StyleRow[]>('styleMaterial/categoryGetTemplateList')
export const categoryInfoForProgress = post('styleMaterial/categoryInfoForProgress')
export const categoryListSimpleDetail = post<{ ids: Id }, StyleSummary[]>('styleMaterial/categoryListSimpleDetail', {
  rows: true,
})
/**
 * The answer is typed with `id` and `templateName` alone, so the compiler stops a caller from
 * relying on other fields of a material. It serves to show names for stored ids.
 */
export const categoryMajorsTemplateFindByIds = post<{ ids: Id }, Pick<Material, 'id' | 'templateName'>[]>(
  'styleMaterial/categoryMajorsTemplateFindByIds',
  { reads: true, rows: true },
)
export const categoryMajorsTemplateList = post<Partial<MaterialFilter> & Paging, ListedMaterial[]>(
  'styleMaterial/categoryMajorsTemplateList',
)
export const categoryOrderedList = post<StyleQuery, StyleRow[]>('styleMaterial/categoryOrderedList')
export const categoryPriceDelete = post<{ id: Id }, null>('styleMaterial/categoryPriceDelete')
export const categoryPriceSave = post<{ price: string }, null>('styleMaterial/categoryPriceSave')
export const categoryProgressAdd = post('styleMaterial/categoryProgressAdd')
export const categoryProgressNodeReturn = post('styleMaterial/categoryProgressNodeReturn')
export const categoryProgressPersonalList = post('styleMaterial/categoryProgressPersonalList')
export const categoryProgressSign = post('styleMaterial/categoryProgressSign')
export const categoryProgressSubmit = post('styleMaterial/categoryProgressSubmit')
export const categoryProgressTypographerList = post('styleMaterial/categoryProgressTypographerList')
/**
 * `queryType` is joined on after the `Partial` and is mandatory: a caller can leave out each stage
 * filter but has to choose one of the four queries. `orderedCategoryList` answers the same rows
 * without that choice.
 */
export const categoryQueryList = post<Partial<StageFilter> & { queryType: 1 | 2 | 3 | 4 } & Paging, StageRow[]>(
  'styleMaterial/categoryQueryList',
)
/**
 * The answer may be `null`, so check it before reading a reminder's fields. `numDigit` is a
 * string, not a number.
 */
export const categoryRemindDetail = postWhole<{ categoryId: Id; numDigit: string }, PriceReminder | null>(
  'styleMaterial/categoryRemindDetail',
)
export const categoryRemindSave = post<SentReminder, null>('styleMaterial/categoryRemindSave')
export const categoryScoreRuList = post('styleMaterial/categoryScoreRuList')
export const categorySetCover = post<{ id: Id }, null>('styleMaterial/categorySetCover')
export const categoryShotAddOrUpdate = post('styleMaterial/categoryShotAddOrUpdate')
export const categoryShotDelete = post('styleMaterial/categoryShotDelete')
export const categoryShotList = post('styleMaterial/categoryShotList')
export const categoryShotListMatch = post('styleMaterial/categoryShotListMatch')
export const categoryShotMatchDelete = post('styleMaterial/categoryShotMatchDelete')
/**
 * Takes the styles as one string and answers a start time with its `categoryId`. Match by that,
 * since nothing in the type promises the order or that each style has an entry.
 */
export const categoryShotTimeList = postWhole<{ categoryIds: string }, { categoryId: number; startTime: string }[]>(
  'styleMaterial/categoryShotTimeList',
)
export const categoryShotUpdateSort = post('styleMaterial/categoryShotUpdateSort')
export const categoryShotUpdateTerm = post('styleMaterial/categoryShotUpdateTerm')
/** By a part of their numbers, which are their names here. */
export const categorySimpleList = post<{ name: string; type: 2 } & Paging, { id: number; name: string; img: string }[]>(
  'styleMaterial/categorySimpleList',
)
/**
 * A list for a picker: no filter and no paging, just `id` and `name`.
 */
export const categorySizeGroupCommonList = post<object, { id: number; name: string }[]>(
  'styleMaterial/categorySizeGroupCommonList',
)
export const categoryUsingList = post<{ categoryId: Id }, UsedLogo[]>('styleMaterial/categoryUsingList')
/**
 * Answers `null`, so the result lies in whether the call succeeds. Wait for it before going on to
 * create a number for the brand.
 */
export const categoryValidateCreateNum = post<{ brandId: Id }, null>('styleMaterial/categoryValidateCreateNum')
export const clothesBatchTransferTo = post('styleMaterial/clothesBatchTransferTo')
/**
 * `wanted` is passed by five saving actions here: this one, `commonCodeUpdate`, `craftSave`,
 * `materialAdd` and `materialUpdata`. They share `postWhole` too, so change the helper and the
 * option together.
 */
export const commonCodeAdd = postWhole<NewCommonCode, null>('styleMaterial/commonCodeAdd', { wanted: [10000] })
export const commonCodeDelete = post<{ id: number }, null>('styleMaterial/commonCodeDelete')
export const commonCodeList = postWhole<CommonCodeSearch, CommonCode[]>('styleMaterial/commonCodeList')
export const commonCodeUpdate = postWhole<CommonCode, null>('styleMaterial/commonCodeUpdate', { wanted: [10000] })
export const confirmMaterial = post<{ categoryId: Id }, null>('styleMaterial/confirmMaterial')
export const craftList = post<{ categoryId: Id }, ShownCraft[]>('styleMaterial/craftList')
export const craftSave = postWhole<{ type: Id; name: string }, null>('styleMaterial/craftSave', { wanted: [10000] })
export const customDelete = postWhole<{ id: Id }, null>('styleMaterial/customDelete')
export const delModel = post<{ id: Id }, null>('styleMaterial/delModel')
/**
 * A material may have no test, in which case the answer is `null`; `factoryDefault` and
 * `taxRecipeGetDetail` are typed the same way. Callers have to handle that before filling a form.
 */
export const designSinglelist = post<{ templateId: Id }, FabricTest | null>('styleMaterial/designSinglelist')
export const factoryDefault = post<{ factoryId: Id }, InvoiceTerms | null>('styleMaterial/factoryDefault', {
  reads: true,
})
/**
 * Either day can be an empty string instead of a number. Test for it before calculating: `'' + 1`
 * gives the text "1", not the number 1.
 */
export const findByClass = post<{ classId: Id }, { outDay: number | ''; endDay: number | '' }>(
  'styleMaterial/findByClass',
)
/**
 * Answers two users for an out batch, the one who created it and a merchandiser, both as numbers.
 */
export const findSpotCheckUser = post<{ outBatchId: Id }, { createUser: number; selfMerchandiser: number }>(
  'styleMaterial/findSpotCheckUser',
)
/** Whether these entries can be claimed. */
export const generateReimbursementApply = post<{ ids: string }, null>('styleMaterial/generateReimbursementApply')
export const getDetail = post('styleMaterial/getDetail')
export const getnecessaryProof = post<{ id: Id }, ProofItem[]>('styleMaterial/getnecessaryProof', { rows: true })
/**
 * The styles are named by their numbers in one string and not by `id`, unlike most lookups here.
 */
export const goodsSellRecordCategory = post<{ nums: string }, StyleSales[]>('styleMaterial/goodsSellRecordCategory', {
  rows: true,
})
/**
 * `isFirst` is 0 or 1 per colour, not a boolean, so compare it with 1 instead of `true`. `color`
 * is sent as one string, while the answer has an entry for a colour.
 */
export const isFirstOut = post<
  { categoryId: Id; factoryId: Id; type: Id; color: string },
  { color: string; isFirst: 0 | 1 }[]
>('styleMaterial/isFirstOut', { rows: true })
export const listGroupByBrand = post('styleMaterial/listGroupByBrand')
export const listStoreNewCategory = post('styleMaterial/listStoreNewCategory')
/**
 * The tests come inside an object, under `itemList`; treating the answer itself as an array would
 * fail.
 */
export const majorTestDesignList = post<object, { itemList: TestItem[] }>('styleMaterial/majorTestDesignList')
/**
 * Takes several entries in one string, as `generateReimbursementApply` does, whereas detail and
 * update handle one entry by its numeric `id`.
 */
export const markAccountDelete = post<{ ids: string }, null>('styleMaterial/markAccountDelete')
export const markAccountDetail = post<{ id: number }, EntryDetail>('styleMaterial/markAccountDetail')
/**
 * Saving creates an entry and `markAccountUpdate` changes one. They differ in nothing but the
 * `id`, so a form that loses it can no longer name the entry it edits.
 */
export const markAccountSave = post<EntryFields, null>('styleMaterial/markAccountSave')
export const markAccountUpdate = post<EntryFields & { id: number }, null>('styleMaterial/markAccountUpdate')
export const materialAdd = postWhole<PackagingFields, null>('styleMaterial/materialAdd', { wanted: [10000] })
export const materialBatchDelete = post<{ ids: Id }, null>('styleMaterial/materialBatchDelete')
/**
 * Undoes `materialExamine`; `materialSetEnable` and `materialSetUnable` form a second, separate
 * pair. Examining and enabling are two states, each with its own actions.
 */
export const materialCancelExamine = post<{ ids: Id }, null>('styleMaterial/materialCancelExamine')
/**
 * Adding and updating a packaging class share one type, so the compiler does not ask for an `id`
 * on update as it does in `materialUpdata`.
 */
export const materialClassAdd = post<PackagingClassFields, null>('styleMaterial/materialClassAdd')
export const materialClassDelete = post<{ id: Id }, null>('styleMaterial/materialClassDelete')
export const materialClassList = post<object, PackagingClass[]>('styleMaterial/materialClassList')
export const materialClassUpdate = post<PackagingClassFields, null>('styleMaterial/materialClassUpdate')
export const materialExamine = post<{ ids: Id }, null>('styleMaterial/materialExamine')
export const materialSetEnable = post<{ ids: Id }, null>('styleMaterial/materialSetEnable')
export const materialSetUnable = post<{ ids: Id }, null>('styleMaterial/materialSetUnable')
export const materialUpdata = postWhole<PackagingFields & { id: Id }, null>('styleMaterial/materialUpdata', {
  wanted: [10000],
})
export const modelList = postWhole<Partial<MaterialFilter> & Paging, ListedMaterial[]>('styleMaterial/modelList')
/**
 * Fetches the uses of materials by `ids` apart from `modelList`, so a list can be shown first and
 * completed by a second call.
 */
export const modelListExtraInfoList = postWhole<{ ids: Id }, MaterialUse[]>('styleMaterial/modelListExtraInfoList')
export const orderedCategoryList = post<Partial<StageFilter> & Paging, StageRow[]>('styleMaterial/orderedCategoryList')
export const outFactoryList = post<{ purchaseOrderId: Id }, FactoryName[]>('styleMaterial/outFactoryList')
/**
 * Takes the filter without paging and answers one number, so it does not depend on which page of
 * `outBatchPriceHistory` is shown.
 */
export const outNumberSum = post<PastPriceFilter, number>('styleMaterial/outNumberSum')
export const personalAccount = post('styleMaterial/personalAccount')
export const personalScoreDetailList = post('styleMaterial/personalScoreDetailList')
export const personalScoreDetailStat = post('styleMaterial/personalScoreDetailStat')
export const personalWorkStatByDate = post('styleMaterial/personalWorkStatByDate')
export const printerList = post('styleMaterial/printerList')
export const printerSelfList = post<object, Printer[]>('styleMaterial/printerSelfList')
export const purchasedCategoryDraftListPlusPurchase = post<StyleQuery, StyleRow[]>(
  'styleMaterial/purchasedCategoryDraftListPlusPurchase',
  { reads: true, rows: true },
)
export const purchasedCategoryGetTemplateList = post<StyleQuery, StyleRow[]>(
  'styleMaterial/purchasedCategoryGetTemplateList',
)
export const purchasedCategoryOrderedList = post<StyleQuery, StyleRow[]>('styleMaterial/purchasedCategoryOrderedList')
export const purchaseProblemRecordAdd = post<MaterialProblemFields, null>('styleMaterial/purchaseProblemRecordAdd')
export const purchaseProblemRecordDelete = post<{ id: Id }, null>('styleMaterial/purchaseProblemRecordDelete')
/**
 * The literal pins `type` to 1 and `refId` names what the problems belong to, so the list can't be
 * asked for without an owner.
 */
export const purchaseProblemRecordList = post<{ refId: Id; type: 1 } & Paging, MaterialProblem[]>(
  'styleMaterial/purchaseProblemRecordList',
)
export const purchaseProblemRecordUpdate = post<MaterialProblemFields & { id: Id }, null>(
  'styleMaterial/purchaseProblemRecordUpdate',
)
/**
 * Asks for a number of recent classes through `pageSize` alone; there is no page to turn.
 */
export const recentReimbursementClass = post<{ pageSize: number }, ExpenseClass[]>(
  'styleMaterial/recentReimbursementClass',
  { reads: true, rows: true },
)
export const sampleClothesDetail = post('styleMaterial/sampleClothesDetail')
export const sampleClothesSelfList = post('styleMaterial/sampleClothesSelfList')
export const sampleProductionCategoryAdd = post('styleMaterial/sampleProductionCategoryAdd')
export const sampleProductionCategoryDelete = post('styleMaterial/sampleProductionCategoryDelete')
export const sampleProductionCategoryUpdate = post('styleMaterial/sampleProductionCategoryUpdate')
export const sampleProductionCategoryUpdateMemo = post('styleMaterial/sampleProductionCategoryUpdateMemo')
export const sampleProductionPeriodAdd = post('styleMaterial/sampleProductionPeriodAdd')
export const sampleProductionPeriodDelete = post('styleMaterial/sampleProductionPeriodDelete')
export const sampleProductionPeriodList = post('styleMaterial/sampleProductionPeriodList')
export const sampleProductionPeriodUpdate = post('styleMaterial/sampleProductionPeriodUpdate')
export const sampleProductionRecordAdd = post('styleMaterial/sampleProductionRecordAdd')
export const sampleProductionRecordDelete = post('styleMaterial/sampleProductionRecordDelete')
export const sampleProductionRecordUpdate = post('styleMaterial/sampleProductionRecordUpdate')
/**
 * The status is 0 or 2 for one style at one factory. The type leaves out 1, so a boolean turned
 * into a number won't compile here.
 */
export const setRemindStatus = post<{ categoryId: Id; factoryId: Id; priceRemindStatus: 0 | 2 }, null>(
  'styleMaterial/setRemindStatus',
)
export const storeNewTermAdd = post('styleMaterial/storeNewTermAdd')
export const storeNewTermDelete = post('styleMaterial/storeNewTermDelete')
export const storeNewTermList = post('styleMaterial/storeNewTermList')
export const storeNewTermUpdate = post('styleMaterial/storeNewTermUpdate')
/**
 * Takes the same `MaterialTerms` as `taxRecipeUpdate`, so the type doesn't tell them apart. Ask
 * `taxRecipeGetDetail` for the supplier first: `null` means there is no recipe to update.
 */
export const taxRecipeAdd = post<MaterialTerms, null>('styleMaterial/taxRecipeAdd')
export const taxRecipeGetDetail = post<{ supplier: Id }, TaxRecipe | null>('styleMaterial/taxRecipeGetDetail')
export const taxRecipeUpdate = post<MaterialTerms, null>('styleMaterial/taxRecipeUpdate')
/**
 * These two switch material templates, while the pair named `materialSetEnable` and
 * `materialSetUnable` switches packaging. All four take the same `ids`, so a wrong one would still
 * compile.
 */
export const templateSetEnable = post<{ ids: Id }, null>('styleMaterial/templateSetEnable')
export const templateSetUnable = post<{ ids: Id }, null>('styleMaterial/templateSetUnable')
export const timeStatistics = post('styleMaterial/timeStatistics')
export const timeStatisticsDetail = post('styleMaterial/timeStatisticsDetail')
export const timeStatisticsFinished = post('styleMaterial/timeStatisticsFinished')
export const toDoNewItemInform = post('styleMaterial/toDoNewItemInform')
export const updataModel = post<MaterialFields & { id: Id }, null>('styleMaterial/updataModel')
export const userCurrentWorkingSituation = post('styleMaterial/userCurrentWorkingSituation')
/**
 * Checks a number within its brand, so both fields are needed. The answer carries no value, and
 * this is the one action here that passes `jump`.
 */
export const verifyExistNumber = postWhole<{ brandId: Id; num: string }, null>('styleMaterial/verifyExistNumber', {
  jump: true,
})
