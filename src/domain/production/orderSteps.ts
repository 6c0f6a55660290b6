// The steps of a production order: copied from its style when it is put out, then kept by the workshop.

/** A step of making the order's style. */
export interface ProductionStep {
  id: number
  name: string
  price: number
  /** For a metre; only of cutting. */
  miPrice: number | ''
  technical: string
  /** Where it is done: a code of `stepTypes`. */
  type: number
  /** Its place in the whole order, from 1. */
  sort: number
  /** 0: workers see its price. */
  isOpen: 0 | 1
  isCount: 0 | 1
  time: number | ''
}

/** As an order's steps are set up. The price is empty for those who may not see it. */
export interface OrderStep extends Omit<ProductionStep, 'price'> {
  price: number | ''
  productionOrder: number
  /** 1 once work is registered on it: it stays whatever is saved. */
  isRegister: 0 | 1
  /** Who has received pieces for it; joined by ",". */
  receivedBy?: string
}

/** They are saved all at once; a new one has no id yet. */
export type SentOrderStep = Omit<OrderStep, 'id'> & { id: number | '' }

/** An earlier order whose steps can be taken over. */
export interface HistoryOrder {
  createTime: string
  img: string
  batchNum: string
  outBatchNum: string
  /** The purchase order's number, and the style's. */
  orderId: string
  num: string
  cutNum: number
  stepList: OrderStep[]
}

export interface HistoryOrderFilter {
  num: string
  orderId: string
  createTimeStart: string
  createTimeEnd: string
}
