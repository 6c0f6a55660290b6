import { isBetween, isWhole } from '../numberRules'

/** An entry of one of the company's short lists. */
export interface CommonCode {
  id: number
  type: number
  /** The text that is shown, and in most lists also what records keep. */
  value: string
  /** Garment parts only: 1 for fabrics, 2 for trims. */
  partType?: number
  /** 0 in use, 1 switched off. */
  isEnable?: number
  sort?: number | ''
}

export type NewCommonCode = Omit<CommonCode, 'id' | 'type'> & { type: number | string }

/** With `isEnable` 0 only those in use; with `sort` 1 in their own order. */
export interface CommonCodeSearch {
  type?: number | string
  isEnable?: 0
  sort?: number
}

/** Which list an entry belongs to. */
export const codeType = {
  colour: 1,
  part: 2,
  expenseClass: 4,
  composition: 5,
  assetProduct: 6,
  priceItem: 9,
  zone: 12,
  hangReason: 13,
  bulkResult: 14,
} as const

/** The part that every style has: it stays, under this name. */
export const mainFabric = '主面料'

export const blankPart: NewCommonCode = {
  type: codeType.part,
  value: '',
  partType: 1,
  isEnable: 0,
  sort: '',
}

/** What is wrong with a part as it has been typed. */
export const faultsInPart = ({ value, sort }: NewCommonCode) => ({
  value: !value.trim() && '请输入部位名称',
  sort: !!String(sort ?? '') && !(isWhole(sort) && isBetween(sort, 1, 100)) && '排序只能输入1~100的整数',
})

/** What the entries of a list are called, where that is said. */
export const codeTitles: Record<number, string | undefined> = {
  [codeType.colour]: '颜色',
  [codeType.expenseClass]: '报销类别',
  [codeType.composition]: '成分',
  [codeType.assetProduct]: '品类',
  [codeType.hangReason]: '挂单原因',
}
