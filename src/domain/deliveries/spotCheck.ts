// A sample of one SKU that somebody looks at closely.
import type { Id } from '../codes/scannedCode'

export const spotCheckTypes = { receipt: 0, inspection: 2, patrol: 4, batch: 6 } as const

/** A kind of problem; the company's problems form one tree. */
export interface SpotCheckProblem {
  id: number
  name: string
  /** -1 at the top. */
  parentId: number
  sort: number
  child: SpotCheckProblem[]
}

export interface SpotCheckFields {
  id?: Id
  type?: Id
  deliveryFlowId?: Id
  qualityFlowId?: Id
  purchaseOrderId?: Id
  orderId?: string
  skuId?: Id
  quantity: Id
  /** 0 problems were found, 2 none. */
  resultType: Id
  problemQuantity: Id
  /** Ids and full names of the problems, joined by ","; -1 without any. */
  resultIds: Id
  resultDetail: string
  /** JSON: the pictures. */
  img: string
  problemDetail: string
  isSend: Id
  notifyUser: string
  notifyWay: string
  dingNotifyWay: string
}
