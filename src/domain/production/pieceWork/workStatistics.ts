// How much work was done: pieces, and what they are worth to the worker.

type Span = 'today' | 'yesterday' | 'thisMonth' | 'samePeriodLastMonth' | 'lastMonth'

/** The worth under the span's own name, the pieces beside it. */
export type WorkSummary = Record<Span | `${Span}Quantity`, number>

export type StepSummary = WorkSummary & { stepName: string }

export interface WorkQuery {
  startTime: string
  endTime: string
  userId: number | string
  stepName: string
  classId: number | string
}

export interface WorkTotals {
  /** What it is worth. */
  total: number
  totalQuantity: number
}

export interface WorkDone {
  img: string
  className: string
  code: string
  productionBatchNum: string
  deliveryNum: string
  orderId: string
  stepName: string
  createTime: string
  totalQuantity: number
  price: number
}
