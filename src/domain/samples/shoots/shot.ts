// A shot: a style that is photographed in a term. Its matches are the pictures that show it worn with other styles.
import { optionTable, type Choice } from '../../options'
import { stateLabel, type StateLabel } from '../../states'

export const shotTypes = { newStyle: 0, moreColours: 1, moreMatches: 2 } as const
export const shotStates: Record<string, StateLabel> = {
  [shotTypes.newStyle]: stateLabel('新款'),
  [shotTypes.moreColours]: stateLabel('加色'),
  [shotTypes.moreMatches]: stateLabel('加搭配'),
}

export const matchStatuses = optionTable(
  [
    { value: 0, label: '已加图' },
    { value: 2, label: '未加图' },
    { value: 4, label: '暂不加图' },
    { value: 6, label: '废弃' },
  ],
  undefined,
  '未设置',
)

export const productionStatuses = optionTable(
  [
    { value: 0, label: '未完成' },
    { value: 1, label: '已完成' },
  ],
  undefined,
  '未设置',
)

/** What people have still to do for a match. No page shows it; it is sent back as it came. */
export const workFields = [
  'chooseUser',
  'chooseStatus',
  'chooseCount',
  'repair',
  'repairStatus',
  'repairCount',
  'model',
  'modelStatus',
  'modelCount',
  'editer',
  'editStatus',
  'editCount',
]

export interface Match {
  id: number
  shotId: number
  name: string
  img: string
  /** From 1. */
  sort: number
  matchStatus: Choice
  productionStatus: Choice
  /** The styles worn with it: ids and numbers, joined by ",". */
  linkCategoryId: string
  linkCategoryNum: string
}

export interface Shot {
  id: number
  termId: number
  /** Its place in the term: the lowest comes first. */
  sort: number
  type: number
  categoryId: number | ''
  num: string
  img: string
  /** When it is announced. */
  onShelveTime: string
  /** Colours and sizes are joined by ",": what is photographed, what of it is done and what is not. */
  ksxxKsys: string
  size: string
  shotedKsys: string
  shotingKsys: string
  words: string
  memo: string
  /** These three are only carried. */
  takeCost: string
  isSpecial: number | ''
  takeDetail: string
  /** Of the style in all its terms. */
  categoryShotedKsys: string
  categoryShotingdKsys: string
}

/** With its matches and what its style offers. */
export interface ListedShot extends Shot {
  matchVoList: Match[]
  colours: string[]
  sizes: string[]
}

/** A shop's terms in which a style was photographed: pictures by the term's name. */
export interface TermsOfShop {
  brandId: number
  brandName: string
  termList: Record<string, string[]>
}
