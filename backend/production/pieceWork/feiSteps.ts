// Who does which step on which goods: each worker's share of it.
import type { WorkType } from '@/domain/production/pieceWork/feiStep'
import { memberIds } from '../../people/accounts'
import { Records } from '../../records'
import { day } from '../../time'
import { ticketOf } from '../cutting/tickets'
import { firstOrders } from '../orders/orders'
import { orderSteps } from '../orders/orderSteps'

/** One worker's share of a step. What he has done of it is the sum of his registers. */
export interface FeiStep {
  id: number
  type: WorkType
  /** The step of the order; in rework the rework batch, which names its step itself. */
  stepId: number
  userId: number
  /**
   * What brought the goods: the hand-over, in finishing and inspection the delivery flow, in rework the batch.
   * 0 in cutting, where a step is for the whole order.
   */
  flowId: number
  /** The fei ticket or the SKU. */
  refId: number
  distributQuantity: number
  receiveQuantity: number
  finished: boolean
  createTime: string
}

// Li Xiuying, Wang Jianjun, Ouyang Jianguo.
const { worker, cutter, finisher } = memberIds

function stepNamed(orderId: number, name: string) {
  const { id, type } = orderSteps.find((step) => step.orderId === orderId && step.name === name)!
  return { stepId: id, type: type as WorkType }
}

export const feiSteps = new Records<FeiStep>(() => {
  const { past, large, small, current } = firstOrders
  const share = (
    orderId: number,
    name: string,
    userId: number,
    [flowId, refId, distributQuantity, receiveQuantity]: number[] = [0, 0, 0, 0],
    finished = false,
  ) => ({
    ...stepNamed(orderId, name),
    userId,
    flowId,
    refId,
    distributQuantity,
    receiveQuantity,
    finished,
    createTime: `${day(-6)} 08:00:00`,
  })
  const bundle = (number: number) => ticketOf(current, number)
  return [
    share(current, '合肩缝', worker, [3, bundle(1), 20, 20], true),
    share(current, '合肩缝', worker, [3, bundle(2), 20, 20]),
    share(current, '合肩缝', worker, [3, bundle(3), 20, 10]),
    share(current, '合肩缝', worker, [3, bundle(4), 20, 0]),
    share(current, '剪线头', worker, [5, 1, 30, 30]),
    share(current, '剪线头', worker, [5, 2, 5, 0]),
    share(current, '整烫', finisher, [5, 1, 30, 0]),
    share(current, '裁剪', cutter),
    share(large, '裁剪', cutter),
    share(small, '裁剪', cutter),
    share(small, '裁剪', worker),
    share(past, '裁剪', cutter, undefined, true),
  ]
})
