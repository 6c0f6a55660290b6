import { optionRows, optionTable } from '../options'
import { materialTypes } from './materials/material'

export const partTypeFun = optionTable([
  { value: materialTypes.fabric, title: '面料' },
  { value: materialTypes.trim, title: '辅料' },
])

/** What packaging is for: the goods themselves, or sending them. */
export const packagingTypes = { goods: 0, sending: 2 } as const

export const materialTypeFun = optionRows([
  { value: packagingTypes.goods, name: '包装包材' },
  { value: packagingTypes.sending, name: '快递包材' },
])

/** How far the price of a material has been talked about. */
export const inquiryStatusFun = optionTable([
  { value: -1, title: '未设置' },
  { value: 0, title: '未询价' },
  { value: 4, title: '初步谈价' },
  { value: 8, title: '大单谈价' },
  { value: 12, title: '正常单谈价' },
  { value: 16, title: '底价' },
  { value: 20, title: '按设计价购买' },
  { value: 24, title: '超设计价购买' },
  { value: 28, title: '涨价购买' },
])

export const packingMethod = [
  { value: '1', label: '折叠装袋' },
  { value: '2', label: '挂装' },
  { value: '3', label: '卷装' },
  { value: '4', label: '真空装' },
  { value: '5', label: '礼盒装' },
]

/** How production allows for the shrinkage of the sample's fabric. */
export const shrinkageProductionList = [
  { value: '1', label: '纸样已加缩率' },
  { value: '2', label: '纸样未加缩率' },
  { value: '3', label: '裁前需预缩' },
  { value: '4', label: '洗后无缩水' },
]

/** What the cutters must heed. */
export const cuttingBedList = [
  { value: '1', label: '松布24小时' },
  { value: '2', label: '单向裁' },
  { value: '3', label: '对条对格' },
  { value: '4', label: '对花' },
  { value: '5', label: '避开色差' },
]

export const fabricResilienceList = [
  { value: '1', label: '无弹' },
  { value: '2', label: '微弹' },
  { value: '3', label: '弹力' },
  { value: '4', label: '高弹' },
]
export { fabricResilienceList as fabricResilience }
