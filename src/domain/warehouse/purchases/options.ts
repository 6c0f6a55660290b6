// What purchase lines hold as codes.
import { stockInStatuses } from '../../deliveries/inspection/stockIn'
import { isSameCode, optionTable, type Code, type Option } from '../../options'
import { stateLabel, type StateLabel } from '../../states'
import { getTypes } from '../../styles/materials/material'
import { arrivalStatuses } from './boughtLine'
import { examineStatuses, lineStatuses, payTypes, purchaseKinds } from './purchaseOrder'
import { storageStatuses, type ReturnableOrder } from './returns'

export const purchaseType = optionTable([
  { value: purchaseKinds.stallGarments, label: '档口成品' },
  { value: purchaseKinds.ownProduction, label: '自主生产' },
  { value: purchaseKinds.spareMaterials, label: '备用物料' },
  { value: purchaseKinds.packaging, label: '包材' },
  { value: purchaseKinds.outsourced, label: '外包生产' },
  { value: purchaseKinds.relabelledGarments, label: '改标成品' },
  { value: purchaseKinds.buyerShow, label: '买家秀' },
])

/** How much of a line the warehouse has received. */
export const entryStatusFun = optionTable(
  [
    { value: stockInStatuses.nothing, label: '未入库' },
    { value: stockInStatuses.part, label: '部分入库' },
    { value: stockInStatuses.all, label: '全部入库' },
    { value: stockInStatuses.more, label: '超额入库' },
    { value: stockInStatuses.finished, label: '完成入库' },
  ],
  isSameCode,
  '未入库',
)

/** The same for purchasers, whose pages count from another start. */
export const entryStatusFun2 = optionTable([
  { value: arrivalStatuses.nothing, label: '未入库' },
  { value: arrivalStatuses.part, label: '部分入库' },
  { value: arrivalStatuses.all, label: '全部入库' },
  { value: arrivalStatuses.finished, label: '完成入库' },
])

const payTypeTable = optionTable([
  { value: payTypes.inAdvance, label: '预付款' },
  { value: payTypes.ordinary, label: '普通付款' },
  { value: payTypes.deposit, label: '定金' },
  { value: payTypes.rest, label: '尾款' },
])

/** A purchase offers no final payment. */
export function payTypeFun(code: Code, asList: true, mode?: 'purchase'): Option[]
export function payTypeFun(code: Code, asList?: false): string
export function payTypeFun(code: Code, asList?: boolean, mode?: 'purchase'): Option[] | string {
  if (!asList) return payTypeTable(code)
  return payTypeTable('', true).filter(({ value }) => mode !== 'purchase' || value !== payTypes.rest)
}

/** How the material of a purchase line is got. */
export const getTypeStr = optionTable([
  { value: getTypes.bought, label: '外面采购' },
  { value: getTypes.fromStock, label: '仓库调用' },
])

/** How far a purchase line is with the office. */
export const detailStatus = optionTable([
  { value: lineStatuses.toReport, label: '待报单' },
  { value: lineStatuses.reported, label: '已报单' },
  { value: lineStatuses.billed, label: '已开单' },
  { value: lineStatuses.finished, label: '已完成' },
])

/** How far a purchase order is with its examination, and how much of it has come in. */
export const examineStates: Record<ReturnableOrder['examineStatus'], StateLabel> = {
  [examineStatuses.waiting]: stateLabel('待审核'),
  [examineStatuses.examined]: stateLabel('已审核'),
  [examineStatuses.finished]: stateLabel('已完成'),
}
export const arrivalStates: Record<ReturnableOrder['storageStatus'], StateLabel> = {
  [storageStatuses.nothing]: stateLabel('未入库'),
  [storageStatuses.part]: stateLabel('入库中'),
  [storageStatuses.all]: stateLabel('全部入库'),
}
