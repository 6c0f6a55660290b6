// Drafts of designed and of purchased styles are listed and handed in alike. Here stands where they differ.
import * as sampleApi from '@/api/sampleApi'
import { del } from '@/api/styles/purchasedStyleApi'
import * as styleDraftApi from '@/api/styles/styleDraftApi'
import type { PermissionCode } from '@/config/functions'

type Load = typeof sampleApi.myselfDraftList

interface Tick {
  right: PermissionCode
  label: string
}

export interface DraftKind {
  title: string
  isPurchased: boolean
  /** Which list its marks belong to, and with which `type` its page opens. */
  marks: 0 | 2
  type: 2 | 4
  /** Sent with every query. */
  sends: { type: number; revision?: 1 }
  /** The user's own drafts; everybody's; those of the other kind, too. */
  load: { own: Load; all: Load; both: Load }
  submit: typeof sampleApi.confirmedCategory
  remove?: typeof del
  rights: { submit: PermissionCode; remove?: PermissionCode; add?: PermissionCode }
  /** What widens the list, and what can be done in it. */
  ticks: { allData: Tick; otherData: Tick; canOperate: Tick }
}

export const designDrafts: DraftKind = {
  title: '设计初稿',
  isPurchased: false,
  marks: 0,
  type: 2,
  sends: { type: 4, revision: 1 },
  load: { own: sampleApi.myselfDraftList, all: sampleApi.draftList, both: sampleApi.draftListPlusPurchase },
  submit: sampleApi.confirmedCategory,
  rights: { submit: 'categoryConfirmed', add: 'categoryDraftEdit' },
  ticks: {
    allData: { right: 'categoryDraftList', label: '包含全部设计初稿' },
    otherData: { right: 'categoryDraftListPlusPurchase', label: '包含全部设计和外采初稿' },
    canOperate: { right: 'enableEditOthersCategory', label: '可以操作其他人的款' },
  },
}

export const purchasedDrafts: DraftKind = {
  title: '外采初稿',
  isPurchased: true,
  marks: 2,
  type: 4,
  sends: { type: 2 },
  load: {
    own: styleDraftApi.myselfDraftList,
    all: styleDraftApi.purchasedCategoryDraftList,
    both: styleDraftApi.draftListPlusDesign,
  },
  submit: styleDraftApi.confirmed,
  remove: del,
  rights: {
    submit: 'purchasedCategoryConfirmed',
    remove: 'purchasedDraftDelete',
  },
  ticks: {
    allData: { right: 'purchasedCategoryDraftList', label: '包含全部外采初稿' },
    otherData: { right: 'purchasedCategoryDraftListPlusDesign', label: '包含全部设计和外采初稿' },
    canOperate: { right: 'enbalEditOthers', label: '可以操作其他人的款' },
  },
}

/** Empty fields let everything through. */
export const anyDraft = {
  num: '',
  classIds: '',
  brandId: '',
  designer: '',
  designDocumenter: '',
  typographer: '',
  tagName: '',
  realCreateUser: '',
  startTime: '',
  endTime: '',
  allData: '',
  otherData: '',
  canOperate: '',
}
