// Who designs garments and makes the first ones.
import type { PermissionCode } from '@/config/functions'
import { everybodys, expenses, role, sampleDesign, staff, whole, without } from './granting'

/** A sample is made by designer, pattern maker and sewer, and reviewed by somebody else. */
const patternWork: PermissionCode[] = [
  'categoryTypographerDistrubute',
  'categoryPatternDesignerList',
  'categoryPatternMakerDistrubute',
  'categoryProgressProgressSign',
  'categoryProgressTypographerDistrubute',
  'categoryPatternTaskDistrubute',
  'categoryProgressPatternSubmit',
]
/**
 * Kept apart from patternWork, so that the sewer gets these two codes and nothing of the pattern
 * maker's.
 */
const sampleSewing: PermissionCode[] = ['categoryPatternMakerList', 'categoryProgressCarSubmit']
/**
 * None of the roles in this module is given these, which keeps the review of a sample away from
 * those who make it.
 */
const sampleReviews: PermissionCode[] = [
  'categoryProgressFirstReviewList',
  'categoryProgressLastReviewList',
  'categoryProgressPreExameSubmit',
  'categoryProgressExamine',
]

/**
 * Sees the progress of samples, but the steps of pattern maker, sewer and reviewer are taken out,
 * as are both checks of a style. Of the pre-production samples only the bare function and the
 * design examination are added.
 */
export const designer = role('设计师', 'designer', '设计款式、起版和样衣', [
  ...without(['categoryCheck', 'categoryFinalCheck'], 'categoryList'),
  ...whole('categoryMyselfDraft', 'designLook', 'categoryPlanPersonalList', 'majorsManage'),
  ...without([...patternWork, ...sampleSewing, ...sampleReviews], 'sampleProgress', 'madeVersion'),
  ...whole('sampleStatistics', 'sampleInformation', 'mySample', 'takeSample', 'transferSample'),
  ...whole('newListing', 'sampleClothesApply', 'factorySampling'),
  ...staff,
  ...without([...everybodys, 'supplyMajorsDisplay'], 'categoryApply', 'cancelOrderApply', 'supplyMajorsApply'),
  'preProductionCategoryManage',
  ...sampleDesign,
  ...expenses,
])

/**
 * The names are spread from a constant list, because plain strings would not fit the permission
 * codes that role expects. Staff rights are missing, so this role is an addition to another: the
 * member who has it is a designer too.
 */
export const patternMaker = role('纸样师', 'patternMaker', '起版的纸样，分配纸样和车版', [
  ...(['sampleProgress', 'madeVersion', 'sampleStatistics', 'categoryProgressReturn'] as const),
  ...patternWork,
])

/**
 * Also an addition without staff rights, held by a member who is a worker as well.
 */
export const sampleSewer = role('样衣车版', 'sampleSewer', '缝制起版的样衣', [
  'sampleProgress',
  'sampleStatistics',
  ...sampleSewing,
])
