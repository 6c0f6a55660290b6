// What a worker finds to do on delivered pieces, in finishing or in inspection.
import type { Id } from '../id'
import type { CodeOf } from '../options'
import type { WorkbenchFilter, WorkbenchTask } from '../production/pieceWork/workerTasks'
import type { openOrDone } from '../states'

export interface DeliveredTask extends WorkbenchTask {
  deliveryNum: string
  qualityNum: string
  finishStatus: CodeOf<typeof openOrDone>
  /** 1: what he finds good can be submitted for stock-in. */
  autoSubmit: 0 | 1
}

export interface DeliveredTaskQuery extends Partial<WorkbenchFilter> {
  deliveryNum?: string
  qualityNum?: string
  /** Another worker's list. */
  userIds?: Id
  flowId?: Id
  deliveryId?: Id
  skuId?: Id
  productionOrderId?: Id
  deliveryBatchId?: Id
}
