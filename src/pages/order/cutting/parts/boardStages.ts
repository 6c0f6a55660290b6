// What the step board calls, says and asks for in the workshop and at the tail.
import * as api from '@/api/production/productionApi'
import type { Id } from '@/domain/id'
import { stepTypes } from '@/domain/production/order'

/**
 * Has the same keys as the tail below, so that the board can use either stage without asking which
 * one it has. A key added to one belongs in the other as well.
 */
const workshop = {
  type: stepTypes.workshop,
  flows: api.handoverFlowCarFlow,
  goods: api.carDistributeDetail,
  // Here one listed bundle is enough.
  hasToReceive: async (productionOrder: Id, outBatchId: Id) =>
    (await api.notReceiveFei({ productionOrder, outBatchId })).length > 0,
  distribute: api.carDistributeStep,
  remove: api.carDelete,
  clearRecord: api.carClearRegister,
  finish: api.carConfirm,
  cancelFinish: api.carCancelFinish,
  finishedField: 'carFinishQuantity',
  nothing: '还没有裁片，请先接收',
  finished: '车间工序已完成',
  finishCancelled: '取消车间完工成功',
  rights: {
    distribute: 'carDistributeStep',
    correctReceived: 'updateCarReceive',
    changeStatus: 'updateCarFinishStatus',
    clearRecord: 'carClearRegister',
  },
} as const

const tail = {
  type: stepTypes.tail,
  flows: api.handoverFlowTailFlow,
  goods: api.tailDistributeDetail,
  // A listed SKU may have nothing in its detail, so the length of the list alone doesn't tell. The
  // order's id is taken only to match the workshop's signature.
  hasToReceive: async (_productionOrder: Id, outBatchId: Id) =>
    (await api.tailSkuReceiveList({ outBatchId })).some(({ detail }) => detail.length),
  distribute: api.tailDistributeStep,
  remove: api.productionTailDelete,
  clearRecord: api.tailClearRegister,
  finish: api.tailConfirm,
  cancelFinish: api.tailCancelFinish,
  finishedField: 'tailFinishQuantity',
  nothing: '还没有Sku，请先接收',
  finished: '尾部工序已完成',
  finishCancelled: '取消尾部完工完成',
  rights: {
    distribute: 'tailDistributeStep',
    correctReceived: 'updateTailReceive',
    changeStatus: 'updateTailFinishStatus',
    clearRecord: 'tailClearRegister',
  },
} as const

export type BoardStage = typeof workshop | typeof tail

/**
 * Text and numbers are both accepted. Whatever isn't the workshop's type gets the tail, even a
 * value that is no number.
 */
export const boardStage = (type: number | string): BoardStage => (Number(type) === stepTypes.workshop ? workshop : tail)
