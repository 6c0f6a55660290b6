// Money added to a factory's bill for a production order, or taken off it.
import { optionTable } from '../options'
import type { Upload } from '../uploads'

/** The page that a fee comes from. */
export const feeSources = optionTable([
  { value: 1, label: '其他费用页面' },
  { value: 2, label: '布料申请' },
  { value: 3, label: '质检列表' },
  { value: 4, label: '问题列表' },
])

/** 1 waits, 2 examined. */
type Examine = 1 | 2

export interface ExtraFee {
  extraFeeId: number
  source: number
  /** 1 adds, 2 deducts: the sign of the amount. */
  type: 1 | 2
  name: string
  amount: number
  img: Upload[]
  categoryImg: { url: string }[]
  productionOrderId: number
  batchNum: string
  orderId: string
  categoryNum: string
  factoryName: string
  produceExamine: Examine
  /** Names, joined by ",". */
  produceExamineUser: string
  personnelExamine: Examine
  financeExamine: Examine
  /** 1: paid. */
  status: 0 | 1
  createUser: string
  createTime: string
}

export interface ExtraFeeFilter {
  orderId: string
  categoryNum: string
  batchNum: string
  factoryId: number | string
  name: string
  type: string
  produceExamine: string
  personnelExamine: string
  financeExamine: string
  status: string
  createUser: number | string
  createTimeStart: string
  createTimeEnd: string
}

export interface NewExtraFee {
  name: string
  amount: number | string
  /** JSON: pictures with their `id` and `path`. */
  img: string
  source: number
  /** The production order. */
  productionId: number | string
  purchaseOrderId: number | string
  deliveryFlowId?: number | string
  /** 1: for one step of the order. */
  type?: 0 | 1
  productionStepId?: number | string
}

/** What a fee belongs to: a fee that is edited, an order, an inspection, a delivery with defects or a problem. */
export interface FeeOrigin {
  id?: number
  extraFeeId?: number
  name?: string
  amount?: number
  type?: number
  img?: Upload[] | string
  productionOrderId?: number
  productionStepId?: number
  /** The production order's number. */
  batchNum?: string
  productionNum?: string
  purchaseOrderId?: number
  orderId?: string
  categoryId?: number
  /** The style's number. */
  categoryNum?: string
  num?: string
  code?: string
  factoryName?: string
}

/** The forms for a fee, by where they are opened. Those without `isFree` take money off the bill. */
export const feeForms: Record<string, { title: string; source?: number; isFree?: boolean }> = {
  1: { title: '其他费用编辑', isFree: true },
  2: { title: '质检新增加工厂其他费用', source: 3 },
  3: { title: '问题登记工厂费用', source: 4 },
  4: { title: '生产跟单添加其他费用', source: 1, isFree: true },
  5: { title: '次品新增加工厂其他费用', source: 5 },
}

export const feeTypes = [
  { value: '1', label: '加项' },
  { value: '2', label: '减项' },
]

/** A fee as the deliveries' pages show it. */
export interface FlowFee {
  name: string
  amount: number
  status: 0 | 1
  username: string
  createTime: string
}
