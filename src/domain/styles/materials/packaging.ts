import type { Faults } from '../../faults'
import { faultInNumber, isPositive, isTyped } from '../../numberRules'
import type { Choice, CodeOf } from '../../options'
import { enabling, stateLabel, type StateLabel } from '../../states'
import type { packagingTypes } from '../options'
import type { Measure } from './material'

export const packagingReviews = { waiting: 0, reviewed: 1 } as const

/** What goods are packed and sent in: bags, boxes, hang tags. It is always counted by quantity. */
export interface Packaging {
  id: number
  /** Its name and code. */
  name: string
  type: CodeOf<typeof packagingTypes>
  classId: number
  unit: number
  price: Measure
  img: string
  /** The brands it serves, joined by ",". */
  brandId: string
  /** The sizes it fits, joined by ",". */
  size: string
  consultPriceStatus: Choice
  memo: string
  isEnable: CodeOf<typeof enabling>
  examineStatus: CodeOf<typeof packagingReviews>
  createTime: string
}

/** What its form sends; the picture by its path. */
export interface PackagingFields extends Omit<Packaging, 'id' | 'isEnable' | 'examineStatus' | 'createTime'> {
  id?: number | ''
}

export const packagingStates: Record<Packaging['isEnable'], StateLabel> = {
  [enabling.on]: stateLabel('启用'),
  [enabling.off]: stateLabel('禁用'),
}
export const packagingReviewStates: Record<Packaging['examineStatus'], StateLabel> = {
  [packagingReviews.waiting]: stateLabel('待审核'),
  [packagingReviews.reviewed]: stateLabel('已审核'),
}

/** Signs that a name can't have: they would break lists and codes that hold it. */
const forbidden = /[\s`~!@$^&()=|{}':;%_,\\[\]<>?"！￥…（）·—【】；：》《“”‘。，、？]/g
export const packagingName = (typed: string) => typed.replace(forbidden, '')

export const faultsInPackaging = (fields: Record<'classId' | 'type' | 'name' | 'unit' | 'price', unknown>) =>
  ({
    classId: !isTyped(fields.classId as string) && '请选择包材分类',
    type: !isTyped(fields.type as string) && '请选择包材用途',
    name: !fields.name && '请输入品名/编码',
    unit: !isTyped(fields.unit as string) && '请选择计量单位',
    price: isTyped(fields.price as Measure) && faultInNumber(isPositive, fields.price as Measure),
  }) satisfies Faults

export interface ListedPackaging extends Packaging {
  className: string
  brandNameList: string[]
}

/** Empty fields let everything through; an id finds the one on a label. */
export const anyPackaging = {
  name: '',
  type: '' as Packaging['type'] | '',
  brandId: '' as number | '',
  classId: '' as number | '',
  consultPriceStatus: '' as Choice,
}

export type PackagingFilter = typeof anyPackaging & { id?: number | string }

/** A class of packaging. */
export interface PackagingClassFields {
  id: number | ''
  name: string
  code: string
  /** Empty for the widest classes. */
  parentId: number | ''
  /** What it tells apart, joined by ",": "1" colours, "2" sizes. */
  property: string
  /** Codes of `packingMethod`, joined by ",". */
  packingMethod: string
  type: 0 | 2 | ''
  /** "1": the style's label is printed. */
  isPrintLogo: 0 | 1
  sort?: number
}

export const blankClass = {
  id: '' as const,
  name: '',
  code: '',
  parentId: '' as number | '',
  property: '',
  packingMethod: '',
  type: '' as const,
  isPrintLogo: 0 as const,
} satisfies PackagingClassFields

/** What a class tells apart. */
export const classProperties = [
  { value: 1, label: '区分颜色' },
  { value: 2, label: '区分尺码' },
]

export interface PackagingClass extends PackagingClassFields {
  id: number
  sort: number
  child: PackagingClass[]
}

export const allClasses = (classes: PackagingClass[]): PackagingClass[] =>
  classes.flatMap((each) => [each, ...allClasses(each.child ?? [])])
