// Bundles go from cutting to the workshop, and SKUs from there to the tail: handed over by one stage, received by the next.
import type { CodeOf } from '../options'
import type { Stage } from './order'

export const handoverActs = { handOver: 0, receive: 1 } as const

/** What is posted for each bundle or SKU. */
export interface HandoverLine {
  /** The stage that posts it. */
  type: Stage
  businessType: CodeOf<typeof handoverActs>
  /** The fei ticket, or the SKU. */
  refId: number
  number: number | string
  /** The hand-over that the tail receives. */
  receiveFlowId?: number
}

export interface HandoverRequest {
  /** JSON: a list of lines. */
  handover: string
  outBatchId: number
  productionOrderId: number
  purchaseOrderId: number
}

/** The orders that a bundle or SKU belongs to. */
interface Owners {
  outBatchId: number
  productionOrderId: number
  purchaseOrderId: number
}

/** A bundle that waits for its hand-over, or for its receipt. */
export interface WaitingBundle extends Owners {
  /** The fei ticket. */
  id: number
  number: number
  num: string
  quantity: number
  bed: number | ''
}

/** A SKU that the workshop can hand over. */
export interface WaitingSku extends Owners {
  id: number
  skuId: number
  code: string
  quantity: number
}

/** A hand-over that has reached a stage. */
export interface HandoverFlow {
  flowId: number
  handoverNum: string
  quantity: number
  createTime: string
}

/** A hand-over to the tail, with what has been received of it. */
export interface SkuHandover {
  flowId: number
  createTime: string
  detail: (Owners & {
    id: number
    skuId: number
    code: string
    number: number
    takeNumber: number | null
    /** The number of the order that gets it. */
    batchNum: string
  })[]
}
