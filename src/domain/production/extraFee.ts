// Money added to a factory's bill for a production order, or taken off it.
import { optionTable, type Choice, type CodeOf } from '../options'
import type { Upload } from '../uploads'

/** The page that a fee comes from. */
export const feeSources = optionTable([
  { value: 1, label: '其他费用页面' },
  { value: 2, label: '布料申请' },
  { value: 3, label: '质检列表' },
  { value: 4, label: '问题列表' },
])

export const feeChecks = { waiting: 1, examined: 2 } as const
type Examine = CodeOf<typeof feeChecks>

/** Added to the bill, or taken off it: the sign of the amount. */
export const feeTypes = { added: 1, deducted: 2 } as const

export interface ExtraFee {
  extraFeeId: number
  source: number
  type: CodeOf<typeof feeTypes>
  name: string
  amount: number
  img: Upload[]
  categoryImg: { url: string }[]
  batchNum: string
  orderId: string
  categoryNum: string
  factoryName: string
  produceExamine: Examine
  /** Names, joined by ",". */
  produceExamineUser: string
  personnelExamine: Examine
  financeExamine: Examine
  status: CodeOf<typeof feePayment>
  createUser: string
  createTime: string
}

/** Whether a factory has got the money, or was charged it. */
export const feePayment = { open: 0, paid: 1 } as const

/** Who follows the fees looks for those that are still to be settled. */
export const openFees = {
  orderId: '',
  categoryNum: '',
  batchNum: '',
  factoryId: '' as number | string,
  name: '',
  type: '' as Choice,
  /** Codes of `feeChecks`. */
  produceExamine: '' as Choice,
  personnelExamine: '' as Choice,
  financeExamine: '' as Choice,
  status: feePayment.open as Choice,
  createUser: '' as number | string,
  createTimeStart: '',
  createTimeEnd: '',
}

export type ExtraFeeFilter = typeof openFees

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
  problemId?: number | string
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

/** Where a form for a fee is opened. */
export const feePlaces = { fee: 1, inspection: 2, problem: 3, order: 4, defects: 5 } as const

/** The forms, by these places. Those without `isFree` take money off the bill. */
export const feeForms: Record<string, { title: string; source?: number; isFree?: boolean }> = {
  [feePlaces.fee]: { title: '其他费用编辑', isFree: true },
  [feePlaces.inspection]: { title: '质检新增加工厂其他费用', source: 3 },
  [feePlaces.problem]: { title: '问题登记工厂费用', source: 4 },
  [feePlaces.order]: { title: '生产跟单添加其他费用', source: 1, isFree: true },
  [feePlaces.defects]: { title: '次品新增加工厂其他费用', source: 5 },
}

export const feeTypeOptions = [
  { value: feeTypes.added, label: '加项' },
  { value: feeTypes.deducted, label: '减项' },
]

/** A fee as deliveries and problems tell it. */
export interface FlowFee {
  name: string
  amount: number
  status: 0 | 1
  username: string
  createTime: string
}
