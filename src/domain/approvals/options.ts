/*
 * Holds the codes of approvals with the labels that users read, and passes them through
 * `optionRows` to make the choices offered elsewhere. Names of applications are first kept as a
 * record by type, from which `choicesIn` draws the rows, so both come from one source. The ways of
 * taking goods off the shelf likewise have a plain table with separate notes and flags, and a list
 * of choices derived from it. Codes are written out and need not follow a row's position: those of
 * `business` go from 18 to 20.
 */
import { choicesIn, optionRows } from '../options'
import { applicationType, type ApplicationType } from './application'

/**
 * The record type demands a name for each `ApplicationType`, so adding a type without one fails
 * the type check. The new name then reaches `applyslot` by itself.
 */
export const applicationNames: Record<ApplicationType, string> = {
  [applicationType.reimbursement]: '报销申请',
  [applicationType.payment]: '付款申请',
  [applicationType.offShelf]: '下架出库申请',
  [applicationType.assets]: '资产购买申请',
  [applicationType.borrowing]: '仓库借样衣申请',
  [applicationType.wages]: '临时工资结算申请',
  [applicationType.returning]: '归还仓库样衣申请',
  [applicationType.material]: '工厂补料申请',
  [applicationType.style]: '款式通用流程申请',
}

/** What can be applied for. */
export const applyslot = optionRows(choicesIn(applicationNames))

/** How an application stands. */
export const processList = optionRows([
  { value: 0, label: '审核中' },
  { value: 1, label: '审批通过' },
  { value: 2, label: '审批不通过' },
  { value: 3, label: '撤销' },
])

/** What a to-do is about. */
export const business = optionRows<{ value: number; label: string; check?: boolean }>([
  { value: 0, label: '报销审批' },
  { value: 1, label: '员工申请' },
  { value: 2, label: '款式下单' },
  { value: 3, label: '款式关注' },
  { value: 4, label: '个人待办' },
  { value: 5, label: '付款审批' },
  { value: 6, label: '店铺上新' },
  { value: 7, label: '生产发单' },
  { value: 8, label: '面料工艺' },
  { value: 9, label: '款式价格' },
  { value: 10, label: '下架出库申请' },
  { value: 11, label: '资产购买申请' },
  { value: 12, label: '仓库借样衣申请' },
  { value: 13, label: '临时工资结算申请' },
  { value: 14, label: '归还仓库样衣申请' },
  { value: 15, label: '任务' },
  { value: 16, label: '款式资料消息' },
  { value: 17, label: '仓库借样衣归还提醒' },
  { value: 18, label: '老款锁单提醒' },
  { value: 20, label: '工厂补料申请' },
  { value: 21, label: '差异提醒' },
  { value: 22, label: '报销发票催收' },
  { value: 23, label: '抽检问题提醒' },
  { value: 24, label: '款式通用流程申请' },
  { value: 25, label: '聚水潭供应商错误提醒' },
  { value: 26, label: '款式新增物料提醒' },
  { value: 27, label: '未发工艺提醒' },
  { value: 28, label: '采购添加新下单物料提醒' },
  { value: 29, label: '过大货处理提醒', check: false },
  { value: 30, label: '产前版备料提醒', check: false },
])

/** How goods are taken off the shelf. */
export const offShelfTable = [
  { value: 1, label: '原批次减数', note: '（未结账）', leavesHouse: true },
  { value: 2, label: '减库存数&建新批次', leavesHouse: true },
  { value: 3, label: '销退返修&新建批次', leavesHouse: true },
  { value: 4, label: '下架到尾部仓位', note: '（不减库存）' },
  { value: 5, label: '下架到次品仓', note: '（不减库存）' },
  { value: 6, label: '下架到通用库存', note: '（不影响正常销售）' },
]
/**
 * Joins the note to the label, so code 1 reads "原批次减数（未结账）". The default '' matters for rows
 * without a note, whose label would otherwise end in "undefined". `leavesHouse` is left behind;
 * code that needs it must read `offShelfTable`.
 */
export const OffShelf = optionRows(offShelfTable.map(({ value, label, note = '' }) => ({ value, label: label + note })))

/** Who is to blame for material that a factory lacks. */
export const dutylist = optionRows([
  { value: 1, label: '工厂多裁' },
  { value: 2, label: '工厂裁错' },
  { value: 3, label: '工厂弄丢' },
  { value: 4, label: '有库存找不到' },
  { value: 5, label: '制单做错' },
  { value: 6, label: '实数不足' },
  { value: 7, label: '采购没买够' },
  { value: 8, label: '布料问题加损耗' },
])
