import { receivList } from '@/api/production/productionApi'
import type { DeliveryStage } from '@/domain/deliveries/deliveryFlow'
import type { Id } from '@/domain/id'
import { sendOnce } from '@/utils/sending/sendOnce'

/** Moves a delivery on, or back. When no answer comes, the stage where it is by now tells whether that was done. */
export const moveOnce = <Sent extends object>(
  action: { url: string; takes?: Sent } & ((sent: Sent) => Promise<unknown>),
  sent: Sent,
  flowId: Id,
  ...stages: DeliveryStage[]
) =>
  sendOnce(action, sent, async (asked) => {
    const { data } = await receivList({ flowId, currentPage: 1, pageSize: 1 })
    return data.filter(({ deliveryStatus }) => stages.includes(deliveryStatus)).map(() => asked)
  })
