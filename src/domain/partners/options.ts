import { optionRows, optionTable } from '../options'

/** What a supplier delivers. */
export const supplierClassFun = optionRows([
  { value: '04', title: '面料供应商' },
  { value: '02', title: '辅料供应商' },
  { value: '09', title: '包材供应商' },
  { value: '05', title: '成衣供应商' },
  { value: '08', title: '工艺费供应商' },
  { value: '10', title: '其他供应商' },
])

/** When a supplier or factory is paid. Nobody chooses the last one by hand. */
export const settlementTypeFun = optionTable([
  { value: '0', label: '现结' },
  { value: '1', label: '周结' },
  { value: '2', label: '半月结' },
  { value: '3', label: '月结' },
  { value: '4', label: '季结' },
  { value: '6', label: '无需结算' },
])

/** How good a processing factory is. */
export const gradeFun = optionRows([
  { key: 'A', value: 'A级（优秀）' },
  { key: 'B', value: 'B级（良好）' },
  { key: 'C', value: 'C级（合格）' },
  { key: 'D', value: 'D级（待改进）' },
])
