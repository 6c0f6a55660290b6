// What factories were given and still have to return, and the packaging that they got ahead.
import { accDiv, accSub, Mul, type Quantity } from '../arithmetic'
import type { Packaging } from '../styles/materials/packaging'
import { isKilograms } from '../warehouse/units'

interface Debt {
  id: number
  factoryName: string
  templateName: string
  orderId: string
  /** Of the putting-out. */
  batchNum: string
  cutNum: number
  unit: number
  outedNumber: number
  waitingReturnNumber: number
}

export interface MaterialDebt extends Debt {
  part: string
  /** What one piece takes. */
  consumption: Quantity
  /** Metres in one kilogram. */
  outNumber: Quantity
  paperTube: Quantity
  outedStrip: number
  cutUsedNumber: number
}

export interface PackagingDebt extends Debt {
  type: Packaging['type']
}

type Used = Pick<MaterialDebt, 'unit' | 'cutNum' | 'consumption' | 'outNumber'>

/** What the cut pieces have taken, in the material's unit. */
export function usedMaterial({ unit, cutNum, consumption, outNumber }: Used) {
  const used = Mul(cutNum, consumption)
  return isKilograms(unit) ? accDiv(used, outNumber) : used
}

type Given = Pick<MaterialDebt, 'unit' | 'outedNumber' | 'paperTube' | 'outedStrip' | 'cutUsedNumber'>

export function materialToReturn({ unit, outedNumber, paperTube, outedStrip, cutUsedNumber }: Given) {
  const tubes = isKilograms(unit) ? Mul(paperTube, outedStrip) : 0
  return accSub(accSub(outedNumber, tubes), cutUsedNumber)
}

/** The same for the user. */
export const returnRules = [
  {
    title: '裁货使用数计算公式：',
    rules: [
      ['按单位-公斤、KG计算：', '裁货使用数 = 裁床件数 x 单件用量 ÷ 出的米数'],
      ['按单位-米计算：', '裁货使用数 = 裁床件数 x 单件用量'],
      ['按单位-条、个、件、对、套、斤计算：', '裁货使用数 = 裁床件数 x 单件用量'],
    ],
  },
  {
    title: '待还数计算公式：',
    rules: [
      ['按单位-公斤、KG计算：', '待还数 = 已出库数- 纸筒 x 出库条数 - 裁货使用数'],
      ['按单位-米计算：', '待还数 = 已出库数 - 裁货使用数'],
      ['按单位-条、个、件、对、套、斤计算：', '待还数 = 已出库数 - 裁货使用数'],
    ],
  },
]

const anyDebt = { factoryIds: '' as number | '', orderId: '', outBatchNum: '', templateName: '' }
export const anyMaterialDebt = { ...anyDebt, part: '' }
export const anyPackagingDebt = { ...anyDebt, type: '' as Packaging['type'] | '' }

/** Packaging that a factory got ahead of its orders, against the pieces that it has packed since. */
export interface PackagingAhead {
  id: string
  factoryId: number
  factoryName: string
  templateName?: string
  brandName: string
  className: string
  type: Packaging['type']
  unit: number
  number: number
  /** Pieces that the factory has cut, and those that the warehouse has booked in. */
  cutNum: number
  storeNum: number
  img: string
}

export const anyPackagingAhead = {
  factoryIds: '' as number | '',
  brandId: '' as number | '',
  classId: '' as number | '',
  type: '' as Packaging['type'] | '',
  templateName: '',
}

/** A SKU of a putting-out that counts against packaging. */
export interface CutLine {
  id: string
  factoryName: string
  orderId: string
  categoryNum: string
  createTime: string
  outBatchNum: string
  cutNum: number
}

export const anyCutLine = { orderId: '', categoryNum: '', outBatchNum: '', startTime: '', endTime: '' }

/** A purchase order whose pieces were booked in. */
export interface StockedPurchase {
  id: number
  factoryName: string
  orderId: string
  categoryNum: string
  storeNum: number
}

export const anyStockedPurchase = { orderId: '', categoryNum: '' }
