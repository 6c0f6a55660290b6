// A garment design, from its draft to the reviewed style that can be ordered.
import type { CodeOf } from '../options'
import { stateLabel, type StateLabel, type enabling, type openOrDone } from '../states'

/** Made by the company's designers, or bought ready. */
export type StyleKind = 'design' | 'purchased'

/** What it waits for, until it is final. */
export const styleStatuses = { firstReview: 0, finalReview: 1, final: 2 } as const
export type StyleStatus = CodeOf<typeof styleStatuses>

export const styleStates: Record<StyleStatus, StateLabel> = {
  [styleStatuses.firstReview]: stateLabel('待初审'),
  [styleStatuses.finalReview]: stateLabel('待终审'),
  [styleStatuses.final]: stateLabel('已终审'),
}

/** Whether a final style waits for its notice. */
export const noticeStatuses = {
  waiting: 0,
  notified: 1,
  postponed: 2,
  needless: 3,
  nextYear: 4,
  cancelled: 5,
} as const
export type NoticeStatus = CodeOf<typeof noticeStatuses>

/** A voided or deleted style: old orders still name it. */
export const goneStyle = 6

/** What is told of a garment beside its colours and sizes, as it travels: lists are joined by "," or written in JSON. */
export interface StyleNotes {
  gender: string
  categoryYear: string
  /** JSON: some of 春, 夏, 秋, 冬. */
  season: string
  categoryCharacter: string
  /** The sizes that samples are sewn in. */
  sample: string
  sizeGroupId: string
  /** The fabric's name; then what fabric and lining are made of. */
  minorName: string
  minor: string
  ingredients: string
  packingMethod: string
  designer: string
  designAssistant: string
  typographer: string
  carTypographer: string
  remark: string
  orderMemo: string
  /** Grams. */
  netWeight: string
  additionalWeight: string
  /** JSON: pictures, other files, and the logos of the colours. */
  detailImg: string
  attach: string
  logos: string
}

export const blankNotes: StyleNotes = {
  gender: '',
  categoryYear: '',
  season: '[]',
  categoryCharacter: '',
  sample: '',
  sizeGroupId: '',
  minorName: '',
  minor: '',
  ingredients: '',
  packingMethod: '',
  designer: '',
  designAssistant: '',
  typographer: '',
  carTypographer: '',
  remark: '',
  orderMemo: '',
  netWeight: '',
  additionalWeight: '',
  detailImg: '[]',
  attach: '',
  logos: '',
}

/** The codes of `isDraft`: a draft becomes a style when it is submitted for review. */
export const draftStatuses = { draft: 0, submitted: 1 } as const

export interface Style {
  id: number
  kind: StyleKind
  categoryNum: string
  name: string
  img: string
  /** Ids of its classes, the widest first. */
  classes: number[]
  brandId: number
  colors: string[]
  sizes: string[]
  isDraft: CodeOf<typeof draftStatuses>
  status: StyleStatus | typeof goneStyle
  isEnable: CodeOf<typeof enabling>
  /** It may be made, but not ordered. */
  orderForbidden: boolean
  /** Whether colleagues were told to order it. */
  noticeStatus: NoticeStatus
  /** Whether it was handed over to purchasing. */
  designTransfer: CodeOf<typeof openOrDone>
  documentExamineStatus: 0 | 1
  materialExamineStatus: 0 | 1
  /** Marks for everybody; and whose own marks it has. */
  isTemplate: 0 | 1
  isCover: 0 | 1
  followers: number[]
  collectors: number[]
  creatorId: number
  createTime: string
  updateTime: string
  finalExamineUser?: number
  finalExamineTime?: string
  /** What its prices contain: ids of common codes, joined by ",". */
  auxiliaryIds: string
  notes: StyleNotes
  extension: StyleExtension
  extras?: StyleExtras
}

/** What only some styles have. */
export interface StyleExtras {
  /** What it is filled with: names joined by ",". */
  filler?: string
  /** JSON: how garments of a size are cut, each with the size under `name`. */
  shape?: string
  /** The style that belongs to it: its number, what it is, and why. */
  associateNum?: string
  associateCategory?: string
  associateMemo?: string
}

/** What pattern makers and the office add to a style. */
export interface StyleExtension {
  /** JSON: what each size measures at each part; beside the sizes the tolerance and the order of the parts. */
  sizes?: string
  measureMethodImg?: string
  /** How it is made, with markup. */
  crafts?: string
  washWayIntro?: string
  /** JSON: codes of `shrinkageProductionList` and of `cuttingBedList`. */
  shrinkageProduction?: string
  cuttingBed?: string
  fabricResilience?: string
  memo?: string
  fabricName?: string
  fabricCharacter?: string
  remainClothMemo?: string
  /** How far sewing, design and corrections of the sample are, in words. */
  carStatus?: string
  designStatus?: string
  strikeStatus?: string
  /** 1: samples are sewn before production begins, in these colours and sizes: "米白&M,黑色&L". */
  isPreproduction?: 0 | 1
  preproductionMemo?: string
  preproductionModel?: string
  /** Who keeps its documents. */
  designDocumenter?: number
  /** JSON: files of the pattern. */
  paperAttachImg?: string
}

/** One colour and size of a style. */
export interface Sku {
  id: number
  categoryId: number
  color: string
  size: string
  /** What tags show and scanners read. */
  code: string
}

interface StyleColour {
  id: number
  key: number
  label: string
}

/** How a list of colours travels. */
export const coloursText = (colors: string[]) =>
  JSON.stringify(colors.map((label, place): StyleColour => ({ id: place, key: place + 1, label })))

export const coloursIn = (text: string) => (JSON.parse(text || '[]') as StyleColour[]).map(({ label }) => label)
