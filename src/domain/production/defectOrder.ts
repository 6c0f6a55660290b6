/*
 * Describes notes on spoilt pieces as they are listed, sent, searched and typed in, and finds what
 * is wrong with a typed one. The check gives one entry per form field, false where a choice has
 * been made and a text where it is lacking. Only the quantity has a chain of checks, which stops
 * at the first fault.
 */
import { faultInNumber, isPositiveWhole } from '../numberRules'
import type { Choice } from '../options'

/** A note on pieces that were spoilt while they were made: by which steps, and by whom. */
export interface DefectOrder {
  id: number
  num: string
  productionOrderId: number
  orderId: string
  productionBatchNum: string
  categoryNum: string
  skuId: number
  code: string
  color: string
  size: string
  /** Joined by ",", like their names. */
  productionStepId: string
  stepName: string
  quantity: number
  userId: number
  userName: string
  memo: string
  createUserName: string
  createTime: string
}

export interface SentDefectOrder {
  /** Empty for a new one. */
  id: number | string
  productionOrderId: number | string
  skuId: number | string
  productionStepId: string
  quantity: number | string
  userId: number | string
  memo: string
}

export interface DefectOrderFilter {
  orderId: string
  categoryNum: string
  productionBatchNum: string
  num: string
  status: Choice
}

/**
 * Both ids are '' until something is chosen.
 */
interface TypedDefectOrder {
  skuId: number | ''
  steps: string[]
  quantity: number | string
  userId: number | ''
}

function faultInQuantity(quantity: number | string) {
  // Must come first: Number('') is 0, which would slip past both bounds.
  if (String(quantity) === '') return '请输入数量'
  // The bound itself is refused: 1000 stops here, 999 goes on to the last check.
  if (Number(quantity) >= 1000) return '请输入少于1000且最多保留两位的数'
  if (Number(quantity) <= -1000) return '请输入大于-1000且最多保留两位的数'
  return faultInNumber(isPositiveWhole, quantity)
}

export const faultsInDefectOrder = ({ skuId, steps, quantity, userId }: TypedDefectOrder) => ({
  skuId: !skuId && '请选择sku',
  steps: !steps.length && '请选择工序',
  quantity: faultInQuantity(quantity),
  userId: !userId && '请选择负责人',
})
