// Rework that the workshop orders on one bundle: a line for each step that is to be done again.
import { accSub, type Quantity } from '../arithmetic'
import { workStatuses } from '../deliveries/inspection/finishing'
import { isPositiveAmount, isPositiveWhole } from '../numberRules'
import { optionTable, type Choice, type CodeOf } from '../options'
import { openOrDone, stateLabel, type StateLabel } from '../states'
import type { GoodsInWork } from './pieceWork/stepProgress'

export interface ReworkStep {
  stepName: string
  price: number | string
  quantity: number | string
  /** The worker who does it again. */
  registerUser: number | ''
  memo: string
}

/** What can be ordered: each step goes back to the first worker who holds it. */
export const reworkSteps = ({ step }: Pick<GoodsInWork, 'step'>): ReworkStep[] =>
  step.map(({ name, registerUser: [first] }) => ({
    stepName: name,
    price: 0,
    quantity: Number(first?.distributQuantity) || '',
    registerUser: first?.registerUser ?? '',
    memo: '',
  }))

export const tooMuch = '请输入少于1000且最多保留两位的数'

/** What is said while a field is typed into. */
export const typingHint =
  (missing: string, isRight: (typed: Quantity) => boolean, wrong: string) => (typed: Quantity) => {
    if ((typed ?? '') === '') return missing
    if (Number(typed) >= 1000) return tooMuch
    if (Number(typed) <= -1000) return '请输入大于-1000且最多保留两位的数'
    return isRight(typed) ? undefined : wrong
  }

export const priceHint = typingHint(
  '请输入价格',
  (typed) => /^\d+(\.\d{1,2})?$/.test(String(typed)),
  '只能输入正整数和正小数，不为空格',
)
export const quantityHint = typingHint('请输入数量', isPositiveWhole, '只能输入正整数，且不为0，不为空格')

/** Why the lines can't be ordered. */
export function faultInReworkSteps(lines: readonly ReworkStep[]) {
  for (const { stepName, price, quantity, registerUser } of lines) {
    const step = `工序:(${stepName})，`
    if (!registerUser) return `${step}没有分配人`
    if (!isPositiveAmount(price)) return `${step}请输入最多保留两位小数的值`
    if (Number(price) >= 1000) return tooMuch
    if (!isPositiveWhole(quantity)) return `${step}没有输入数量`
  }
}

/** Whose fault it was. */
export const reworkTypes = optionTable([
  { value: 0, label: '帮工厂返工' },
  { value: 2, label: '自己问题返工' },
])

export const finishedOrNot: { value: Choice; label: string }[] = [
  { value: openOrDone.open, label: '未完成' },
  { value: openOrDone.done, label: '已完成' },
  { value: '', label: '全部' },
]

/** How far the workers of a return order have come: codes of `workStatuses`. */
export const reworkStates: Record<number, StateLabel> = {
  [workStatuses.unassigned]: stateLabel('未分配'),
  [workStatuses.untouched]: stateLabel('未登记'),
  [workStatuses.underWay]: stateLabel('登记中'),
  [workStatuses.finished]: stateLabel('已完工'),
}

/** One step that is done again, ordered in the workshop, by the inspection, or at a factory on returned goods. */
export interface ReworkBatch {
  batchId: number
  num: string
  orderId: string
  productionBatchNum: string
  categoryNum: string
  color: string
  size: string
  /** The bundle, in the workshop. */
  number: number | ''
  deliveryNum: string
  returnFlowNum: string
  stepName: string
  quantity: number
  price: number
  memo: string
  qualityType: Choice
  registerQuantity: number
  /** Empty until somebody has registered work. */
  registerId: number | ''
  feiStepId: number | ''
  status: CodeOf<typeof openOrDone>
  reworkStatus: number
  createUserName: string
  createTime: string
}

export interface ReworkFilter {
  orderId: string
  categoryNum: string
  productionBatchNum: string
  num: string
  status: Choice
  deliveryNum?: string
  returnFlowNum?: string
  /** Codes of `reworkStates`, joined by ",". */
  reworkStatus?: Choice
  registerUser?: number | string
  qualityType?: Choice
}

export const anyRework: ReworkFilter = {
  orderId: '',
  categoryNum: '',
  productionBatchNum: '',
  num: '',
  status: '',
}

/** Rework that the inspection gives to the worker who found it. */
export interface InternalRework {
  /** The inspection, or the delivery while it is in finishing. */
  qualityFlowId: number | string
  deliveryId: number | string
  skuId: number | string
  registerUser: number | string
  stepName: string
  quantity: number | string
  price: number | string
  memo: string
  qualityType?: Choice
}

/** A batch's SKU with its step and the workers on it. */
export interface ReworkDistribution {
  batchId: number
  skuId: number
  num: string
  code: string
  img: string
  quantity: number
  stepName: string
  productionStepId: number
  stepStatus: CodeOf<typeof openOrDone>
  user: {
    registerUser: number
    registerUserName: string
    quantity: number
    registerId: number | ''
    feiStepId: number
  }[]
}

/** Rework as its worker finds it. */
export interface OwnRework {
  /** The batch's number. */
  batchNum: string
  batchId: number
  productionStepId: number
  feiStepId: number
  categoryNum: string
  orderId: string
  productionBatchNum: string
  skuId: number
  code: string
  color: string
  size: string
  feiId: number | ''
  feiNum: string
  feiNumber: number | ''
  quantity: number
  registeredQuantity: number
  stepName: string
  memo: string
  createUserName: string
}

/** The pieces that are still to do. */
export const openRework = ({ quantity, registeredQuantity }: OwnRework) =>
  Math.max(accSub(quantity, registeredQuantity), 0)

/** Why the worker can't enter so many as done. */
export function faultInOwnRework({ quantity, registeredQuantity }: OwnRework, done: Quantity) {
  const left = accSub(quantity, registeredQuantity)
  if (!isPositiveAmount(done)) return isPositiveAmount.message
  if (Number(done) > left) return `输入数量不大于总数-已登记数${left}`
  if (Number(done) >= 1000) return tooMuch
}

export interface ReworkCount {
  batchId: number | string
  feiStepId: number | string
  registerId: number | string
  quantity: number | string
}
