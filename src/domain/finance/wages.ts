// How wages are settled that do not wait for the end of the month.
import { optionTable } from '../options'

export const salarySettlementTypes = optionTable([
  { value: '1', label: '临工工资结算' },
  { value: '2', label: '试用期工资结算' },
  { value: '3', label: '非正常离职职工工资结算' },
  { value: '4', label: '正式职工工资结算' },
  { value: '5', label: '预支工资' },
])

export const salaryCalculateTypes = optionTable([
  { value: '1', label: '计时' },
  { value: '2', label: '计件' },
  { value: '3', label: '其他' },
])
