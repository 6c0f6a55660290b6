import { qualityDistributeDetail, tailDistributeDetail } from '@/api/production/productionApi'
import type { WorkbenchTask } from '@/domain/production/pieceWork/workerTasks'

export const isAtTail = (type: number | string) => Number(type) < 3

/** A task's SKU with its steps, and who works on them. */
export const progressOf = (
  {
    skuId,
    flowId,
    outBatchId,
    productionOrder,
  }: Pick<WorkbenchTask, 'skuId' | 'flowId' | 'outBatchId' | 'productionOrder'>,
  /** 2 tail, 10 finishing, 3 inspection. */
  type: number | string,
) =>
  isAtTail(type)
    ? tailDistributeDetail({ skuId, flowId, productionOrderId: productionOrder })
    : qualityDistributeDetail({ skuId, flowId, outBatchId })
