import type { Measure } from './material'

/** What goods are packed and sent in: bags, boxes, hang tags. It is always counted by quantity. */
export interface Packaging {
  id: number
  /** Its name and code. */
  name: string
  /** 0 for the goods themselves, 2 for sending them. */
  type: 0 | 2
  classId: number
  unit: number
  price: Measure
  img: string
  /** The brands it serves, joined by ",". */
  brandId: string
  /** The sizes it fits, joined by ",". */
  size: string
  consultPriceStatus: string
  memo: string
  isEnable: 0 | 1
  /** "1": reviewed. */
  examineStatus: '0' | '1'
  createTime: string
}

/** What its form sends; the picture by its path. */
export interface PackagingFields extends Omit<Packaging, 'id' | 'isEnable' | 'examineStatus' | 'createTime'> {
  id?: number | ''
}

export interface ListedPackaging extends Packaging {
  className: string
  brandNameList: string[]
}

/** Empty fields let everything through; an id finds the one on a label. */
export const anyPackaging = {
  name: '',
  type: '' as 0 | 2 | '',
  brandId: '' as number | '',
  classId: '' as number | '',
  consultPriceStatus: '',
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
  type: '0' | '2' | ''
  /** "1": the style's label is printed. */
  isPrintLogo: '0' | '1'
  sort?: number
}

export interface PackagingClass extends PackagingClassFields {
  id: number
  sort: number
  child: PackagingClass[]
}
