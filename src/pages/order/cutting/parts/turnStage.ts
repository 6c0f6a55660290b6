import { finishStatus } from '@/api/production/productionApi'
import type { Id } from '@/domain/id'
import type { Stage } from '@/domain/production/order'
import { stageStates } from '@/domain/production/stages'
import { sendOnce } from '@/utils/sending/sendOnce'

/** Ends the work on an order at a stage, or opens it again. When no answer comes, the stage tells whether that was done. */
export const turnStage = <Sent extends { id: Id }>(
  action: { url: string; takes?: Sent } & ((sent: Sent) => Promise<unknown>),
  sent: Sent,
  stage: Stage,
  ends: boolean,
) =>
  sendOnce(action, sent, async (asked) => {
    const states = stageStates(await finishStatus({ productionOrderId: asked.id }), [stage])
    return !!states[stage].ifFinsh === ends ? [asked] : []
  })
