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
  status: string
}
