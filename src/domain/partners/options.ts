import { isSameCode, optionRows, optionTable } from '../options'
import type { StateLabel } from '../states'

const supplierClasses = [
  { value: '04', title: '面料供应商' },
  { value: '02', title: '辅料供应商' },
  { value: '09', title: '包材供应商' },
  { value: '05', title: '成衣供应商' },
  { value: '08', title: '工艺费供应商' },
  { value: '10', title: '其他供应商' },
]

/** What a supplier delivers. */
export const supplierClassFun = optionRows(supplierClasses)
export const supplierClassTitle = optionTable(supplierClasses, isSameCode, '其他供应商')

/** When a supplier or factory is paid. Nobody chooses the last one by hand. */
export const settlementTypeFun = optionTable([
  { value: '0', label: '现结' },
  { value: '1', label: '周结' },
  { value: '2', label: '半月结' },
  { value: '3', label: '月结' },
  { value: '4', label: '季结' },
  { value: '6', label: '无需结算' },
])

/** The last one only where a record has it already. */
export const settlementChoices = (held?: string) =>
  settlementTypeFun('', true).filter(({ value }) => value !== '6' || value === held)

/** What a factory does for the company. */
export const businessTypes = optionTable([
  { value: '1', label: '代加工加工厂' },
  { value: '4', label: '包工包料加工厂' },
  { value: '2', label: '工艺费加工厂' },
  { value: '3', label: '其他加工厂' },
])

export const partnerStates: Record<string, StateLabel> = { 0: ['启用', 'done'], 1: ['禁用', 'refused'] }

/** Whether somebody writes invoices. */
export const taxableChoices = [
  { value: '1', label: '能' },
  { value: '0', label: '不能' },
]

/** How good a processing factory is. */
export const gradeFun = optionRows([
  { key: 'A', value: 'A级（优秀）' },
  { key: 'B', value: 'B级（良好）' },
  { key: 'C', value: 'C级（合格）' },
  { key: 'D', value: 'D级（待改进）' },
])
