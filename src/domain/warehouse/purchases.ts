// What purchase lines hold as codes.
import { isSameText, optionTable, type Code, type Option } from '../options'
import type { StateLabel } from '../states'

export const purchaseType = optionTable(
  [
    { value: '0', label: '档口成品' },
    { value: '1', label: '自主生产' },
    { value: '2', label: '备用物料' },
    { value: '3', label: '包材' },
    { value: '4', label: '外包生产' },
    { value: '5', label: '改标成品' },
    { value: '6', label: '买家秀' },
  ],
  isSameText,
)

/** How much of a line the warehouse has received. */
export const entryStatusFun = optionTable(
  [
    { value: '-1', label: '未入库' },
    { value: '0', label: '部分入库' },
    { value: '1', label: '全部入库' },
    { value: '2', label: '超额入库' },
    { value: '3', label: '完成入库' },
  ],
  isSameText,
  '未入库',
)

/** The same for purchasers, whose pages count from another start. */
export const entryStatusFun2 = optionTable([
  { value: '0', label: '未入库' },
  { value: '1', label: '部分入库' },
  { value: '2', label: '全部入库' },
  { value: '3', label: '完成入库' },
])

const payTypes = optionTable(
  [
    { value: '0', label: '预付款' },
    { value: '2', label: '普通付款' },
    { value: '4', label: '定金' },
    { value: '6', label: '尾款' },
  ],
  isSameText,
)

/** A purchase offers no final payment. */
export function payTypeFun(code: Code, asList: true, mode?: 'purchase'): Option[]
export function payTypeFun(code: Code, asList?: false): string
export function payTypeFun(code: Code, asList?: boolean, mode?: 'purchase') {
  if (!asList) return payTypes(code)
  return payTypes('', true).filter(({ value }) => mode !== 'purchase' || value !== '6')
}

/** How the material of a purchase line is got. */
export const getTypeStr = optionTable([
  { value: '0', label: '外面采购' },
  { value: '1', label: '仓库调用' },
])

/** How far a purchase line is with the office. */
export const detailStatus = optionTable([
  { value: '0', label: '待报单' },
  { value: '3', label: '已报单' },
  { value: '1', label: '已开单' },
  { value: '2', label: '已完成' },
])

/** How far a purchase order is with its examination, and how much of it has come in. */
export const examineStates: Record<0 | 1 | 2, StateLabel> = {
  0: ['待审核', 'attention'],
  1: ['已审核', 'running'],
  2: ['已完成', 'done'],
}
export const arrivalStates: Record<0 | 1 | 2, StateLabel> = {
  0: ['未入库', 'idle'],
  1: ['入库中', 'running'],
  2: ['全部入库', 'done'],
}
