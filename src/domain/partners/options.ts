import { isSameCode, optionRows, optionTable, type Choice } from '../options'

export const supplies = {
  fabrics: '04',
  trims: '02',
  packaging: '09',
  garments: '05',
  crafts: '08',
  others: '10',
} as const

const supplierClasses = [
  { value: supplies.fabrics, title: '面料供应商' },
  { value: supplies.trims, title: '辅料供应商' },
  { value: supplies.packaging, title: '包材供应商' },
  { value: supplies.garments, title: '成衣供应商' },
  { value: supplies.crafts, title: '工艺费供应商' },
  { value: supplies.others, title: '其他供应商' },
]

/** What a supplier delivers. */
export const supplierClassFun = optionRows(supplierClasses)
export const supplierClassTitle = optionTable(supplierClasses, isSameCode, '其他供应商')

/** When a supplier or factory is paid. */
export const settled = { atOnce: 0, weekly: 1, halfMonthly: 2, monthly: 3, quarterly: 4, never: 6 } as const

/** Nobody chooses the last one by hand. */
export const settlementTypeFun = optionTable([
  { value: settled.atOnce, label: '现结' },
  { value: settled.weekly, label: '周结' },
  { value: settled.halfMonthly, label: '半月结' },
  { value: settled.monthly, label: '月结' },
  { value: settled.quarterly, label: '季结' },
  { value: settled.never, label: '无需结算' },
])

/** The last one only where a record has it already. */
export const settlementChoices = (held?: Choice) =>
  settlementTypeFun('', true).filter(({ value }) => value !== settled.never || value === held)

/** What a factory does for the company. Some buy the materials, too. */
export const factoryWork = { sewing: 1, crafts: 2, others: 3, withMaterials: 4 } as const

export const businessTypes = optionTable([
  { value: factoryWork.sewing, label: '代加工加工厂' },
  { value: factoryWork.withMaterials, label: '包工包料加工厂' },
  { value: factoryWork.crafts, label: '工艺费加工厂' },
  { value: factoryWork.others, label: '其他加工厂' },
])

/** Whether somebody writes invoices. */
export const invoices = { none: 0, written: 1 } as const

export const taxableChoices = [
  { value: invoices.written, label: '能' },
  { value: invoices.none, label: '不能' },
]

/** How good a processing factory is. */
export const gradeFun = optionRows([
  { key: 'A', value: 'A级（优秀）' },
  { key: 'B', value: 'B级（良好）' },
  { key: 'C', value: 'C级（合格）' },
  { key: 'D', value: 'D级（待改进）' },
])
